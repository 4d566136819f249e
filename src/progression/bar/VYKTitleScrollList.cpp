#include "progression/bar/VYKTitleScrollList.h"

#include <algorithm>
#include <cmath>

#include "content/texts/LocStringExtentions.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/text/Label.h"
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
}

void VYKTitleScrollList::DoCreate()
{
    scroller->onValueChanged.Subscribe(this, &VYKTitleScrollList::PlaceCells);
}

bool VYKTitleScrollList::TitlesListFrameRateBlocker() const
{
    return scroller->velocity != Vector2(0);
}

void VYKTitleScrollList::Reload()
{
    // One more at either end of the view, for rows that are half in it.
    while (std::ssize(cells) < std::max(maxItemsBeforeScrolling, 1) + 2)
        cells.push_back({cellTemplate->Instantiate(scroller->content->object()).Need<Cell>()});
    rowHeight = std::max(cells.front().view->rect().size().y, 1.0f);

    GenerateListData();
    FitRoom();
    ScrollToSelectedItem();
    RefreshCells();
}

void VYKTitleScrollList::DoRectChanged()
{
    if (cells.empty())
        return;
    FitRoom();
    PlaceCells();
}

void VYKTitleScrollList::GenerateListData()
{
    const VYKProgressionManager& progression = *VYKProgressionManager::instance();
    listData.clear();
    for (const VYKTitleData& title : progression.titles().titles)
    {
        const Phrase name = progression.GetTitleWithLevelNumeral(title, progression.playerLevel());
        const bool isSelected = &title == &progression.GetSelectedTitle();
        if (isSelected || title.levelEarned <= progression.playerLevel())
        {
            listData.push_back(
                {title.titleId, isSelected ? Selected : Unlocked, name, {}, progression.IsTitleNew(title.titleId)});
            continue;
        }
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
        const bool isSpace = BLANKS.find(name.front()) != std::string_view::npos ||
                             std::ranges::any_of(WIDE_SPACES, [&](auto space) { return name.starts_with(space); });
        if (!continuesALetter)
            masked += isSpace ? " " : lockedChar;
    }
    return masked;
}

void VYKTitleScrollList::FitRoom()
{
    const auto numRows = static_cast<float>(listData.size());
    const float numFitting = std::floor((rect().size().y - minimumHeight) / rowHeight - nextItemTeasePercentage);
    const float numWhole = std::max(std::min(numFitting, static_cast<float>(maxItemsBeforeScrolling)), 1.0f);
    resizeTransform->SetHeight(minimumHeight + rowHeight * std::min(numRows, numWhole + nextItemTeasePercentage));
    scroller->content->SetHeight(rowHeight * numRows);
}

void VYKTitleScrollList::ScrollToSelectedItem()
{
    const auto row = std::ranges::find(listData, Selected, &Cell::CellViewData::cellStatus) - listData.begin();
    const float viewHeight = scroller->rect().size().y;
    const float wayToEnd = scroller->content->size().y - viewHeight;
    const float wayToRow = (static_cast<float>(row) + 0.5f) * rowHeight - viewHeight / 2;
    scroller->StopMovement();
    scroller->SetVerticalNormalizedPosition(wayToEnd > 0 ? 1 - std::clamp(wayToRow / wayToEnd, 0.0f, 1.0f) : 1);
}

void VYKTitleScrollList::PlaceCells(Vector2)
{
    const int first = std::max(0, static_cast<int>(scroller->content->anchoredPosition().y / rowHeight));
    for (int row = first; row < first + std::ssize(cells); ++row)
    {
        RecycledCell& cell = cells[static_cast<std::size_t>(row) % cells.size()];
        if (std::exchange(cell.row, row) == row)
            continue;
        cell.view->object().SetActive(row < std::ssize(listData));
        if (row >= std::ssize(listData))
            continue;
        cell.view->rect().SetAnchoredPosition({0, -rowHeight * (static_cast<float>(row) + 0.5f)});
        cell.view->RefreshCellView(listData[static_cast<std::size_t>(row)], [this, row] { HandleCellClicked(row); });
    }
}

void VYKTitleScrollList::RefreshCells()
{
    for (RecycledCell& cell : cells)
        cell.row = NO_ROW;
    PlaceCells();
}

void VYKTitleScrollList::HandleCellClicked(int row)
{
    for (Cell::CellViewData& data : listData)
        if (data.cellStatus == Selected)
            data.cellStatus = Unlocked;
    Cell::CellViewData& clicked = listData[static_cast<std::size_t>(row)];
    clicked.cellStatus = Selected;
    clicked.isNew = false;
    titleSelected(clicked.titleId);
    RefreshCells();
}
