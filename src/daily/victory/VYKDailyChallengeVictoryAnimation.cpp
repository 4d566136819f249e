/*
 * Dresses the banner for daily wins with either a crown or a trophy, and passes layout changes on
 * to the calendar it carries. Both ways of choosing an icon first shrink it to nothing in the
 * middle, then switch one kind of view on and the other off, so one banner can serve win after
 * win. The icon stays unseen until a step scales it up again.
 */
#include "daily/victory/VYKDailyChallengeVictoryAnimation.h"

#include "daily/art/VYKTrophyMonthConfig.h"
#include "daily/calendar/VYKDailyChallengesEndGameCalendarController.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/trophies/VYKTrophyViewProxy.h"
#include "engine/interface/CanvasGroup.h"
#include "presentation/widgets/KVNHotSwapImage.h"
#include "presentation/widgets/SparkleTrail.h"

REGISTER_COMPONENT(VYKDailyChallengeVictoryAnimation);

void VYKDailyChallengeVictoryAnimation::DeclareFields(FieldList& fields)
{
    using Self = VYKDailyChallengeVictoryAnimation;
    VYKVictoryAnimation::DeclareFields(fields);
    fields.Add("crownImageBank", &Self::crownImageBank);
    fields.Need("iconRoot", &Self::iconRoot);
    fields.Need("iconView", &Self::iconView);
    fields.Need("iconParticles", &Self::iconParticles);
    fields.Add("trophyView", &Self::trophyView);
    fields.Add("trophyImage", &Self::trophyImage);
    fields.Need("ghostCrownCanvasGroup", &Self::ghostCrownCanvasGroup);
    fields.Need("ghostCrown", &Self::ghostCrown);
    fields.Need("calendarController", &Self::calendarController);
    fields.Need("clips", &Self::clips);
}

// The calendar gets its layouts here but ends up inactive, so a step that wants it must switch it
// on.
void VYKDailyChallengeVictoryAnimation::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    VYKVictoryAnimation::Init(currentLayout, supportedLayouts);
    calendarController->Init(currentLayout, supportedLayouts);
    calendarController->object().SetActive(false);
}

void VYKDailyChallengeVictoryAnimation::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    calendarController->HandleLayoutChanged(currentLayout);
}

void VYKDailyChallengeVictoryAnimation::ResetScaler()
{
    // Only width and height go to zero; the depth keeps its scale of 1.
    iconRoot->SetLocalScale({0, 0, 1});
    iconRoot->SetLocalPosition(Vector3(0));
}

void VYKDailyChallengeVictoryAnimation::SetCrownView(CrownImages crown)
{
    ResetScaler();
    if (trophyView)
        trophyView->object().SetActive(false);
    if (trophyImage)
        trophyImage->object().SetActive(false);
    iconView->object().SetActive(true);
    // The bank goes in before the swap, so that the new crown is looked up in the right one.
    if (crownImageBank)
        iconView->SetBank(crownImageBank);
    iconView->SwapTo(crown);
}

void VYKDailyChallengeVictoryAnimation::SetTrophyView(int month, VYKDailyChallengeTrophyType trophy)
{
    ResetScaler();
    iconView->object().SetActive(false);
    if (trophyView)
    {
        trophyView->object().SetActive(true);
        trophyView->LoadTrophy(static_cast<KVNMonth>(month), trophy, /*isWreathVisible*/ true);
    }
    if (trophyImage)
    {
        trophyImage->object().SetActive(true);
        // Without the month's art the flat trophy is still shown, with whatever material it had
        // before.
        if (const auto& trophies = VYKDailyChallengeManager::instance()->trophies)
            trophyImage->SetMaterial(trophies->GetMaterialForTrophyType(trophy));
    }
}

void VYKDailyChallengeVictoryAnimation::UnloadResources()
{
    if (trophyView)
        trophyView->UnloadResources();
}

// Empty entries are skipped and the first match wins. The result refers into `clips`, so it must
// not outlive that list. Inside a stage the exception makes `RunStage` end the step.
const AnimationClipPtr& VYKDailyChallengeVictoryAnimation::GetClip(std::string_view name) const
{
    for (const AnimationClipPtr& clip : clips)
        if (clip && clip->name == name)
            return clip;
    throw std::runtime_error("The banner for daily wins has no clip " + std::string(name));
}
