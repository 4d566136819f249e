#pragma once

#include "content/loading/KVNAsset.h"
#include "core/time/KVNMonth.h"
#include "daily/archives/VYKDailyChallengeTrophyType.h"
#include "daily/art/TrophyStandType.h"
#include "engine/data/Template.h"
#include "engine/pictures/Texture.h"
#include "engine/scene/Component.h"
#include "engine/text/Phrase.h"
#include "engine/world/GradientMapMaterial.h"

/// Where the parts of the months' trophies lie, and the three metals in which they come.
class VYKTrophyMonthConfig : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    std::shared_ptr<GradientMapMaterial> bronzeMaterial, silverMaterial, goldMaterial;
    /// Silver for all that is neither bronze nor gold.
    std::shared_ptr<Material> GetMaterialForTrophyType(VYKDailyChallengeTrophyType type) const;
    /// Empty, which is logged, for what is no trophy.
    static Phrase GetNameForTrophyType(VYKDailyChallengeTrophyType type);

    /// From 1 to 12, whatever it is given.
    static int ConvertMonthToDataFormat(KVNMonth month);
    KVNAssetPtr<Template> LoadTrophyTemplate(KVNMonth month) const;
    KVNAssetPtr<Texture> LoadTrophyTexture(KVNMonth month) const;
    KVNAssetPtr<Texture> LoadWreathTexture(KVNMonth month) const;
    KVNAssetPtr<Texture> LoadTrophyStandTexture(TrophyStandType type) const;
    KVNAssetPtr<Texture> LoadCrownTexture() const;
    KVNAssetPtr<Texture> LoadBackgroundTexture() const;

private:
    std::string assetBundleName;
    /// `{0}` is the month's number.
    std::string trophyTemplateFormat, trophyTextureFormat, wreathTextureFormat;
    /// `{0}` is "normal" or "short".
    std::string trophyStandTextureFormat;
    std::string crownTextureAssetPath, bgTextureAssetPath;
};
