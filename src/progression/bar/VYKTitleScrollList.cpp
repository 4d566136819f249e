/*
 * Shows the player's titles in a scrolling list of recycled rows, and reports picks, changes of
 * form and scrolling through callbacks. The rows live in listData, which GenerateListData rebuilds
 * from the progression manager; the scroller asks for them through the delegate methods. A tap
 * changes listData in place and redraws the active cells, while Reload builds everything anew.
 * FitRoom sets the height from the number of rows, so it has to run after the data is there and
 * before anything scrolls.
 */
#include "progression/bar/VYKTitleScrollList.h"

#include <algorithm>
#include <cmath>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "engine/controls/Button.h"
#include "engine/text/Label.h"
#include "presentation/controls/KVNToggleGroup.h"
#include "progression/levels/VYKProgressionManager.h"

REGISTER_COMPONENT(VYKTitleScrollListCell);
REGISTER_COMPONENT(VYKTitleScrollList);

using enum VYKTitleScrollListCell::TitleState;

void VYKTitleScrollListCell::DeclareFields(FieldList& fields)
{
    using Self = VYKTitleScrollListCell;
    fields.Need("buttonCell", &Self::buttonCell);
    fields.Need("titleName", &Self::titleName);
    fields.Need("titleLvl", &Self::titleLvl);
    fields.Need("selectedCheck", &Self::selectedCheck);
    fields.Need("newBadge", &Self::newBadge);
    fields.Need("lockedParent", &Self::lockedParent);
    fields.Add("textColorNormal", &Self::textColorNormal);
    fields.Add("textColorLocked", &Self::textColorLocked);
}

// Cells are reused for other rows, so every part is set on each call, the hidden ones too.
// Otherwise a check or badge of the previous row would stay.
void VYKTitleScrollListCell::RefreshCellView(const CellViewData& data, std::function<void()> onClicked)
{
    const bool isLocked = data.cellStatus == Locked;
    object().name = "title" + std::to_string(data.titleId);
    titleName->SetText(data.titleName);
    titleName->SetColor(isLocked ? textColorLocked : textColorNormal);
    titleLvl->SetText(data.lvlUnlock);
    lockedParent->SetActive(isLocked);
    newBadge->SetActive(data.isNew);
    selectedCheck->SetActive(data.cellStatus == Selected);
    buttonCell->SetInteractable(!isLocked);
    buttonCell->SetClickAction(std::move(onClicked));
}

void VYKTitleScrollList::DeclareFields(FieldList& fields)
{
    using Self = VYKTitleScrollList;
    fields.Need("scroller", &Self::scroller);
    fields.Need("cellTemplate", &Self::cellTemplate);
    fields.Need("resizeTransform", &Self::resizeTransform);
    fields.Add("minimumHeight", &Self::minimumHeight);
    fields.Add("maxItemsBeforeScrolling", &Self::maxItemsBeforeScrolling);
    fields.Add("nextItemTeasePercentage", &Self::nextItemTeasePercentage);
    fields.Add("tabAreaParent", &Self::tabAreaParent);
    fields.Add("toggleGender", &Self::toggleGender);
}

void VYKTitleScrollList::DoCreate()
{
    scroller->SetDelegate(this);
    scroller->onValueChanged.Subscribe(this, &VYKTitleScrollList::HandleScrollListScrolled);
}

void VYKTitleScrollList::Reload(float scrollPercent)
{
    ShowGender();
    GenerateListData();
    FitRoom();
    scroller->ReloadData();
    if (scrollPercent < 0)
        ScrollToSelectedItem();
    else
        ScrollTo(GetScrollViewTotalHeight() * scrollPercent);
}

void VYKTitleScrollList::StopScrolling()
{
    scroller->StopMovement();
}

bool VYKTitleScrollList::TitlesListFrameRateBlocker() const
{
    return scroller->IsScrolling();
}

// The two forms of a title

void VYKTitleScrollList::SetTabAreaVisible(bool visible)
{
    // The changes below are relative to the present layout. Without this check, a second call with
    // the same value would shift the list again.
    if (!tabAreaParent || tabAreaParent->object().isActiveSelf() == visible)
        return;
    tabAreaParent->object().SetActive(visible);
    // Tabs 80 high add 80 to minimumHeight and lower the top edge of the list by 80; hiding them
    // takes both back. The height itself follows at the next FitRoom.
    const float room = visible ? tabAreaParent->size().y : -tabAreaParent->size().y;
    minimumHeight += room;
    UIRect& list = scroller->rect();
    list.SetOffsets(list.offsetMin(), list.offsetMax() - Vector2(0, room));
}

void VYKTitleScrollList::ShowGender()
{
    if (!toggleGender)
        return;
    // Index 0 is the female form and also stands for any value but Male. HandleGenderToggleChanged
    // relies on the same order.
    const int index = VYKProgressionManager::instance()->shownGender() == KVNGender::Male ? 1 : 0;
    // The tabs are filled and subscribed to once; later calls just move the selection.
    if (toggleGender->IsInitialized())
        return toggleGender->SetToggleActive(index);
    toggleGender->Populate({LocKey::VYK_PROGRESSION_FEMALE, LocKey::VYK_PROGRESSION_MALE}, index);
    toggleGender->onSelectionChanged.Subscribe(this, &VYKTitleScrollList::HandleGenderToggleChanged);
}

void VYKTitleScrollList::HandleGenderToggleChanged(int index)
{
    const KVNGender gender = index == 0 ? KVNGender::Female : KVNGender::Male;
    if (!toggleGender->object().isActive() || gender == VYKProgressionManager::instance()->shownGender())
        return;
    // Told before the rows are rebuilt, so that the names read next can follow the new choice.
    genderSelected(gender);
    GenerateListData();
    scroller->RefreshActiveCells();
}

