#pragma once

#include <functional>
#include <vector>

#include "engine/text/Phrase.h"
#include "presentation/widgets/RecyclingList.h"
#include "progression/levels/KVNGender.h"

class Button;
class KVNToggleGroup;
class Label;

/// One row of the list of titles.
class VYKTitleScrollListCell : public RecyclingListCell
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
/// Its rectangle is the room that the list may take. Where titles have two forms, tabs above the list choose between
/// them.
class VYKTitleScrollList : public Component, public RecyclingListDelegate
{
public:
    static void DeclareFields(FieldList& fields);
    static std::string ObfuscateLockedTitleName(std::string_view name, std::string_view lockedChar);

    /// Reads the titles anew, and scrolls to that share of the list; below 0 to the player's title.
    void Reload(float scrollPercent = -1);
    void StopScrolling();
    /// Nothing changes in a list without tabs.
    void SetTabAreaVisible(bool visible);
    bool TitlesListFrameRateBlocker() const;

    std::function<void(int titleId)> titleSelected;
    std::function<void(KVNGender gender)> genderSelected;
    std::function<void(float percent)> scrollPercentChanged;

    int GetNumberOfCells() const override { return static_cast<int>(listData.size()); }
    float GetCellViewSize() const override;
    RecyclingListCell* GetCellView(RecyclingList& scroller, int dataIndex) override;

    void DoCreate() override;
    void DoRectChanged() override;

private:
    using Cell = VYKTitleScrollListCell;

    void ShowGender();
    void HandleGenderToggleChanged(int index);
    void GenerateListData();
    void FitRoom();
    float GetScrollViewTotalHeight() const { return GetCellViewSize() * static_cast<float>(listData.size()); }
    void ScrollToSelectedItem();
    /// Never past an end.
    void ScrollTo(float position);
    void HandleScrollListScrolled(Vector2 position);
    void HandleCellClicked(int row);

    Ref<RecyclingList> scroller;
    TemplatePtr cellTemplate;
    /// What grows with the number of rows, and how high it is without any.
    Ref<UIRect> resizeTransform;
    float minimumHeight = 0;
    int maxItemsBeforeScrolling = 7;
    /// So much of one more row tells that there is more.
    float nextItemTeasePercentage = 0.5f;
    // The tabs, if the list has some.
    Ref<UIRect> tabAreaParent;
    Ref<KVNToggleGroup> toggleGender;

    std::vector<Cell::CellViewData> listData;
};
