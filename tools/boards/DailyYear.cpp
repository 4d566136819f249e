/*
 * Makes a year's boards in two steps and deals them out to the days. The figures of the seasons go
 * first and leave the list, so the other boards are made without them; those are spread out and
 * fill the remaining days in order. One random sequence runs through all the steps, so changing
 * their order changes the boards that a seed gives.
 */
#include "boards/DailyYear.h"

#include <chrono>
#include <fstream>
#include <map>
#include <sstream>
#include <utility>

#include "core/values/KVNTextFormat.h"
#include "engine/files/Assets.h"

namespace
{
using BoardsByDay = std::map<std::string, Board>;

// The difficulty must have an entry in the table.
const BoardClass& ClassOf(Board::Difficulty difficulty)
{
    return *std::ranges::find(BOARD_CLASSES, difficulty, &BoardClass::difficulty);
}

Silhouette OutlineOf(const Board& board)
{
    return Silhouette(board.GetBoolShape());
}

/// A day whose figures make no board of these classes gets none. The figures of the seasons are taken off the list.
BoardsByDay MakeSeasonalBoards(
    const DailyYear& year, std::vector<Figure>& figures, BoardFactory& factory, Random& random)
{
    const std::vector<Season> seasons = ReadSeasons();
    BoardsByDay boards;
    for (const auto& [day, name] : seasons)
    {
        const auto figure = std::ranges::find(figures, name, &Figure::name);
        if (figure == figures.end())
            throw std::runtime_error("There is no figure " + name);
        // The lighter class steps in only when the heavier one gave no board. In a normal year, a
        // figure of 15 cells is below the 18 of medium-easy and goes straight to easy. When
        // several figures share a day, the first board that works out keeps it.
        for (const Board::Difficulty difficulty : {year.heavier, year.lighter})
        {
            const bool isTooSmall = figure->silhouette.CellCount() < ClassOf(difficulty).cells.least;
            if (isTooSmall || boards.contains(day))
                continue;
            if (std::optional<Board> board = factory.MakeBoard(ClassOf(difficulty), *figure, Random(random.Next())))
                boards[day] = std::move(*board);
        }
    }
    // Not before the loop is done, for a figure may serve several days and is looked up for each.
    for (const Season& season : seasons)
        std::erase_if(figures, [&](const Figure& figure) { return figure.name == season.figure; });
    return boards;
}

// With a share of 25, 360 boards call for 90 lighter ones. If only 80 turn up, the heavier class
// is asked for 280 and makes up for the shortage.
std::vector<Board> MakeOtherBoards(
    const DailyYear& year, std::size_t count, std::span<const Figure> figures, BoardFactory& factory, Random& random)
{
    std::vector<Board> boards =
        factory.MakeBoards(ClassOf(year.lighter), figures, count * year.lighterBoards / 100, Random(random.Next()));
    for (Board& board :
        factory.MakeBoards(ClassOf(year.heavier), figures, count - boards.size(), Random(random.Next())))
        boards.push_back(std::move(board));
    if (boards.size() < count)
        throw std::runtime_error(std::string("The figures give too few boards for ") + year.file);
    return boards;
}

/// In random order, but with the boards of one figure evenly spread over the year.
std::vector<Board> SpreadOut(std::vector<Board> boards, Random& random)
{
    constexpr int YEAR = 1'000'000;
    std::map<Silhouette, std::vector<Board>> byFigure;
    for (Board& board : boards)
        byFigure[OutlineOf(board)].push_back(std::move(board));

    std::multimap<int, Board> byPlace;
    for (auto& [figure, itsBoards] : byFigure)
    {
        // Four boards lie 250,000 apart: from a start at 70,000 they get 70,000, 320,000, 570,000
        // and 820,000. Boards of different figures may share a place, hence the multimap.
        const int distance = YEAR / static_cast<int>(itsBoards.size());
        // The lighter boards come first in the list and would otherwise take a figure's early
        // places.
        random.Shuffle(itsBoards);
        for (int place = random.Below(distance); Board & board : itsBoards)
            byPlace.emplace(std::exchange(place, place + distance), std::move(board));
    }
    boards.clear();
    for (auto& [place, board] : byPlace)
        boards.push_back(std::move(board));
    return boards;
}
}  // namespace

std::vector<std::string> DailyYear::Days() const
{
    // Only the lengths of the months matter, so one leap year and one common year stand for the
    // rest.
    const std::chrono::year year(hasLeapDay ? 2000 : 2001);
    std::vector<std::string> days;
    for (int month = 1; month <= 12; ++month)
        for (unsigned day = 1; day <= unsigned((year / month / std::chrono::last).day()); ++day)
            days.push_back(FormatText("{0:D2}-{1:D2}", month, day));
    return days;
}

std::vector<Board> DailyYear::MakeBoards(BoardFactory& factory, Random random) const
{
    const std::vector<Figure> allFigures = ReadFigures();
    const std::vector<std::string> days = Days();
    std::vector<Figure> figures = allFigures;
    const BoardsByDay seasonal = MakeSeasonalBoards(*this, figures, factory, random);
    const std::vector<Board> others =
        SpreadOut(MakeOtherBoards(*this, days.size() - seasonal.size(), figures, factory, random), random);

    std::vector<Board> boards;
    for (auto other = others.begin(); const std::string& day : days)
    {
        Board board = seasonal.contains(day) ? seasonal.at(day) : *other++;
        // Searches the full list, since the figures of the seasons are gone from the other. The
        // outline must equal that of a figure.
        board.boardID = day + "-" + std::ranges::find(allFigures, OutlineOf(board), &Figure::silhouette)->name;
        boards.push_back(std::move(board));
    }
    return boards;
}

std::vector<Season> ReadSeasons()
{
    std::vector<Season> seasons;
    std::ifstream file(Assets::Path("../tools/boards/seasons.txt"));
    // "heart 02-14 02-15" gives two entries. Blank lines and those that begin with a separate #
    // give none, and a file that can't be opened gives an empty list.
    for (std::string line; std::getline(file, line);)
    {
        std::istringstream words(line);
        if (std::string figure; words >> figure && figure != "#")
            for (std::string day; words >> day;)
                seasons.push_back({day, figure});
    }
    return seasons;
}
