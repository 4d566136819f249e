/*
 * Declares the clickable view of one option and the kind that shows a background. The base class
 * keeps the option and the click, while a subclass loads and releases what is shown.
 */
#pragma once

#include "presentation/controls/KVNButton.h"
#include "standard/customization/VYKCustomizationOption.h"

class RawImage;

/// Shows one option in the picker, which makes it anew for every category.
class VYKCustomizeItem : public Component
{
public:
    using Option = std::shared_ptr<VYKCustomizationOption>;

    static void DeclareFields(FieldList& fields);

    // Null empties the view. The size is that of the place to fill, and decides how a thumbnail is
    // cropped.
    void SetOption(const Option& newOption, Vector2 size);
    const Option& option() const { return _option; }
    virtual void ResetView();
    /// What the picker scrolls into view.
    const UIRect& scrollToSizer() const { return _scrollToSizer ? *_scrollToSizer : rect(); }

    std::function<void(VYKCustomizeItem& item)> itemClicked;

    void DoCreate() override;
    void DoDestroy() override;

protected:
    // Runs after the old assets are released, with option() already set to the new one.
    virtual void LoadViewForOption(const VYKCustomizationOption& option, Vector2 size) = 0;
    // Has to cope with nothing being loaded, since even the first SetOption calls it.
    virtual void UnloadAssets() = 0;

private:
    Ref<KVNSkribButton> targetButton;
    Ref<UIRect> _scrollToSizer;
    Option _option;
};

/// Shows a background by its thumbnail.
class VYKCustomizeBackgroundItem : public VYKCustomizeItem
{
public:
    static void DeclareFields(FieldList& fields);

    void ResetView() override;

protected:
    void LoadViewForOption(const VYKCustomizationOption& option, Vector2 size) override;
    void UnloadAssets() override;

private:
    Ref<RawImage> targetImage;
    // Held for as long as targetImage shows its texture.
    KVNAssetPtr<Texture> loadedThumbnailAsset;
};
