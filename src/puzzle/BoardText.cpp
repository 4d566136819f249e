/*
 * Converts boards between their drawn text and Board. Reading turns letters into cat indices, A
 * being 0, and collects the rectangle around each cat's cells; the shape cut out of it identifies
 * the cat's type. Decoys come from the heading, as they have no cells to tell their type. The
 * finished board has to pass ValidateBoard before it is returned, and all errors on the way are
 * thrown. Writing reverses this without any check.
 */
#include "puzzle/BoardText.h"

#include <algorithm>
#include <array>
#include <climits>
#include <map>
#include <stdexcept>

#include "puzzle/CatDefinitionCollection.h"
#include "puzzle/Drawing.h"

namespace
{
constexpr char NO_CELL = '.';
constexpr char FIRST_CAT = 'A', LAST_CAT = 'Z';

int CatIndexFrom(char letter)
{
    if (letter < FIRST_CAT || letter > LAST_CAT)
        throw std::invalid_argument(std::string("a cat has a capital letter, not ") + letter);
    return letter - FIRST_CAT;
}

/// From "C=tBlock".
std::pair<int, Board::BoardSolutionCatPosition> DecoyFrom(const std::string& word)
{
    // The length is tested first, so that the second character and a type behind it exist.
    // C=tBlock gives index 2 and the type tBlock.
    const auto type =
        word.size() > 2 && word[1] == '=' ? EnumFromName<CatDefinition::CatType>(word.substr(2)) : std::nullopt;
    if (!type)
        throw std::invalid_argument("a decoy is written as its letter and type, C=tBlock, not " + word);
    return {CatIndexFrom(word[0]), {.type = *type, .isRedHerring = true}};
}

/// The rectangle around a cat's cells.
struct Bounds
{
    void Add(int x, int y)
    {
        left = std::min(left, x);
        right = std::max(right, x);
        top = std::min(top, y);
        bottom = std::max(bottom, y);
    }

    // Starting values that the first cell replaces on all four sides. A right edge still at -1
    // means that no cell was added, which CatOnCells relies on.
    int left = INT_MAX, top = INT_MAX, right = -1, bottom = -1;
};

/// Finds the cat whose shape is that of the cells with the index.
Board::BoardSolutionCatPosition CatOnCells(
    const KVN2DIntArray& board, int catIndex, const Bounds& bounds, const CatDefinitionCollection& definitions)
{
    // Bound in the order in which Bounds declares its members; reordering them there would swap
    // the edges here without an error.
    const auto [left, top, right, bottom] = bounds;
    if (right < 0)
        throw std::invalid_argument(std::string("cat ") + char(FIRST_CAT + catIndex) + " has no cells and is no decoy");

    // Other cats' cells inside the rectangle count as empty. In the drawing of hard-mug in the
    // header, D spans 3 by 2 cells, two of which belong to E and become false.
    KVN2DBoolArray shape(right - left + 1, bottom - top + 1);
    for (int y = top; y <= bottom; ++y)
        for (int x = left; x <= right; ++x)
            shape.Set(x - left, y - top, board.At(x, y) == catIndex);
    const CatDefinition* definition = definitions.FindDefinitionForShape(shape);
    if (!definition)
        throw std::invalid_argument(std::string("no cat looks like the cells of ") + char(FIRST_CAT + catIndex));
    return {left, top, definition->type(), false};
}
}  // namespace

Board BoardFromDrawing(const Drawing& drawing, const CatDefinitionCollection& definitions)
{
    if (drawing.heading.size() < 2)
        throw std::invalid_argument("a board's heading is its id and its difficulty");
    const auto difficulty = EnumFromName<Board::Difficulty>(drawing.heading[1]);
    if (!difficulty)
        throw std::invalid_argument("there is no difficulty " + drawing.heading[1]);

    Board board;
    board.boardID = drawing.heading[0];
    board.difficulty = *difficulty;
    board.shape = KVN2DIntArray(drawing.width(), drawing.height());
    board.shape.FillArrayWithValue(Board::EMPTY_CELL_SENTINEL);
    // One entry for each letter. CatIndexFrom throws for anything else, so the index stays within
    // the array.
    std::array<Bounds, LAST_CAT - FIRST_CAT + 1> bounds;
    int highestIndex = -1;
    for (int y = 0; y < drawing.height(); ++y)
        for (int x = 0; x < drawing.width(); ++x)
        {
            if (drawing.rows[y][x] == NO_CELL)
                continue;
            const int catIndex = CatIndexFrom(drawing.rows[y][x]);
            board.shape.Set(x, y, catIndex);
            bounds[catIndex].Add(x, y);
            highestIndex = std::max(highestIndex, catIndex);
        }

    // Sorted by index, so that the last entry has the highest letter. If a letter is given twice,
    // the first decoy stays.
    std::map<int, Board::BoardSolutionCatPosition> decoys;
    for (std::size_t word = 2; word < drawing.heading.size(); ++word)
        decoys.insert(DecoyFrom(drawing.heading[word]));
    if (!decoys.empty())
        highestIndex = std::max(highestIndex, decoys.rbegin()->first);

    board.cats.reserve(highestIndex + 1);
    // Letters may not be skipped: one that is neither drawn nor a decoy has no cells, and
    // CatOnCells throws. For hard-mug the highest index is 4, and C, index 2, is filled by the
    // decoy, which makes five cats.
    for (int catIndex = 0; catIndex <= highestIndex; ++catIndex)
    {
        const auto decoy = decoys.find(catIndex);
        board.cats.push_back(
            decoy != decoys.end() ? decoy->second : CatOnCells(board.shape, catIndex, bounds[catIndex], definitions));
    }
    // This also refuses a letter that is both drawn and a decoy, as the decoy is taken and its
    // cells remain uncovered. The returned board has its validation flags set.
    if (!board.ValidateBoard(definitions))
        throw std::invalid_argument("the cats of " + board.boardID + " don't solve it");
    return board;
}

std::string DrawBoard(const Board& board)
{
    std::string text = board.boardID + " " + std::string(NameOf(board.difficulty));
    // Decoys are written with their letters, since their indices have to come out the same when
    // the text is read again.
    for (std::size_t catIndex = 0; catIndex < board.cats.size(); ++catIndex)
        if (board.cats[catIndex].isRedHerring)
            text +=
                std::string(" ") + char(FIRST_CAT + catIndex) + "=" + std::string(NameOf(board.cats[catIndex].type));
    text += "\n";

    for (int y = 0; y < board.shape.height(); ++y)
    {
        for (int x = 0; x < board.shape.width(); ++x)
        {
            const int catIndex = board.shape.At(x, y);
            text += catIndex == Board::EMPTY_CELL_SENTINEL ? NO_CELL : char(FIRST_CAT + catIndex);
        }
        text += "\n";
    }
    return text + "\n";
}
