/*
 * Adds up the XP of a win and answers questions about its bonuses. Everything is worked out from
 * the list of bonuses at each call, so a bonus added later counts at once.
 */
#include "progression/levels/VYKGameWonExpResult.h"

#include <algorithm>
#include <numeric>

unsigned VYKGameWonExpResult::GetTotalExpApplied() const
{
    return std::accumulate(_bonusesApplied.begin(), _bonusesApplied.end(), baseExpAdded,
        [](unsigned total, const Bonus& bonus) { return total + bonus.exp; });
}

VYKGameWonExpResult::BonusType VYKGameWonExpResult::GetPriorityBonusType() const
{
    // Relies on BonusType rising with importance: PerfectGame (2) with FifthWinOfTheDay (4) gives
    // the latter.
    const auto highest = std::ranges::max_element(_bonusesApplied, {}, &Bonus::type);
    return highest == _bonusesApplied.end() ? BonusType::None : highest->type;
}

bool VYKGameWonExpResult::HasBonusType(BonusType type) const
{
    return std::ranges::count(_bonusesApplied, type, &Bonus::type) > 0;
}

bool VYKGameWonExpResult::IsPriorityBonus(BonusType type)
{
    return type == BonusType::PerfectGame || IsNthDayBonus(type);
}

bool VYKGameWonExpResult::IsNthDayBonus(BonusType type)
{
    // Needs the three daily bonuses to stay next to each other in the enum.
    return type >= BonusType::FirstWinOfTheDay && type <= BonusType::TenthWinOfTheDay;
}
