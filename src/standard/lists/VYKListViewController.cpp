/*
 * Runs a scrolling menu that exists once for each layout. Texts, rows and banners are set in all
 * instanced layouts, whereas scrolling, section folding and the choice of fade follow the
 * displayed one. The rows of different layouts share their entries, so a change to an entry needs
 * a refresh of each of its rows. Init subscribes to the buttons and scroll views, whose events
 * reach the owner through two delegates.
 */
#include "standard/lists/VYKListViewController.h"

#include "ads/banners/KVNBannerAd.h"
#include "engine/controls/ScrollView.h"
#include "engine/interface/CanvasGroup.h"
#include "presentation/controls/KVNButton.h"
#include "standard/lists/VYKListViewEntryViewHeader.h"

REGISTER_COMPONENT(VYKListViewController);

void VYKListViewController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->doneButton->onClick.Subscribe(this, &VYKListViewController::OnDoneButtonPressed);
        layout->scrollView->onValueChanged.Subscribe(this, &VYKListViewController::OnScrollRectValueChanged);
    }
}

void VYKListViewController::SetLabelStrings(const Phrase& title, const Phrase& doneButtonText)
{
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->titleLabel->SetText(title);
        layout->doneButton->label->SetText(doneButtonText);
    }
}

void VYKListViewController::ConfigureResetButton(const Phrase& text, const std::function<void()>& action)
{
    // A layout without a reset button is passed over.
    for (const auto& layout : GetInstancedLayouts())
        if (const Ref<KVNButton>& button = layout->resetButton)
        {
            button->object().SetActive(true);
            button->label->SetText(text);
            button->onClick.AddListener(action);
        }
}

void VYKListViewController::AddEntries(const VYKListViewEntries& entries)
{
    for (const auto& layout : GetInstancedLayouts())
        layout->AddEntries(entries);
}

void VYKListViewController::ClearEntries()
{
    for (const auto& layout : GetInstancedLayouts())
        layout->ClearEntries();
}

void VYKListViewController::Refresh()
{
    for (const auto& layout : GetInstancedLayouts())
        layout->ForEachEntryView([](VYKListViewEntryBase& row) { row.Refresh(); });
}

// With two layouts and one entry of this ID, the result is two rows that share one data model.
// Entries with the same ID are all found, and places without a row are skipped.
std::vector<Ref<VYKListViewEntryBase>> VYKListViewController::GetAllListViewEntriesForID(std::string_view id) const
{
    std::vector<Ref<VYKListViewEntryBase>> rows;
    for (const auto& layout : GetInstancedLayouts())
        for (const auto& row : layout->entryViews())
            if (row && row->dataModel()->ID == id)
                rows.push_back(row);
    return rows;
}

void VYKListViewController::RefreshEntry(std::string_view id)
{
    // The change is empty; what counts is the Refresh that ChangeSetting does after it.
    ChangeSetting(id, [](auto&) {});
}

void VYKListViewController::UpdateEntrySettingName(std::string_view id, const Phrase& name)
{
    ChangeSetting(id, [&](auto& setting) { setting.name = name; });
}

void VYKListViewController::UpdateEntrySettingDescription(std::string_view id, const Phrase& description)
{
    ChangeSetting(id, [&](auto& setting) { setting.description = description; });
}

// Runs the change once for each row, and the rows of one entry share its model, so with two
// layouts the same model is changed twice. A change must therefore be repeatable: setting a name
// is fine, appending to it would append twice.
void VYKListViewController::ChangeSetting(
    std::string_view id, const std::function<void(VYKListViewEntryModelSettingBase&)>& change)
{
    for (const auto& row : GetAllListViewEntriesForID(id))
        if (auto* setting = dynamic_cast<VYKListViewEntryModelSettingBase*>(row->dataModel().get()))
        {
            change(*setting);
            row->Refresh();
        }
}

// The entry knows nothing of this: it is kept in the row objects alone, so rows made by a later
// AddEntries do not take it over.
void VYKListViewController::ToggleEntrySetting(std::string_view id, bool isShown)
{
    for (const auto& row : GetAllListViewEntriesForID(id))
        row->object().SetActive(isShown);
}

