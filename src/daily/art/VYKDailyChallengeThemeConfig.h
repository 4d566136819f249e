#pragma once

#include "content/loading/KVNAsset.h"
#include "core/time/KVNMonth.h"
#include "engine/pictures/Texture.h"
#include "engine/scene/Component.h"

/// Where the wallpapers of the months lie.
class VYKDailyChallengeThemeConfig : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    KVNAssetPtr<Texture> LoadBackgroundForMonth(KVNMonth month) const;

private:
    std::string assetBundleBg;
    /// `{0}` is the month's number.
    std::string assetPathBgFormat;
};
