// Makes the boards of assets/boards (the starter boards are drawn by hand) and prints how hard they are. The same seed
// always makes the same boards.
// usage: make_boards [seed]

#include <algorithm>
#include <atomic>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <set>
#include <thread>

#include "boards/BoardMaker.h"
#include "boards/Forms.h"
#include "engine/files/Assets.h"
#include "puzzle/BoardText.h"
#include "puzzle/CatDefinitionCollection.h"
#include "puzzle/Drawing.h"

namespace
{
constexpr std::size_t BOARDS_IN_A_CLASS = 330;
constexpr int ATTEMPTS = 4;

struct Project
{
    /// Empty for a form made by rule.
    std::string name;
    Silhouette silhouette;
    std::vector<Draft> drafts = {};
};

std::set<Silhouette> StarterSilhouettes()
{
    std::set<Silhouette> silhouettes;
    for (const char* file : {"boards/first-starter.txt", "boards/hard-starter.txt"})
        for (const Drawing& drawing : Drawing::ReadFile(Assets::Path(file)))
            silhouettes.insert(Silhouette(drawing.Cells()).Normal());
    return silhouettes;
}

/// The silhouettes of the class's size that were drawn by hand, but for the known ones.
std::vector<Project> FindFigures(const BoardClass& boardClass, std::set<Silhouette>& known)
{
    std::vector<Project> projects;
    for (const Drawing& figure : Drawing::ReadFile(Assets::Path("../tools/boards/figures.txt")))
    {
        const Silhouette silhouette = Silhouette(figure.Cells()).Trimmed();
        const int cells = silhouette.CellCount();
        if (cells >= boardClass.fewestCells && cells <= boardClass.mostCells &&
            known.insert(silhouette.Normal()).second)
            projects.push_back({figure.heading[0], silhouette});
    }
    return projects;
}

std::vector<Project> MakeForms(FormMaker& formMaker, std::size_t count)
{
    std::vector<Project> projects;
    while (projects.size() < count)
    {
        const std::optional<Silhouette> form = formMaker.Next();
        if (!form)
            break;
        projects.push_back({"", *form});
    }
    return projects;
}

/// There are always more forms, but a figure is worth some patience.
std::vector<Draft> DraftOne(
    const Project& project, const BoardClass& boardClass, const CatDefinitionCollection& definitions, Random random)
{
    const Floor floor(project.silhouette, definitions);
    std::vector<Draft> drafts;
    for (int round = project.name.empty() ? 1 : 25; drafts.empty() && round > 0; --round)
        drafts = DraftBoards(floor, boardClass, ATTEMPTS, Random(random.Next()));
    return drafts;
}

void DraftAll(std::vector<Project>& projects, const BoardClass& boardClass, const CatDefinitionCollection& definitions,
    Random random)
{
    const std::uint64_t seed = random.Next();
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> threads;
    for (unsigned thread = 0; thread < std::max(1u, std::thread::hardware_concurrency()); ++thread)
        threads.emplace_back(
            [&]
            {
                for (std::size_t index; (index = next++) < projects.size();)
                    projects[index].drafts = DraftOne(projects[index], boardClass, definitions, Random(seed + index));
            });
}

std::vector<Board> MakeBoards(
    const BoardClass& boardClass, const CatDefinitionCollection& definitions, BoardEditor& editor, std::uint64_t seed)
{
    std::set<Silhouette> known = StarterSilhouettes();
    std::vector<Project> projects = FindFigures(boardClass, known);
    FormMaker formMaker(boardClass.fewestCells, boardClass.mostCells, std::move(known), seed);

    std::vector<Board> boards;
    int forms = 0;
    while (!projects.empty())
    {
        DraftAll(projects, boardClass, definitions, Random(seed + boards.size()));
        for (const auto& [name, silhouette, drafts] : projects)
        {
            if (!drafts.empty())
                boards.push_back(
                    editor.Finish(boardClass, name.empty() ? std::to_string(++forms) : name, silhouette, drafts));
            else if (!name.empty())
                std::cout << name << " makes no " << boardClass.name << " board\n";
        }
        projects = MakeForms(formMaker, BOARDS_IN_A_CLASS - boards.size());
    }
    return boards;
}

/// The least, the middle and the greatest of the values.
std::string Range(std::vector<int> values)
{
    std::sort(values.begin(), values.end());
    return std::to_string(values.front()) + " " + std::to_string(values[values.size() / 2]) + " " +
           std::to_string(values.back());
}

void PrintDifficulty(
    const BoardClass& boardClass, const std::vector<Board>& boards, const CatDefinitionCollection& definitions)
{
    std::vector<int> cells, cats, efforts, depths, firstEfforts;
    int decoys = 0;
    for (const Board& board : boards)
    {
        const Floor floor(Silhouette(board.GetBoolShape()), definitions);
        const Thinking thinking = Thinking::Through(floor, CountCats(board));
        cells.push_back(floor.cellCount());
        cats.push_back(static_cast<int>(board.cats.size()));
        efforts.push_back(thinking.effort);
        depths.push_back(thinking.depth);
        firstEfforts.push_back(thinking.effortForFirstCat);
        decoys += std::any_of(board.cats.begin(), board.cats.end(), [](const auto& cat) { return cat.isRedHerring; });
    }
    std::cout << std::left << std::setw(13) << boardClass.name << std::setw(8) << boards.size() << std::setw(8)
              << decoys;
    for (const std::vector<int>& values : {cells, cats, efforts, depths, firstEfforts})
        std::cout << std::setw(12) << Range(values);
    std::cout << std::endl;
}
}  // namespace

int main(int argc, char** argv)
{
    const std::uint64_t seed = argc > 1 ? std::stoull(argv[1]) : 1;
    const auto definitions = CatDefinitionCollection::Load("cats/shapes.txt");
    BoardEditor editor(*definitions, seed);
    std::cout << "             boards  decoys  cells       cats        effort      depth       first cat\n";
    for (const BoardClass& boardClass : BOARD_CLASSES)
    {
        const std::vector<Board> boards = MakeBoards(boardClass, *definitions, editor, seed);

        std::ofstream file(Assets::Path("boards") / (std::string(boardClass.name) + ".txt"));
        file << "# Made by tools/boards/make_boards.cpp with seed " << seed << ".\n\n";
        for (const Board& board : boards)
            file << DrawBoard(board);
        PrintDifficulty(boardClass, boards, *definitions);
    }
}
