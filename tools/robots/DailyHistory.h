#pragma once

#include <string>
#include <string_view>
#include <vector>

class KVNIStorageWriter;
class VYKDailyChallengeArchives;

/// The daily challenges that a player has behind them, drawn month by month with a letter for each day: `J` is a
/// jewelled crown, `c` a plain one, `v` a board that was only dealt, and a dot one that never was.
///
///     board.OpenGameOn("first-crown", DailyHistory().Month(2026, 3, "JJc.vJ").Crowns(2026, 2, 20));
///
/// Such a player has seen the calendar before.
class DailyHistory
{
public:
    DailyHistory& Month(int year, int month, std::string_view days);
    /// Jewelled ones, from the first of the month on.
    DailyHistory& Crowns(int year, int month, int count) { return Month(year, month, std::string(count, 'J')); }

    /// As a change of the save, before the game is opened.
    void operator()(KVNIStorageWriter& save) const;
    /// For a game that is running: `history.AddTo(VYKDailyChallengeManager::instance()->archives())`.
    void AddTo(VYKDailyChallengeArchives& archives) const;

    /// What the archives know of that month, in the same letters and without the dots at the end.
    static std::string Draw(const VYKDailyChallengeArchives& archives, int year, int month);

private:
    struct DrawnMonth
    {
        int year, month;
        std::string days;
    };

    std::vector<DrawnMonth> months;
};
