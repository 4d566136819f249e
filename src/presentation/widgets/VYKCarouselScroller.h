#pragma once

#include "presentation/widgets/RecyclingList.h"

class VYKCarouselScroller;

/// The base of a carousel's cells.
class VYKCarouselScrollerCellView : public RecyclingListCell
{
};

class VYKICarouselScrollerDelegate : public RecyclingListDelegate
{
public:
    /// While the carousel moves: 0 in its middle, 1 at half its size or further away.
    virtual void DecorateCellView(
        VYKCarouselScroller& scroller, RecyclingListCell& cellView, float distance, int dataIndex, int cellIndex) = 0;
};

/// A list that lets its owner dress the cells by their distance from the middle. It snaps to a cell when a finger has
/// let go, never when code has scrolled it.
class VYKCarouselScroller : public RecyclingList, public PointerClickHandler
{
public:
    void SetCarouselDelegate(Ref<VYKICarouselScrollerDelegate> newDelegate);
    std::function<void()> onDragEndedAction;
    std::function<void(const PointerEvent&)> onPointerClickAction;

    virtual void DecorateActiveCells();
    virtual float CalculateElementDistance(const SceneObject& element) const;

    void DoEndDrag(const PointerEvent& event) override;
    void DoPointerClick(const PointerEvent& event) override;
    void DoFrame(float deltaTime) override;
    void DoRectChanged() override;

protected:
    void OnSnapTweenEnded() override { DecorateActiveCells(); }

private:
    Ref<VYKICarouselScrollerDelegate> carouselDelegate;
};
