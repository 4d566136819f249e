/*
 * Supplies the map header with title, level and XP, and writes them into labels and a fill bar.
 * The source asks the progression manager on each call and caches nothing; while progression is
 * off it gives fixed values instead, level 1 with 40 of 100 XP. Init() stores the source and draws
 * at once, but later progress shows only after another ReloadViewData().
 */
#include "events/map/VYKSagaMapProgressionElement.h"

#include "content/LocKey.h"
#include "engine/data/Fields.h"
#include "progression/levels/VYKProgressionManager.h"

REGISTER_COMPONENT(VYKSagaMapProgressionElement);

namespace
{
/// Null while there is nothing to tell.
VYKProgressionManager* Progression()
{
    return VYKProgressionManager::IsProgressionEnabled() ? VYKProgressionManager::instance().get() : nullptr;
}
}  // namespace

Phrase VYKSagaMapProgressionElementsDataSource::GetCurrentTitle() const
{
    const auto* progression = Progression();
    return progression ? progression->GetPlayerTitleWithLevel(/*getEnglish*/ false) : LocKey::VYK_ANONYMOUS;
}

unsigned VYKSagaMapProgressionElementsDataSource::GetXpSinceLevel() const
{
    const auto* progression = Progression();
    return progression ? progression->GetDeltaExpSinceLevel() : 40;
}

unsigned VYKSagaMapProgressionElementsDataSource::GetXpToNextLevel() const
{
    const auto* progression = Progression();
    // The full threshold of the next level, not the XP still missing: at level 4 it is the one for
    // level 5, against which GetXpSinceLevel() is then shown.
    return progression ? progression->GetExpThresholdForLevel(progression->GetDeltaCurrentLevel() + 1) : 100;
}

unsigned VYKSagaMapProgressionElementsDataSource::GetCurrentLevel() const
{
    const auto* progression = Progression();
    return progression ? progression->GetDeltaCurrentLevel() : 1;
}

unsigned VYKSagaMapProgressionElementsDataSource::GetXpForLevel(unsigned playerLevel) const
{
    const auto* progression = Progression();
    return progression ? progression->GetExpThresholdForLevel(playerLevel) : 100;
}

void VYKSagaMapProgressionElement::DeclareFields(FieldList& fields)
{
    fields.Need("textCurrentTitle", &VYKSagaMapProgressionElement::textCurrentTitle);
    fields.Need("barLvlLabel", &VYKSagaMapProgressionElement::barLvlLabel);
    fields.Need("barXPLabel", &VYKSagaMapProgressionElement::barXPLabel);
    fields.Need("sliderXP", &VYKSagaMapProgressionElement::sliderXP);
}

void VYKSagaMapProgressionElement::Init(const VYKIProgressionElementsDataSource& source)
{
    dataSource = source;
    ReloadViewData();
}

void VYKSagaMapProgressionElement::ReloadViewData()
{
    // A reload before Init() leaves the widgets as they are.
    if (!dataSource)
        return;
    const unsigned earned = dataSource->GetXpSinceLevel(), needed = dataSource->GetXpToNextLevel();
    textCurrentTitle->SetText(dataSource->GetCurrentTitle());
    barLvlLabel->SetOverrideId(LocKey::VYK_PROGRESSION_BAR_LEVEL, dataSource->GetCurrentLevel());
    barXPLabel->SetOverrideId(LocKey::VYK_PROGRESSION_BAR_XP, earned, needed);
    // Both counts are unsigned, so they are cast before dividing; 40 / 100 would otherwise give 0
    // instead of 0.4. 150 of 100 stops at 1, and a threshold of 0 leaves the bar empty rather than
    // dividing by it.
    sliderXP->SetFillAmount(needed > 0 ? std::min(static_cast<float>(earned) / static_cast<float>(needed), 1.0f) : 0);
}
