/*
 * Holds the one native ad taken from the ad manager and paces its display by a count of games. The
 * ad and the mark of the first request sit in an engine service that all instances share, while
 * the count, the click mark and the pictures belong to one instance. SetupNativeAd requests the
 * first ad after a delay, RetrieveNativeAd takes one if none is held, and DismissNativeAd lets it
 * go and requests the next.
 */
#include "ads/native/KVNNativeAdsAdwarden2.h"

#include "ads/KVNAdManager.h"
#include "ads/library/IAdwarden2Client.h"
#include "engine/Engine.h"
#include "presentation/timers/KVNTimerManager.h"

namespace
{
constexpr const char* ADPARAM_FREQUENCY = "NativeAdsFrequency";
constexpr const char* ADPARAM_START_ON_DEAL = "NativeAdsStartOnDeal";
constexpr const char* ADPARAM_INITIAL_DELAY = "NativeAdsInitDelay";
constexpr int DEFAULT_FREQUENCY = 3, DEFAULT_START_ON_DEAL = 1, DEFAULT_INIT_DELAY = 3;

struct SharedState
{
    std::optional<NativeAd> nativeAdBeingDisplayed;
    bool initialNativeAdRequestMade = false;
};

SharedState& Shared()
{
    return Engine::instance().Service<SharedState>();
}

/// Null while there is none.
const NativeAd* HeldAd()
{
    return Shared().nativeAdBeingDisplayed ? &*Shared().nativeAdBeingDisplayed : nullptr;
}

KVNAdManager& Ads()
{
    return *KVNAdManager::instance();
}

// Makes the texture at the first call that finds bytes and keeps it until DisposeNativeAd. After a
// failure the cache is still null, so the next call tries again.
TexturePtr Cached(TexturePtr& cache, std::optional<std::string> NativeAd::*bytes)
{
    if (const NativeAd* ad = HeldAd(); !cache && ad && ad->*bytes)
        Guarded("A native ad's picture", [&] { cache = Texture::FromFile("KVNNativeAd", *(ad->*bytes)); });
    return cache;
}
}  // namespace

// With the defaults the count starts at 3 + 1 - 1 = 3, which already meets the frequency of 3. A
// start on deal 3 gives 1, so two more games are needed. The frequency must stay declared before
// the count, which is computed from it.
KVNNativeAdsAdwarden2::KVNNativeAdsAdwarden2()
    : _adFrequency(Ads().GetAdParamInt(ADPARAM_FREQUENCY, DEFAULT_FREQUENCY)),
      _nativeAdGameCount(_adFrequency + 1 - Ads().GetAdParamInt(ADPARAM_START_ON_DEAL, DEFAULT_START_ON_DEAL))
{
}

bool KVNNativeAdsAdwarden2::hasAdToShow() const
{
    return HeldAd() != nullptr;
}

TexturePtr KVNNativeAdsAdwarden2::iconImage()
{
    return Cached(_iconImage, &NativeAd::iconImage);
}

TexturePtr KVNNativeAdsAdwarden2::privacyImage()
{
    return Cached(_privacyImage, &NativeAd::privacyImage);
}

std::string KVNNativeAdsAdwarden2::titleText() const
{
    return HeldAd() ? HeldAd()->titleText : "";
}

std::string KVNNativeAdsAdwarden2::bodyText() const
{
    return HeldAd() ? HeldAd()->mainText : "";
}

std::string KVNNativeAdsAdwarden2::callToActionText() const
{
    return HeldAd() ? HeldAd()->callToAction : "";
}

void KVNNativeAdsAdwarden2::SetupNativeAd()
{
    // The mark is set before the timer starts, so a second call does nothing, even from another
    // instance.
    if (std::exchange(Shared().initialNativeAdRequestMade, true))
        return;
    const auto delay = static_cast<float>(Ads().GetAdParamInt(ADPARAM_INITIAL_DELAY, DEFAULT_INIT_DELAY));
    KVNTimerManager::instance()->StartCountdownTimer(delay, WhileAlive(&Ads(), &KVNAdManager::RequestNativeAd));
}

void KVNNativeAdsAdwarden2::RetrieveNativeAd()
{
    if (HeldAd())
        return;
    nativeAdWasShown = false;
    Shared().nativeAdBeingDisplayed = Ads().RetrieveNativeAd();
}

void KVNNativeAdsAdwarden2::DismissNativeAd()
{
    // The manager needs the ad before the reset, because HeldAd points into the optional. The
    // pictures must go as well, or the next ad would appear with the old ones.
    Ads().DismissNativeAD(HeldAd());
    Shared().nativeAdBeingDisplayed.reset();
    DisposeNativeAd();
    nativeAdWasShown = _nativeAdWasSelected = false;
    Ads().RequestNativeAd();
}

void KVNNativeAdsAdwarden2::DisposeNativeAd()
{
    // A view that still shows the pictures keeps them alive.
    _iconImage = _privacyImage = nullptr;
}

void KVNNativeAdsAdwarden2::AdClicked()
{
    Ads().NativeAdClick(HeldAd());
    // Puts the next display further off than a plain reset: at a frequency of 3 it takes four more
    // games from -1, but two from 1.
    _nativeAdGameCount = -1;
    _nativeAdWasSelected = true;
}

void KVNNativeAdsAdwarden2::PrivacyButtonClicked()
{
    Ads().NativeAdPrivacyClick(HeldAd());
}
