// Makes the boards of assets/boards (the starter boards are drawn by hand) and prints how hard they are. The same seed
// always makes the same boards.
// usage: make_boards [seed [boards in a class]]

#include <algorithm>
#include <atomic>
#include <deque>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <thread>

#include "boards/BoardMaker.h"
#include "engine/files/Assets.h"
#include "puzzle/BoardCollection.h"
#include "puzzle/BoardText.h"
#include "puzzle/CatDefinitionCollection.h"
#include "puzzle/Drawing.h"

namespace
{
constexpr std::size_t BOARDS_IN_A_CLASS = 600;
/// A board is picked from the drafts of that many attempts. A figure that gives none has a few more goes.
constexpr int ATTEMPTS = 5, GOES = 6;

std::vector<Figure> ReadFigures()
{
    std::vector<Figure> figures;
    for (const Drawing& drawing : Drawing::ReadFile(Assets::Path("../tools/boards/figures.txt")))
        figures.push_back({drawing.heading[0], Silhouette(drawing.Cells()).Trimmed()});
    return figures;
}

/// The figures of the class's size in random order, every cat twice.
std::deque<Figure> LineUp(const BoardClass& boardClass, Random& random)
{
    std::deque<Figure> queue;
    for (const Figure& figure : ReadFigures())
    {
        const bool isCat = figure.name.starts_with("cat-") || figure.name.starts_with("kitten");
        if (boardClass.cells.DistanceTo(figure.silhouette.CellCount()) == 0)
            queue.insert(queue.end(), isCat ? 2 : 1, figure);
    }
    random.Shuffle(queue);
    return queue;
}

std::vector<Draft> DraftOne(
    const Figure& figure, const BoardClass& boardClass, const CatDefinitionCollection& definitions, Random random)
{
    const Bitboard bitboard(figure.silhouette, definitions);
    std::vector<Draft> drafts;
    for (int go = 0; go < GOES && drafts.empty(); ++go)
        drafts = DraftBoards(bitboard, boardClass, ATTEMPTS, Random(random.Next()));
    return drafts;
}

/// For each of the first figures, on all cores.
std::vector<std::vector<Draft>> DraftMany(const std::deque<Figure>& figures, std::size_t count,
    const BoardClass& boardClass, const CatDefinitionCollection& definitions, std::uint64_t seed)
{
    std::vector<std::vector<Draft>> drafts(std::min(count, figures.size()));
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> threads;
    for (unsigned thread = 0; thread < std::max(1u, std::thread::hardware_concurrency()); ++thread)
        threads.emplace_back(
            [&]
            {
                for (std::size_t index; (index = next++) < drafts.size();)
                    drafts[index] = DraftOne(figures[index], boardClass, definitions, Random(seed + index));
            });
    threads.clear();
    return drafts;
}

/// The figures take turns. One that has given a board queues up again, one that has none left to give drops out.
std::vector<Board> MakeBoards(const BoardClass& boardClass, std::size_t count,
    const CatDefinitionCollection& definitions, BoardEditor& editor, Random random)
{
    std::deque<Figure> queue = LineUp(boardClass, random);
    std::vector<Board> boards;
    while (boards.size() < count && !queue.empty())
        for (const auto& drafts : DraftMany(queue, count - boards.size(), boardClass, definitions, random.Next()))
        {
            if (std::optional<Board> board = editor.Finish(boardClass, queue.front(), drafts))
            {
                boards.push_back(std::move(*board));
                queue.push_back(queue.front());
            }
            queue.pop_front();
        }
    std::ranges::sort(boards, {}, &Board::boardID);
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
    std::vector<int> cells, cats, efforts, worstEfforts, insights, traps;
    int decoys = 0;
    for (const Board& board : boards)
    {
        const Bitboard bitboard(Silhouette(board.GetBoolShape()), definitions);
        const Thinking thinking = Thinking::Through(bitboard, CountCats(board));
        cells.push_back(bitboard.cellCount());
        cats.push_back(static_cast<int>(board.cats.size()));
        efforts.push_back(thinking.effort);
        worstEfforts.push_back(thinking.effortAtWorst);
        insights.push_back(thinking.insights);
        traps.push_back(thinking.traps);
        decoys += std::any_of(board.cats.begin(), board.cats.end(), [](const auto& cat) { return cat.isRedHerring; });
    }
    std::cout << std::left << std::setw(13) << boardClass.name << std::setw(8) << boards.size() << std::setw(8)
              << decoys;
    for (const std::vector<int>& values : {cells, cats, efforts, worstEfforts, insights, traps})
        std::cout << std::setw(12) << Range(values);
    std::cout << std::endl;
}
}  // namespace

int main(int argc, char** argv)
{
    const std::uint64_t seed = argc > 1 ? std::stoull(argv[1]) : 1;
    const std::size_t count = argc > 2 ? std::stoul(argv[2]) : BOARDS_IN_A_CLASS;
    const auto definitions = CatDefinitionCollection::Load("cats/shapes.txt");
    BoardEditor editor(*definitions, seed);
    for (const char* file : {"boards/first-starter.txt", "boards/hard-starter.txt"})
        for (const auto starters = BoardCollection::Load(file); const auto& board : starters->boards)
            editor.Remember(*board);

    std::cout << "             boards  decoys  cells       cats        effort      at worst    insights    traps\n";
    for (const BoardClass& boardClass : BOARD_CLASSES)
    {
        const std::vector<Board> boards = MakeBoards(boardClass, count, *definitions, editor, Random(seed));

        std::ofstream file(Assets::Path("boards") / (std::string(boardClass.name) + ".txt"));
        file << "# Made by tools/boards/make_boards.cpp with seed " << seed << ".\n\n";
        for (const Board& board : boards)
            file << DrawBoard(board);
        PrintDifficulty(boardClass, boards, *definitions);
    }
    for (const Figure& figure : ReadFigures())
        if (!editor.HasSeen(figure))
            std::cout << figure.name << " makes no board\n";
}
