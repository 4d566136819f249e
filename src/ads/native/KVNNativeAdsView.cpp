/*
 * Fills a screen's labels and images from the current source of native ads and passes clicks and
 * game counts on to it. The source and the displaying flag sit in one engine service, so the
 * static methods and all views work on the same ones. Display takes an ad, lays it out and reports
 * its impression once, or hides the view if there is none.
 */
#include "ads/native/KVNNativeAdsView.h"

#include "ads/KVNAdManager.h"
#include "ads/native/KVNNativeAdsAdwarden2.h"
#include "engine/Engine.h"
#include "engine/controls/Button.h"
#include "engine/data/Fields.h"
#include "engine/interface/Image.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(KVNNativeAdsView);

namespace
{
struct SharedByViews
{
    std::unique_ptr<KVNINativeAdsDisplay> nativeAdsDisplay;
    bool displaying = false;
};

SharedByViews& Views()
{
    return Engine::instance().Service<SharedByViews>();
}

// Makes the source at the first use, so callers needn't check for null. The choice then stays
// until SetNativeAdsDisplayObject is called again, even if ads are switched on or off meanwhile.
KVNINativeAdsDisplay& Source()
{
    if (!Views().nativeAdsDisplay)
        KVNNativeAdsView::SetNativeAdsDisplayObject();
    return *Views().nativeAdsDisplay;
}

bool AreAdsEnabled()
{
    return KVNAdManager::instance() && KVNAdManager::instance()->AreAdsEnabled();
}

// Without a texture the image is disabled and its sprite cleared, so nothing of an earlier ad
// remains visible.
void ShowPicture(Image& image, TexturePtr texture)
{
    image.SetEnabled(texture != nullptr);
    image.SetSprite(texture ? Sprite::Of(std::move(texture)) : nullptr);
}
}  // namespace

void KVNNativeAdsView::DeclareFields(FieldList& fields)
{
    fields.Need("adTitleText", &KVNNativeAdsView::adTitleText);
    fields.Need("adText", &KVNNativeAdsView::adText);
    fields.Need("callToActionButtonText", &KVNNativeAdsView::callToActionButtonText);
    fields.Need("callToActionButton", &KVNNativeAdsView::callToActionButton);
    fields.Need("iconButton", &KVNNativeAdsView::iconButton);
    fields.Need("privacyButton", &KVNNativeAdsView::privacyButton);
    fields.Need("iconImage", &KVNNativeAdsView::iconImage);
    fields.Need("privacyIcon", &KVNNativeAdsView::privacyIcon);
}

void KVNNativeAdsView::DoCreate()
{
    iconButton->SetClickAction(NativeAdClicked);
    callToActionButton->SetClickAction(NativeAdClicked);
    privacyButton->onClick.Subscribe(this, &KVNNativeAdsView::NativeAdPrivacyClicked);
}

void KVNNativeAdsView::SetNativeAdsDisplayObject()
{
    // The constructor of KVNNativeAdsAdwarden2 dereferences the ad manager, and AreAdsEnabled is
    // false without one, so this test must come first. A new source starts with its own game count
    // and click mark.
    if (AreAdsEnabled())
        Views().nativeAdsDisplay = std::make_unique<KVNNativeAdsAdwarden2>();
    else
        Views().nativeAdsDisplay = std::make_unique<KVNNativeAdsNone>();
}

void KVNNativeAdsView::SetupNativeAd()
{
    Source().SetupNativeAd();
}

void KVNNativeAdsView::IncrementGamesCount()
{
    Source().IncrementGamesPlayed();
}

void KVNNativeAdsView::DecrementGamesCount()
{
    Source().DecrementGamesPlayed();
}

void KVNNativeAdsView::ResetGameCounter()
{
    Source().ResetGameCounter();
}

bool KVNNativeAdsView::shouldDisplay()
{
    // Asks about ads each time, because the source may have been chosen while they were still
    // enabled.
    return Source().displaying() && AreAdsEnabled();
}

void KVNNativeAdsView::Display()
{
    KVNINativeAdsDisplay& ad = Source();
    ad.RetrieveNativeAd();
    if (!ad.hasAdToShow())
        return Hide();

    object().SetActive(true);
    ShowPicture(*iconImage, ad.iconImage());
    ShowPicture(*privacyIcon, ad.privacyImage());
    adTitleText->SetText(ad.titleText());
    // A body that only repeats the title is hidden.
    adText->object().SetActive(ad.bodyText() != ad.titleText());
    adText->SetText(ad.bodyText());
    callToActionButtonText->SetText(ad.callToActionText());
    Views().displaying = true;

    const auto ads = KVNAdManager::instance();
    // The exchange comes first and marks the ad as shown whatever the other conditions say.
    // Showing the same ad again, on this view or another, therefore reports no second impression.
    if (!std::exchange(ad.nativeAdWasShown, true) && ads && ads->adManagerAppDelegate())
        ads->HandleNativeAdImpression();
}

void KVNNativeAdsView::Hide()
{
    object().SetActive(false);
    Views().displaying = false;
}

bool KVNNativeAdsView::displaying()
{
    return Views().displaying;
}

void KVNNativeAdsView::DismissNativeAd()
{
    Source().DismissNativeAd();
    Views().displaying = false;
}

void KVNNativeAdsView::NativeAdClicked()
{
    Source().AdClicked();
}

bool KVNNativeAdsView::nativeAdWasClicked()
{
    // Looks at the service directly, since going through Source would create a source just to
    // answer no.
    return Views().nativeAdsDisplay && Views().nativeAdsDisplay->nativeAdWasClicked();
}

void KVNNativeAdsView::NativeAdPrivacyClicked()
{
    Source().PrivacyButtonClicked();
}
