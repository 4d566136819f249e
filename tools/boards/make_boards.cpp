// Makes the boards of assets/boards (the starter boards are drawn by hand) or the daily ones of assets/server/boards,
// and prints how hard they are. The same seed always makes the same boards.
// usage: make_boards [seed [boards in a class]]
//        make_boards mend [seed]
//        make_boards daily [seed [threads]]

#include <algorithm>
#include <iomanip>
#include <iostream>
#include <thread>

#include "boards/DailyYear.h"
#include "core/values/KVNNumberText.h"
#include "engine/basics/Console.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"
#include "puzzle/BoardCollection.h"
#include "puzzle/BoardText.h"
#include "puzzle/CatDefinitionCollection.h"

namespace
{
// How many boards a class gets when no count is given, and the number up to which mending fills a
// class.
constexpr std::size_t BOARDS_IN_A_CLASS = 600;

// A collection's name becomes a path below the assets: "hard-starter" gives
// "boards/hard-starter.txt".
std::string FileOf(const std::string& collection)
{
    return "boards/" + collection + ".txt";
}

/// The least, the middle and the greatest of the values.
std::string Range(std::vector<int> values)
{
    // Works on its own copy, so the caller's order stays. There must be at least one value. Of an
    // even number the upper middle one counts: 4 1 3 2 gives "1 3 4".
    std::sort(values.begin(), values.end());
    return std::to_string(values.front()) + " " + std::to_string(values[values.size() / 2]) + " " +
           std::to_string(values.back());
}

// Prints one row of the table whose heading `Run` prints. The widths 19, 8, 8 and six times 12
// must match the columns there.
void PrintDifficulty(
    const std::string& name, const std::vector<Board>& boards, const CatDefinitionCollection& definitions)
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
        // Counts boards, not cats: a board with three red herrings adds 1.
        decoys += std::any_of(board.cats.begin(), board.cats.end(), [](const auto& cat) { return cat.isRedHerring; });
    }
    std::cout << std::left << std::setw(19) << name << std::setw(8) << boards.size() << std::setw(8) << decoys;
    // In the order of the heading; each list becomes one column.
    for (const std::vector<int>& values : {cells, cats, efforts, worstEfforts, insights, traps})
        std::cout << std::setw(12) << Range(values);
    std::cout << std::endl;
}

// Rewrites the file as a whole, then prints its row. After mending, the first line names the seed
// of that run, though the boards that were kept may come from another.
void Write(const std::string& path, const std::vector<Board>& boards, std::uint64_t seed,
    const CatDefinitionCollection& definitions)
{
    std::string text = "# Made by tools/boards/make_boards.cpp with seed " + std::to_string(seed) + ".\n\n";
    for (const Board& board : boards)
        text += DrawBoard(board);
    Files::Write(Assets::Path(path), text, 0666);
    PrintDifficulty(std::filesystem::path(path).stem(), boards, definitions);
}

/// Throws when one can't be read: left out, it would be replaced or get a twin.
std::vector<BoardCollection::BoardPtr> ReadBoards(const std::string& file)
{
    // Loading goes on after a board that can't be read and only tells the console, so an error
    // heard meanwhile is the sign. Because of `&=`, later harmless messages can't undo it.
    bool isWhole = true;
    Console::Listen([&](Console::Level level, std::string_view) { isWhole &= level != Console::Level::Error; });
    std::vector<BoardCollection::BoardPtr> boards = BoardCollection::Load(file)->boards;
    // The listener refers to the local `isWhole`, so the console gets an empty one before the
    // function is left below.
    Console::Listen({});
    if (!isWhole)
        throw std::runtime_error("No board was changed. Correct that one first.");
    return boards;
}

// Must run before new boards are made, since the editor can only avoid a twin of a board it
// remembers.
void KeepClearOf(const std::string& file, BoardEditor& editor)
{
    for (const BoardCollection::BoardPtr& board : ReadBoards(file))
        editor.Remember(*board);
}

void MakeShippedBoards(
    BoardEditor& editor, const CatDefinitionCollection& definitions, std::uint64_t seed, std::size_t count)
{
    BoardFactory factory(definitions, editor, std::thread::hardware_concurrency());
    const std::vector<Figure> figures = ReadFigures();
    // Each class starts from the same seed with a `Random` of its own, so the numbers it draws
    // don't depend on how many the classes before it have used.
    for (const BoardClass& boardClass : BOARD_CLASSES)
        Write(FileOf(boardClass.name), factory.MakeBoards(boardClass, figures, count, Random(seed)), seed, definitions);
    // Comes after the last class, as until then a figure may still find its board. This only
    // informs; the files are already written.
    for (const Figure& figure : figures)
        if (!editor.HasSeen(figure))
            std::cout << figure.name << " makes no board\n";
}

bool Suits(const BoardClass& boardClass, const Board& board)
{
    // Red herrings don't count: a board of seven cats with two of them is judged as one of five.
    const auto cats = std::ranges::count(board.cats, false, &Board::BoardSolutionCatPosition::isRedHerring);
    return boardClass.cats.DistanceTo(static_cast<int>(cats)) == 0;
}

