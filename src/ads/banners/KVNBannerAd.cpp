/*
 * Fits a banner slot to the height of the library's banner and puts a house banner into it. Show
 * sizes the spacer and, given a definition, fills and wires the button; Hide switches the button
 * off and may flatten the slot. A tap uses the definition that the last such Show stored.
 */
#include "ads/banners/KVNBannerAd.h"

#include "ads/KVNAdManager.h"
#include "core/app/KVNAppScreenManager.h"
#include "core/phone/KVNScreenMetrics.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/UIRect.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(KVNBannerAd);

void KVNBannerAd::DeclareFields(FieldList& fields)
{
    fields.Add("spacer", &KVNBannerAd::spacer);
    fields.Need("internalAdButton", &KVNBannerAd::internalAdButton);
    fields.Need("internalAdImage", &KVNBannerAd::internalAdImage);
}

int KVNBannerAd::GetUIAdjustedHeight()
{
    constexpr float DP_AN_INCH = 160;
    const auto dp = static_cast<float>(KVNAdManager::GetBannerAdHeight(KVNAppScreenManager::instance()->isTablet()));
    const float scaleFactor = KVNUIManager::instance()->GetCanvasScaleFactor();
    // From dp to pixels to canvas units, cut to a whole number: 50 dp at 320 DPI are 100 pixels,
    // or 40 units at a scale factor of 2.5. A factor of zero gives height 0 instead of a division
    // by zero.
    return scaleFactor > 0 ? static_cast<int>(dp * GetScreenDPI() / DP_AN_INCH / scaleFactor) : 0;
}

void KVNBannerAd::Show(const KVNInternalBannerAdDefinition* definitionToShow)
{
    const auto height = static_cast<float>(GetUIAdjustedHeight());
    // Undoes the flattening by Hide(true).
    object().SetLocalScale(Vector3(1));
    if (spacer)
        spacer->SetMinHeight(height);
    internalAdButton->object().SetActive(definitionToShow != nullptr);
    if (!definitionToShow)
        return;

    // A copy, since the tap comes later, when the caller's definition may be gone.
    internalAdDefinition = *definitionToShow;
    internalAdImage->SetSprite(internalAdDefinition.image);
    internalAdImage->SetColor(Color::white);
    UIRect& image = internalAdImage->rect();
    image.SetHeight(height * INTERNAL_BANNER_SCALE);
    // Follows the height just set: a slot of 50 gives a picture 40 high and 256 wide.
    image.SetWidth(image.size().y * INTERNAL_BANNER_ASPECT_RATIO);
    internalAdButton->SetClickAction(WhileAlive(this, &KVNBannerAd::OnInternalAdButtonPressed));
}

void KVNBannerAd::Hide(bool resetHeight)
{
    internalAdButton->object().SetActive(false);
    if (!resetHeight)
        return;
    object().SetLocalScale({1, 0, 1});
    if (spacer)
        spacer->SetMinHeight(0);
}

void KVNBannerAd::OnInternalAdButtonPressed()
{
    if (const auto ads = KVNAdManager::instance(); ads && ads->adManagerAppDelegate())
        ads->HandleInternalBannerAdClicked(internalAdDefinition);
    Engine::instance().application().OpenAddress(internalAdDefinition.androidClickUrl);
}
