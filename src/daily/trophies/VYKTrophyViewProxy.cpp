/*
 * Keeps at most one trophy instance below its own object, together with the template it was made
 * from. A request for another month drops both and loads anew, while one for the same month only
 * initialises the instance again. Depending on its mode, enabling the component makes such a
 * request from its fields.
 */
#include "daily/trophies/VYKTrophyViewProxy.h"

#include "daily/art/VYKTrophyMonthConfig.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/trophies/VYKTrophyMonthView.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKTrophyViewProxy);

void VYKTrophyViewProxy::DeclareFields(FieldList& fields)
{
    fields.Add("loadMonth", &VYKTrophyViewProxy::loadMonth);
    fields.Add("loadWreathVisible", &VYKTrophyViewProxy::loadWreathVisible);
    fields.Add("loadTrophyColor", &VYKTrophyViewProxy::loadTrophyColor);
    fields.Add("loadModeType", &VYKTrophyViewProxy::loadModeType);
}

void VYKTrophyViewProxy::LoadTrophy(KVNMonth month, VYKDailyChallengeTrophyType color, bool isWreathVisible)
{
    // The remembered month starts as January with nothing loaded, so the instance has to be
    // checked as well.
    if (month != lastLoadMonth || !currentInstance)
        UnloadResources();
    const Ref<VYKDailyChallengeManager> manager = VYKDailyChallengeManager::instance();
    if (!manager || !manager->trophies)
        return;

    if (!currentInstance)
    {
        loadedTemplate = manager->trophies->LoadTrophyTemplate(month);
        // A template without an asset stays stored; the next request finds no instance and unloads
        // it first.
        if (!loadedTemplate || !loadedTemplate->asset())
            return;
        currentInstance = loadedTemplate->asset()->Instantiate(object()).Need<VYKTrophyMonthView>();
        lastLoadMonth = month;
    }
    currentInstance->Initialize(*manager->trophies, color, isWreathVisible);
}

void VYKTrophyViewProxy::UnloadResources()
{
    // The members are emptied as they are read, so a second call finds nothing left to destroy or
    // unload.
    if (const Ref<VYKTrophyMonthView> former = std::exchange(currentInstance, {}))
    {
        former->object().SetActive(false);  // it would be drawn once more, behind its successor
        former->object().Destroy();
    }
    KVNAssetExtensions::UnloadSafely(std::exchange(loadedTemplate, nullptr));
}

void VYKTrophyViewProxy::SetTintColor(Color color)
{
    // The tint is not remembered: a trophy loaded later needs it set again.
    if (currentInstance)
        currentInstance->SetTintColor(color);
}

void VYKTrophyViewProxy::DoEnable()
{
    if (loadModeType == PlayModeLoadMode::LoadConfigWithCurrentMonthOnEnable)
        loadMonth = static_cast<KVNMonth>(KVNDateTime::Now().month());
    if (loadModeType != PlayModeLoadMode::Script)
        LoadTrophy(loadMonth, loadTrophyColor, loadWreathVisible);
}
