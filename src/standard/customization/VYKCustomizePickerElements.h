#pragma once

#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "standard/customization/VYKCustomizationCategory.h"
#include "standard/customization/VYKCustomizeItem.h"
#include "standard/customization/VYKCustomizeSelector.h"

class GridLayoutGroup;
class KVNToggleGroup;
class KVNTweenerBase;
class ScrollView;

/// One variant of the picker: tabs for the categories, and the options of one of them in a grid.
class VYKCustomizePickerElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    /// One category needs no tabs.
    void LoadTabsForPage(
        const std::vector<VYKCustomizationCategoryPtr>& categories, const VYKCustomizationCategoryPtr& selected);
    void SetTabIndex(int index);
    /// Tells that something new waits there.
    void SetTabBadgeEnabled(int index, bool enabled);
    void SetCancelListener(std::function<void()> onCancel);
    std::function<void(int index)> tabChanged;
    std::function<void(VYKCustomizeItem& item)> itemSelected;

    /// The option in force comes into view.
    void LoadContentForType(const VYKCustomizationCategoryPtr& category);
    void SetSelectedItemWithOption(const VYKCustomizationOption& option);
    // Nothing happens when nobody shows that option.
    void SetScrollToId(int uniqueId);
    void SetAnimateScrollToId(int uniqueId);
    void CleanupResources();

    void DoCreate() override;
    // The options have their new places only when all of it is awake.
    void DoEnable() override { isArranged = false; }
    void DoRectChanged() override { isArranged = false; }
    void DoFrame(float deltaTime) override;

private:
    void HandleTabChanged(int index);
    void HandleItemPressed(VYKCustomizeItem& item);
    void HandleScrolled(Vector2 position);
    Ref<VYKCustomizeItem> GetItemWithId(int uniqueId) const;
    Ref<VYKCustomizeItem> GetItemForActiveOption() const;
    void SelectItem(Ref<VYKCustomizeItem> item);
    void BringIntoView(Ref<VYKCustomizeItem> target);
    void AnimateScrollTo(const VYKCustomizeItem& item);

    Ref<KVNToggleGroup> tabView;
    /// Takes the place of the tabs.
    Ref<SceneObject> noTabView;
    Ref<ScrollView> scrollRect;
    Ref<VYKCustomizeSelector> selector;
    Ref<GridLayoutGroup> optionsLayout;
    Ref<KVNSkribButton> cancelButton;

    VYKCustomizationCategoryPtr currentCategory;
    std::vector<Ref<VYKCustomizeItem>> activeItemViews;
    Ref<VYKCustomizeItem> selectedItemView;
    bool needsToScrollToActiveItem = true;
    bool isArranged = false;
    /// Asked for before the options had their places.
    Ref<VYKCustomizeItem> scrollToItem, animateScrollToItem;
    std::shared_ptr<KVNTweenerBase> scrolling;
};
