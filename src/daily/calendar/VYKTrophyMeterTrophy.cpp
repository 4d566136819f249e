/*
 * Shows one trophy of the meter: its picture, its price in crowns, its place and its cheer. It
 * works out nothing about progress; the meter passes in each value and decides when to play the
 * animation.
 */
#include "daily/calendar/VYKTrophyMeterTrophy.h"

#include "daily/trophies/VYKTrophyMonthView.h"
#include "daily/trophies/VYKTrophyViewProxy.h"
#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(VYKTrophyMeterTrophy);

void VYKTrophyMeterTrophy::DeclareFields(FieldList& fields)
{
    fields.Add("trophyType", &VYKTrophyMeterTrophy::_trophyType);
    fields.Need("crownRequirementLabel", &VYKTrophyMeterTrophy::crownRequirementLabel);
    fields.Need("stateTransitionAnimation", &VYKTrophyMeterTrophy::stateTransitionAnimation);
    fields.Add("trophyView", &VYKTrophyMeterTrophy::trophyView);
    fields.Add("decorativeEffects", &VYKTrophyMeterTrophy::decorativeEffects);
}

void VYKTrophyMeterTrophy::SetState(int month, bool isDecorated)
{
    // The picture depends on the month and the trophy type, not on whether the trophy is held;
    // that shows only in the effects.
    if (trophyView)
        trophyView->LoadTrophy(static_cast<KVNMonth>(month),
            VYKTrophyMonthView::ConvertDailyChallengeTrophyToViewColor(_trophyType), /*isWreathVisible*/ false);
    if (decorativeEffects)
        decorativeEffects->SetActive(isDecorated);
}

void VYKTrophyMeterTrophy::SetCrownRequirement(int numCrowns)
{
    crownRequirementLabel->SetText(std::to_string(numCrowns));
}

void VYKTrophyMeterTrophy::StandAt(float share)
{
    // Both anchors get the same x, so the trophy stands at a point: 0.5 is the middle of the
    // parent. The heights stay as they were.
    rect().SetAnchors({share, rect().anchorMin().y}, {share, rect().anchorMax().y});
}

void VYKTrophyMeterTrophy::PlayEarnedAnimation()
{
    KVNVessaAnimationTweener::GetPooledTween(stateTransitionAnimation)->Start();
}

void VYKTrophyMeterTrophy::UnloadResources()
{
    // Only the picture is released; the next `SetState` loads it again.
    if (trophyView)
        trophyView->UnloadResources();
}
