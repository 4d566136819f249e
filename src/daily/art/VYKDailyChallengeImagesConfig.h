#pragma once

#include "content/loading/KVNAsset.h"
#include "daily/archives/VYKDailyChallengeArchives.h"
#include "engine/pictures/Texture.h"
#include "engine/scene/Component.h"

/// Where the pictures lie that tell whether a day is solved, and how.
class VYKDailyChallengeImagesConfig : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    KVNAssetPtr<Texture> LoadImageForDayStatus(VYKDailyChallengeDayStatus status) const;

private:
    std::string assetBundleBg;
    std::string assetDayStatusSolvedImage, assetDayStatusUnsolvedImage, assetDayStatusSolvedJeweledImage;
};
