#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "board/animations/NimbrelGameViewAnimCatFlight.h"
#include "board/animations/NimbrelGameViewAnimParameters.h"
#include "board/animations/NimbrelHeldCat.h"
#include "board/playfield/NimbrelBoardVisuals.h"
#include "board/playfield/NimbrelCatBar.h"
#include "board/playfield/NimbrelDepths.h"
#include "board/playfield/NimbrelTiledSurface.h"
#include "board/skins/NimbrelSkinController.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "engine/world/Camera.h"
#include "puzzle/NimbrelGameModel.h"
#include "puzzle/NimbrelHint.h"

class NimbrelCatShadows;
class NimbrelHintGhosts;

/// Draws one game: lays out the playfield for the screen and the player's hand, and brings every cat to where the game
/// model has it.
///
/// One world unit is one pixel, and the origin is the middle of the screen. The view keeps no game state of its own; it
/// is told which cat is held and which hint is shown.
class NimbrelGameView : public KVNSingletonBehaviour<NimbrelGameView>
{
public:
    /// A cat's upper left corner and the size of its cells.
    struct CatPlace
    {
        Vector3 position, scale;
    };

    static void DeclareFields(FieldList& fields);

    /// Once, when the cats can be fetched. From then on the view follows the screen.
    void InitializeVisuals();
    /// Has the cats of a board drawn, on a worker, while it is still to come.
    void PrepareForBoard(const Board& nextBoard) const;
    void RenderForGameModel(std::shared_ptr<const NimbrelGameModel> model);
    /// With cats where the model has them.
    void RenderBoard(const Board& board);
    void DoUpdate(KVNTimeVals timeVals);

    // The playfield
    void HandleScreenSizeChanged(int width, int height);
    void HandleHandednessChanged();
    /// Lets go of the held cat, ends all flights and puts every cat in its place.
    void PositionCatsImmediately();
    /// Before it does so: whoever has a finger on a cat has lost it.
    KVNEvent<> onCatsRepositioned;
    /// After the cats on the board were stacked anew.
    void UpdateCatZPositions();
    void SetCatBarSilhouetteVisible(int catIndex, bool visible)
    {
        _catBar->SetCatBarSilhouetteVisible(catIndex, visible);
    }
    /// Undoes what a deal has moved.
    void PositionBoardImmediately() { _board->PositionBoardImmediately(); }
    /// The places in the bar, and the cats that wait there.
    void FadeBar(float alpha) const;

    // Where things are
    const std::shared_ptr<const NimbrelGameModel>& gameModel() const { return _gameModel; }
    const Camera& gameCamera() const { return *_gameCamera; }
    NimbrelBoardVisuals& board() const { return *_board; }
    NimbrelCatBar& catBar() const { return *_catBar; }
    const std::vector<Ref<NimbrelSkinController>>& activeCats() const { return _activeCats; }
    int numCats() const { return static_cast<int>(_activeCats.size()); }
    NimbrelSkinController& CatAt(int catIndex) const { return *_activeCats.at(catIndex); }
    bool IsCatInBar(int catIndex) const { return _gameModel->catPositions().at(catIndex).isInBar; }
    CatPlace GetRestingPlace(int catIndex) const;
    Vector3 GetWorldPositionForBoardCell(int x, int y, float depth) const;
    Vector3 GetWorldPositionForCatBarCell(int catIndex) const;
    Vector3 GetCatBoardScale() const { return _board->boardScale(); }
    Vector3 GetCatBarCellScale() const { return _catBar->catBarCellScale(); }
    Rect GetRectForCatBar() const { return catBarRect; }
    /// Higher stacked cats lie nearer.
    static float GetCatZDepthFromZCoord(int zCoord) { return NimbrelDepths::CAT_STANDARD_Z - 1 - float(zCoord); }
    /// From the deal until the board begins to leave.
    bool isBoardVisible() const { return _isBoardVisible; }

    // The cat in the hand. Points are in the world.
    void LiftCat(int catIndex, Vector2 touchStart, Vector2 finger);
    /// Empty while no cat is lifted.
    std::optional<NimbrelHeldCat>& heldCat() { return _heldCat; }
    /// On those cells, if the held cat would lie well there.
    void ShowCatShadow(std::optional<Vector2Int> topLeftCell);
    /// It flies back to its place, unless a move follows.
    void ReleaseCat();

