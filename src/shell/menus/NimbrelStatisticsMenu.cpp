/*
 * Builds the statistics rows section by section: the two modes, daily challenges, collection and
 * leveling. Instead of a number, a row gets a function that fetches the figure and writes it for
 * the given culture. These functions run after the builders have returned, so they hold copies of
 * what they need and look up the statistics and the progression anew. Sections whose managers are
 * absent or switched off are left out.
 */
#include "shell/menus/NimbrelStatisticsMenu.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "engine/text/Culture.h"
#include "progression/levels/NimbrelProgressionManager.h"
#include "statistics/NimbrelStatistics.h"

namespace
{
using enum LocKey;
using Games = NimbrelStatistics::Games;
using SkinType = NimbrelProgressionManager::SkinType;

NimbrelStatistics& statistics()
{
    return NimbrelStatistics::instance();
}

// Dereferenced without a check, so it may be called only when there is a progression manager. The
// rows that use it are built only if progression is enabled.
const NimbrelProgressionManager& progression()
{
    return *NimbrelProgressionManager::gameInstance();
}

// The flag belongs to the statistics and is passed on as a reference, so it must outlive the rows.
void AddHeader(VYKListViewEntries& rows, std::string id, LocKey name, bool& isCollapsed)
{
    rows.push_back(std::make_shared<VYKListViewEntryModelHeader>(std::move(id), name, isCollapsed));
}

void AddStat(VYKListViewEntries& rows, std::string id, LocKey name, VYKListViewEntryModelStat::Stat value)
{
    rows.push_back(std::make_shared<VYKListViewEntryModelStat>(std::move(id), name, std::move(value)));
}

void AddMode(VYKListViewEntries& rows, Games mode, LocKey name, bool& isCollapsed)
{
    // Whether it is the hard mode becomes part of the id, so the rows of the two modes don't share
    // one. This function captures by reference, which is fine only because it is used up before
    // `AddMode` returns.
    const auto id = [&](const char* pattern) { return FormatText(pattern, mode == Games::HardMode); };
    // Takes the name of a figure and returns the function for its row. The inner function copies
    // `stat` and `mode`, since both are gone by the time it runs. The copy of `stat` is just the
    // pointer, so pass only names that last, like the constants below.
    const auto timeOf = [mode](const char* stat)
    { return [=](const Culture& culture) { return statistics().RecordOf(stat, mode).ValueString(culture); }; };
    AddHeader(rows, id("Header_{0}"), name, isCollapsed);
    AddStat(rows, id("ShortestTime_{0}"), VYK_SHORTEST_WINNING_TIME, timeOf(NimbrelStatistics::STAT_SHORTEST_WIN_TIME));
    AddStat(rows, id("LongestTime_{0}"), VYK_LONGEST_WINNING_TIME, timeOf(NimbrelStatistics::STAT_LONGEST_WIN_TIME));
    AddStat(rows, id("AvgTime_{0}"), VYK_AVERAGE_WINNING_TIME, timeOf(NimbrelStatistics::STAT_AVG_WIN_TIME));
}

void AddDailyChallenges(VYKListViewEntries& rows, Ref<VYKDailyChallengeManager> daily)
{
    // The manager reference is copied into the function, as the parameter doesn't live as long as
    // the row.
    const auto crowns = [daily](const Culture& culture)
    { return culture.Number(daily->archives().GetTotalNumOfCompletedChallenges()); };
    const auto trophies = [daily](const Culture& culture) {
        // Bronze together with `orHigher` counts the bronze trophies and those ranked above them.
        return culture.Number(
            daily->GetNumTrophiesOfTypeEarned(VYKDailyChallengeTrophyType::Bronze, /*orHigher*/ true));
    };
    AddHeader(rows, "DailyChallenge", VYK_DAILY_CHALLENGE, statistics().isDailyChallengeHeaderCollapsed);
    AddStat(rows, "Crowns", CAT_DAILY_CHALLENGE_CROWNS, crowns);
    AddStat(rows, "Trophies", VYK_TROPHIES, trophies);
}

void AddCollection(VYKListViewEntries& rows)
{
    // One function serves both families: it returns a new one that has its own copy of `family`.
    // With 3 of 12 unlocked, the row reads 3/12.
    const auto skinsOf = [](SkinType family)
    {
        return [family](const Culture&)
        {
            const auto [unlocked, total] = progression().CountUnlockedAndTotalSkinsForType(family);
            return FormatText("{0}/{1}", unlocked, total);
        };
    };
    const auto titles = [](const Culture&)
    {
        return FormatText("{0}/{1}", progression().CountUnlockedTitles(/*countLeveledUpTitles*/ false),
            progression().titles().titles.size());
    };
    AddHeader(rows, "PROGRESSION", CAT_STATISTICSMENU_PROGRESSION, statistics().isProgressionHeaderCollapsed);
    AddStat(rows, "CAT_SKINS", CAT_STATISTICS_CAT_SKINS_COLLECTED, skinsOf(SkinType::Cat));
    AddStat(rows, "BLOCK_SKINS", CAT_STATISTICS_BLOCK_SKINS_COLLECTED, skinsOf(SkinType::Block));
    AddStat(rows, "TITLES", CAT_STATISTICS_TITLES_COLLECTED, titles);
}

void AddLeveling(VYKListViewEntries& rows)
{
    using Manager = NimbrelProgressionManager;
    // Takes a pointer to a member function and calls it on the current manager when the row is
    // read. The cast brings the results to one integer type; a fraction would be cut off.
    const auto numberOf = [](auto figure)
    {
        return [figure](const Culture& culture)
        { return culture.Number(static_cast<std::int64_t>((progression().*figure)())); };
    };
    AddHeader(rows, "LEVELING", VYK_LEVELING, statistics().isLevelingHeaderCollapsed);
    AddStat(rows, "LEVEL", VYK_LEVEL, numberOf(&Manager::playerLevel));
    AddStat(rows, "TOTAL_XP", CAT_TOTAL_XP, numberOf(&Manager::GetTotalPlayerExp));
    AddStat(
        rows, "XP_TO_NEXT_LEVEL", CAT_XP_TO_NEXT_LEVEL, numberOf(&Manager::GetRemainingExpThresholdForNextPlayerLevel));
}
}  // namespace

VYKListViewEntries GetListViewEntriesForStatisticsMenu()
{
    VYKListViewEntries rows;
    AddMode(rows, Games::NormalMode, CAT_STATISTICSMENU_DIFFICULTY_NORMAL, statistics().isNormalModeHeaderCollapsed);
    AddMode(rows, Games::HardMode, CAT_STATISTICSMENU_DIFFICULTY_HARD, statistics().isHardModeHeaderCollapsed);
    // Checked here, so `AddDailyChallenges` can use the manager without asking again.
    if (const Ref<VYKDailyChallengeManager> daily = VYKDailyChallengeManager::instance())
        AddDailyChallenges(rows, daily);
    // Both sections call `progression()`, so they must stay behind this check.
    if (VYKProgressionManager::IsProgressionEnabled())
    {
        AddCollection(rows);
        AddLeveling(rows);
    }
    return rows;
}
