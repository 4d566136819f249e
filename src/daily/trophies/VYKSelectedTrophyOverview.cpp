/*
 * Fills the panel for the month picked in the trophy room. SetSelectedMonth asks the manager once
 * for trophy and crowns and hands the results to the steps that show the trophy and the text below
 * it. The theme follows, and the entrance clip starts last, when the contents are in place. The
 * manager must exist by then, as its instance is used unchecked.
 */
#include "daily/trophies/VYKSelectedTrophyOverview.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "content/texts/MonthNames.h"
#include "daily/art/VYKTrophyMonthConfig.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/trophies/VYKThemedDailyChallengeUI.h"
#include "daily/trophies/VYKTrophyViewProxy.h"
#include "engine/data/Fields.h"
#include "engine/interface/Image.h"
#include "engine/text/Label.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKSelectedTrophyOverview);

using TrophyType = VYKDailyChallengeTrophyType;

void VYKSelectedTrophyOverview::DeclareFields(FieldList& fields)
{
    using Overview = VYKSelectedTrophyOverview;
    // Need marks the parts used without a null check; those declared with Add are tested before
    // use. A field moved from one to the other needs its uses changed as well.
    fields.Need("trophyAnimVisibility", &Overview::trophyAnimVisibility);
    fields.Add("trophyMonthView", &Overview::trophyMonthView);
    fields.Add("trophyMonthImage", &Overview::trophyMonthImage);
    fields.Need("trophyEmptyView", &Overview::trophyEmptyView);
    fields.Need("monthYearText", &Overview::monthYearText);
    fields.Need("solvedText", &Overview::solvedText);
    fields.Need("numberUntilNextText", &Overview::numberUntilNextText);
    fields.Add("themedElements", &Overview::themedElements);
    fields.Add("entrance", &Overview::entrance);
}

void VYKSelectedTrophyOverview::SetSelectedMonth(int year, KVNMonth month)
{
    const VYKDailyChallengeManager& manager = *VYKDailyChallengeManager::instance();
    // The first day stands for the whole month in the manager's queries below.
    const KVNDateTime firstDay(year, static_cast<int>(month), 1);
    const TrophyType trophy = manager.GetTrophyTypeEarnedInMonth(firstDay);
    const int crowns = manager.GetNumCrownsEarnedInMonth(firstDay);

    monthYearText->SetText(Localized(LocKey::VYK_TROPHY_OVERVIEW_DATE_FORMAT,
        LocalizedMonthName(static_cast<int>(month), /*titleCase*/ true), year));
    solvedText->SetText(
        Localized(LocKey::VYK_TROPHY_OVERVIEW_SOLVED_TEXT_FORMAT, crowns, manager.GetMaxNumCrownsInMonth(firstDay)));
    ShowTrophy(month, trophy);
    ShowWhatIsNext(firstDay, trophy, crowns);
    if (themedElements)
        themedElements->SetTheme(month);
    PlayEntrance();
}

void VYKSelectedTrophyOverview::ShowTrophy(KVNMonth month, TrophyType trophy)
{
    const bool hasTrophy = trophy != TrophyType::None;
    // Exactly one of the two is active, so the empty view and the trophy never show together.
    trophyEmptyView->SetActive(!hasTrophy);
    trophyAnimVisibility->SetActive(hasTrophy);

    if (trophyMonthView)
    {
        trophyMonthView->object().SetActive(hasTrophy);
        // A month without a trophy also releases what the view holds for the month shown before.
        if (hasTrophy)
            trophyMonthView->LoadTrophy(month, trophy, /*isWreathVisible*/ true);
        else
            trophyMonthView->UnloadResources();
    }
    if (trophyMonthImage)
    {
        trophyMonthImage->object().SetActive(hasTrophy);
        // Without a config the image keeps its material. For None it is set on an image already
        // switched off.
        if (const Ref<VYKTrophyMonthConfig> config = VYKDailyChallengeManager::instance()->trophies)
            trophyMonthImage->SetMaterial(config->GetMaterialForTrophyType(trophy));
    }
}

void VYKSelectedTrophyOverview::ShowWhatIsNext(KVNDateTime firstDay, TrophyType trophy, int crowns)
{
    const VYKDailyChallengeManager& manager = *VYKDailyChallengeManager::instance();
    // When the first day cannot be played, there is no next trophy to work towards: the label says
    // that none was won, or hides if one was.
    if (!manager.IsDateAvailableForPlay(firstDay))
    {
        numberUntilNextText->object().SetActive(trophy == TrophyType::None);
        numberUntilNextText->SetText(LocKey::VYK_NO_TROPHY);
        return;
    }

    // Set both ways, since the label may still be hidden from a Gold month selected before.
    numberUntilNextText->object().SetActive(trophy != TrophyType::Gold);
    if (trophy == TrophyType::Gold)
        return;
    // Steps to the next enumerator, so the trophy types must stay in rising order without gaps.
    // Gold has returned above and cannot step past the end. If the next trophy needs 20 crowns and
    // 13 are earned, the text says 7.
    const auto next = static_cast<TrophyType>(static_cast<int>(trophy) + 1);
    numberUntilNextText->SetText(Localized(LocKey::VYK_TROPHY_OVERVIEW_UNTIL_NEXT_TROPHY_FORMAT,
        manager.GetNumCrownsNeededForTrophyType(next, firstDay) - crowns,
        VYKTrophyMonthConfig::GetNameForTrophyType(next)));
}

void VYKSelectedTrophyOverview::PlayEntrance()
{
    if (!entrance || !isRunning())
        return;
    // The earlier tween goes first, or two would drive the same clip when months are picked in
    // quick succession.
    if (entranceTweener)
        entranceTweener->Remove();
    entranceTweener = KVNVessaAnimationTweener::GetPooledTween(entrance);
    // Puts the clip at its start at once, so the panel does not keep the pose of the last run
    // until the tween moves.
    entranceTweener->SampleTween(0, /*isFinished*/ false);
    entranceTweener->Start();
}
