/*
 * Shows a board, its cats and the bar, and works out where each belongs on the screen.
 * InitializeVisuals makes the first layout and subscribes to changes; RenderForGameModel then
 * takes a model, and DoUpdate moves cats, shadows and ghosts on by a frame. The model says whether
 * a cat rests in the bar or on the board, so after a change of layout the cats can be put back
 * from it. One index stands for the same cat in the model's positions, in _activeCats and in
 * motions, so these have to stay in step.
 */
#include "board/NimbrelGameView.h"

#include "board/cats/NimbrelCatManager.h"
#include "board/ghosts/NimbrelCatShadows.h"
#include "board/ghosts/NimbrelHintGhosts.h"
#include "board/playfield/NimbrelIPlayfieldPanels.h"
#include "content/NimbrelUserSettings.h"
#include "core/app/KVNAppManager.h"
#include "core/app/KVNAppScreenManager.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNUIManager.h"

REGISTER_COMPONENT(NimbrelGameView);

void NimbrelGameView::DeclareFields(FieldList& fields)
{
    fields.Need("gameCamera", &NimbrelGameView::_gameCamera);
    fields.Need("gameBackground", &NimbrelGameView::gameBackground);
    fields.Need("board", &NimbrelGameView::_board);
    fields.Need("catBar", &NimbrelGameView::_catBar);
    fields.Need("hintGhosts", &NimbrelGameView::hintGhosts);
    fields.Need("shadows", &NimbrelGameView::shadows);
    fields.Add("catBarRelativeDimensionsPortrait", &NimbrelGameView::catBarRelativeDimensionsPortrait);
    fields.Add("catBarRelativeDimensionsLandscape", &NimbrelGameView::catBarRelativeDimensionsLandscape);
    fields.Add("animationParameters", &NimbrelGameView::_animationParameters);
}

void NimbrelGameView::InitializeVisuals()
{
    // The bar gets its definitions before the first layout, which already resizes it.
    _catBar->InitializeCatBar(*NimbrelCatManager::instance()->catDataDefinitions());
    const Screen& screen = Engine::instance().screen();
    HandleScreenSizeChanged(screen.width(), screen.height());
    KVNAppScreenManager::instance()->onScreenSizeChanged.Subscribe(this, &NimbrelGameView::HandleScreenSizeChanged);
    NimbrelCatManager::instance()->onCatSkinChanged.Subscribe(this, &NimbrelGameView::OnCatSkinChanged);
    handednessSubscription = NimbrelUserSettings::instance().onHandednessChanged.Subscribe(
        [this](KVNHandedness) { HandleHandednessChanged(); });
    frameRateBlocker = KVNAppManager::instance()->frameRateLimiter().AddFrameRateLimiterBlocker(
        [this] { return NeedsFullFrameRate(); });
}

// Asked through the blocker that InitializeVisuals adds; a single reason is enough.
bool NimbrelGameView::NeedsFullFrameRate() const
{
    return flowAnimation || IsAnyCatInTheAir() || hintGhosts->IsFading() || InvalidStateFrameRateBlocker();
}

void NimbrelGameView::DoUpdate(KVNTimeVals timeVals)
{
    if (secondsSinceInvalidState)
        *secondsSinceInvalidState += timeVals.deltaGameTime;

    UpdateFlowAnimation(timeVals);
    // Runs on real seconds, unlike the count above, which runs on game time.
    if (_heldCat)
        _heldCat->Update(timeVals.deltaRealTime);
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
    {
        UpdateFlight(catIndex, timeVals);
        CatAt(catIndex).DoUpdate(timeVals);
        CatAt(catIndex).SetRimVisible(IsCatInBar(catIndex) && !IsCatHeld(catIndex));
    }
    UpdateWin(timeVals);
    shadows->DoUpdate(timeVals);
    hintGhosts->DoUpdate(timeVals);
    // Comes last, when cats, shadows and ghosts all have their state for this frame.
    TellOfLandings();
}

