/*
 * Builds the tabs and the option grid of one picker variant, and keeps the option in force marked
 * and in view. LoadContentForType replaces the items and clears isArranged; the next DoFrame then
 * scrolls and places the marker, once the grid has had a chance to lay them out. Scroll requests
 * that come too early wait for that same pass. Clicks and tab changes are handed to itemSelected
 * and tabChanged, whose owner decides what follows.
 */
#include "standard/customization/VYKCustomizePickerElements.h"

#include <algorithm>

#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/interface/LayoutGroup.h"
#include "presentation/controls/KVNToggleGroup.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/widgets/KVNBadge.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKCustomizePickerElements);

void VYKCustomizePickerElements::DeclareFields(FieldList& fields)
{
    using Self = VYKCustomizePickerElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("tabView", &Self::tabView);
    fields.Add("noTabView", &Self::noTabView);
    fields.Need("scrollRect", &Self::scrollRect);
    fields.Need("selector", &Self::selector);
    fields.Need("optionsLayout", &Self::optionsLayout);
    fields.Need("cancelButton", &Self::cancelButton);
}

void VYKCustomizePickerElements::DoCreate()
{
    scrollRect->onValueChanged.Subscribe(this, &VYKCustomizePickerElements::HandleScrolled);
}

// The categories

void VYKCustomizePickerElements::LoadTabsForPage(
    const std::vector<VYKCustomizationCategoryPtr>& categories, const VYKCustomizationCategoryPtr& selected)
{
    // An empty list counts as having no tabs, too.
    const bool hasTabs = categories.size() > 1;
    tabView->object().SetActive(hasTabs);
    if (noTabView)
        noTabView->SetActive(!hasTabs);
    if (!hasTabs)
        return;
    std::vector<Phrase> names;
    for (const VYKCustomizationCategoryPtr& category : categories)
        names.emplace_back(category->nameKey());
    // A selected category that is not in the list falls back to the first tab.
    const auto place = std::ranges::find(categories, selected);
    tabView->Populate(names, place == categories.end() ? 0 : static_cast<int>(place - categories.begin()));
    // Subscribed only after Populate, so that the initial selection is not reported as a change of
    // tab.
    tabView->onSelectionChanged.Subscribe(this, &VYKCustomizePickerElements::HandleTabChanged);
}

void VYKCustomizePickerElements::HandleTabChanged(int index)
{
    // Set before the callback, which may load the new options. The next pass then starts from the
    // top instead of keeping the old tab's scroll position.
    needsToScrollToActiveItem = true;
    if (tabChanged)
        tabChanged(index);
}

void VYKCustomizePickerElements::SetTabIndex(int index)
{
    // With a single category LoadTabsForPage returns before it populates the tabs, so there may be
    // nothing to switch.
    if (tabView->IsInitialized())
        tabView->SetToggleActive(index);
}

void VYKCustomizePickerElements::SetTabBadgeEnabled(int index, bool enabled)
{
    const Ref<KVNToggle> tab = tabView->GetToggleAtIndex(index);
    if (!tab)
        return;
    if (enabled)
        KVNBadge::Attach(
            *VYKStandardUIManager::vykInstance()->lazyLoadingDefinitions().badgePath.Load(), tab->object());
    else
        KVNBadge::Remove(tab->object());
}

void VYKCustomizePickerElements::SetCancelListener(std::function<void()> onCancel)
{
    cancelButton->SetClickAction(std::move(onCancel));
}

// The options

void VYKCustomizePickerElements::LoadContentForType(const VYKCustomizationCategoryPtr& category)
{
    currentCategory = category;
    const VYKCustomizePickerLayoutParams& params = category->GetLayoutParams(layoutType());
    optionsLayout->SetCellSize(params.gridCellSize);
    optionsLayout->SetSpacing(params.gridCellSpacing);
    // Negative counts are treated like 0.
    optionsLayout->SetColumnCount(std::max(params.columnCount, 0));

    // The old items go before new ones are made, so the list and the grid never mix two
    // categories.
    CleanupResources();
    // A copy, because sorting must not change the order inside the category.
    std::vector<VYKCustomizationCategory::Option> options = category->options();
    // Options with equal numbers keep their given order: A, B and C with 2, 1 and 1 appear as B,
    // C, A.
    std::ranges::stable_sort(options, {}, [](const auto& option) { return option->sortNumber; });
    for (const VYKCustomizationCategory::Option& option : options)
    {
        VYKCustomizeItem& item = category->CreateOptionUiItem(optionsLayout->object());
        item.SetOption(option, params.gridCellSize);
        item.itemClicked = [this](VYKCustomizeItem& clicked) { HandleItemPressed(clicked); };
        activeItemViews.emplace_back(item);
    }
    // The new items have no places yet, so scrolling and marking are left to DoFrame.
    isArranged = false;
}

void VYKCustomizePickerElements::CleanupResources()
{
    // Lets go of the marked item first, so the selector does not stay on one that is about to be
    // destroyed.
    SelectItem(nullptr);
    // The list is emptied before the loop, so lookups by id no longer find the items being
    // removed.
    for (const Ref<VYKCustomizeItem>& item : std::exchange(activeItemViews, {}))
        if (item)
        {
            // The grid closes up at once, though the object goes only with the frame.
            item->object().SetActive(false);
            item->object().Destroy();
        }
}