/// Boards with too few or too many cats for their class make way for new ones, and deleted ones are replaced. All
/// others stay as they are.
void MendShippedBoards(BoardEditor& editor, const CatDefinitionCollection& definitions, std::uint64_t seed)
{
    // All files are read before the first is written, so one that can't be read stops the run
    // while everything is still as it was. The editor also gets to know the boards that are about
    // to be dropped.
    for (const BoardClass& boardClass : BOARD_CLASSES)
        KeepClearOf(FileOf(boardClass.name), editor);
    for (const DailyYear& year : DAILY_YEARS)
        KeepClearOf(year.file, editor);

    BoardFactory factory(definitions, editor, std::thread::hardware_concurrency());
    const std::vector<Figure> figures = ReadFigures();
    for (const BoardClass& boardClass : BOARD_CLASSES)
    {
        const std::vector<BoardCollection::BoardPtr> formerBoards = ReadBoards(FileOf(boardClass.name));
        std::vector<Board> boards;
        for (const BoardCollection::BoardPtr& board : formerBoards)
            if (Suits(boardClass, *board))
                boards.push_back(*board);
        // A class is left alone only when nothing was dropped and it is full. Merely being full
        // isn't enough, because dropped boards have to leave the file too.
        if (boards.size() == formerBoards.size() && boards.size() >= BOARDS_IN_A_CLASS)
            continue;
        // `std::min` keeps the unsigned difference from wrapping around. With 597 boards kept, 3
        // are missing; with 606 kept, none are, and the file just loses the dropped ones.
        const std::size_t numMissing = BOARDS_IN_A_CLASS - std::min(boards.size(), BOARDS_IN_A_CLASS);
        for (Board& board : factory.MakeBoards(boardClass, figures, numMissing, Random(seed)))
            boards.push_back(std::move(board));
        // The new boards stand at the end so far. Sorted by ID, the order no longer depends on
        // which run made a board.
        std::ranges::sort(boards, {}, &Board::boardID);
        Write(FileOf(boardClass.name), boards, seed, definitions);
    }
}

void MakeDailyBoards(
    BoardEditor& editor, const CatDefinitionCollection& definitions, std::uint64_t seed, unsigned numThreads)
{
    // Only the shipped boards are remembered here. The daily files themselves are written anew as
    // a whole, so what they held doesn't matter.
    for (const BoardClass& boardClass : BOARD_CLASSES)
        KeepClearOf(FileOf(boardClass.name), editor);
    BoardFactory factory(definitions, editor, numThreads);
    // Hands every year a seed of its own, in the order of `DAILY_YEARS`. A year added at the end
    // leaves the seeds of those before it unchanged.
    Random random(seed);
    for (const DailyYear& year : DAILY_YEARS)
        Write(year.file, year.MakeBoards(factory, Random(random.Next())), seed, definitions);
}

void Run(std::span<const char* const> arguments)
{
    const std::string_view what = arguments.empty() ? "" : arguments[0];
    const bool isDaily = what == "daily", isMending = what == "mend";
    // As a number, true is 1, so exactly the leading word is skipped: "daily 7 4" leaves "7 4",
    // while "7 300" stays whole.
    const auto numbers = arguments.subspan(isDaily || isMending);
    // Checked before anything is loaded or written, and `numberAt` relies on it when it
    // dereferences the result. A mistyped "daily" or "mend" ends here too, as it is taken for a
    // number.
    for (const char* text : numbers)
        if (!ParseInteger<std::uint64_t>(text))
            throw std::runtime_error(
                std::string(text) + " is no number. tools/make_boards tells what may be said here.");
    const auto numberAt = [&](std::size_t place, std::uint64_t otherwise)
    { return place < numbers.size() ? *ParseInteger<std::uint64_t>(numbers[place]) : otherwise; };
    const std::uint64_t seed = numberAt(0, 1);
    const auto definitions = CatDefinitionCollection::Load("cats/shapes.txt");
    BoardEditor editor(*definitions, seed);
    // The starter boards are remembered for all three ways of running.
    KeepClearOf(FileOf("first-starter"), editor);
    KeepClearOf(FileOf("hard-starter"), editor);

    std::cout
        << "                   boards  decoys  cells       cats        effort      at worst    insights    traps\n";
    // The second number means threads for the daily boards but boards in a class for the shipped
    // ones; mending doesn't look at it.
    if (isDaily)
        MakeDailyBoards(editor, *definitions, seed, numberAt(1, std::thread::hardware_concurrency()));
    else if (isMending)
        MendShippedBoards(editor, *definitions, seed);
    else
        MakeShippedBoards(editor, *definitions, seed, numberAt(1, BOARDS_IN_A_CLASS));
}
}  // namespace

int main(int argc, char** argv)
{
    try
    {
        // Leaves out the program's own name, so the first argument is at index 0.
        Run({argv + 1, argv + argc});
    }
    catch (const std::exception& problem)
    {
        // Goes to the error stream, so that it doesn't get into a table that is redirected to a
        // file.
        std::cerr << problem.what() << "\n";
        return 1;
    }
}
