/*
 * Follows one touch from start to end. OnTouchStarted picks a cat and fills the hold,
 * OnTouchBecameDrag marks it as a drag, OnTouchHappening moves the cat and notes the cell it would
 * snap to, and OnTouchEnded hands a copy of the hold to Drop, which asks the game logic for the
 * move. An empty hold means that the touch has no cat, and the later handlers then leave the board
 * alone. The view keeps the lifted cat itself, so hold and view are released together in
 * CancelHold.
 */
#include "game/input/NimbrelInputProcessor.h"

#include "board/NimbrelGameView.h"
#include "content/NimbrelUserSettings.h"
#include "core/app/KVNInputManager.h"
#include "engine/world/BoxCollider.h"
#include "game/NimbrelDepthOrder.h"
#include "game/NimbrelGameLogic.h"
#include "game/NimbrelIGameScreens.h"
#include "presentation/screens/KVNUIManager.h"

namespace
{
NimbrelGameView& GameView()
{
    return *NimbrelGameView::instance();
}

Vector2 InWorld(Vector2 screenPoint)
{
    return GameView().gameCamera().ScreenToWorld(Vector3(screenPoint, 0));
}

/// Visits the components of that class which lie under the point.
template <class T, class Visit>
void ForEachAt(Vector2 screenPoint, std::string_view layer, Visit visit)
{
    // Room for 32 colliders. Several may belong to the same component, which is then visited more
    // than once, so visitors must bear repeats.
    std::array<BoxCollider*, 32> hits;
    const std::size_t numHits =
        BoxCollider::CastRay(GameView().gameCamera().RayThrough(screenPoint), Layers::MaskOf({layer}), hits);
    for (const BoxCollider* hit : std::span(hits).first(numHits))
        if (const T* found = hit->GetComponentInParents<T>())
            visit(*found);
}

// The mark in the model counts only while the setting is on. With the setting off, a marked cat
// can be picked up like the others.
bool IsLocked(const NimbrelGameModel::CatPosition& position)
{
    return position.isLockedInPlace && NimbrelUserSettings::instance().isConfirmPlacementEnabled;
}

/// The one in front, or one that is buried under it while that one is locked: there is no other way to get it out. In
/// the bar, a finger anywhere on a cat's place takes it.
std::optional<int> PickCat(Vector2 screenPoint)
{
    const NimbrelGameView& view = GameView();
    const NimbrelGameModel& game = *view.gameModel();
    std::vector<int> touched;
    ForEachAt<NimbrelSkinController>(screenPoint, "Cats",
        [&](const NimbrelSkinController& cat)
        {
            // A ghost can carry the index of a real cat, so the index alone isn't enough: the view
            // must hold this very object under it.
            const bool isGhost = cat.catIndex() >= view.numCats() || &view.CatAt(cat.catIndex()) != &cat;
            if (!isGhost)
                touched.push_back(cat.catIndex());
        });
    // The smallest z is in front, so touched.front() is the cat the player sees on top.
    std::ranges::stable_sort(touched, {}, [&](int catIndex) { return view.CatAt(catIndex).object().position().z; });
    // If cat 3 is in front and locked, and cat 5 under it is unlocked and buried, the loop passes
    // over 3 and returns 5. If 5 isn't buried, the loop finds nothing and the locked cat 3 is
    // returned below, so that the caller can show that it is locked.
    for (const int catIndex : touched)
        if (const NimbrelGameModel::CatPosition& position = game.catPositions()[catIndex];
            !IsLocked(position) &&
            (catIndex == touched.front() || NimbrelDepthOrder::IsBuried(game, catIndex, position.zCoord)))
            return catIndex;
    if (!touched.empty())
        return touched.front();

    std::optional<int> picked;
    ForEachAt<NimbrelCatBarCell>(screenPoint, "CatBar",
        [&](const NimbrelCatBarCell& cell)
        {
            if (!picked && view.IsCatInBar(cell.catIndex()))
                picked = cell.catIndex();
        });
    return picked;
}

// One filled cell that lies wholly inside the bar is enough. Rows of the shape run downwards while
// y in the world runs upwards, hence the minus. With cells of size 1, a cell starting at x = 2
// doesn't count if the bar ends at 2.5.
bool IsOverBar(const NimbrelHeldCat& cat)
{
    const KVN2DBoolArray& shape = GameView().gameModel()->GetCatShapeForCatIndex(cat.catIndex());
    const float cellSize = GameView().GetCatBoardScale().x;
    const Rect bar = GameView().GetRectForCatBar();
    for (int y = 0; y < shape.height(); ++y)
        for (int x = 0; x < shape.width(); ++x)
        {
            const Vector2 corner = cat.corner() + cellSize * Vector2(x, -y);
            if (shape.At(x, y) && corner.x >= bar.xMin() && corner.x + cellSize <= bar.xMax() &&
                corner.y <= bar.yMax() && corner.y - cellSize >= bar.yMin())
                return true;
        }
    return false;
}

/// The nearest place within reach at which the cat has at least one paw on the board.
std::optional<Vector2Int> GetNearestCellToDraggedCat(const NimbrelHeldCat& cat)
{
    if (IsOverBar(cat))
        return std::nullopt;
    const NimbrelGameView& view = GameView();
    // The cat's top-left corner in units of cells from cell (0, 0), with y turned to point down
    // like the board's rows.
    const Vector2 cells = (cat.corner() - Vector2(view.GetWorldPositionForBoardCell(0, 0, 0))) * Vector2(1, -1) /
                          view.GetCatBoardScale().x;

    std::optional<Vector2Int> nearest;
    float distance = NimbrelInputProcessor::LOCK_IN_DISTANCE;
    // For (2.6, 3.2) the candidates are (2, 3), (3, 3), (2, 4) and (3, 4), at distances of about
    // 0.63, 0.45, 1.0 and 0.89. (3, 3) wins; if the cat wouldn't touch the board there, (2, 3) is
    // still within 0.75. Rounding down with floor also keeps this right left of and above the
    // board, where the values are negative.
    for (const Vector2Int step : {Vector2Int(0, 0), Vector2Int(1, 0), Vector2Int(0, 1), Vector2Int(1, 1)})
    {
        const Vector2Int cell = Vector2Int(glm::floor(cells)) + step;
        if (glm::distance(Vector2(cell), cells) <= distance &&
            view.gameModel()->WouldCatTouchBoard(cat.catIndex(), cell.x, cell.y))
        {
            nearest = cell;
            distance = glm::distance(Vector2(cell), cells);
        }
    }
    return nearest;
}
}  // namespace

