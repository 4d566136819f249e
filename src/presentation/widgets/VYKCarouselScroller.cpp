/*
 * Adds decoration to the recycling list: its delegate is handed the active cells with their
 * distance from the middle while the list scrolls or tweens, when its rectangle changes and when a
 * snap has ended. The end of a drag refreshes the cells, tells the listener and only then starts
 * the snap.
 */
#include "presentation/widgets/VYKCarouselScroller.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(VYKCarouselScroller);

// The base list asks the same delegate for its cells, so both references have to change together.
void VYKCarouselScroller::SetCarouselDelegate(Ref<VYKICarouselScrollerDelegate> newDelegate)
{
    carouselDelegate = newDelegate;
    SetDelegate(newDelegate);
}

void VYKCarouselScroller::DecorateActiveCells()
{
    if (!carouselDelegate)
        return;
    // Counts the active cells from 0, whichever items they show.
    int cellIndex = 0;
    for (const Ref<RecyclingListCell>& cell : activeCells())
        carouselDelegate->DecorateCellView(
            *this, *cell, CalculateElementDistance(cell->object()), cell->dataIndex(), cellIndex++);
}

float VYKCarouselScroller::CalculateElementDistance(const SceneObject& element) const
{
    const float half = ViewSize() / 2;
    const Vector2 fromMiddle = Vector2(object().InverseTransformPoint(element.position())) - rect().rect().center();
    // In a view 800 long, a cell 200 from the middle gets 0.5, and one 400 or more away gets 1. A
    // view without length gives 1 instead of dividing by zero.
    return half > 0 ? std::min(half, std::abs(fromMiddle[axis()])) / half : 1;
}

void VYKCarouselScroller::DoEndDrag(const PointerEvent& event)
{
    RecyclingList::DoEndDrag(event);
    RefreshActiveCells();
    if (onDragEndedAction)
        onDragEndedAction();
    Snap();
}

void VYKCarouselScroller::DoPointerClick(const PointerEvent& event)
{
    if (onPointerClickAction)
        onPointerClickAction(event);
}

void VYKCarouselScroller::DoFrame(float deltaTime)
{
    RecyclingList::DoFrame(deltaTime);
    if (IsScrolling() || IsTweening())
        DecorateActiveCells();
}

void VYKCarouselScroller::DoRectChanged()
{
    RecyclingList::DoRectChanged();
    DecorateActiveCells();
}
