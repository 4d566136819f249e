#pragma once

#include <string>

#include "engine/pictures/Texture.h"

/// Where a view gets the parts of a native ad, and whether the player has played enough boards for the next one.
class KVNINativeAdsDisplay
{
public:
    virtual ~KVNINativeAdsDisplay() = default;

    // The ad that is held; without one they are empty.
    virtual bool hasAdToShow() const = 0;
    virtual TexturePtr iconImage() = 0;
    virtual TexturePtr privacyImage() = 0;
    virtual std::string titleText() const = 0;
    virtual std::string bodyText() const = 0;
    virtual std::string callToActionText() const = 0;
    virtual bool nativeAdWasClicked() const = 0;
    /// Whether its impression has been counted.
    bool nativeAdWasShown = false;

    /// Once in a run: asks for the first ad, a little later.
    virtual void SetupNativeAd() = 0;
    /// Takes the library's ad, unless one is held already.
    virtual void RetrieveNativeAd() = 0;
    /// Gives it back and asks for the next.
    virtual void DismissNativeAd() = 0;
    virtual void AdClicked() = 0;
    virtual void PrivacyButtonClicked() = 0;

    /// Whether an ad is due.
    virtual bool displaying() const = 0;
    virtual void IncrementGamesPlayed() = 0;
    virtual void DecrementGamesPlayed() = 0;
    virtual void ResetGameCounter() = 0;
};

/// Native ads for a game that has none.
class KVNNativeAdsNone : public KVNINativeAdsDisplay
{
public:
    bool hasAdToShow() const override { return false; }
    TexturePtr iconImage() override { return nullptr; }
    TexturePtr privacyImage() override { return nullptr; }
    std::string titleText() const override { return {}; }
    std::string bodyText() const override { return {}; }
    std::string callToActionText() const override { return {}; }
    bool nativeAdWasClicked() const override { return false; }

    void SetupNativeAd() override {}
    void RetrieveNativeAd() override {}
    void DismissNativeAd() override {}
    void AdClicked() override {}
    void PrivacyButtonClicked() override {}

    bool displaying() const override { return false; }
    void IncrementGamesPlayed() override {}
    void DecrementGamesPlayed() override {}
    void ResetGameCounter() override {}
};
