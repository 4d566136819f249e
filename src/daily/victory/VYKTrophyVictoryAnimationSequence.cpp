/*
 * Announces the month's trophy in a single stage: it finds the trophy, sets texts and icon, and
 * then lets the base class play the banner and finish.
 */
#include "daily/victory/VYKTrophyVictoryAnimationSequence.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/victory/VYKDailyChallengeVictoryAnimation.h"
#include "standard/victory/VYKVictoryAnimationSequence.h"

namespace
{
using enum VYKDailyChallengeTrophyType;

LocKey SubheaderFor(VYKDailyChallengeTrophyType trophy)
{
    if (trophy == Gold)
        return LocKey::VYK_TROPHY_EARNED_BOTTOM_GOLD;
    return trophy == Silver ? LocKey::VYK_TROPHY_EARNED_BOTTOM_SILVER : LocKey::VYK_TROPHY_EARNED_BOTTOM_BRONZE;
}
}  // namespace

void VYKTrophyVictoryAnimationSequence::StartSequence(std::function<void()> onComplete)
{
    Begin(std::move(onComplete), [this] { ShowTrophy(); });
}

void VYKTrophyVictoryAnimationSequence::ShowTrophy()
{
    VYKDailyChallengeManager& challenges = *VYKDailyChallengeManager::instance();
    // Anything that ranks below Bronze is raised to it, so there is always a trophy to show.
    const VYKDailyChallengeTrophyType trophy = std::max(challenges.GetTrophyTypeEarnedInMonth(completedDate), Bronze);
    const auto [largest, smallest] = VYKVictoryAnimationSequence::Banner().standardFontSize;
    constexpr auto GOLDEN = VYKVictoryAnimation::VictoryColor::Golden;

    victoryUI->SetHeaderText(LocKey::VYK_TROPHY_EARNED_TOP, GOLDEN, largest, smallest);
    victoryUI->SetSubheaderText(SubheaderFor(trophy), GOLDEN, largest, smallest);
    // This has to come before `ShowBanner`: it scales the icon to zero, and `ShowBanner` sets it
    // back to 1.
    victoryUI->SetTrophyView(completedDate.month(), trophy);
    ShowBanner(trophy == Gold ? CLIP_FULL_GOLD_TROPHY_ANIM : CLIP_FULL_ANIM);
    // Comes last, so a missing clip, which throws in `ShowBanner`, ends the step without the
    // sound.
    challenges.audioHooks.trophyEarned.Play();
}
