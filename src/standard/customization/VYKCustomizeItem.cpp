/*
 * Ties an option to its view and to the assets that the view holds. SetOption first resets the
 * view, which releases the old assets, and then loads the new ones through the subclass. Clicks
 * are passed to itemClicked with the item itself, from which the listener reads the option.
 */
#include "standard/customization/VYKCustomizeItem.h"

#include "core/flow/KVNLogger.h"
#include "engine/interface/RawImage.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(VYKCustomizeBackgroundItem);

void VYKCustomizeItem::DeclareFields(FieldList& fields)
{
    fields.Need("targetButton", &VYKCustomizeItem::targetButton);
    fields.Add("scrollToSizer", &VYKCustomizeItem::_scrollToSizer);
}

void VYKCustomizeItem::DoCreate()
{
    // The callback is looked up at each click, so it may be set after creation.
    targetButton->SetClickAction(
        [this]
        {
            if (itemClicked)
                itemClicked(*this);
        });
}

void VYKCustomizeItem::DoDestroy()
{
    itemClicked = nullptr;
    // Done here because a destructor of this class could no longer reach the subclass's
    // UnloadAssets.
    UnloadAssets();
}

void VYKCustomizeItem::SetOption(const Option& newOption, Vector2 size)
{
    // Comes first, so a null option or a failed load leaves an empty view, not the previous
    // picture.
    ResetView();
    _option = newOption;
    if (_option)
        LoadViewForOption(*_option, size);
}

void VYKCustomizeItem::ResetView()
{
    UnloadAssets();
    _option = nullptr;
}

void VYKCustomizeBackgroundItem::DeclareFields(FieldList& fields)
{
    VYKCustomizeItem::DeclareFields(fields);
    fields.Need("targetImage", &VYKCustomizeBackgroundItem::targetImage);
}

void VYKCustomizeBackgroundItem::LoadViewForOption(const VYKCustomizationOption& option, Vector2 size)
{
    const auto* background = dynamic_cast<const VYKBackgroundOption*>(&option);
    if (!background)
        return KVNLogger::LogError("VYKCustomizeBackgroundItem tried to load a resource definition that is not a "
                                   "VYKBackgroundDefinition.");
    // On failure the item stays blank but keeps its option, so a click still reports it.
    loadedThumbnailAsset = background->LoadThumbnail();
    if (!loadedThumbnailAsset)
        return KVNLogger::LogErrorFormat(
            "Failed to load the background thumbnail for background definition {0}.", option.name);
    targetImage->SetTexture(loadedThumbnailAsset->asset());
    targetImage->uvRect = background->GetUVRectForThumbnails(size.x, size.y);
}

void VYKCustomizeBackgroundItem::UnloadAssets()
{
    // The texture leaves the image before its asset is unloaded. This also runs from DoDestroy, so
    // the image is tested first.
    if (targetImage)
        targetImage->SetTexture(nullptr);
    // The member is emptied in the same step, so a repeated call does not unload the same asset
    // twice.
    KVNAssetExtensions::UnloadSafely(std::exchange(loadedThumbnailAsset, nullptr));
}

void VYKCustomizeBackgroundItem::ResetView()
{
    VYKCustomizeItem::ResetView();
    targetImage->uvRect = {0, 0, 1, 1};
}
