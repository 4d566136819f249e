/*
 * Turns a month, a trophy type or a stand type into the matching material, name or picture. The
 * loaders build an asset name from the declared fields and pass it with one shared bundle name to
 * LoadArt, so the fields must be filled first. A missing asset is logged there, and the handle may
 * be null or empty. Month numbers go through ConvertMonthToDataFormat before they reach a pattern.
 */
#include "daily/art/VYKTrophyMonthConfig.h"

#include <algorithm>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "daily/art/LoadArt.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKTrophyMonthConfig);

using TrophyType = VYKDailyChallengeTrophyType;

void VYKTrophyMonthConfig::DeclareFields(FieldList& fields)
{
    fields.Need("bronzeMaterial", &VYKTrophyMonthConfig::bronzeMaterial);
    fields.Need("silverMaterial", &VYKTrophyMonthConfig::silverMaterial);
    fields.Need("goldMaterial", &VYKTrophyMonthConfig::goldMaterial);
    fields.Need("assetBundleName", &VYKTrophyMonthConfig::assetBundleName);
    fields.Need("trophyTemplateFormat", &VYKTrophyMonthConfig::trophyTemplateFormat);
    fields.Need("trophyTextureFormat", &VYKTrophyMonthConfig::trophyTextureFormat);
    fields.Need("wreathTextureFormat", &VYKTrophyMonthConfig::wreathTextureFormat);
    // Its `{0}` takes "short" or "normal", not a month.
    fields.Need("trophyStandTextureFormat", &VYKTrophyMonthConfig::trophyStandTextureFormat);
    // This and the next are complete names, so braces in them wouldn't be filled.
    fields.Need("crownTextureAssetPath", &VYKTrophyMonthConfig::crownTextureAssetPath);
    fields.Need("bgTextureAssetPath", &VYKTrophyMonthConfig::bgTextureAssetPath);
}

std::shared_ptr<Material> VYKTrophyMonthConfig::GetMaterialForTrophyType(TrophyType type) const
{
    if (type == TrophyType::Gold)
        return goldMaterial;
    // None has no material of its own and gets the silver one.
    return type == TrophyType::Bronze ? bronzeMaterial : silverMaterial;
}

Phrase VYKTrophyMonthConfig::GetNameForTrophyType(TrophyType type)
{
    switch (type)
    {
    case TrophyType::Bronze:
        return LocKey::VYK_TROPHY_COLOR_BRONZE;
    case TrophyType::Silver:
        return LocKey::VYK_TROPHY_COLOR_SILVER;
    case TrophyType::Gold:
        return LocKey::VYK_TROPHY_COLOR_GOLD;
    // None ends up here too, so asking for its name logs an error and gives an empty phrase.
    default:
        KVNLogger::LogErrorFormat("Unable to get localization key for TrophyType {0}.", type);
        return {};
    }
}

int VYKTrophyMonthConfig::ConvertMonthToDataFormat(KVNMonth month)
{
    // A value before January becomes January and one after December becomes December, so the
    // number stays within the year.
    return static_cast<int>(std::clamp(month, KVNMonth::January, KVNMonth::December));
}

KVNAssetPtr<Template> VYKTrophyMonthConfig::LoadTrophyTemplate(KVNMonth month) const
{
    return LoadArt<Template>(assetBundleName, FormatText(trophyTemplateFormat, ConvertMonthToDataFormat(month)));
}

KVNAssetPtr<Texture> VYKTrophyMonthConfig::LoadTrophyTexture(KVNMonth month) const
{
    return LoadArt<Texture>(assetBundleName, FormatText(trophyTextureFormat, ConvertMonthToDataFormat(month)));
}

KVNAssetPtr<Texture> VYKTrophyMonthConfig::LoadWreathTexture(KVNMonth month) const
{
    return LoadArt<Texture>(assetBundleName, FormatText(wreathTextureFormat, ConvertMonthToDataFormat(month)));
}

KVNAssetPtr<Texture> VYKTrophyMonthConfig::LoadTrophyStandTexture(TrophyStandType type) const
{
    // These small-letter words are part of the asset names. NamesOf has "Short" and "Normal", so
    // passing the type itself would ask for other names.
    const char* name = type == TrophyStandType::Short ? "short" : "normal";
    return LoadArt<Texture>(assetBundleName, FormatText(trophyStandTextureFormat, name));
}

KVNAssetPtr<Texture> VYKTrophyMonthConfig::LoadCrownTexture() const
{
    return LoadArt<Texture>(assetBundleName, crownTextureAssetPath);
}

KVNAssetPtr<Texture> VYKTrophyMonthConfig::LoadBackgroundTexture() const
{
    return LoadArt<Texture>(assetBundleName, bgTextureAssetPath);
}
