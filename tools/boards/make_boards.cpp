// Makes the boards of assets/boards and prints how hard they are. The same seed always makes the same boards.
// usage: make_boards [seed]

#include <fstream>
#include <iostream>
#include <set>

#include "boards/BoardMaker.h"
#include "boards/Forms.h"
#include "engine/Assets.h"
#include "puzzle/BoardText.h"
#include "puzzle/CatDefinitionCollection.h"
#include "puzzle/Drawing.h"

namespace
{
constexpr int BOARDS_IN_A_CLASS = 330;

// clang-format off
constexpr BoardClass CLASSES[] = {
    //                                            cells   cats    effort  first decoys
    {Board::Difficulty::Easy,       "easy",        10, 20, 3, 6,   0,  2,  1,    0},
    {Board::Difficulty::MediumEasy, "medium-easy", 21, 29, 5, 8,   4,  8,  4,    0},
    {Board::Difficulty::MediumHard, "medium-hard", 30, 39, 7, 11, 12, 18,  6,   25},
    {Board::Difficulty::Hard,       "hard",        40, 54, 10, 13, 24, 60, 10,  40},
};
// clang-format on

std::vector<Board> MakeBoards(const BoardClass& boardClass, const std::vector<Drawing>& figures,
    const CatDefinitionCollection& definitions, std::uint64_t seed)
{
    BoardMaker maker(definitions, boardClass, seed);
    std::vector<Board> boards;
    std::set<Silhouette> known;
    for (const Drawing& figure : figures)
    {
        const Silhouette silhouette = Silhouette::FromDrawing(figure);
        const int cells = silhouette.CellCount();
        if (cells < boardClass.fewestCells || cells > boardClass.mostCells)
            continue;
        known.insert(silhouette.Normal());
        if (std::optional<Board> board = maker.Make(figure.heading[0], silhouette))
            boards.push_back(std::move(*board));
        else
            std::cout << "no board: " << figure.heading[0] << " " << cells << "\n";
    }
    std::cout << boards.size() << " figures\n";

    Random random(seed);
    int number = 0;
    for (const Silhouette& form : MakeForms(boardClass.fewestCells, boardClass.mostCells, 700, random))
    {
        if (static_cast<int>(boards.size()) == BOARDS_IN_A_CLASS)
            break;
        if (!known.insert(form.Normal()).second)
            continue;
        if (std::optional<Board> board = maker.Make(std::to_string(number + 1), form))
        {
            boards.push_back(std::move(*board));
            ++number;
        }
    }
    return boards;
}
}  // namespace

int main(int argc, char** argv)
{
    const std::uint64_t seed = argc > 1 ? std::stoull(argv[1]) : 1;
    const CatDefinitionCollection definitions = CatDefinitionCollection::Load(Assets::Path("cats/shapes.txt"));
    const std::vector<Drawing> figures = Drawing::ReadFile(Assets::Path("../tools/boards/figures.txt"));
    for (const BoardClass& boardClass : CLASSES)
    {
        const std::vector<Board> boards = MakeBoards(boardClass, figures, definitions, seed);
        std::ofstream file(Assets::Path("boards") / (std::string(boardClass.name) + ".txt"));
        for (const Board& board : boards)
            file << DrawBoard(board);
        std::cout << boardClass.name << ": " << boards.size() << "\n";
    }
}
