#pragma once

#include "presentation/layouts/KVNMultiLayoutView.h"
#include "standard/customization/VYKCustomizePickerElements.h"

/// Lets the player choose among options, category by category. It changes nothing itself: who opens it hears of each
/// choice, and dismisses it. Then it destroys itself.
class VYKCustomizePickerController : public KVNMultiLayoutView<VYKCustomizePickerElements>
{
public:
    using OnItemSelected =
        std::function<void(const VYKCustomizationCategoryPtr&, const VYKCustomizationCategory::Option&)>;

    /// Once.
    void Configure(std::vector<VYKCustomizationCategoryPtr> categories, VYKCustomizationCategoryPtr selectedCategory);
    void SetCancelCallback(std::function<void()> callback) { onCancel = std::move(callback); }
    void SetSelectionCallback(OnItemSelected callback) { onItemSelected = std::move(callback); }
    void ScrollToItemWithId(int customizationId);
    void AnimateScrollToItemWithId(int customizationId);

    void Close() override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void ViewWasDismissed() override;

private:
    void OnTabChanged(int index);
    void OnCustomizationItemSelected(VYKCustomizeItem& item);

    std::function<void()> onCancel;
    OnItemSelected onItemSelected;
    std::vector<VYKCustomizationCategoryPtr> categories;
    VYKCustomizationCategoryPtr selectedCategory;
};
