/*
 * Picks the picture for a day's status and loads it by name, with the bundle and picture names
 * held in declared fields.
 */
#include "daily/art/VYKDailyChallengeImagesConfig.h"

#include "daily/art/LoadArt.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKDailyChallengeImagesConfig);

void VYKDailyChallengeImagesConfig::DeclareFields(FieldList& fields)
{
    using Config = VYKDailyChallengeImagesConfig;
    fields.Need("assetBundleBg", &Config::assetBundleBg);
    fields.Need("assetDayStatusSolvedImage", &Config::assetDayStatusSolvedImage);
    fields.Need("assetDayStatusUnsolvedImage", &Config::assetDayStatusUnsolvedImage);
    fields.Need("assetDayStatusSolvedJeweledImage", &Config::assetDayStatusSolvedJeweledImage);
}

// The handle can be null or hold no asset, so callers must check both.
KVNAssetPtr<Texture> VYKDailyChallengeImagesConfig::LoadImageForDayStatus(VYKDailyChallengeDayStatus status) const
{
    switch (status)
    {
    case VYKDailyChallengeDayStatus::CompletedOnTime:
        return LoadArt<Texture>(assetBundleBg, assetDayStatusSolvedJeweledImage);
    case VYKDailyChallengeDayStatus::CompletedLate:
        return LoadArt<Texture>(assetBundleBg, assetDayStatusSolvedImage);
    // NeverAttempted, Viewed and Attempted share the unsolved picture, as would a value outside
    // the enumeration.
    default:
        return LoadArt<Texture>(assetBundleBg, assetDayStatusUnsolvedImage);
    }
}
