#pragma once

#include "ads/banners/KVNInternalBannerAdDefinition.h"
#include "engine/scene/ComponentClass.h"

class Image;
class KVNButton;
class LayoutElement;

/// The slot that a screen keeps free for the banner which the ad library draws over it. A house banner may stand there
/// meanwhile, a little smaller, so that the library's hides it.
class KVNBannerAd : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    static constexpr float INTERNAL_BANNER_SCALE = 0.8f, INTERNAL_BANNER_ASPECT_RATIO = 6.4f;
    /// The height of the library's banner in units of the canvas.
    static int GetUIAdjustedHeight();

    /// Null leaves the slot empty.
    void Show(const KVNInternalBannerAdDefinition* definitionToShow);
    void ShowEmptyBannerSpace() { Show(nullptr); }
    /// Hides the house banner; with `resetHeight` the slot gives its room back too.
    void Hide(bool resetHeight);

    void OnInternalAdButtonPressed();

private:
    /// May be missing.
    Ref<LayoutElement> spacer;
    Ref<KVNButton> internalAdButton;
    Ref<Image> internalAdImage;
    KVNInternalBannerAdDefinition internalAdDefinition;
};