// The rows

void VYKTitleScrollList::GenerateListData()
{
    const VYKProgressionManager& progression = *VYKProgressionManager::instance();
    const unsigned level = progression.GetDeltaCurrentLevel();
    listData.clear();
    // Rows end with the first locked title, so the titles must come in order of level. At level
    // 12, titles for 1, 5, 10, 15 and 20 give three open rows and a masked one for 15.
    for (const VYKTitleData& title : progression.GetAllTitles())
    {
        const Phrase name = progression.GetTitleWithLevelNumeral(title, level);
        // Compares addresses, which works as long as both calls refer to the same stored titles.
        const bool isSelected = &title == &progression.GetSelectedTitle();
        // The selected title counts as open even if its level is above the player's.
        if (isSelected || title.levelEarned <= level)
        {
            listData.push_back(
                {title.titleId, isSelected ? Selected : Unlocked, name, {}, progression.IsTitleNew(title.titleId)});
            continue;
        }
        // The name is captured by value because the phrase outlives this loop. The mask is made
        // when the function runs, from what the name says then.
        const auto masked = [name]
        { return ObfuscateLockedTitleName(name.Say(), Get(LocKey::VYK_PROGRESSION_LOCKED_TITLE_CHAR)); };
        listData.push_back({title.titleId, Locked, Phrase(std::function(masked)),
            Localized(LocKey::VYK_PROGRESSION_BAR_LEVEL, title.levelEarned)});
        return;
    }
}

std::string VYKTitleScrollList::ObfuscateLockedTitleName(std::string_view name, std::string_view lockedChar)
{
    constexpr std::string_view WIDE_SPACES[] = {"\u00A0", "\u202F", "\u3000"};
    std::string masked;
    for (; !name.empty(); name.remove_prefix(1))
    {
        const bool continuesALetter = (name.front() & 0xC0) == 0x80;
        // Spaces stay, so that the lengths of the words can be seen. Those of several bytes are
        // matched at their first byte, and the rest is skipped as above.
        const bool isSpace = BLANKS.find(name.front()) != std::string_view::npos ||
                             std::ranges::any_of(WIDE_SPACES, [&](auto space) { return name.starts_with(space); });
        if (!continuesALetter)
            masked += isSpace ? " " : lockedChar;
    }
    return masked;
}

float VYKTitleScrollList::GetCellViewSize() const
{
    return cellTemplate->root().Need<UIRect>().sizeDelta().y;
}

RecyclingListCell* VYKTitleScrollList::GetCellView(RecyclingList& list, int dataIndex)
{
    auto& cell = dynamic_cast<Cell&>(list.GetRecycledCellView(*cellTemplate));
    // The click keeps the row number and not the entry, as GenerateListData replaces the entries.
    cell.RefreshCellView(
        listData.at(static_cast<std::size_t>(dataIndex)), [this, dataIndex] { HandleCellClicked(dataIndex); });
    return &cell;
}

void VYKTitleScrollList::DoRectChanged()
{
    if (!listData.empty())
        FitRoom();
}

void VYKTitleScrollList::FitRoom()
{
    const float rowHeight = GetCellViewSize();
    const auto numRows = static_cast<float>(listData.size());
    // The peek at the next row is taken off first, so that it fits too. With 640 of room, a
    // minimum of 100, rows of 80 and a peek of 0.5, 6.25 becomes 6 whole rows. Ten titles then
    // make the height 100 + 6.5 * 80 = 620, three make it 340.
    const float numFitting = std::floor((rect().size().y - minimumHeight) / rowHeight - nextItemTeasePercentage);
    // At least one row is shown, even where the room is too small for it.
    const float numWhole = std::max(std::min(numFitting, static_cast<float>(maxItemsBeforeScrolling)), 1.0f);
    resizeTransform->SetHeight(minimumHeight + rowHeight * std::min(numRows, numWhole + nextItemTeasePercentage));
}

void VYKTitleScrollList::ScrollToSelectedItem()
{
    const auto row = std::ranges::find(listData, Selected, &Cell::CellViewData::cellStatus) - listData.begin();
    // Puts the middle of the row in the middle of the view: row 5 of height 80 in a view of 520
    // gives 440 - 260 = 180. If no row is selected, the search yields the row count, and ScrollTo
    // stops at the end.
    ScrollTo((static_cast<float>(row) + 0.5f) * GetCellViewSize() - scroller->rect().size().y / 2);
}

void VYKTitleScrollList::ScrollTo(float position)
{
    // A list shorter than its view would give a negative way, and std::clamp needs its upper bound
    // not to be below the lower one.
    const float wayToEnd = std::max(GetScrollViewTotalHeight() - scroller->rect().size().y, 0.0f);
    scroller->SetScrollPosition(std::clamp(position, 0.0f, wayToEnd));
}

void VYKTitleScrollList::HandleScrollListScrolled(Vector2)
{
    if (scrollPercentChanged && !listData.empty())
        scrollPercentChanged(scroller->scrollPosition() / GetScrollViewTotalHeight());
}

void VYKTitleScrollList::HandleCellClicked(int row)
{
    // The old choice is cleared before the new one is set, so a tap on the selected row leaves it
    // selected. Locked rows don't get here, as their button is not interactable.
    for (Cell::CellViewData& data : listData)
        if (data.cellStatus == Selected)
            data.cellStatus = Unlocked;
    Cell::CellViewData& clicked = listData[static_cast<std::size_t>(row)];
    clicked.cellStatus = Selected;
    clicked.isNew = false;
    // The entry is not used after this call, so the receiver may reload the list, which would
    // invalidate the reference.
    titleSelected(clicked.titleId);
    scroller->RefreshActiveCells();
}
