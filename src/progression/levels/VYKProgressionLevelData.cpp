/*
 * Holds the costs of levels and the XP of wins, and checks them before play. FindFault has to pass
 * first, since the lookups and the level loop of the manager count on a filled table without free
 * levels. A cost is that of one step, and totals are summed from those steps.
 */
#include "progression/levels/VYKProgressionLevelData.h"

#include <algorithm>

#include "engine/data/Fields.h"

void VYKProgressionLevelData::DeclareFields(FieldList& fields)
{
    fields.Add("expEarnedOnGameWon", &VYKProgressionLevelData::expEarnedOnGameWon);
    fields.Add("firstWinOfTheDayExpBonus", &VYKProgressionLevelData::firstWinOfTheDayExpBonus);
    fields.Add("fifthWinOfTheDayExpBonus", &VYKProgressionLevelData::fifthWinOfTheDayExpBonus);
    fields.Add("tenthWinOfTheDayExpBonus", &VYKProgressionLevelData::tenthWinOfTheDayExpBonus);
    fields.Add("perfectGameExpBonus", &VYKProgressionLevelData::perfectGameExpBonus);
    fields.Add("experiencePointThresholds", &VYKProgressionLevelData::experiencePointThresholds);
    fields.Add("significantLevelUpInterval", &VYKProgressionLevelData::significantLevelUpInterval);
    fields.Add("maxLevel", &VYKProgressionLevelData::maxLevel);
}

std::string VYKProgressionLevelData::FindFault() const
{
    // Players begin at level 1.
    constexpr std::size_t FIRST_EARNED_LEVEL = 2;
    // Entries 0 and 1 may be 0, as no one pays for them. A later 0 would make a level free, and
    // "cost - 1", the manager's cap on XP, would wrap around.
    const auto& thresholds = experiencePointThresholds;
    if (thresholds.size() <= FIRST_EARNED_LEVEL ||
        std::count(thresholds.begin() + FIRST_EARNED_LEVEL, thresholds.end(), 0u))
        return "every level from 2 on must cost XP";
    if (expEarnedOnGameWon == 0 || significantLevelUpInterval == 0 || maxLevel == 0)
        return "the XP of a win, the interval of significant levels and the highest level must be above 0";
    return {};
}

unsigned VYKProgressionLevelData::GetExperiencePointsNeededForLevel(unsigned level) const
{
    // With the table {0, 0, 100, 150}, level 3 and level 10 both cost 150.
    return experiencePointThresholds.at(std::min<std::size_t>(level, experiencePointThresholds.size() - 1));
}

std::uint64_t VYKProgressionLevelData::GetTotalExperiencePointsNeededForLevel(unsigned level) const
{
    // 64 bits, as many levels together may exceed an unsigned. The table above gives 250 for level
    // 3.
    std::uint64_t total = 0;
    for (unsigned passed = 0; passed <= level; ++passed)
        total += GetExperiencePointsNeededForLevel(passed);
    return total;
}

unsigned VYKProgressionLevelData::GetNthWinOfTheDayBonusXp(VYKGameWonExpResult::BonusType type) const
{
    using enum VYKGameWonExpResult::BonusType;
    switch (type)
    {
    case FirstWinOfTheDay:
        return firstWinOfTheDayExpBonus;
    case FifthWinOfTheDay:
        return fifthWinOfTheDayExpBonus;
    case TenthWinOfTheDay:
        return tenthWinOfTheDayExpBonus;
    default:
        return 0;
    }
}