// The layout

void NimbrelGameView::HandleScreenSizeChanged(int width, int height)
{
    // Animations were heading for places in the old layout, so they end before it changes.
    StopAllGameViewAnimations();
    LayOutRects(width, height);
    // What the bar's panel hides would only cost the time to paint it.
    const Rect wall = _catBar->ResizeWithRect(fullWorldRect, catBarRect);
    // With 2 added to its size and the same centre, it reaches one unit past the wall on each
    // side.
    gameBackground->Cover({wall.center(), NimbrelDepths::BACKGROUND_Z_DEPTH}, wall.size() + 2.0f);
    _board->ResizeWithRect(gameBoardRect);
    // Before the first board there is no model to place cats from, so the areas alone are laid
    // out.
    if (!_isBoardVisible)
        return;

    // The size of a cell may have changed with the board's rectangle, and the cats are prepared
    // for that size.
    PrepareForBoard(*_gameModel->board());
    PositionCatsImmediately();
    FadeBar(barAlpha);
    hintGhosts->HideAllHintGhosts(/*fadeOut*/ false);
    // The new ghost takes the old one's id, so whoever got it from ShowHintGhostCat can still hide
    // the hint with it.
    if (shownHint)
        hintGhosts->TakeOverId(ShowGhostOfHint(/*fadeIn*/ false), shownGhostId);
}

void NimbrelGameView::HandleHandednessChanged()
{
    const Screen& screen = Engine::instance().screen();
    HandleScreenSizeChanged(screen.width(), screen.height());
}

void NimbrelGameView::LayOutRects(int width, int height)
{
    const float screenWidth = static_cast<float>(width), screenHeight = static_cast<float>(height);
    // Half the height makes one world unit one pixel, with the origin in the middle. A screen of
    // 1080 by 1920 reaches from -540 to 540 and from -960 to 960.
    _gameCamera->orthographicSize = screenHeight / 2;
    fullWorldRect = {-screenWidth / 2, -screenHeight / 2, screenWidth, screenHeight};

    const KVNUIManager& ui = *KVNUIManager::instance();
    const auto& panels = dynamic_cast<const NimbrelIPlayfieldPanels&>(ui);
    // Panels are measured in canvas units. If the screen is 1920 high and the canvas 960, each is
    // 2 pixels, and a bottom panel of 50 lifts the lower edge by 100.
    const float pixelsPerUnit = screenHeight / ui.GetCanvasSize().y;
    safeAreaWorldRect = Rect::FromEdges(fullWorldRect.xMin() + panels.GetLeftPanelSize() * pixelsPerUnit,
        fullWorldRect.yMin() + panels.GetBottomPanelSize() * pixelsPerUnit,
        fullWorldRect.xMax() - panels.GetRightPanelSize() * pixelsPerUnit,
        fullWorldRect.yMax() - panels.GetTopPanelSize() * pixelsPerUnit);

    catBarRect = gameBoardRect = safeAreaWorldRect;
    // A square screen counts as portrait: the bar lies below and the board gets the rest. Of a
    // safe height of 1000, a share of 0.25 gives the bar 250 and the board 750.
    if (height >= width)
    {
        catBarRect.SetYMax(safeAreaWorldRect.yMin() + safeAreaWorldRect.height * catBarRelativeDimensionsPortrait);
        gameBoardRect.SetYMin(catBarRect.yMax());
        return;
    }
    const float barWidth = safeAreaWorldRect.width * catBarRelativeDimensionsLandscape;
    // The bar goes to the side of the preferred hand. In both cases the two rectangles share an
    // edge, so they neither overlap nor leave a gap.
    if (NimbrelUserSettings::instance().handednessPreference == KVNHandedness::Right)
    {
        catBarRect.SetXMin(safeAreaWorldRect.xMax() - barWidth);
        gameBoardRect.SetXMax(catBarRect.xMin());
    }
    else
    {
        catBarRect.SetXMax(safeAreaWorldRect.xMin() + barWidth);
        gameBoardRect.SetXMin(catBarRect.xMax());
    }
}

