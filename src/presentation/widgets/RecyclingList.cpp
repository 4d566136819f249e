/*
 * Shows a long list with just enough cells to fill the view. Places number the cells along the
 * content; when it loops they run on below 0 and past the end, and DataIndexOf maps them back to
 * the data. Whatever moves the content, PlaceCells compares the places in view with the active
 * cells, retires those outside and asks the delegate for the missing ones, which it can take from
 * GetRecycledCellView. Cell size and content length are settled in FitContent, so changed data
 * needs ReloadData.
 */
#include "presentation/widgets/RecyclingList.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/SceneObject.h"
#include "presentation/tweens/KVNValueTweeners.h"

REGISTER_COMPONENT(RecyclingList);

void RecyclingList::DeclareFields(FieldList& fields)
{
    ScrollView::DeclareFields(fields);
    fields.Add("loops", &RecyclingList::loops);
    fields.Add("centersCells", &RecyclingList::centersCells);
    fields.Add("snapDuration", &RecyclingList::snapDuration);
    fields.Add("snapEasing", &RecyclingList::snapEasing);
}

RecyclingListCell& RecyclingList::GetRecycledCellView(const Template& cellTemplate)
{
    // Cells are matched by their template's address, so a template has to stay where it is. A
    // reused cell still shows its old content, which the delegate must replace.
    const auto idle =
        std::ranges::find(idleCells, &cellTemplate, [](const Ref<RecyclingListCell>& cell) { return cell->madeFrom; });
    if (idle == idleCells.end())
    {
        auto& made = cellTemplate.Instantiate(content->object()).Need<RecyclingListCell>();
        made.madeFrom = &cellTemplate;
        return made;
    }
    // Copied first, since erasing makes the iterator invalid.
    const Ref<RecyclingListCell> cell = *idle;
    idleCells.erase(idle);
    cell->object().SetActive(true);
    return *cell;
}

void RecyclingList::ReloadData(float newScrollPosition)
{
    StopTween();
    StopMovement();
    // Has to come before the position is set, because placing cells divides by the cell size.
    FitContent();
    SetScrollPosition(newScrollPosition);
    // Cells that stayed in view were kept by the step before and may show old data. This has them
    // all asked for anew.
    RefreshActiveCells();
}

void RecyclingList::RefreshActiveCells()
{
    for (const Ref<RecyclingListCell>& cell : std::exchange(_activeCells, {}))
        Retire(cell);
    PlaceCells();
}

void RecyclingList::FitContent()
{
    // At least 1, since positions are divided by it.
    cellSize = delegate ? std::max(delegate->GetCellViewSize(), 1.0f) : 1;
    movementType = IsLooping() ? ScrollMovement::Unrestricted : ScrollMovement::Elastic;
    content->SetSizeAlong(axis(), 2 * Margin() + cellSize * static_cast<float>(NumCells()));
}

// With a view of 300 and cells of 100 it takes four cells to loop: three times 100 just reaches
// 300.
bool RecyclingList::IsLooping() const
{
    // A cell that leaves on one side is still in view while it comes in on the other.
    return loops && cellSize * static_cast<float>(NumCells() - 1) >= ViewSize();
}

int RecyclingList::DataIndexOf(int place) const
{
    const int count = NumCells();
    // The remainder of a negative number is negative in C++, hence the added count: place -1 of 5
    // gives -1, then 4, the last one.
    return count == 0 ? -1 : (place % count + count) % count;
}

// Where it is

float RecyclingList::scrollPosition() const
{
    const Vector2 position = content->anchoredPosition();
    // The position grows towards later cells, for which the content moves left or up. That is why
    // only x changes its sign.
    return horizontal ? -position.x : position.y;
}

void RecyclingList::SetScrollPosition(float position)
{
    Vector2 anchored = content->anchoredPosition();
    anchored[axis()] = horizontal ? -position : position;
    content->SetAnchoredPosition(anchored);
    PlaceCells();
}

int RecyclingList::GetDataIndexAtScrollPosition(float position) const
{
    // At 250 with cells of 100 this is place 2, or 3 when cells are centred, where half a cell is
    // added to find the nearest. floor rather than a cast, so that -0.5 becomes -1 and not 0.
    const int place = static_cast<int>(std::floor(position / cellSize + (centersCells ? 0.5f : 0)));
    return DataIndexOf(IsLooping() ? place : std::clamp(place, 0, std::max(NumCells() - 1, 0)));
}

void RecyclingList::JumpToDataIndex(int dataIndex, float seconds, TweenEasing easing, std::function<void()> onMoved)
{
    if (NumCells() == 0)
        return;
    int place = dataIndex;
    if (IsLooping())
    {
        // Finds the round in which the cell lies nearest. With 10 cells and place 28 in front,
        // index 1 is 2.7 rounds away; rounded to 3 that leads to place 31, three cells on instead
        // of 27 back.
        const float rounds =
            (scrollPosition() / cellSize - static_cast<float>(dataIndex)) / static_cast<float>(NumCells());
        place += NumCells() * static_cast<int>(std::round(rounds));
    }
    GoToPlace(place, seconds, easing, std::move(onMoved), /*isSnap*/ false);
}

void RecyclingList::Snap(bool immediately)
{
    if (NumCells() == 0)
        return;
    // So far a throw would still carry it.
    constexpr float SECONDS_OF_INERTIA = 0.3f;
    const float speed = horizontal ? -velocity.x : velocity.y;
    // At position 100 with a speed of 400 it would rest at 220, so cells of 100 snap to place 2.
    const float rest = scrollPosition() + (immediately ? 0 : speed * SECONDS_OF_INERTIA);
    const int place = static_cast<int>(std::round(rest / cellSize));
    GoToPlace(IsLooping() ? place : std::clamp(place, 0, NumCells() - 1), immediately ? 0 : snapDuration, snapEasing,
        {},
        /*isSnap*/ true);
}

