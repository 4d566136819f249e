#pragma once

#include <memory>

#include "engine/controls/ScrollView.h"
#include "engine/data/Template.h"
#include "presentation/tweens/TweenEasing.h"

class KVNTweenerBase;
class RecyclingList;

/// What a recycling list makes its cells from: a component at the top of their template.
class RecyclingListCell : public Component
{
public:
    int dataIndex() const { return _dataIndex; }

private:
    friend class RecyclingList;

    const Template* madeFrom = nullptr;
    int _dataIndex = 0;
    /// Its place. In a list that goes round, places go on before the first item and after the last.
    int place = 0;
};

/// Says what a recycling list shows.
class RecyclingListDelegate
{
public:
    virtual ~RecyclingListDelegate() = default;

    virtual int GetNumberOfCells() const = 0;
    /// Along the list. All cells are equally long.
    virtual float GetCellViewSize() const = 0;
    /// A view that shows that item: fill one from `GetRecycledCellView`. Null leaves the place empty.
    virtual RecyclingListCell* GetCellView(RecyclingList& scroller, int dataIndex) = 0;
};

/// A list of any length, across or upwards, of which only the cells in view exist.
///
/// Its content starts where the view does: `left="0" pivot="0 0.5"`, or `top="0" pivot="0.5 1"`; so do the cells.
class RecyclingList : public ScrollView
{
public:
    static void DeclareFields(FieldList& fields);

    /// After the last item comes the first again, as long as no item would be seen twice.
    bool loops = false;
    /// The first and the last cell can stand in the middle of the view, and cells snap there.
    bool centersCells = false;
    float snapDuration = 0.3f;
    TweenEasing snapEasing = TweenEasing::CubeOut;

    void SetDelegate(Ref<RecyclingListDelegate> newDelegate) { delegate = newDelegate; }
    /// For those who need to know what they get.
    RecyclingListCell& GetRecycledCellView(const Template& cellTemplate);

    /// When the items are others than before.
    void ReloadData(float newScrollPosition = 0);
    /// When they look different.
    void RefreshActiveCells();

    /// In units, from the first cell on.
    float scrollPosition() const;
    void SetScrollPosition(float position);
    /// The item that stands there, or -1 when the list is empty.
    int GetDataIndexAtScrollPosition(float position) const;
    /// The shorter way round. At once without a time.
    void JumpToDataIndex(
        int dataIndex, float seconds = 0, TweenEasing easing = TweenEasing::Linear, std::function<void()> onMoved = {});
    /// To the cell that the list would come to rest by.
    void Snap(bool immediately = false);

    bool IsTweening() const { return tweener != nullptr; }
    bool IsScrolling() const { return isDragged || velocity != Vector2(0); }

    void DoBeginDrag(const PointerEvent& event) override;
    void DoEndDrag(const PointerEvent& event) override;
    bool DoTurnWheel(Vector2 notches) override;
    void DoFrame(float deltaTime) override;
    void DoRectChanged() override;
    void DoDisable() override;

protected:
    int axis() const { return horizontal ? 0 : 1; }
    float ViewSize() const { return (viewport ? *viewport : rect()).size()[axis()]; }
    const std::vector<Ref<RecyclingListCell>>& activeCells() const { return _activeCells; }
    virtual void OnSnapTweenEnded() {}

private:
    int NumCells() const { return delegate ? delegate->GetNumberOfCells() : 0; }
    bool IsLooping() const;
    int DataIndexOf(int place) const;
    /// Before the first cell, and after the last.
    float Margin() const { return centersCells ? (ViewSize() - cellSize) / 2 : 0; }
    void FitContent();
    void PlaceCells();
    void ShowCell(int place);
    void Retire(const Ref<RecyclingListCell>& cell);
    void GoToPlace(int place, float seconds, TweenEasing easing, std::function<void()> onMoved, bool isSnap);
    void StopTween();

    Ref<RecyclingListDelegate> delegate;
    float cellSize = 1;
    std::vector<Ref<RecyclingListCell>> _activeCells, idleCells;
    std::shared_ptr<KVNTweenerBase> tweener;
    bool isDragged = false;
    float placedPosition = 0;
};
