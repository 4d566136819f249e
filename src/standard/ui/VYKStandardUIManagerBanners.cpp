// How VYKStandardUIManager keeps the banner ad in step with the screen on top. While there is none, the header does.

#include "ads/banners/KVNIBannerAdDisplayer.h"
#include "engine/data/Fields.h"
#include "standard/header/VYKHeaderController.h"
#include "standard/ui/VYKStandardUIManager.h"

void VYKStandardUIManager::PlayfieldBannerAdsLayoutConfig::DeclareFields(FieldList& fields)
{
    using Self = PlayfieldBannerAdsLayoutConfig;
    fields.Add("showBannerForPhonePortrait", &Self::showBannerForPhonePortrait);
    fields.Add("showBannerForPhoneLandscape", &Self::showBannerForPhoneLandscape);
    fields.Add("showBannerForTabletPortrait", &Self::showBannerForTabletPortrait);
    fields.Add("showBannerForTabletLandscape", &Self::showBannerForTabletLandscape);
}

bool VYKStandardUIManager::PlayfieldBannerAdsLayoutConfig::BannerAdEnabledForLayout(const KVNLayout& layout) const
{
    // Any orientation other than portrait is treated as landscape. A tablet held sideways is thus
    // decided by showBannerForTabletLandscape alone.
    const bool isPortrait = layout.orientation == LayoutOrientations::Portrait;
    if (layout.device == LayoutDevices::Phone)
        return isPortrait ? showBannerForPhonePortrait : showBannerForPhoneLandscape;
    if (layout.device == LayoutDevices::Tablet)
        return isPortrait ? showBannerForTabletPortrait : showBannerForTabletLandscape;
    // A device that is neither phone nor tablet gets no banner.
    return false;
}

bool VYKStandardUIManager::ShouldCurrentLayoutEnableHeaderBannerAds() const
{
    return headerBannerAdConfig.BannerAdEnabledForLayout(currentLayout());
}

void VYKStandardUIManager::UpdateHeaderBannerAd()
{
    if (header)
        header->UpdateBannerAdVisibility();
}

bool VYKStandardUIManager::ShouldBannerAdBeShowing() const
{
    // With no view on top, or one that doesn't deal with banners, the cast gives null and the
    // answer is false. Whether ads are enabled isn't asked here.
    const auto* displayer = dynamic_cast<const KVNIBannerAdDisplayer*>(GetTopDisplayedView());
    return displayer && displayer->ShouldShowBannerAd();
}

void VYKStandardUIManager::CheckIfNeedToShowBannerAd()
{
    // Without this test a null view would reach the other overload and dismiss the banner, which
    // is the header's concern while no view is open.
    if (IsViewDisplayed())
        CheckIfNeedToShowBannerAd(GetTopDisplayedView());
}

void VYKStandardUIManager::CheckIfNeedToShowBannerAd(KVNIPresentableUIView* view)
{
    const auto ads = KVNAdManager::instance();
    // Leaves before the dismissal below too, so in such a game the banner is neither shown nor
    // taken away from here.
    if (!ads || !DoesGameSupportBannerAdsForDevicePlatform())
        return;
    auto* displayer = dynamic_cast<KVNIBannerAdDisplayer*>(view);
    if (displayer && ads->AreAdsEnabled() && displayer->ShouldShowBannerAd())
    {
        // The banner is requested at the view's own position first; then the view is handed the
        // definition of the internal banner.
        ads->ShowBannerAd(displayer->GetBannerAdPosition());
        displayer->ShowBannerAd(ads->internalBannerAdDefinition());
        return;
    }
    // Reached for a null view, one that doesn't deal with banners, one that wants none now, and
    // whenever ads are off.
    ads->DismissBannerAd();
    if (displayer)
        displayer->HideBannerAd();
}

void VYKStandardUIManager::HandlePushedView(KVNIPresentableUIView& view)
{
    // Must be asked before the base class takes in the view, which would then count itself.
    const bool isFirst = !WillAnyViewBeShowing();
    KVNUIManager::HandlePushedView(view);
    CheckIfNeedToShowBannerAd(&view);
    if (isFirst)
        HandleFirstViewPushed();
}

void VYKStandardUIManager::HandleViewThatWillBeDismissed(KVNIPresentableUIView& view)
{
    KVNUIManager::HandleViewThatWillBeDismissed(view);
    // The top view may be null here, and it is passed on even so: when nothing is left, the banner
    // is dismissed. The overload without a parameter would leave it up.
    CheckIfNeedToShowBannerAd(GetTopDisplayedView());
}

void VYKStandardUIManager::UpdateDisplayedUILayout(const KVNLayout& layout)
{
    KVNUIManager::UpdateDisplayedUILayout(layout);
    // A view's wish and its banner position may depend on the layout, so the top view is asked
    // again after the change.
    CheckIfNeedToShowBannerAd();
}
