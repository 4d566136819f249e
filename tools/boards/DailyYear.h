#pragma once

#include "boards/BoardFactory.h"

/// One file of the server's daily boards: a board for every day of a year. Even and odd years take turns, so a board
/// comes back after two years.
struct DailyYear
{
    /// Below `assets/`.
    const char* file;
    bool hasLeapDay;
    Board::Difficulty lighter, heavier;
    /// Of a hundred boards.
    int lighterBoards;

    /// "01-01" to "12-31".
    std::vector<std::string> Days() const;
    /// In the order of the days, each with an id such as "02-14-heart". Throws when the figures give too few.
    std::vector<Board> MakeBoards(BoardFactory& factory, Random random) const;
};

inline constexpr DailyYear DAILY_YEARS[] = {
    {"server/boards/normal-even-years.txt", true, Board::Difficulty::Easy, Board::Difficulty::MediumEasy, 25},
    {"server/boards/normal-odd-years.txt", false, Board::Difficulty::Easy, Board::Difficulty::MediumEasy, 25},
    {"server/boards/hard-even-years.txt", true, Board::Difficulty::MediumHard, Board::Difficulty::Hard, 50},
    {"server/boards/hard-odd-years.txt", false, Board::Difficulty::MediumHard, Board::Difficulty::Hard, 50},
};

/// A figure that suits a day.
struct Season
{
    std::string day, figure;
};

/// All of `seasons.txt`, in its order.
std::vector<Season> ReadSeasons();
