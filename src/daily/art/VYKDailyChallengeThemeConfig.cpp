/*
 * Loads a month's background by filling a name pattern with its number and asking one bundle for
 * the result.
 */
#include "daily/art/VYKDailyChallengeThemeConfig.h"

#include "daily/art/LoadArt.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKDailyChallengeThemeConfig);

void VYKDailyChallengeThemeConfig::DeclareFields(FieldList& fields)
{
    fields.Need("assetBundleBg", &VYKDailyChallengeThemeConfig::assetBundleBg);
    fields.Need("assetPathBgFormat", &VYKDailyChallengeThemeConfig::assetPathBgFormat);
}

KVNAssetPtr<Texture> VYKDailyChallengeThemeConfig::LoadBackgroundForMonth(KVNMonth month) const
{
    // The cast allows D formats: 3 fills "bg_{0:D2}" as "bg_03".
    return LoadArt<Texture>(assetBundleBg, FormatText(assetPathBgFormat, static_cast<int>(month)));
}
