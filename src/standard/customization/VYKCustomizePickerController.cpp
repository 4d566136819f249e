/*
 * Keeps the layout variants of the picker in step and passes the player's choices on. Configure
 * gives each variant its tabs and callbacks, but only the displayed one loads options; a change of
 * layout loads them into the variant that takes over. Tab changes and clicks come back from a
 * variant, are applied to all of them, and a chosen option then goes to onItemSelected.
 */
#include "standard/customization/VYKCustomizePickerController.h"

#include "content/audio/Sounds.h"
#include "core/flow/KVNLogger.h"

REGISTER_COMPONENT(VYKCustomizePickerController);

void VYKCustomizePickerController::Configure(
    std::vector<VYKCustomizationCategoryPtr> newCategories, VYKCustomizationCategoryPtr newSelectedCategory)
{
    categories = std::move(newCategories);
    selectedCategory = std::move(newSelectedCategory);
    ForEachLayout(
        [this](VYKCustomizePickerElements& elements)
        {
            elements.LoadTabsForPage(categories, selectedCategory);
            elements.SetCancelListener([this] { Close(); });
            elements.tabChanged = [this](int index) { OnTabChanged(index); };
            elements.itemSelected = [this](VYKCustomizeItem& item) { OnCustomizationItemSelected(item); };
        });
    currentlyDisplayedElement()->LoadContentForType(selectedCategory);
}

void VYKCustomizePickerController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    // Remembered before the base class switches variants, so that options are rebuilt only if
    // another one is now displayed. Before Configure there is no category, and nothing is loaded.
    const Ref<VYKCustomizePickerElements> before = currentlyDisplayedElement();
    KVNMultiLayoutView::HandleLayoutChanged(currentLayout);
    if (selectedCategory && before != currentlyDisplayedElement())
        currentlyDisplayedElement()->LoadContentForType(selectedCategory);
}

void VYKCustomizePickerController::OnTabChanged(int index)
{
    // With three categories, the indices 0 to 2 pass.
    if (index < 0 || index >= std::ssize(categories))
        return KVNLogger::LogErrorFormat(
            "Unable to change customization category - index {0} is not in range [0, {1}].", index, categories.size());
    const VYKCustomizationCategoryPtr& category = categories[static_cast<std::size_t>(index)];
    // The new category is stored before the tabs are set below, so a tab change that this sets off
    // for the same index ends here, without a second load or sound.
    if (std::exchange(selectedCategory, category) == category)
        return;
    ForEachLayout([index](VYKCustomizePickerElements& elements) { elements.SetTabIndex(index); });
    currentlyDisplayedElement()->LoadContentForType(category);
    PlaySound("defaultButtonTapSound");
}

void VYKCustomizePickerController::OnCustomizationItemSelected(VYKCustomizeItem& item)
{
    // The callback may load other items.
    const VYKCustomizationCategory::Option option = item.option();
    // Variants that do not show this option keep their marker as it is.
    ForEachLayout([&](VYKCustomizePickerElements& elements) { elements.SetSelectedItemWithOption(*option); });
    if (onItemSelected)
        onItemSelected(selectedCategory, option);
}

void VYKCustomizePickerController::ScrollToItemWithId(int customizationId)
{
    currentlyDisplayedElement()->SetScrollToId(customizationId);
}

void VYKCustomizePickerController::AnimateScrollToItemWithId(int customizationId)
{
    currentlyDisplayedElement()->SetAnimateScrollToId(customizationId);
}

void VYKCustomizePickerController::Close()
{
    // Calls a copy, since the callback may replace onCancel while it is still running.
    if (const auto callback = onCancel)
        callback();
}

void VYKCustomizePickerController::ViewWasDismissed()
{
    // Variants displayed earlier may still hold items, so all of them are cleaned up, not just the
    // current one.
    ForEachLayout(&VYKCustomizePickerElements::CleanupResources);
    object().Destroy();
}
