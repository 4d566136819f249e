#pragma once

#include "content/loading/KVNAsset.h"
#include "core/time/KVNMonth.h"
#include "engine/interface/RawImage.h"

/// Shows the wallpaper of a month behind a screen, cropped so that it is never stretched.
class VYKThemedDailyChallengeUI : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Does nothing when that month is shown already.
    void SetTheme(KVNMonth month);
    /// Does nothing without the daily-challenge manager or its themes.
    void LoadTheme(KVNMonth month);
    void UnloadCurrentTheme();
    /// Does nothing yet while the background has no size.
    void UpdateBackgroundImageUVs();

    void DoFrame(float deltaTime) override;
    void DoRectChanged() override { UpdateBackgroundImageUVs(); }

private:
    Ref<RawImage> background;
    KVNMonth loadedMonth = KVNMonth::January;
    KVNAssetPtr<Texture> loadedBgAsset;
    bool needsToUpdateUVs = false;
};
