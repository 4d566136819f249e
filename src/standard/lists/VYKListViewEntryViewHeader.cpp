/*
 * Shows a section title and folds the rows below it. Refresh fills the title from its entry and
 * brings the container to the entry's state; the first such call also builds the container and
 * moves the rows up to the next header into it. A press changes isCollapsed in the entry first,
 * then the container follows, and last collapsibleStatusChanged is told.
 */
#include "standard/lists/VYKListViewEntryViewHeader.h"

#include "core/phone/KVNScreenMetrics.h"
#include "engine/controls/Button.h"
#include "engine/text/Label.h"
#include "standard/lists/VYKListViewCollapsibleContainer.h"
#include "standard/lists/VYKListViewElements.h"

REGISTER_COMPONENT(VYKListViewEntryViewHeader);

namespace
{
constexpr int CONTAINER_INDENT_PHONE = 50;
constexpr int CONTAINER_INDENT_TABLET = 25;
}  // namespace

void VYKListViewEntryViewHeader::DeclareFields(FieldList& fields)
{
    fields.Need("headerLabel", &VYKListViewEntryViewHeader::headerLabel);
    fields.Need("arrow", &VYKListViewEntryViewHeader::arrow);
    fields.Need("button", &VYKListViewEntryViewHeader::button);
}

void VYKListViewEntryViewHeader::DoCreate()
{
    button->onClick.Subscribe(this, &VYKListViewEntryViewHeader::ToggleCollapsibleContainer);
}

void VYKListViewEntryViewHeader::DoDestroy()
{
    // The container hangs beside the header under the same parent, not below it, so it has to be
    // destroyed explicitly.
    if (collapsibleContainer)
        collapsibleContainer->object().Destroy();
}

void VYKListViewEntryViewHeader::Refresh()
{
    const auto& entry = EntryAs<VYKListViewEntryModelHeader>();
    headerLabel->SetText(entry.header);
    arrow->SetActive(entry.isCollapsible);
    SetContainerState(entry.isCollapsed, /*instant*/ true);
}

void VYKListViewEntryViewHeader::SetCollapsibleContainerState(bool collapse)
{
    if (EntryAs<VYKListViewEntryModelHeader>().isCollapsed != collapse)
        ToggleCollapsibleContainer();
}

void VYKListViewEntryViewHeader::ToggleCollapsibleContainer()
{
    auto& entry = EntryAs<VYKListViewEntryModelHeader>();
    // A press during the fold animation is dropped before the entry changes: SetContainerState
    // would ignore it too, and entry and container would disagree.
    if (!entry.isCollapsible || (collapsibleContainer && collapsibleContainer->isTweenInProgress()))
        return;
    entry.isCollapsed = !entry.isCollapsed;
    SetContainerState(entry.isCollapsed, /*instant*/ !isRunning());
    if (entry.collapsibleStatusChanged)
        entry.collapsibleStatusChanged(entry.isCollapsed);
}

void VYKListViewEntryViewHeader::SetContainerState(bool collapse, bool instant)
{
    if (!collapsibleContainer)
        BuildContainer();
    // BuildContainer leaves the member empty when there is no list above, hence the second test;
    // the next call tries again.
    if (!collapsibleContainer || collapsibleContainer->isTweenInProgress())
        return;
    if (collapse)
        collapsibleContainer->Collapse(instant);
    else
        collapsibleContainer->Expand(instant);
}

void VYKListViewEntryViewHeader::BuildContainer()
{
    const auto* list = GetComponentInParents<VYKListViewElements>();
    if (!list)
        return;

    SceneObject& section = object().parent()->AddChild(object().name + "_Collapsible_Container");
    section.SetSiblingIndex(object().siblingIndex() + 1);
    collapsibleContainer = VYKListViewCollapsibleContainer::AddTo(
        section, *arrow, IsDeviceTablet() ? CONTAINER_INDENT_TABLET : CONTAINER_INDENT_PHONE);

    const auto& rows = list->entryViews();
    // The search starts at this header itself, hence the skip below. With the rows H1, a, b, H2, c
    // the header H1 takes a and b and stops at H2.
    for (auto row = std::ranges::find(rows, Ref<VYKListViewEntryBase>(this)); row != rows.end(); ++row)
    {
        if (!*row || *row == this)
            continue;
        if (dynamic_cast<VYKListViewEntryViewHeader*>(row->get()))
            break;
        (*row)->object().SetParent(section, KeepPlacement::Local);
    }
}