// A board and its cats

/// Those in the bar are drawn for the board too, so that they are sharp when they are lifted.
void NimbrelGameView::PrepareForBoard(const Board& nextBoard) const
{
    // Taken from the solution and not from the model's positions, so every cat counts wherever it
    // lies now.
    std::vector<CatDefinition::CatType> types;
    for (const Board::BoardSolutionCatPosition& cat : nextBoard.cats)
        types.push_back(cat.type);
    NimbrelCatManager::instance()->PrepareCats(types, _board->CellSizeFor(nextBoard));
}

// Clears what was left of the model before: the flow animation, the hint, the cheering and the
// faded bar. The callback for the end of the flow is dropped without being called. The new model
// has to be in place before RenderBoard, which reads it.
void NimbrelGameView::RenderForGameModel(std::shared_ptr<const NimbrelGameModel> model)
{
    flowAnimation = nullptr;
    onFlowDone = nullptr;
    shownHint.reset();
    hintGhosts->HideAllHintGhosts(/*fadeOut*/ false);
    isCheering = false;
    barAlpha = 1;

    _gameModel = std::move(model);
    RenderBoard(*_gameModel->board());
}

// The cats come from _gameModel and not from the argument, so both must mean the same board. They
// are placed last, because the board and the bar tell them where their cells are.
void NimbrelGameView::RenderBoard(const Board& board)
{
    PrepareForBoard(board);
    FetchCats();
    PositionBoardImmediately();
    _board->RenderVisualsForBoard(board);
    _catBar->RenderVisualsForBar(board);
    PositionCatsImmediately();
    _isBoardVisible = true;
}

// Prepares all types of the board again, whichever one changed. Without a visible board, or during
// a flow animation, it does nothing.
void NimbrelGameView::OnCatSkinChanged(CatDefinition::CatType)
{
    if (!_isBoardVisible || flowAnimation)
        return;
    PrepareForBoard(*_gameModel->board());
    FadeBar(barAlpha);
}

// Gives the old cats back before it fetches new ones. The list is emptied first, so indices start
// at 0 again, in the order of the board's cats.
void NimbrelGameView::FetchCats()
{
    NimbrelCatManager& cats = *NimbrelCatManager::instance();
    for (const Ref<NimbrelSkinController>& cat : std::exchange(_activeCats, {}))
        cats.ReturnCat(cat);
    for (const Board::BoardSolutionCatPosition& entry : _gameModel->board()->cats)
    {
        const Ref<NimbrelSkinController> cat = cats.FetchCat(entry.type);
        // The cat isn't in the list yet, so the count is its index: 0 for the first, 1 for the
        // second.
        cat->SetCatIndex(numCats());
        _activeCats.push_back(cat);
    }
    // Fresh motions, one for each cat; nothing of the old cats' flights may pass to new ones with
    // the same index.
    motions = std::vector<CatMotion>(_activeCats.size());
    landings.clear();
}

// Puts each cat where the model has it, without a flight. The held cat is let go first, since the
// silhouettes depend on whether a cat is held.
void NimbrelGameView::PositionCatsImmediately()
{
    _heldCat.reset();
    shadows->HideAtOnce();
    onCatsRepositioned.Trigger();
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
    {
        motions[catIndex].flight.reset();
        const CatPlace place = GetRestingPlace(catIndex);
        SceneObject& cat = CatAt(catIndex).object();
        cat.SetPosition(place.position);
        cat.SetLocalScale(place.scale);
        cat.SetLocalEulerAngles(Vector3(0));
        UpdateSilhouette(catIndex);
        Land(catIndex);
    }
    PlayCorrectIdleAnimationForAllCats();
}