// One layout is enough, because the models are shared; going through all of them would run the
// action several times on each. An entry for which the displayed layout has no row is left out.
void VYKListViewController::ForEachEntryModel(const std::function<void(VYKListViewEntryModelBase&)>& action) const
{
    currentlyDisplayedElement()->ForEachEntryView([&](VYKListViewEntryBase& row) { action(*row.dataModel()); });
}

// The layouts that are hidden read the new state when they come back.
void VYKListViewController::ToggleHeaderCollapseState(std::string_view id, bool collapse)
{
    // An empty place casts to null, so its data model is not touched.
    for (const auto& row : currentlyDisplayedElement()->entryViews())
        if (auto* header = dynamic_cast<VYKListViewEntryViewHeader*>(row.get()); header && row->dataModel()->ID == id)
            header->SetCollapsibleContainerState(collapse);
}

void VYKListViewController::SetAllHeadersCollapseState(bool collapse)
{
    // IDs of other entries are tried as well; the cast in ToggleHeaderCollapseState passes over
    // rows that are not headers.
    ForEachEntryModel([&](const VYKListViewEntryModelBase& entry) { ToggleHeaderCollapseState(entry.ID, collapse); });
}

void VYKListViewController::OnDoneButtonPressed()
{
    // Calls a copy, since the owner may replace the delegate or destroy this menu while it runs.
    if (const auto onDone = delOnDoneButtonPressed)
        onDone();
}

KVNAdManager::BannerAdPosition VYKListViewController::GetBannerAdPosition() const
{
    return currentlyDisplayedElement()->bannerAdPosition;
}

void VYKListViewController::ShowBannerAd(const KVNInternalBannerAdDefinition* definition)
{
    // The banner is shown before the layout is told, because the layout then fits its scroll area
    // to the height that the header area has by now.
    for (const auto& layout : GetInstancedLayouts())
        if (layout->bannerAd && layout->areBannerAdsSupported())
        {
            layout->bannerAd->Show(definition);
            layout->OnBannerAdShown();
        }
}

void VYKListViewController::HideBannerAd()
{
    // Unlike showing, hiding does not ask whether ads are supported.
    for (const auto& layout : GetInstancedLayouts())
        if (layout->bannerAd)
        {
            layout->bannerAd->Hide(/*resetHeight*/ true);
            layout->OnBannerAdHidden();
        }
}

void VYKListViewController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    // Remembered before the base class switches layouts. If the same one stays, the player keeps
    // his place in the list; a new one starts at the top.
    const Ref<VYKListViewElements> former = currentlyDisplayedElement();
    KVNMultiLayoutPopup::HandleLayoutChanged(currentLayout);
    if (currentlyDisplayedElement() != former)
        currentlyDisplayedElement()->ResetScrollRect();
}

void VYKListViewController::ViewWillBeShown()
{
    currentlyDisplayedElement()->ResetScrollRect();
    if (IsTabletLayout())
        fade.FadeIn(Need<CanvasGroup>());
}

void VYKListViewController::ViewWillBeDismissed()
{
    if (IsTabletLayout())
        fade.FadeOut(Need<CanvasGroup>());
}

void VYKListViewController::ViewWasDismissed()
{
    // Lets the next showing report its first scroll again.
    viewWasScrolled = false;
    if (destroyOnDismiss)
        object().Destroy();
}

bool VYKListViewController::IsTabletLayout() const
{
    return currentlyDisplayedElement()->layoutType().device == LayoutDevices::Tablet;
}

void VYKListViewController::OnScrollRectValueChanged(Vector2 position)
{
    // A y of 1 is the top, so the jump made by ResetScrollRect does not count, and neither does
    // any movement in a list that fits its view. In a longer one, 0.98 is enough.
    if (!viewWasShown || viewWasScrolled || position.y >= 1 || !currentlyDisplayedElement()->IsLongerThanItsView())
        return;
    // Set before the call, so that scrolling done by the delegate itself does not report again.
    viewWasScrolled = true;
    if (delOnFirstScrolled)
        delOnFirstScrolled();
}
