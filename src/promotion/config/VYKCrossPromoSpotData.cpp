/*
 * Makes a spot from its JSON record and opens its game: the installed app if possible, otherwise
 * the store page. A refused record leaves the spot invalid, with no picture requested.
 */
#include "promotion/config/VYKCrossPromoSpotData.h"

#include "core/phone/KVNDevice.h"
#include "core/values/KVNTextFormat.h"
#include "engine/Engine.h"

VYKCrossPromoSpotData::VYKCrossPromoSpotData(
    const std::optional<SpotPromoJsonObject>& json, KVNWebImageCache* imageCache)
{
    if (!json || !json->ValidConfig() || !CanOpenAddress(json->androidStoreUrl))
        return;

    CopyFrom(*json, imageCache);
    androidBundleId = json->androidBundleId;
    androidAppUrl = json->androidAppUrl;
    sortToBackWhenInstalled = json->clientSortWhenInstalled;
    // Needs androidBundleId from above. The answer is kept, so IsSortedToBack stays the same for
    // the life of this record.
    appIsAlreadyInstalledOnClient = IsPromoAppInstalled();
    _isValid = true;
}

bool VYKCrossPromoSpotData::OpenAppOrNavigateToStorePage() const
{
    // Asks the system again, as the game may have come or gone since the record was made. If the
    // app can't be launched, the store is tried next.
    if (IsPromoAppInstalled() && OpenApp())
        return true;
    if (!IsInternetAvailable())
        return false;
    NavigateToStorePage();
    return true;
}

bool VYKCrossPromoSpotData::OpenApp() const
{
    // An address that may not be opened, an empty one included, leads to a launch by bundle id.
    if (!CanOpenAddress(androidAppUrl))
        return LaunchAndroidAppFromBundleId(androidBundleId);
    Engine::instance().application().OpenAddress(androidAppUrl);
    return true;
}

std::string VYKCrossPromoSpotData::ToString() const
{
    return FormatText(
        "CrossPromoSpotData - text: {0}, imageUrl: {1} isInstalled: {2}", titleText, imageUrl, IsPromoAppInstalled());
}