Ref<VYKCustomizeItem> VYKCustomizePickerElements::GetItemWithId(int uniqueId) const
{
    // Entries may have lost their item or have no option; both are passed over.
    const auto shows = [uniqueId](const Ref<VYKCustomizeItem>& item)
    { return item && item->option() && item->option()->uniqueId == uniqueId; };
    const auto found = std::ranges::find_if(activeItemViews, shows);
    return found == activeItemViews.end() ? nullptr : *found;
}

Ref<VYKCustomizeItem> VYKCustomizePickerElements::GetItemForActiveOption() const
{
    // The category is asked each time, so a choice that was clicked but not put in force does not
    // count. If it names no option, or one not shown here, the item marked last is used, which may
    // be null.
    const auto active = currentCategory ? currentCategory->activeOption() : nullptr;
    const Ref<VYKCustomizeItem> item = active ? GetItemWithId(active->uniqueId) : nullptr;
    return item ? item : selectedItemView;
}

void VYKCustomizePickerElements::SelectItem(Ref<VYKCustomizeItem> item)
{
    selectedItemView = item;
    // Null hides the selector.
    selector->object().SetActive(static_cast<bool>(item));
    if (item)
        selector->TargetSelection(item->rect());
}

void VYKCustomizePickerElements::SetSelectedItemWithOption(const VYKCustomizationOption& option)
{
    // An option that is not shown here leaves the present marker alone.
    if (const Ref<VYKCustomizeItem> item = GetItemWithId(option.uniqueId))
        SelectItem(item);
}

void VYKCustomizePickerElements::HandleItemPressed(VYKCustomizeItem& item)
{
    // Marked before the callback, which may load other options and so destroy this item.
    SelectItem(item);
    if (itemSelected)
        itemSelected(item);
}

// Scrolling

void VYKCustomizePickerElements::HandleScrolled(Vector2)
{
    // Options that coast go on smoothly after the finger has left.
    if (const auto application = KVNAppManager::instance())
        application->frameRateLimiter().ResetTimer(0.1f);
}

void VYKCustomizePickerElements::BringIntoView(Ref<VYKCustomizeItem> target)
{
    // Otherwise a list that is still coasting would carry on from the new position.
    scrollRect->StopMovement();
    const bool isTabNew = std::exchange(needsToScrollToActiveItem, false);
    if (isTabNew)
        scrollRect->SetVerticalNormalizedPosition(1);
    // After a change of tab the target is centred even if it is visible. Otherwise, as after a
    // resize, the position changes only when the target is out of sight.
    if (target && (isTabNew || !scrollRect->IsItemVisible(target->scrollToSizer())))
        scrollRect->AutoPositionToItem(target->scrollToSizer(), {}, /*center*/ true);
    // The marker goes to the option in force, not to the target, which may be some other item that
    // was merely asked for.
    SelectItem(GetItemForActiveOption());
}

void VYKCustomizePickerElements::SetScrollToId(int uniqueId)
{
    const Ref<VYKCustomizeItem> item = GetItemWithId(uniqueId);
    if (!item)
        return;
    scrollToItem = item;
    // Requests a new pass even if the grid is already arranged; the jump happens there.
    isArranged = false;
}

void VYKCustomizePickerElements::SetAnimateScrollToId(int uniqueId)
{
    const Ref<VYKCustomizeItem> item = GetItemWithId(uniqueId);
    // The end position can be worked out only from settled places. Until then the item waits, and
    // DoFrame starts the movement after its own jump.
    if (item && isArranged)
        AnimateScrollTo(*item);
    else if (item)
        animateScrollToItem = item;
}

void VYKCustomizePickerElements::AnimateScrollTo(const VYKCustomizeItem& item)
{
    scrollRect->StopMovement();
    // With the delay of 0.25 and the duration of 1.5, the list arrives 1.75 after the start,
    // slowing down towards the end.
    scrolling = KVNAnchoredPositionTweener::GetPooledTween(scrollRect->content->anchoredPosition(),
        scrollRect->ContentPositionFor(item.scrollToSizer()), scrollRect->content,
        {.duration = 1.5f, .delay = 0.25f, .easing = TweenEasing::CubeOut});
    scrolling->Start();
}

void VYKCustomizePickerElements::DoFrame(float)
{
    // The order matters: without a category the flag stays false and the pass remains due. It is
    // set before the work, so a change of size during the pass brings another one.
    if (!currentCategory || std::exchange(isArranged, true))
        return;
    // Each request is taken out as it is read, so it counts for one pass only. A requested item
    // has precedence over the option in force.
    const Ref<VYKCustomizeItem> wanted = std::exchange(scrollToItem, nullptr);
    BringIntoView(wanted ? wanted : GetItemForActiveOption());
    // Comes after the jump, so the animation starts from where that left the list.
    if (const Ref<VYKCustomizeItem> item = std::exchange(animateScrollToItem, nullptr))
        AnimateScrollTo(*item);
}
