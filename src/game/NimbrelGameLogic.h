#pragma once

#include <functional>
#include <memory>

#include "core/app/KVNSingletonBehaviour.h"
#include "game/dealing/NimbrelBoardSeries.h"
#include "game/dealing/NimbrelHardModeOffers.h"
#include "game/hints/NimbrelHintManager.h"
#include "game/input/NimbrelInputProcessor.h"
#include "game/win/NimbrelEndGameFlow.h"
#include "puzzle/NimbrelGameModel.h"

class KVNCountupTimer;
struct NimbrelDailyChallengeBoard;

/// Runs the game: deals boards, makes the player's moves, notices the win, and keeps toolbar, clock and save in step.
///
/// The model always changes first and is saved at once; the view catches up afterwards. So whatever interrupts an
/// animation, nothing of the game is lost.
class NimbrelGameLogic : public KVNSingletonManagerBehaviour<NimbrelGameLogic>,
                         public NimbrelHintManager::IGameModelProvider
{
public:
    using BoardPtr = std::shared_ptr<const Board>;

    static void DeclareFields(FieldList& fields);

    // The start
    /// Once, when the cats can be fetched: greets a new player, goes on with the saved game, or offers a new one.
    void DoInitializeGame(std::function<void()> onComplete = {});
    void OnLoadingScreenDismissed();
    void OnAppResume() override;

    // How things stand
    /// The present game or the last one. It has no board until one was dealt or resumed.
    const std::shared_ptr<NimbrelGameModel>& activeGameModel() const { return _activeGameModel; }
    /// Dealt and not yet won.
    bool isGameInProgress() const override { return _isGameInProgress; }
    const NimbrelGameModel& GetGameModel() const override { return *_activeGameModel; }
    const CatDefinitionCollection& GetCatDefinitionCollection() const override;
    bool isGameReplayed() const { return _isGameReplayed; }
    /// From the start of a deal until the new board has come in.
    bool isDealing() const { return _isDealing; }
    /// From the winning move until the results are shown.
    bool IsEndGameSequencePlaying() const { return endGame.IsPlaying(); }
    float gameSeconds() const;
    /// Of the game before this one.
    const std::string& lastBoardID() const { return _lastBoardID; }
    /// No board was dealt yet.
    bool ShouldShowFTUEEasyScreen() const { return series.IsBeforeFirstBoard(); }
    bool hasCompletedEasyFTUE() const { return series.hasCompletedEasyFTUE(); }
    bool ShouldShowFTUECatSelectionScreen() const { return endGame.IsStyleChoiceDue(); }

    // Dealing
    /// The next starter board or a random one. A question about hard mode may come first.
    void LoadNextRandomGame();
    /// A starter board is asked for only while a starter series runs. Otherwise both are over from then on, and the
    /// answer is a random one.
    BoardPtr GetNextBoard(GameType gameType);
    /// Waits for the server's time and the day's board. When either doesn't come, a box offers a random board.
    void LoadDailyChallenge(KVNDateTime date);
    /// The nearest day that is not won; a random board when all are.
    void LoadNextDailyChallengeGame();
    /// A daily challenge after a daily challenge.
    void LoadNextGameFromCurrentGameType();
    void ReplayGame();
    void LoadGame(
        const BoardPtr& board, GameType gameType, bool isGameReplayed, bool isHardMode, KVNDateTime date = {});
    /// Of the present game or the last one; null when it is gone.
    BoardPtr GetCurrentBoard();
    /// Null, and logged, when no collection has it.
    BoardPtr FindBoardWithID(const std::string& id) { return series.FindBoardWithID(id); }
    const NimbrelBoardSeries::CollectionPtr& GetBoardCollectionForDifficulty(Board::Difficulty difficulty) const
    {
        return series.GetBoardCollectionForDifficulty(difficulty);
    }

    // Moves. False when the rules refuse it.
    bool AttemptMoveCatToBoard(int catIndex, int x, int y);
    bool AttemptMoveCatToBar(int catIndex);
    bool AttemptClearBoard();
    /// Notes in the history where the cat lies, without counting a move. With a new depth it comes to lie on top, as
    /// one does that was dropped where it lay.
    void RefreshCat(int catIndex, bool getNewZCoord, bool animateMove);
    bool CanPerformClearAll() const { return _isGameInProgress && _activeGameModel->CanPerformClearAll(); }
    /// True when the board was won just now; then the game is over.
    bool CheckForGameWon();
    /// The hint button.
    void PerformHints();
    const NimbrelHintManager& hintManager() const { return _hintManager; }
    /// A touch that held no cat has ended.
    void OnOnGameTouchEnded() { endGame.SkipStep(); }

    // What menus tell the game
    void UpdateToolbar();
    void OnConfirmPlacementSettingChanged(bool isEnabled);
    void OnHardModeSettingChanged() { offers.needsToShowHardModeOfferPopup = false; }
    /// The player has put on a new skin: the next random board has this cat, if there is such a board.
    void SetJustUnlockedSkin(CatDefinition::CatType type) { series.justUnlockedSkin = type; }

    void DoStart() override;
    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    using DailyBoardPtr = std::shared_ptr<const NimbrelDailyChallengeBoard>;

    void BeginFirstRun();
    void GoOnFromLastRun();
    bool ResumeGame();
    void ShowGameAtOnce();

    void DealDailyBoard(const DailyBoardPtr& board);
    BoardPtr GetCurrentDailyBoard() const;
    void GoOnWithoutDeal();
    void StartGame(const BoardPtr& board, GameType gameType, bool isHardMode, KVNDateTime date);
    void DoBeginDealAnimation();
    bool ShouldShowAd() const;
    void DealOut();
    void DealIn();
    void OnDealEnded();

    bool AttemptMove(const NimbrelGameModel::MovePtr& move);
    void ShowWhatIsTooMuch();

    void UpdateHeader();
    void HandleViewBlocked();
    void HandleViewUnblocked();

    NimbrelBoardSeries series;
    NimbrelHardModeOffers offers{*this};
    NimbrelEndGameFlow endGame{*this, series};
    NimbrelHintManager _hintManager{*this};
    NimbrelInputProcessor input{*this};

    std::shared_ptr<NimbrelGameModel> _activeGameModel;
    /// Runs from a move on, until a view covers the game.
    std::shared_ptr<KVNCountupTimer> gameTimer;
    std::string _lastBoardID;
    bool _isGameInProgress = false, _isGameReplayed = false, _isDealing = false;
    bool playLockedCatEffectWhenUnblocked = false;
};
