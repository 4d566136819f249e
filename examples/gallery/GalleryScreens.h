#pragma once

#include "engine/controls/Toggle.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"

// The screens of the gallery. What is to be seen stands in their files, in assets/screens/gallery.

using GalleryVariant = KVNMultiLayoutElementBase;

/// What lies under all screens.
class GalleryHome : public KVNMultiLayoutUI<GalleryVariant>, public KVNIPersistentUI
{
};

/// Lies over the home until it is closed.
class GalleryPage : public KVNMultiLayoutView<GalleryVariant>
{
};

/// Its switches stand alike in all variants: those of the same name are one to the player.
class GalleryPopup : public KVNMultiLayoutPopup<GalleryVariant>
{
public:
    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;

private:
    void SetAllSwitches(const std::string& name, bool isOn);
};