void NimbrelInputProcessor::Init()
{
    KVNInputManager& input = *KVNInputManager::instance();
    input.onTouchStarted.Subscribe(this, &NimbrelInputProcessor::OnTouchStarted);
    input.onTouchBecameDrag.Subscribe(this, &NimbrelInputProcessor::OnTouchBecameDrag);
    input.onTouchHappening.Subscribe(this, &NimbrelInputProcessor::OnTouchHappening);
    input.onTouchEnded.Subscribe(this, &NimbrelInputProcessor::OnTouchEnded);
    input.onTouchCancelled.Subscribe(this, &NimbrelInputProcessor::CancelHold);
    // When the view repositions the cats, a hold that began before is dropped.
    GameView().onCatsRepositioned.Subscribe(this, &NimbrelInputProcessor::CancelHold);
}

// Asked only when a touch starts. A hold that already exists goes on until it ends or is
// cancelled.
bool NimbrelInputProcessor::CanProcessTouches() const
{
    return logic.isGameInProgress() && !logic.isDealing() && !KVNUIManager::instance()->IsViewDisplayed();
}

void NimbrelInputProcessor::OnTouchStarted(Vector2 point)
{
    if (!CanProcessTouches() || NimbrelIGameScreens::Current().IsScreenPointBlockedByUI(point))
        return;
    const std::optional<int> catIndex = PickCat(point);
    if (!catIndex)
        return;

    const NimbrelGameModel::CatPosition& position = logic.activeGameModel()->catPositions()[*catIndex];
    // No hold is made, so the rest of this touch can't move the locked cat.
    if (IsLocked(position))
        return GameView().CatAt(*catIndex).PlayLockedVisualFeedback();

    hold = Hold{*catIndex, InWorld(point)};
    // One on the board lies still until it is clear that this is no tap.
    if (position.isInBar)
        GameView().LiftCat(*catIndex, hold->start, hold->start);
}

// Only sets the mark. A cat from the board is lifted at the next OnTouchHappening, which knows
// where the finger is.
void NimbrelInputProcessor::OnTouchBecameDrag()
{
    if (hold)
        hold->isDrag = true;
}

void NimbrelInputProcessor::OnTouchHappening(Vector2 point)
{
    if (!hold)
        return;
    NimbrelGameView& view = GameView();
    // From here on a drag has a held cat, which the snapping below relies on.
    if (hold->isDrag && !view.heldCat())
        view.LiftCat(hold->catIndex, hold->start, InWorld(point));
    if (view.heldCat())
        view.heldCat()->MoveFinger(InWorld(point));
    // A cat from the bar already follows the finger before the touch is a drag, but gets no cell
    // yet. A mere tap on it therefore ends with the cat back in the bar.
    if (!hold->isDrag)
        return;
    hold->hoveredCell = GetNearestCellToDraggedCat(*view.heldCat());
    view.ShowCatShadow(hold->hoveredCell);
}

void NimbrelInputProcessor::OnTouchEnded(Vector2)
{
    if (!hold)
        return logic.OnOnGameTouchEnded();
    // Copied first, because CancelHold empties the hold. The cat is released before Drop, so the
    // move starts with nothing held.
    const Hold ended = *hold;
    CancelHold();
    Drop(ended);
}

void NimbrelInputProcessor::Drop(const Hold& ended)
{
    // Also a copy: the calls below may change the position in the model.
    const NimbrelGameModel::CatPosition before = logic.activeGameModel()->catPositions()[ended.catIndex];
    const std::optional<Vector2Int>& cell = ended.hoveredCell;
    // Dropped on its own cell, the cat makes no move and only gets a new depth. Without a cell, a
    // cat from the bar glides back, and one from the board goes to the bar. That last case covers
    // the tap, since a hold that wasn't dragged has no cell.
    if (cell && !before.isInBar && *cell == Vector2Int(before.xCoord, before.yCoord))
        logic.RefreshCat(ended.catIndex, /*getNewZCoord*/ true, /*animateMove*/ true);
    else if (cell)
        logic.AttemptMoveCatToBoard(ended.catIndex, cell->x, cell->y);
    else if (before.isInBar)
        GameView().AnimateSendCatToBar(ended.catIndex);
    else
        logic.AttemptMoveCatToBar(ended.catIndex);
}

void NimbrelInputProcessor::CancelHold()
{
    hold.reset();
    GameView().ReleaseCat();
}
