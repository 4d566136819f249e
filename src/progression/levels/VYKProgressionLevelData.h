#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "progression/levels/VYKGameWonExpResult.h"

class FieldList;

/// What a win gives and what each level costs, in experience points (XP).
struct VYKProgressionLevelData
{
    static void DeclareFields(FieldList& fields);
    /// Why nobody could play by this table; no text when it is sound. Only a sound one may be asked.
    std::string FindFault() const;

    /// From the level below to this one. Levels beyond the table cost what its last one does.
    unsigned GetExperiencePointsNeededForLevel(unsigned level) const;
    std::uint64_t GetTotalExperiencePointsNeededForLevel(unsigned level) const;
    /// 0 for a bonus of another kind.
    unsigned GetNthWinOfTheDayBonusXp(VYKGameWonExpResult::BonusType type) const;

    // For tables that a program makes.
    void ClearLevelData(unsigned levelCount) { experiencePointThresholds.assign(levelCount, 0); }
    void AddNewLevel(unsigned level, unsigned experience) { experiencePointThresholds.at(level) = experience; }

    unsigned expEarnedOnGameWon = 0;
    unsigned firstWinOfTheDayExpBonus = 100, fifthWinOfTheDayExpBonus = 100, tenthWinOfTheDayExpBonus = 100;
    unsigned perfectGameExpBonus = 25;
    /// By level, from 0 on.
    std::vector<unsigned> experiencePointThresholds;
    /// Its multiples are celebrated more than other levels.
    unsigned significantLevelUpInterval = 50;
    /// Nobody gets further, not by a link and not by a damaged save.
    unsigned maxLevel = 9999;
};
