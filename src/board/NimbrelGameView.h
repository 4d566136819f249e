#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "board/animations/NimbrelGameViewAnimBase.h"
#include "board/animations/NimbrelGameViewAnimParameters.h"
#include "board/playfield/NimbrelBoardVisuals.h"
#include "board/playfield/NimbrelCatBar.h"
#include "board/playfield/NimbrelDepths.h"
#include "board/playfield/NimbrelTiledSurface.h"
#include "board/skins/NimbrelSkinController.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "engine/world/Camera.h"
#include "puzzle/NimbrelGameModel.h"

/// Draws one game: lays out the playfield for the screen and the player's hand, and puts every cat where the game model
/// has it.
///
/// One world unit is one pixel, and the origin is the middle of the screen. The view keeps no game state of its own.
class NimbrelGameView : public KVNSingletonBehaviour<NimbrelGameView>
{
public:
    static void DeclareFields(FieldList& fields);

    /// Once, when the cats can be fetched. From then on the view follows the screen.
    void InitializeVisuals();
    void RenderForGameModel(std::shared_ptr<const NimbrelGameModel> model);
    void DoUpdate(KVNTimeVals timeVals);

    // The playfield
    void HandleScreenSizeChanged(int width, int height);
    void HandleHandednessChanged();
    /// Ends all flights and puts every cat in its place.
    void PositionCatsImmediately();
    /// After the cats on the board were stacked anew.
    void UpdateCatZPositions();

    // Where things are
    const std::vector<Ref<NimbrelSkinController>>& activeCats() const { return _activeCats; }
    Vector3 GetWorldPositionForBoardCell(int x, int y, float depth) const;
    Vector3 GetWorldPositionForCatBarCell(int catIndex) const;
    Vector3 GetCatBoardScale() const { return board->boardScale(); }
    Vector3 GetCatBarCellScale() const { return catBar->catBarCellScale(); }
    Rect GetRectForCatBar() const { return catBarRect; }
    /// Higher stacked cats lie nearer.
    static float GetCatZDepthFromZCoord(int zCoord) { return NimbrelDepths::CAT_STANDARD_Z - 1 - float(zCoord); }
    /// From the deal until the board begins to leave.
    bool isBoardVisible() const { return _isBoardVisible; }

    // Animations
    const NimbrelGameViewAnimParameters& animationParameters() const { return _animationParameters; }
    void StopAllGameViewAnimations();
    void StopAnimationsOnCat(int catIndex);

    // Moods
    /// Waiting cats idle, badly placed ones are angry, and one that has just been placed well is happy for a moment.
    void PlayCorrectIdleAnimationForAllCats();
    NimbrelGameModel::CatStatus GetVisualStatusForCat(int catIndex) const;

private:
    void LayOutRects(int width, int height);
    void RenderBoard(const Board& newBoard);
    void PrepareCats();
    void PositionCat(int catIndex);
    void PlayCorrectIdleAnimationForCat(int catIndex);
    bool InvalidStateFrameRateBlocker() const { return secondsSinceInvalidState && *secondsSinceInvalidState < 10; }

    // Set by the scene
    Ref<Camera> gameCamera;
    Ref<NimbrelTiledSurface> gameBackground;
    Ref<NimbrelBoardVisuals> board;
    Ref<NimbrelCatBar> catBar;
    /// How much of the playfield the bar takes: of its height upright, of its width sideways.
    float catBarShareUpright = 0.5f, catBarShareSideways = 0.5f;
    NimbrelGameViewAnimParameters _animationParameters;

    Rect fullWorldRect, safeAreaWorldRect, gameBoardRect, catBarRect;
    std::shared_ptr<const NimbrelGameModel> gameModel;
    std::vector<Ref<NimbrelSkinController>> _activeCats;
    bool _isBoardVisible = false;

    /// While cats have been angry for less than 10 seconds, they move at full rate.
    std::optional<float> secondsSinceInvalidState;
    Subscription frameRateBlocker;

    std::vector<std::shared_ptr<NimbrelGameViewAnimBase>> catAnimations;
    /// Deals the whole board in or out; while it runs, nothing else moves.
    std::shared_ptr<NimbrelGameViewAnimBase> flowAnimation;
};
