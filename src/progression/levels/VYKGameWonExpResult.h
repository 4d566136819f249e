#pragma once

#include <vector>

#include "progression/levels/VYKProgressionDelta.h"

/// The XP of one win, and what was added to them.
class VYKGameWonExpResult
{
public:
    /// What a win may earn more XP for, by rising importance.
    enum class BonusType
    {
        None = -1,
        XpEvent = 1,
        PerfectGame = 2,
        FirstWinOfTheDay = 3,
        FifthWinOfTheDay = 4,
        TenthWinOfTheDay = 5,
        Count = 6
    };

    struct Bonus
    {
        BonusType type = BonusType::None;
        unsigned exp = 0;
    };

    explicit VYKGameWonExpResult(unsigned baseExpAdded, std::vector<Bonus> bonuses = {})
        : baseExpAdded(baseExpAdded), _bonusesApplied(std::move(bonuses))
    {
    }

    void AddBonus(Bonus bonus) { _bonusesApplied.push_back(bonus); }
    void AddBonus(BonusType type, unsigned exp) { AddBonus(Bonus{type, exp}); }

    unsigned GetTotalExpApplied() const;
    /// `None` without any.
    BonusType GetPriorityBonusType() const;
    bool HasBonusType(BonusType type) const;
    /// One that the player has earned by playing well, and is told of.
    bool HasExtraBonus() const { return IsPriorityBonus(GetPriorityBonusType()); }
    static bool IsPriorityBonus(BonusType type);
    static bool IsNthDayBonus(BonusType type);

    const std::vector<Bonus>& bonusesApplied() const { return _bonusesApplied; }

    /// What they changed, for those who show it.
    VYKProgressionDelta grant;

private:
    unsigned baseExpAdded;
    std::vector<Bonus> _bonusesApplied;
};
