#pragma once

#include "ads/KVNAdManager.h"

/// A screen with a slot for a banner. The UI manager asks it whenever it comes to the top or changes its layout.
class KVNIBannerAdDisplayer
{
public:
    virtual ~KVNIBannerAdDisplayer() = default;

    virtual bool ShouldShowBannerAd() const = 0;
    virtual KVNAdManager::BannerAdPosition GetBannerAdPosition() const = 0;
    /// Makes room for the library's banner, and shows the house banner there unless it is null.
    virtual void ShowBannerAd(const KVNInternalBannerAdDefinition* definition) = 0;
    virtual void HideBannerAd() = 0;
};