// Changes the depth alone, so a cat that isn't at its resting place keeps its x and y. Those in
// the bar are left out, as their depth doesn't depend on the model's zCoord.
void NimbrelGameView::UpdateCatZPositions()
{
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
        if (SceneObject& cat = CatAt(catIndex).object(); !IsCatInBar(catIndex))
            cat.SetPosition(Vector3(Vector2(cat.position()), GetRestingPlace(catIndex).position.z));
}

// The model may count a cat as in the bar while it is held or still landing; the silhouette is
// shown then too.
void NimbrelGameView::UpdateSilhouette(int catIndex)
{
    SetCatBarSilhouetteVisible(catIndex, !IsCatInBar(catIndex) || IsCatHeld(catIndex) || motions[catIndex].landing);
}

// Cats on the board keep their alpha. The value isn't remembered here, so callers pass barAlpha to
// put the bar back as it was.
void NimbrelGameView::FadeBar(float alpha) const
{
    _catBar->SetAllMeshAlpha(alpha);
    for (int catIndex = 0; catIndex < numCats(); ++catIndex)
        if (IsCatInBar(catIndex))
            CatAt(catIndex).SetAlpha(alpha);
}

// Goes by the model alone: a cat that is held or flying gets the place where it would rest.
NimbrelGameView::CatPlace NimbrelGameView::GetRestingPlace(int catIndex) const
{
    const NimbrelGameModel::CatPosition& position = _gameModel->catPositions().at(catIndex);
    if (position.isInBar)
        return {GetWorldPositionForCatBarCell(catIndex), GetCatBarCellScale()};
    return {GetWorldPositionForBoardCell(position.xCoord, position.yCoord, GetCatZDepthFromZCoord(position.zCoord)),
        GetCatBoardScale()};
}

// The position is the top left corner of the cell, not its centre.
Vector3 NimbrelGameView::GetWorldPositionForBoardCell(int x, int y, float depth) const
{
    return _board->GetTopLeftWorldPositionForCell(x, y, depth);
}

// The cell goes by the cat's own index, so it can be asked for while the cat is on the board.
Vector3 NimbrelGameView::GetWorldPositionForCatBarCell(int catIndex) const
{
    const CatDefinition& definition =
        NimbrelCatManager::instance()->catDataDefinitions()->GetDefinitionForType(CatAt(catIndex).catType());
    return _catBar->GetWorldPositionForCatInBarCell(catIndex, definition, NimbrelDepths::CAT_STANDARD_Z);
}

// Hints

int NimbrelGameView::ShowHintGhostCat(const NimbrelHint& hint, bool fadeIn)
{
    hintGhosts->HideAllHintGhosts(/*fadeOut*/ true);
    // Set before the ghost is made, because ShowGhostOfHint reads it.
    shownHint = hint;
    shownGhostId = ShowGhostOfHint(fadeIn);
    PlayCorrectIdleAnimationForAllCats(/*isTriggeredByHints*/ true);
    return shownGhostId;
}

// An outdated id does nothing: if ghost 2 has replaced ghost 1, hiding 1 leaves the newer hint
// alone.
void NimbrelGameView::HideHintGhostCat(int ghostId, bool fadeOut)
{
    if (shownHint && ghostId == shownGhostId)
        HideHintGhostCats(fadeOut);
}

void NimbrelGameView::HideHintGhostCats(bool fadeOut)
{
    // A second call finds no hint and returns, so the idle animations aren't chosen anew for
    // nothing.
    if (!std::exchange(shownHint, std::nullopt))
        return;
    hintGhosts->HideAllHintGhosts(fadeOut);
    PlayCorrectIdleAnimationForAllCats(/*isTriggeredByHints*/ true);
}

// Needs a shown hint. The place is worked out from the present layout, which is why a change of
// size calls this again.
int NimbrelGameView::ShowGhostOfHint(bool fadeIn)
{
    return hintGhosts->ShowHintGhost(shownHint->catType,
        GetWorldPositionForBoardCell(shownHint->destinationX, shownHint->destinationY, NimbrelDepths::CAT_HINT_Z),
        GetCatBoardScale(), fadeIn);
}
