#pragma once

#include <functional>
#include <vector>

#include "engine/basics/Values.h"
#include "engine/data/Template.h"
#include "engine/scene/Component.h"
#include "engine/text/Phrase.h"

class Button;
class Label;
class ScrollView;

/// One row of the list of titles.
class VYKTitleScrollListCell : public Component
{
public:
    enum class TitleState
    {
        Unlocked,
        Selected,
        Locked
    };

    struct CellViewData
    {
        int titleId = 0;
        TitleState cellStatus = TitleState::Unlocked;
        Phrase titleName;
        /// When a locked title comes.
        Phrase lvlUnlock;
        bool isNew = false;
    };

    static void DeclareFields(FieldList& fields);

    void RefreshCellView(const CellViewData& data, std::function<void()> onClicked);

private:
    Ref<Button> buttonCell;
    Ref<Label> titleName, titleLvl;
    Ref<SceneObject> selectedCheck, newBadge, lockedParent;
    Color textColorNormal = Color::white, textColorLocked = Color::white;
};

/// The titles that the player has earned, and the next one with its letters hidden. A tap picks one.
///
/// Its rectangle is the room that the list may take. There may be hundreds of titles, so only the rows in view exist.
class VYKTitleScrollList : public Component
{
public:
    static void DeclareFields(FieldList& fields);
    static std::string ObfuscateLockedTitleName(std::string_view name, std::string_view lockedChar);

    /// Reads the titles anew and scrolls to the player's.
    void Reload();
    bool TitlesListFrameRateBlocker() const;
    std::function<void(int titleId)> titleSelected;

    void DoCreate() override;
    void DoRectChanged() override;

private:
    using Cell = VYKTitleScrollListCell;
    static constexpr int NO_ROW = -1;

    struct RecycledCell
    {
        Ref<Cell> view;
        int row = NO_ROW;
    };

    void GenerateListData();
    void FitRoom();
    void ScrollToSelectedItem();
    void PlaceCells(Vector2 scrollPosition = {});
    void RefreshCells();
    void HandleCellClicked(int row);

    Ref<ScrollView> scroller;
    TemplatePtr cellTemplate;
    /// What grows with the number of rows, and how high it is without any.
    Ref<UIRect> resizeTransform;
    float minimumHeight = 0;
    int maxItemsBeforeScrolling = 7;
    /// So much of one more row tells that there is more.
    float nextItemTeasePercentage = 0.5f;

    float rowHeight = 0;
    std::vector<Cell::CellViewData> listData;
    std::vector<RecycledCell> cells;
};