    // Animations
    const NimbrelGameViewAnimParameters& animationParameters() const { return _animationParameters; }
    /// After the model has made the move. Calls back from `DoUpdate` when the cat has landed; never for a cleared
    /// board.
    void AnimateMove(const NimbrelMove& move, std::function<void()> onLanded = {});
    void AnimateSendAllCatsToBar();
    /// Also for a cat of the bar that was lifted in vain.
    void AnimateSendCatToBar(int catIndex, std::function<void()> onLanded = {});
    void AnimateSendCatToBoardPosition(int catIndex, bool locks, std::function<void()> onLanded = {});
    bool IsAnyCatInTheAir() const;
    // What moves is at its end at once, and whatever follows its end comes.
    void StopAllGameViewAnimations();
    void StopAnimationsOnCat(int catIndex);
    // A deal calls back from `DoUpdate`, also when a new layout cuts it short; not when another board takes its place.
    void AnimateLevelDealOutro(std::function<void()> onDone);
    void AnimateLevelDealIntro(std::function<void()> onDone);
    /// Nothing else moves while a board comes or goes.
    void PrepareBoardForFlowAnimation();

    // Hints
    /// Takes the place of the one before. Answers the ghost's id.
    int ShowHintGhostCat(const NimbrelHint& hint, bool fadeIn = true);
    void HideHintGhostCat(int ghostId, bool fadeOut = true);
    void HideHintGhostCats(bool fadeOut = true);

    // Moods
    /// Waiting cats idle, badly placed ones are angry, and one that has just been placed well is happy for a moment.
    void PlayCorrectIdleAnimationForAllCats(bool isTriggeredByHints = false);
    /// Unlike the model it overlooks the held cat, and minds a cat that lies in the way of the hint.
    NimbrelGameModel::CatStatus GetVisualStatusForCat(int catIndex) const;
    void SetAllCatsToNeutralStatus();
    /// Only while placement confirmation is on.
    void PlayFeedbackOnLockedCats(bool playOnAllCats = false);
    /// While cats have been angry for less than ten seconds, they move at full rate.
    bool InvalidStateFrameRateBlocker() const { return secondsSinceInvalidState && *secondsSinceInvalidState < 10; }
    /// The cats on the board begin to cheer one after the other, and the bar makes room.
    void AnimateBoardCatsForWin();

private:
    enum class Landing
    {
        Silent,
        PutDown,
        Locked
    };
    /// What goes on with one cat.
    struct CatMotion
    {
        std::optional<NimbrelGameViewAnimCatFlight> flight;
        /// Until it has landed.
        std::optional<Landing> landing;
        std::function<void()> onLanded;
        std::optional<float> secondsUntilCheering;
    };

    void LayOutRects(int width, int height);
    void OnCatSkinChanged(CatDefinition::CatType type);
    void FetchCats();
    void UpdateSilhouette(int catIndex);
    bool NeedsFullFrameRate() const;

    bool IsCatHeld(int catIndex) const { return _heldCat && _heldCat->catIndex() == catIndex; }
    bool ShouldShowCatShadow(Vector2Int topLeftCell) const;
    void StartFlight(int catIndex, Landing landing, std::function<void()> onLanded = {});
    void UpdateFlight(int catIndex, KVNTimeVals timeVals);
    /// Whatever its landing brings, if it was in the air: also when the flight is cut short.
    void Land(int catIndex);
    void UpdateFlowAnimation(KVNTimeVals timeVals);
    void TellOfLandings();
    int ShowGhostOfHint(bool fadeIn);

    void PlayCorrectIdleAnimationForCat(int catIndex, NimbrelGameModel::CatStatus status);
    bool IsInTheWayOfHint(int catIndex) const;
    void UpdateWin(KVNTimeVals timeVals);

    // Set by the scene
    Ref<Camera> _gameCamera;
    Ref<NimbrelTiledSurface> gameBackground;
    Ref<NimbrelBoardVisuals> _board;
    Ref<NimbrelCatBar> _catBar;
    Ref<NimbrelHintGhosts> hintGhosts;
    Ref<NimbrelCatShadows> shadows;
    /// How much of the playfield the bar takes: of its height upright, of its width sideways.
    float catBarRelativeDimensionsPortrait = 0.5f, catBarRelativeDimensionsLandscape = 0.5f;
    NimbrelGameViewAnimParameters _animationParameters;

    Rect fullWorldRect, safeAreaWorldRect, gameBoardRect, catBarRect;
    std::shared_ptr<const NimbrelGameModel> _gameModel;
    std::vector<Ref<NimbrelSkinController>> _activeCats;
    bool _isBoardVisible = false;

    std::optional<NimbrelHeldCat> _heldCat;
    std::optional<NimbrelHint> shownHint;
    int shownGhostId = 0;
    std::vector<CatMotion> motions;
    std::vector<std::function<void()>> landings;
    /// Deals the whole board in or out; while it runs, nothing else moves.
    std::unique_ptr<NimbrelGameViewAnimBase> flowAnimation;
    std::function<void()> onFlowDone;
    bool isCheering = false;
    float barAlpha = 1;

    std::optional<float> secondsSinceInvalidState;
    Subscription frameRateBlocker, handednessSubscription;
};
