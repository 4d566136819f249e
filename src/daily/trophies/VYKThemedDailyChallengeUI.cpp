/*
 * Swaps a month's background texture and fits its UVs to the size on screen. SetTheme unloads the
 * old asset, then loads the new one and sets needsToUpdateUVs; DoFrame retries until the layout
 * has given the background a size.
 */
#include "daily/trophies/VYKThemedDailyChallengeUI.h"

#include "daily/art/VYKDailyChallengeThemeConfig.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(VYKThemedDailyChallengeUI);

void VYKThemedDailyChallengeUI::DeclareFields(FieldList& fields)
{
    fields.Need("background", &VYKThemedDailyChallengeUI::background);
}

void VYKThemedDailyChallengeUI::SetTheme(KVNMonth month)
{
    // The month alone is not enough: loadedMonth starts as January, and a failed load should be
    // tried again.
    if (loadedBgAsset && loadedMonth == month)
        return;
    UnloadCurrentTheme();
    LoadTheme(month);
}

void VYKThemedDailyChallengeUI::LoadTheme(KVNMonth month)
{
    const Ref<VYKDailyChallengeManager> manager = VYKDailyChallengeManager::instance();
    if (!manager || !manager->themes)
        return;

    loadedBgAsset = manager->themes->LoadBackgroundForMonth(month);
    background->SetTexture(loadedBgAsset ? loadedBgAsset->asset() : nullptr);
    loadedMonth = month;
    needsToUpdateUVs = true;
}

void VYKThemedDailyChallengeUI::UnloadCurrentTheme()
{
    // The image lets go of the texture before its asset is unloaded.
    background->SetTexture(nullptr);
    KVNAssetExtensions::UnloadSafely(std::exchange(loadedBgAsset, nullptr));
}

void VYKThemedDailyChallengeUI::DoFrame(float /*deltaTime*/)
{
    if (needsToUpdateUVs)
        UpdateBackgroundImageUVs();
}

void VYKThemedDailyChallengeUI::UpdateBackgroundImageUVs()
{
    const Vector2 size = background->rect().size();
    // Returns with the flag still set, and keeps the division below from being 0 / 0.
    if (size.x <= 0 || size.y <= 0)
        return;

    needsToUpdateUVs = false;
    // For 900 by 1600, share is 0.5625 and margin 0.21875.
    const float share = std::min(size.x, size.y) / std::max(size.x, size.y), margin = (1 - share) / 2;
    background->uvRect = size.x <= size.y ? Rect{margin, 1, share, 1} : Rect{1, margin, 1, share};
}
