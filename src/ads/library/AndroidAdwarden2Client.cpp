/*
 * Builds the Android ad client and defines those of its operations that need more than a one-line
 * call. Construction wraps the listener in the proxy, sets the build type and then creates the
 * library object that later calls go to. Banner positions pass to the library as plain numbers,
 * while ad type numbers are checked and mapped first. A native ad is copied out piece by piece and
 * the library is told once the copy is complete.
 */
#include "ads/library/AndroidAdwarden2Client.h"

#include "core/phone/KVNDevice.h"

namespace
{
using ZQAdNetController::AdTypes;

constexpr int BUILD_TYPE = 1;

VessaAdwarden StartLibrary(
    VessaAdwardenListener& proxy, const std::string& paramsName, bool test, bool consent, bool gdpr)
{
    // Runs before the return statement constructs the library object, so the build type is already
    // set when that constructor starts.
    Adwarden2::setBuildType(BUILD_TYPE);
    // The engine has no version but that of the game which it is part of.
    return {proxy, paramsName, test, consent, gdpr, GetAppVersion()};
}

std::optional<AdTypes> AdTypeNumber(int number)
{
    // The order is the numbering callers use, so moving an entry changes what their numbers mean.
    constexpr AdTypes TYPES[] = {AdTypes::INTERSTITIAL, AdTypes::REWARDED, AdTypes::BANNER, AdTypes::NATIVE};
    // Both ends are tested before indexing: 3 gives NATIVE, while 4 and -1 give nothing.
    // `std::ssize` is signed, so a negative number is not turned into a large unsigned one by the
    // comparison.
    return number >= 0 && number < std::ssize(TYPES) ? std::optional(TYPES[number]) : std::nullopt;
}
}  // namespace

AndroidAdwarden2Client::AndroidAdwarden2Client(
    IAdwarden2Listener& listener, Text paramsName, bool test, bool consent, bool gdpr)
    : proxy(listener), library(StartLibrary(proxy, paramsName, test, consent, gdpr))
{
}

void AndroidAdwarden2Client::showBanner(ZQBannerAdPosition position)
{
    // The enumerator's own value is what the library receives, so TopLeft goes out as 0 and
    // BottomRight as 6.
    library.showBanner(static_cast<int>(position));
}

void AndroidAdwarden2Client::showBanner(ZQBannerAdPosition position, Text placement)
{
    library.showBanner(static_cast<int>(position), placement);
}

void AndroidAdwarden2Client::showBanner(int x, int y)
{
    // Turned on before the banner is shown, so that the flag is in place when the coordinates
    // arrive.
    library.setBannerExactPosition(true);
    library.showBanner(x, y);
}

void AndroidAdwarden2Client::showBanner(int x, int y, Text placement)
{
    library.setBannerExactPosition(true);
    library.showBanner(x, y, placement);
}

std::optional<NativeAd> AndroidAdwarden2Client::displayNativeAd()
{
    if (!library.isNativeAdReady())
    {
        // A new ad is requested here after an error and not while one is simply not ready, so
        // calling this repeatedly does not pile up requests. The caller gets nothing either way
        // and tries again later.
        if (library.isNativeAdError())
            library.requestNativeAd();
        return std::nullopt;
    }
    NativeAd ad{.titleText = library.getNativeAdAttribute("Title"),
        .mainText = library.getNativeAdAttribute("Text"),
        .callToAction = library.getNativeAdAttribute("CallToAction"),
        .iconImage = library.getNativeAdIconImage(),
        .privacyImage = library.getNativeAdPrivacyImage(),
        .adNetworkName = library.vessaAdNetName()};
    // Comes after the texts, pictures and network name have been copied into `ad`, so the result
    // no longer depends on what the library holds from here on.
    library.readyToDisplayNativeAd();
    return ad;
}

int AndroidAdwarden2Client::getTotalAdsDisplayedByType(int adType)
{
    const std::optional<AdTypes> type = AdTypeNumber(adType);
    // An unknown number such as 4 answers 0 without reaching the library, so a caller cannot tell
    // it from a type with no ads displayed.
    return type ? library.getTotalAdsDisplayed(*type) : 0;
}

double AndroidAdwarden2Client::getTotalAdsRevenueByType(int adType)
{
    const std::optional<AdTypes> type = AdTypeNumber(adType);
    return type ? library.getTotalAdsRevenue(*type) : 0;
}
