#pragma once

#include <cstdint>

#include "ads/native/KVNINativeAdsDisplay.h"

/// Native ads from the ad library, paced by the remote configuration as it is when this is made. The library knows one
/// ad at a time, so all of these hold the same. Needs the ad manager in the scene.
class KVNNativeAdsAdwarden2 : public KVNINativeAdsDisplay
{
public:
    KVNNativeAdsAdwarden2();

    bool hasAdToShow() const override;
    /// Null also for bytes that are no picture, which is logged.
    TexturePtr iconImage() override;
    TexturePtr privacyImage() override;
    std::string titleText() const override;
    std::string bodyText() const override;
    std::string callToActionText() const override;
    bool nativeAdWasClicked() const override { return _nativeAdWasSelected; }

    void SetupNativeAd() override;
    void RetrieveNativeAd() override;
    void DismissNativeAd() override;
    void AdClicked() override;
    void PrivacyButtonClicked() override;

    bool displaying() const override { return _nativeAdGameCount >= _adFrequency; }
    void IncrementGamesPlayed() override { ++_nativeAdGameCount; }
    void DecrementGamesPlayed() override { --_nativeAdGameCount; }
    void ResetGameCounter() override { _nativeAdGameCount = 1; }

private:
    void DisposeNativeAd();

    /// Wide enough for whatever two parameters add up to.
    std::int64_t _adFrequency, _nativeAdGameCount;
    bool _nativeAdWasSelected = false;
    TexturePtr _iconImage, _privacyImage;
};
