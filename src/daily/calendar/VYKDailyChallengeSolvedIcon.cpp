/*
 * Two ways to picture a day's status. One switches between three sprites it already holds; the
 * other loads a texture for the status and keeps it until the next status, an unload or its own
 * destruction.
 */
#include "daily/calendar/VYKDailyChallengeSolvedIcon.h"

#include "daily/art/VYKDailyChallengeImagesConfig.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "engine/data/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/RawImage.h"

REGISTER_COMPONENT(VYKDailyChallengeSolvedIconImage);
REGISTER_COMPONENT(VYKDailyChallengeSolvedIconRawImage);

void VYKDailyChallengeSolvedIconImage::DeclareFields(FieldList& fields)
{
    fields.Need("image", &VYKDailyChallengeSolvedIconImage::image);
    fields.Need("solvedImage", &VYKDailyChallengeSolvedIconImage::solvedImage);
    fields.Need("solvedJeweledImage", &VYKDailyChallengeSolvedIconImage::solvedJeweledImage);
    fields.Need("unsolvedImage", &VYKDailyChallengeSolvedIconImage::unsolvedImage);
}

// Every status but the two completed ones gets the unsolved picture.
void VYKDailyChallengeSolvedIconImage::SetStatus(const VYKDailyChallengeDayRecord& record)
{
    if (record.status == VYKDailyChallengeDayStatus::CompletedOnTime)
        image->SetSprite(solvedJeweledImage);
    else if (record.status == VYKDailyChallengeDayStatus::CompletedLate)
        image->SetSprite(solvedImage);
    else
        image->SetSprite(unsolvedImage);
}

void VYKDailyChallengeSolvedIconRawImage::DeclareFields(FieldList& fields)
{
    fields.Need("image", &VYKDailyChallengeSolvedIconRawImage::image);
}

void VYKDailyChallengeSolvedIconRawImage::SetStatus(const VYKDailyChallengeDayRecord& record)
{
    // The former texture goes first, so a missing manager or a failed load leaves the icon empty
    // instead of showing another day's status.
    UnloadResources();
    const Ref<VYKDailyChallengeManager> manager = VYKDailyChallengeManager::instance();
    if (manager && manager->uiImages)
        dayStatusAsset = manager->uiImages->LoadImageForDayStatus(record.status);
    if (dayStatusAsset)
        image->SetTexture(dayStatusAsset->asset());
}

void VYKDailyChallengeSolvedIconRawImage::UnloadResources()
{
    // The image lets go of the texture before the asset is unloaded. `DoDestroy` comes here too,
    // hence the check.
    if (image)
        image->SetTexture(nullptr);
    KVNAssetExtensions::UnloadSafely(dayStatusAsset);
    // `SetStatus` tests this pointer after loading, so it must not keep the former asset.
    dayStatusAsset = nullptr;
}
