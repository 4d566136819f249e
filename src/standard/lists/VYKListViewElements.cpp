/*
 * Makes and keeps the rows of one layout's list. AddEntries drops the old rows, makes one for each
 * entry from the template whose row class the entry asks for, and then fills them. The rows stand
 * in the order of the entries, with an empty place where no template matched, so loops over them
 * have to check for null. The rest compares the height of the scroll content with that of the
 * viewport, to scroll to a row, to place the filler and to tell whether the list is long.
 */
#include "standard/lists/VYKListViewElements.h"

#include <set>
#include <typeindex>

#include "ads/banners/KVNBannerAd.h"
#include "core/flow/KVNLogger.h"
#include "engine/controls/ScrollView.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(VYKListViewElements);

namespace
{
/// Of two, the second would never be used.
void ReportDoubledTemplates(const std::vector<TemplatePtr>& rowTemplates)
{
    // MakeRow takes the first match, so a doubled class is only logged and the list is built all
    // the same.
    std::set<std::type_index> classes;
    for (const TemplatePtr& rowTemplate : rowTemplates)
        if (const auto* sample = rowTemplate->root().GetComponent<VYKListViewEntryBase>();
            sample && !classes.insert(typeid(*sample)).second)
            KVNLogger::LogErrorFormat(
                "Only one row template of each class may be listed: {0}", TypeName(typeid(*sample)));
}
}  // namespace

void VYKListViewElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("rowTemplates", &VYKListViewElements::rowTemplates);
    fields.Need("titleLabel", &VYKListViewElements::titleLabel);
    fields.Need("scrollView", &VYKListViewElements::scrollView);
    fields.Need("doneButton", &VYKListViewElements::doneButton);
    fields.Add("resetButton", &VYKListViewElements::resetButton);
    fields.Add("filler", &VYKListViewElements::filler);
    fields.Add("areBannerAdsSupported", &VYKListViewElements::_areBannerAdsSupported);
    fields.Add("bannerAdPosition", &VYKListViewElements::bannerAdPosition);
    fields.Add("bannerAd", &VYKListViewElements::bannerAd);
    fields.Add("headerArea", &VYKListViewElements::headerArea);
    fields.Add("scrollArea", &VYKListViewElements::scrollArea);
}

void VYKListViewElements::AddEntries(const VYKListViewEntries& entries)
{
    ReportDoubledTemplates(rowTemplates);
    ClearEntries();
    // An empty place is stored as well: if the second of three entries has no template, the third
    // row still has index 2, which the loop below relies on. The entries themselves must not be
    // null.
    for (const VYKListViewEntryModelPtr& entry : entries)
        _entryViews.push_back(MakeRow(*entry));
    // Only now, since a header looks for the rows that follow it.
    for (std::size_t index = 0; index < entries.size(); ++index)
        if (_entryViews[index])
            _entryViews[index]->PopulateWithData(entries[index]);
}

// The classes have to be the same; a row class derived from the one asked for does not match. The
// new row has no entry yet.
Ref<VYKListViewEntryBase> VYKListViewElements::MakeRow(const VYKListViewEntryModelBase& entry)
{
    for (const TemplatePtr& rowTemplate : rowTemplates)
    {
        const auto* sample = rowTemplate->root().GetComponent<VYKListViewEntryBase>();
        if (!sample || entry.viewType() != typeid(*sample))
            continue;
        SceneObject& row = rowTemplate->Instantiate(scrollView->content->object());
        row.name = entry.ID;
        return row.Need<VYKListViewEntryBase>();
    }
    KVNLogger::LogErrorFormat(
        "No matching template was found for the row {0} ({1})", entry.ID, entry.viewType().name());
    return nullptr;
}

void VYKListViewElements::ClearEntries()
{
    // Each row is switched off first, so that it takes no room even if its destruction is carried
    // out later.
    ForEachEntryView(
        [](VYKListViewEntryBase& row)
        {
            row.object().SetActive(false);
            row.object().Destroy();
        });
    _entryViews.clear();
}

void VYKListViewElements::ForEachEntryView(const std::function<void(VYKListViewEntryBase&)>& action) const
{
    // Goes over a copy, so that the action may add or clear entries without breaking the loop.
    for (const Ref<VYKListViewEntryBase>& row : std::vector(_entryViews))
        if (row)
            action(*row);
}

const UIRect& VYKListViewElements::viewport() const
{
    return scrollView->viewport ? *scrollView->viewport : scrollView->rect();
}

bool VYKListViewElements::IsLongerThanItsView() const
{
    return scrollView->content->size().y > viewport().size().y;
}

void VYKListViewElements::ResetScrollRect()
{
    // Otherwise the momentum of an earlier swipe could carry the list away from the top again.
    scrollView->StopMovement();
    scrollView->SetVerticalNormalizedPosition(1);
}

void VYKListViewElements::FocusOnEntry(const VYKListViewEntryBase& row, float seconds, bool alignWithTop)
{
    const auto heightInView = [&](Vector3 corner) { return viewport().object().InverseTransformPoint(corner).y; };
    const auto corners = row.rect().worldCorners();
    const Rect view = viewport().rect();
    // Corner 1 is an upper one and corner 0 a lower one. Take a view from -500 to 0: a row from
    // -550 to -450 gives a toTop of 450 and a toBottom of 50.
    const float toTop = view.y + view.height - heightInView(corners[1]), toBottom = view.y - heightInView(corners[0]);
    // A positive way moves the content up. The row above moves by 50, or by 450 with alignWithTop.
    // One whose top is at 30 has a toTop of -30 and comes down by 30, and one from -200 to -100 is
    // in view and stays.
    const float way = toTop < 0 || (toBottom > 0 && alignWithTop) ? toTop : std::max(toBottom, 0.0f);

    const Vector2 from = scrollView->content->anchoredPosition();
    KVNAnchoredPositionTweener::GetPooledTween(
        from, from + Vector2(0, way), scrollView->content, {.duration = seconds, .easing = TweenEasing::QuadOut})
        ->Start();
}

// Finds the entry by its address, not by its ID. If it has no row here, nothing happens.
void VYKListViewElements::FocusOnEntry(const VYKListViewEntryModelBase& entry, float seconds, bool alignWithTop)
{
    for (const Ref<VYKListViewEntryBase>& row : _entryViews)
        if (row && row->dataModel().get() == &entry)
            return FocusOnEntry(*row, seconds, alignWithTop);
}

// In a view of 600, a filler of 200 shows below content of 300, but not below content of 400,
// where it would just fill the room. Needs a filler, which is why DoCreate subscribes it only if
// there is one.
void VYKListViewElements::ShowFillerIfThereIsRoom(Vector2)
{
    filler->object().SetActive(scrollView->content->size().y + filler->size().y < viewport().size().y);
}

void VYKListViewElements::FitBelowHeaderArea()
{
    // Moves the upper edge alone: a header area 120 high gives an upper offset of -120, and the
    // other three sides keep theirs.
    if (isCovering() && headerArea && scrollArea)
        scrollArea->SetOffsets(scrollArea->offsetMin(), {scrollArea->offsetMax().x, -headerArea->size().y});
}

void VYKListViewElements::DoCreate()
{
    if (filler)
        scrollView->onValueChanged.Subscribe(this, &VYKListViewElements::ShowFillerIfThereIsRoom);
}

void VYKListViewElements::DoEnable()
{
    // A header folded while another layout was displayed is caught up with here.
    ForEachEntryView([](VYKListViewEntryBase& row) { row.Refresh(); });
}
