#pragma once

#include <vector>

#include "content/loading/KVNAsset.h"
#include "core/time/KVNMonth.h"
#include "daily/archives/VYKDailyChallengeTrophyType.h"
#include "daily/art/TrophyStandType.h"
#include "engine/interface/RawImage.h"

class VYKTrophyMonthConfig;

/// The trophy of one month, put together from a figure on a stand and, if wanted, a crowned wreath around a backdrop.
/// Screens show it through a `VYKTrophyViewProxy`.
class VYKTrophyMonthView : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    KVNMonth Month() const { return _month; }
    /// May be called again: what is loaded stays.
    void Initialize(const VYKTrophyMonthConfig& config, VYKDailyChallengeTrophyType color, bool isWreathVisible);

    Color tintColor() const { return _tintColor; }
    void SetTintColor(Color color);
    void ApplyTintColor();

    void LoadSpriteIntoUIImage(RawImage& image, KVNAssetPtr<Texture> handle);
    void CleanupMemory();
    /// `None`, which is logged, for what is no trophy.
    static VYKDailyChallengeTrophyType ConvertDailyChallengeTrophyToViewColor(VYKDailyChallengeTrophyType type);

    void DoDestroy() override { CleanupMemory(); }

private:
    void LoadWreath(const VYKTrophyMonthConfig& config);

    KVNMonth _month = KVNMonth::January;
    Color bgTint{0.204f, 0.443f, 0.851f, 1};
    Ref<RawImage> trophyBG, wreathLeft, wreathRight, crownTop, trophyMain;
    TrophyStandType standType = TrophyStandType::Normal;
    Ref<RawImage> trophyStand;
    std::vector<KVNAssetPtr<Texture>> loadedAssets;
    Color _tintColor = Color::white;
};