void RecyclingList::GoToPlace(int place, float seconds, TweenEasing easing, std::function<void()> onMoved, bool isSnap)
{
    StopTween();
    StopMovement();
    // onMoved runs at each step of the movement, not just at its end.
    const auto move = [this, onMoved = std::move(onMoved)](float position)
    {
        SetScrollPosition(position);
        if (onMoved)
            onMoved();
    };
    const auto arrive = [this, isSnap]
    {
        // Cleared before the hook is called, so that a new movement started there keeps its tween.
        tweener = nullptr;
        if (isSnap)
            OnSnapTweenEnded();
    };
    const float target = static_cast<float>(place) * cellSize;
    // Without a duration the list has moved and arrived before this method returns.
    if (seconds <= 0)
    {
        move(target);
        return arrive();
    }
    tweener = KVNFloatValueTweener::GetPooledTween(scrollPosition(), target, WhileAlive(this, move),
        {.duration = seconds, .easing = easing, .onComplete = WhileAlive(this, arrive)});
    tweener->Start();
}

void RecyclingList::StopTween()
{
    // A movement that is broken off doesn't count as arrived, so OnSnapTweenEnded isn't called.
    if (const auto running = std::exchange(tweener, nullptr))
        running->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
}

// The cells in view

void RecyclingList::PlaceCells()
{
    // Noted so that DoFrame can tell whether the content has moved since.
    placedPosition = scrollPosition();
    const float start = placedPosition - Margin();
    // With a margin and cells of 100 and a view of 300, position 0 gives places -1 to 2. A looping
    // list shows its last item at -1; otherwise the range is cut to the cells that exist.
    int first = static_cast<int>(std::floor(start / cellSize));
    int last = static_cast<int>(std::floor((start + ViewSize()) / cellSize));
    if (!IsLooping())
    {
        first = std::max(first, 0);
        last = std::min(last, NumCells() - 1);
    }

    const auto isInView = [&](const Ref<RecyclingListCell>& cell)
    { return cell->place >= first && cell->place <= last; };
    const auto gone = std::ranges::stable_partition(_activeCells, isInView);
    const std::vector<Ref<RecyclingListCell>> retired(gone.begin(), gone.end());
    _activeCells.erase(gone.begin(), gone.end());
    // Retired before new cells are shown, so that these can be reused at once.
    std::ranges::for_each(retired, [this](const Ref<RecyclingListCell>& cell) { Retire(cell); });

    for (int place = first; place <= last; ++place)
        if (std::ranges::none_of(
                _activeCells, [&](const Ref<RecyclingListCell>& cell) { return cell->place == place; }))
            ShowCell(place);
    // New cells were added at the end; this restores the order by place.
    std::ranges::sort(_activeCells, {}, [](const Ref<RecyclingListCell>& cell) { return cell->place; });
}

void RecyclingList::ShowCell(int place)
{
    RecyclingListCell* cell = delegate->GetCellView(*this, DataIndexOf(place));
    // The place stays empty and is asked for again the next time cells are placed.
    if (!cell)
        return;
    // The place tells cells apart, as a looping list can have the same data index at many places.
    cell->place = place;
    cell->_dataIndex = DataIndexOf(place);
    // Place 2 with a margin of 50 and cells of 100 has its middle at 300; downwards that is -300.
    const float middle = Margin() + cellSize * (static_cast<float>(place) + 0.5f);
    Vector2 anchored = cell->rect().anchoredPosition();
    anchored[axis()] = horizontal ? middle : -middle;
    cell->rect().SetAnchoredPosition(anchored);
    _activeCells.push_back(cell);
}

void RecyclingList::Retire(const Ref<RecyclingListCell>& cell)
{
    cell->object().SetActive(false);
    idleCells.push_back(cell);
}

// What moves it

void RecyclingList::DoBeginDrag(const PointerEvent& event)
{
    // A finger that only taps lets it come to rest by its cell.
    StopTween();
    isDragged = true;
    ScrollView::DoBeginDrag(event);
}

void RecyclingList::DoEndDrag(const PointerEvent& event)
{
    isDragged = false;
    ScrollView::DoEndDrag(event);
}

bool RecyclingList::DoTurnWheel(Vector2 notches)
{
    if (!centersCells)
        return ScrollView::DoTurnWheel(notches);
    // Notches during a movement are swallowed, or one turn of the wheel would run through several
    // cells.
    if (IsTweening() || NumCells() == 0)
        return true;
    // From one cell to the next, however far it was turned.
    const int step = notches.x - notches.y > 0 ? 1 : -1;
    // Counted from the nearest cell: at 240 with cells of 100, a step forward leads to place 3.
    const int place = static_cast<int>(std::round(scrollPosition() / cellSize)) + step;
    GoToPlace(IsLooping() ? place : std::clamp(place, 0, NumCells() - 1), snapDuration, snapEasing, {},
        /*isSnap*/ true);
    return true;
}

void RecyclingList::DoFrame(float deltaTime)
{
    // The base class moves the content first, so the cells follow within the same frame.
    ScrollView::DoFrame(deltaTime);
    if (scrollPosition() != placedPosition)
        PlaceCells();
}

void RecyclingList::DoRectChanged()
{
    // The size can change before the list has been set up.
    if (!delegate || !content)
        return;
    // The content's length and whether it loops depend on the view's size, so both are settled
    // before the cells are placed.
    FitContent();
    RefreshActiveCells();
}

void RecyclingList::DoDisable()
{
    isDragged = false;
    // A snap cut short here leaves the list between two cells.
    StopTween();
    ScrollView::DoDisable();
}
