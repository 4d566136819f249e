/*
 * Runs a puzzle from the deal to the win and picks up a saved one at launch. A deal after the
 * first run goes through LoadGame, which settles the old game, has StartGame replace the model and
 * then passes from a possible ad to outro and intro until OnDealEnded. A move changes the model
 * first, then the view, and ends with the win check and a save. AttemptMove and PerformHints do
 * nothing without a game in progress or during a deal. DoStart has to come before LoadMyData,
 * which fills the model and the timer made there.
 */
#include "game/NimbrelGameLogic.h"

#include "ads/KVNAdManager.h"
#include "analytics/VYKConversionValueAnalytics.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "board/NimbrelGameView.h"
#include "board/cats/NimbrelCatManager.h"
#include "content/NimbrelUserSettings.h"
#include "content/audio/NimbrelAudioManager.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNVersion.h"
#include "engine/data/Fields.h"
#include "game/NimbrelDepthOrder.h"
#include "game/NimbrelIGameScreens.h"
#include "game/daily/NimbrelDailyChallengeManager.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "puzzle/NimbrelGameWonResults.h"
#include "puzzle/NimbrelMove.h"
#include "services/support/KVNCustomerServiceManager.h"
#include "statistics/NimbrelStatistics.h"

REGISTER_COMPONENT(NimbrelGameLogic);

namespace
{
constexpr std::string_view GAME_IN_PROGRESS_KEY = "GameLogic_Game_In_Progress";
constexpr std::string_view GAME_TIMER_KEY = "GameLogic_Game_Timer_Time";
constexpr std::string_view LAST_BOARD_ID_KEY = "GameLogic_Last_Board_ID";
constexpr std::string_view NUM_HINTS_KEY = "GameLogic_Num_Hints_Requested";
constexpr std::string_view REPLAYED_KEY = "GameLogic_Game_Replayed";
// Stands for the last board when the save names none.
constexpr const char* NO_BOARD_ID = "N/A";

/// Turned cats came with it, and with them other boards.
constexpr std::string_view OLDEST_VERSION_TO_RESUME = "1.2.0";
constexpr int NUM_FTUE_GAMES_WITHOUT_ADS = 3;
// About 115 days. LoadMyData takes a longer time for a damaged one.
constexpr float LONGEST_GAME_SECONDS = 1e7f;

// Dereferenced without a check, as in Audio(), so the view has to exist before anything here is
// called.
NimbrelGameView& View()
{
    return *NimbrelGameView::instance();
}

NimbrelIGameScreens& Screens()
{
    return NimbrelIGameScreens::Current();
}

NimbrelAudioManager& Audio()
{
    return *NimbrelAudioManager::gameInstance();
}

void Save()
{
    KVNAppManager::instance()->SaveApplicationState();
}

// Coming from 1.1.9 counts as such an upgrade, coming from 1.2.0 doesn't. A last version that
// can't be compared counts as not old, so its game may be resumed.
bool IsUpgradeFromOldVersion()
{
    const std::string& lastVersion = KVNAppManager::instance()->sessionInfo().lastAppVersionRan;
    return lastVersion != GetAppVersion() && IsVersionBelow(lastVersion, OLDEST_VERSION_TO_RESUME).value_or(false);
}
}  // namespace

void NimbrelGameLogic::DeclareFields(FieldList& fields)
{
    fields.Add("boards", &NimbrelGameLogic::series);
}

void NimbrelGameLogic::DoStart()
{
    if (!NimbrelCatManager::instance())
    {
        KVNLogger::LogError("There is no game without a NimbrelCatManager in the scene");
        return object().Destroy();
    }
    // Has no board yet. It is there so that LoadMyData has a model to read into; StartGame later
    // replaces it.
    _activeGameModel = std::make_shared<NimbrelGameModel>(NimbrelCatManager::instance()->catDataDefinitions());
    gameTimer = std::make_shared<KVNCountupTimer>();
}

void NimbrelGameLogic::DoFirstUpdate()
{
    if (offers.confirmPlacementPopup_numHardFTUEWins < 0)
        offers.CountHardWinsFromNowOn();
}

void NimbrelGameLogic::DoUpdate(KVNTimeVals timeVals)
{
    View().DoUpdate(timeVals);
    _hintManager.DoUpdate(timeVals);
    endGame.DoUpdate(timeVals);
}

const CatDefinitionCollection& NimbrelGameLogic::GetCatDefinitionCollection() const
{
    return *NimbrelCatManager::instance()->catDataDefinitions();
}

float NimbrelGameLogic::gameSeconds() const
{
    return gameTimer->time();
}

// The start

void NimbrelGameLogic::DoInitializeGame(std::function<void()> onComplete)
{
    // Subscribed before the first screens are put up below, so that these already pause the timer
    // and the music.
    KVNUIManager::instance()->onViewBlocked.Subscribe(this, &NimbrelGameLogic::HandleViewBlocked);
    KVNUIManager::instance()->onViewUnblocked.Subscribe(this, &NimbrelGameLogic::HandleViewUnblocked);
    View().InitializeVisuals();
    input.Init();

    if (series.IsBeforeFirstBoard())
        BeginFirstRun();
    else
        GoOnFromLastRun();
    UpdateHeader();
    UpdateToolbar();
    // Doesn't wait for the screens opened above: the how-to-play screen or the play menu may still
    // be up.
    if (onComplete)
        onComplete();
}

// The first deal does without LoadGame: there is no ad, no deal animation and no entry in the
// start statistics. The board is dealt only in the callback of the how-to-play screen.
void NimbrelGameLogic::BeginFirstRun()
{
    _isGameInProgress = false;
    if (KVNAppManager::instance()->sessionInfo().isFreshInstall)
        LogAnalytics<NimbrelAnalyticsEvents::NewUserInstall>();
    Screens().ShowHowToPlay(WhileAlive(this,
        [this]
        {
            const GameType gameType = series.NextGameType(/*isHardMode*/ false);
            const BoardPtr first = GetNextBoard(gameType);
            if (!first)
                return;
            StartGame(first, gameType, /*isHardMode*/ false, /*date*/ {});
            Save();
            ShowGameAtOnce();
            LogAnalytics<NimbrelAnalyticsEvents::HowToPlayFirstRunHid>();
        }));
}

void NimbrelGameLogic::GoOnFromLastRun()
{
    const bool isUpgrade = IsUpgradeFromOldVersion();
    // The order counts, since ResumeGame logs the resumption and may show a toast. It runs only
    // when a game was saved and the upgrade doesn't rule it out. When it fails, the flag drops and
    // the player is offered a new game.
    _isGameInProgress = _isGameInProgress && !isUpgrade && ResumeGame();
    if (_isGameInProgress)
    {
        ShowGameAtOnce();
        // The check otherwise follows only a move, so a position that is already solved would stay
        // open for good.
        CheckForGameWon();
        return;
    }

    const auto offerAGame = WhileAlive(this,
        [this]
        {
            if (endGame.IsStyleChoiceDue())
                endGame.ShowFTUECatSelectionScreen();
            else
                Screens().ShowPlayMenu();
        });
    // When the prompt is shown, it gets the callback and the offer waits for it. Calling
    // offerAGame here as well would put a second screen on top of the prompt.
    if (!isUpgrade || !Screens().AttemptToShowNewFeaturesPrompt(offerAGame))
        offerAGame();
}

bool NimbrelGameLogic::ResumeGame()
{
    const BoardPtr board = GetCurrentBoard();
    if (!board)
    {
        KVNLogger::LogError(FormatText(
            "Unable to resume game -- could not retrieve board for saved ID ({0}).", _activeGameModel->boardID()));
        return false;
    }
    // The loaded model names its board only by ID as far as this class is concerned, so the board
    // is looked up and handed in before anything is drawn.
    _activeGameModel->InitializeGameWithBoard(board);
    LogAnalytics<NimbrelAnalyticsEvents::GameResumed>();
    if (_activeGameModel->IsGameDailyChallengeGame())
        Screens().ShowDailyChallengeToast(_activeGameModel.get(), /*isResuming*/ true);
    return true;
}

// Null when the board can't be found. ResumeGame then gives up, and ReplayGame goes on with a
// random game.
NimbrelGameLogic::BoardPtr NimbrelGameLogic::GetCurrentBoard()
{
    return _activeGameModel->IsGameDailyChallengeGame() ? GetCurrentDailyBoard()
                                                        : FindBoardWithID(_activeGameModel->boardID());
}

// Draws the board without outro and intro. _isDealing isn't set on this path, so moves are
// accepted straight away.
void NimbrelGameLogic::ShowGameAtOnce()
{
    View().RenderForGameModel(_activeGameModel);
    UpdateToolbar();
    Audio().PlayBackgroundMusicIfNeeded(/*startFromBeginning*/ false);
}

void NimbrelGameLogic::OnLoadingScreenDismissed()
{
    View().PlayFeedbackOnLockedCats();
}

void NimbrelGameLogic::OnAppResume()
{
    if (_isGameInProgress)
        KVNTimerManager::instance()->StartCountdownTimer(0.5f, [] { View().PlayFeedbackOnLockedCats(); });
}

// Dealing

void NimbrelGameLogic::LoadNextRandomGame()
{
    const bool isHardMode = NimbrelUserSettings::instance().isHardMode;
    // Finished series are closed before the game type is chosen below. Otherwise the type could
    // still be FTUE with no starter board left, which GetNextBoard reports as an error.
    series.EndEasySeriesIfOver(isHardMode);
    if (!isHardMode && offers.OfferHardModeIfDue())
        return;
    // The series can also end while hard mode is off, so the question whether to stay in it needs
    // its own test. When a question is put to the player, nothing is dealt here.
    if (series.EndHardSeriesIfOver(isHardMode))
    {
        offers.CountHardWinsFromNowOn();
        if (isHardMode && offers.AskToStayInHardModeIfDue())
            return;
    }
    // Whoever plays in hard mode already no longer needs the offer.
    if (isHardMode)
        offers.needsToShowHardModeOfferPopup = false;
    if (isHardMode && series.hasCompletedHardFTUE())
        offers.SuggestPlayingWithoutLocksIfDue();

    const GameType gameType = series.NextGameType(isHardMode);
    LoadGame(GetNextBoard(gameType), gameType, /*isGameReplayed*/ false, isHardMode);
}

NimbrelGameLogic::BoardPtr NimbrelGameLogic::GetNextBoard(GameType gameType)
{
    const bool isHardMode = NimbrelUserSettings::instance().isHardMode;
    if (gameType == GameType::FTUE)
    {
        if (const BoardPtr starter = series.TakeStarterBoard(isHardMode))
            return starter;
        KVNLogger::LogError(
            "Something went wrong choosing game type- game type is FTUE even though player is not in a valid state for "
            "FTUE\n(either has completed FTUE or is not in hard mode during hard FTUE).\n"
            "Ending FTUE and loading random game instead");
        // Mirrors the regular end of the hard series in LoadNextRandomGame, where the count of
        // wins starts as well. The random board below then takes the place of the starter.
        series.EndBothSeries();
        offers.CountHardWinsFromNowOn();
    }
    return series.TakeRandomBoard(isHardMode);
}

void NimbrelGameLogic::LoadNextGameFromCurrentGameType()
{
    if (_activeGameModel->IsGameDailyChallengeGame())
        LoadNextDailyChallengeGame();
    else
        LoadNextRandomGame();
}

void NimbrelGameLogic::ReplayGame()
{
    // Refers to the model that StartGame is about to replace. That is fine here because LoadGame
    // takes the type, the mode and the date by value.
    const NimbrelGameModel& game = *_activeGameModel;
    if (const BoardPtr board = GetCurrentBoard())
        return LoadGame(board, game.gameType(), /*isGameReplayed*/ true, game.isGameHardMode(), game.gameDate());

    KVNLogger::LogError(
        FormatText("Unable to replay game -- could not retrieve board for saved ID ({0}). Loading random game instead.",
            game.boardID()));
    LoadNextRandomGame();
}

// Whatever concerns the old game has to be read before StartGame, because the model and the timer
// are new afterwards. With a null board the running game is left as it is, and only the HUD and
// the play menu come back.
void NimbrelGameLogic::LoadGame(
    const BoardPtr& board, GameType gameType, bool isGameReplayed, bool isHardMode, KVNDateTime date)
{
    if (!board)
    {
        KVNLogger::LogError("Attempting to load game with null board");
        return GoOnWithoutDeal();
    }
    if (const auto daily = NimbrelDailyChallengeManager::gameInstance(); daily && gameType != GameType::Daily)
        daily->currentDCBoard = nullptr;

    NimbrelStatistics& statistics = NimbrelStatistics::instance();
    // Dealing another board over an unfinished game counts as a loss. A replay doesn't, and
    // neither does a deal after a win, since CheckForGameWon has cleared the flag.
    if (_isGameInProgress && !isGameReplayed)
    {
        statistics.UpdateGameLostStatistics(*_activeGameModel, static_cast<int>(gameSeconds()));
        LogAnalytics<NimbrelAnalyticsEvents::GameLost>();
    }
    // After StartGame this would be the ID of the new board.
    _lastBoardID = _activeGameModel->boardID();
    // Set before StartGame turns _isGameInProgress on. Otherwise moves would be accepted for a
    // board that isn't drawn yet.
    _isDealing = true;
    StartGame(board, gameType, isHardMode, date);
    _isGameReplayed = isGameReplayed;
    // Asked after StartGame, which has told series about this board.
    if (series.IsPastFirstBoard())
        statistics.UpdateGameStartStatistics(*_activeGameModel, isGameReplayed);
    // Saved before the ad and the animation, so that a player who quits during them comes back to
    // the new game.
    Save();
    LogAnalytics<NimbrelAnalyticsEvents::GameDealt>(*board, date);
    LogConversion(VYKConversionEventType::GamesDealt, statistics.numGamesPlayedEver());
    DoBeginDealAnimation();
    if (const auto support = KVNCustomerServiceManager::instance())
        support->GetUnreadMessagesCount();
}

void NimbrelGameLogic::GoOnWithoutDeal()
{
    Screens().ShowHUD();
    UpdateToolbar();
    Screens().ShowPlayMenu();
}

void NimbrelGameLogic::StartGame(const BoardPtr& board, GameType gameType, bool isHardMode, KVNDateTime date)
{
    // All that belongs to the old game ends here: a cat being held, the end-of-game sequence, the
    // hints with their count, and the time.
    input.CancelHold();
    endGame.Cancel();
    _hintManager.ClearHints();
    _hintManager.ClearNumTimesHintsRequested();
    gameTimer->Stop();
    // The new timer isn't started here. AttemptMove does that, so the time spent looking at a
    // fresh board before the first attempt is free.
    gameTimer = std::make_shared<KVNCountupTimer>();
    _activeGameModel = std::make_shared<NimbrelGameModel>(
        board, gameType, NimbrelCatManager::instance()->catDataDefinitions(), isHardMode, date);
    _isGameInProgress = true;
    series.OnBoardDealt(*board);
    Audio().ResetAudioTrackingData();
}

void NimbrelGameLogic::DoBeginDealAnimation()
{
    // _isDealing is already set on the way here, so this disables the buttons until OnDealEnded.
    UpdateToolbar();
    Screens().SetHUDVisible(false);
    Audio().PauseBackgroundMusicIfNeeded();
    View().PrepareForBoard(*_activeGameModel->board());
    const auto ads = KVNAdManager::instance();
    if (!ads || !ShouldShowAd())
        return DealOut();

    const auto goOn = WhileAlive(this,
        [this, game = _activeGameModel]
        {
            // Another deal may have overtaken this one behind the ad.
            if (game == _activeGameModel)
                DealOut();
        });
    // goOn is passed twice, so that the deal goes on whichever of the two callbacks the ad uses.
    ads->DisplayAd(/*onAdShowStarted*/ nullptr, goOn, goOn);
}

// With 3 games dealt there is no ad yet, with 4 there may be one. The first starter board of hard
// mode is spared as well.
bool NimbrelGameLogic::ShouldShowAd() const
{
    return NimbrelStatistics::instance().numberOfGamesDealt() > NUM_FTUE_GAMES_WITHOUT_ADS &&
           !series.IsOnFirstHardStarter();
}

void NimbrelGameLogic::DealOut()
{
    // With no board on the screen there is nothing to move out, for example when the play menu
    // came up at launch without a game to resume.
    if (!View().isBoardVisible())
        return DealIn();

    Audio().PlayPuzzleOutroSFX();
    View().AnimateLevelDealOutro(WhileAlive(this, &NimbrelGameLogic::DealIn));
}

void NimbrelGameLogic::DealIn()
{
    // Not drawn earlier, since the outro still needs the old board on the screen.
    View().RenderForGameModel(_activeGameModel);
    UpdateHeader();
    Audio().PlayLevelStartStinger();
    View().AnimateLevelDealIntro(WhileAlive(this, &NimbrelGameLogic::OnDealEnded));
}

void NimbrelGameLogic::OnDealEnded()
{
    // Has to be cleared before UpdateToolbar, which reads it and would leave the buttons disabled.
    _isDealing = false;
    Screens().ShowHUD();
    UpdateToolbar();
    Audio().PlayBackgroundMusicIfNeeded(/*startFromBeginning*/ false);
    Save();
}

// Moves

bool NimbrelGameLogic::AttemptMoveCatToBoard(int catIndex, int x, int y)
{
    return AttemptMove(NimbrelMove::OfCat(catIndex, {.xCoord = x, .yCoord = y}, /*countsAsMove*/ true));
}

bool NimbrelGameLogic::AttemptMoveCatToBar(int catIndex)
{
    return AttemptMove(NimbrelMove::OfCat(catIndex, {.isInBar = true}, /*countsAsMove*/ true));
}

bool NimbrelGameLogic::AttemptClearBoard()
{
    return _activeGameModel->CanPerformClearAll() && AttemptMove(NimbrelMove::ClearingTheBoard(/*countsAsMove*/ true));
}

// The one way for the player's moves to the board, to the bar and off the board. False means that
// the move was refused and the cats lie as before.
bool NimbrelGameLogic::AttemptMove(const NimbrelGameModel::MovePtr& move)
{
    if (!_isGameInProgress || _isDealing)
        return false;
    // Even an illegal attempt starts the clock.
    gameTimer->Start();
    NimbrelGameModel& game = *_activeGameModel;
    if (!game.IsMoveLegal(*move))
        return false;

    // Has to be asked before HandleMove records this move, and before a renumbering of depths
    // notes positions in the history.
    if (game.moveHistory().empty())
        LogAnalytics<NimbrelAnalyticsEvents::GameFirstMove>();
    input.CancelHold();
    const bool isOntoBoard = !move->isBoardClear && !move->destinationPosition.isInBar;
    // Comes after the check for legality, since it may renumber all cats, which a refused move
    // must not do.
    if (isOntoBoard)
        move->destinationPosition.zCoord = NimbrelDepthOrder::GetNextCatCoordinate(game, move->catIndex);
    game.HandleMove(move, /*recordMove*/ true);
    View().AnimateMove(*move);

    // The hint manager is told of every move that was made, also of those to the bar, so the call
    // stands outside the condition below.
    const bool followsHint = _hintManager.HandleMove(*move);
    const bool locks = move->didMoveLockCat && NimbrelUserSettings::instance().isConfirmPlacementEnabled;
    if (isOntoBoard)
        NimbrelDepthOrder::SlideUnderOthers(game, move->catIndex, /*isKnownToBeRight*/ followsHint || locks);
    // Updates all cats, because the new depth or the slide may have renumbered others than the
    // moved one.
    View().UpdateCatZPositions();

    // Comes before the toolbar and the save, which both use _isGameInProgress. A win is thus saved
    // as a finished game.
    CheckForGameWon();
    UpdateToolbar();
    Save();
    return true;
}

void NimbrelGameLogic::RefreshCat(int catIndex, bool getNewZCoord, bool animateMove)
{
    NimbrelGameModel& game = *_activeGameModel;
    // A copy, so that only the depth changes and the cat stays on its cells. The result is
    // recorded but doesn't count as a move. A cat in the bar keeps its depth.
    NimbrelGameModel::CatPosition position = game.catPositions().at(catIndex);
    if (getNewZCoord && !position.isInBar)
        position.zCoord = NimbrelDepthOrder::GetNextCatCoordinate(game, catIndex);
    const NimbrelGameModel::MovePtr move = NimbrelMove::OfCat(catIndex, position, /*countsAsMove*/ false);
    game.HandleMove(move, /*recordMove*/ true);
    if (animateMove)
        View().AnimateMove(*move);
    View().UpdateCatZPositions();
    Save();
}

void NimbrelGameLogic::PerformHints()
{
    if (!_isGameInProgress || _isDealing)
        return;
    Audio().PlayHintSFX();
    // An empty result means that there was nothing left to hint at.
    if (_hintManager.PerformHintsOrSkipToNextHint().empty())
        ShowWhatIsTooMuch();
    Save();
}

/// Every place of the solution is taken. What lies elsewhere comes to the top, with a hop.
void NimbrelGameLogic::ShowWhatIsTooMuch()
{
    input.CancelHold();
    const NimbrelGameModel& game = *_activeGameModel;
    // Goes by index because RefreshCat changes the positions during the loop. Each cat found is
    // put on top in turn, so the last one ends up highest. Cats that the solution holds in place
    // are left alone.
    for (int catIndex = 0; catIndex < std::ssize(game.catPositions()); ++catIndex)
        if (!game.catPositions()[catIndex].isInBar && !game.ShouldLockCatInPlace(catIndex))
            RefreshCat(catIndex, /*getNewZCoord*/ true, /*animateMove*/ true);
}

bool NimbrelGameLogic::CheckForGameWon()
{
    if (!_isGameInProgress || !_activeGameModel->IsGameWon())
        return false;
    // Cleared first, so that a win is handled once: a second call returns at the top.
    _isGameInProgress = false;
    gameTimer->Stop();
    // The count of requested hints is reset separately, in StartGame, and is still there for the
    // results below.
    _hintManager.ClearHints();
    Audio().PauseBackgroundMusicIfNeeded();
    endGame.OnGameWon(
        {_activeGameModel, static_cast<int>(gameSeconds()), _hintManager.numTimesHintsRequested(), _isGameReplayed});
    return true;
}

// Toolbar and menus

void NimbrelGameLogic::UpdateHeader()
{
    Screens().SetCalendarButtonVisible(_activeGameModel->IsGameDailyChallengeGame());
}

void NimbrelGameLogic::UpdateToolbar()
{
    using enum NimbrelToolbarButton;
    // Between a win and the end of its sequence the player isn't free either, so the whole toolbar
    // rests. Hint and ClearAll also need a running game.
    const bool isFree = !_isDealing && endGame.IsOver();
    const bool isPlaying = isFree && _isGameInProgress;

    NimbrelIGameScreens& screens = Screens();
    for (const NimbrelToolbarButton button : {MoreGames, Themes, Play})
        screens.SetToolbarButtonInteractable(button, isFree);
    screens.SetToolbarButtonInteractable(Hint, isPlaying);
    screens.SetToolbarButtonInteractable(ClearAll, isPlaying && _activeGameModel->CanPerformClearAll());
    // Flashes only when there is no game to go on with and no screen is about to cover the button.
    screens.SetToolbarButtonFlashing(
        Play, isFree && !_isGameInProgress && !KVNUIManager::instance()->WillAnyViewBeShowing());
}

void NimbrelGameLogic::OnConfirmPlacementSettingChanged(bool isEnabled)
{
    offers.needsToShowConfirmPlacementPopup = false;
    // Only noted here, because the board may be covered by a screen. HandleViewUnblocked plays the
    // effect once the board is in sight, and switching the setting off again before that cancels
    // it.
    playLockedCatEffectWhenUnblocked = isEnabled;
}

void NimbrelGameLogic::HandleViewBlocked()
{
    // A cat being held is let go, as the screen on top would keep the board from seeing the end of
    // the drag.
    input.CancelHold();
    gameTimer->Pause();
    Audio().PauseBackgroundMusicIfNeeded();
    Audio().StopCatComplainLoop();
}

void NimbrelGameLogic::HandleViewUnblocked()
{
    UpdateToolbar();
    // Rounds up to the next whole second, so 61.2 becomes 62. This happens before the check below,
    // and so also without a game in progress.
    gameTimer->SetTime(std::ceil(gameSeconds()));
    if (!_isGameInProgress || _isDealing)
        return;

    Audio().PlayBackgroundMusicIfNeeded(/*startFromBeginning*/ false);
    View().PlayCorrectIdleAnimationForAllCats();
    // The exchange resets the flag, so the effect plays once for each change of the setting.
    if (std::exchange(playLockedCatEffectWhenUnblocked, false))
        View().PlayFeedbackOnLockedCats();
}

// Saving

void NimbrelGameLogic::SaveMyData(KVNIStorageWriter& writer)
{
    // _isDealing isn't saved. A game saved in the middle of a deal is resumed by GoOnFromLastRun
    // without the animation.
    writer.SetBool(GAME_IN_PROGRESS_KEY, _isGameInProgress);
    _activeGameModel->SaveMyData(writer);
    writer.SetFloat(GAME_TIMER_KEY, gameSeconds());
    writer.SetString(LAST_BOARD_ID_KEY, _lastBoardID);
    writer.SetInt(NUM_HINTS_KEY, _hintManager.numTimesHintsRequested());
    writer.SetBool(REPLAYED_KEY, _isGameReplayed);
    series.SaveMyData(writer);
    offers.SaveMyData(writer);
    endGame.SaveMyData(writer);
}

void NimbrelGameLogic::LoadMyData(KVNIStorageReader& reader)
{
    _isGameInProgress = reader.GetBool(GAME_IN_PROGRESS_KEY, false);
    // Fills the model from DoStart. Its board is handed in later, by ResumeGame.
    _activeGameModel->LoadMyData(reader);
    const float seconds = reader.GetFloat(GAME_TIMER_KEY, 0);
    // NaN fails both comparisons and becomes 0, just like a negative time or one above the limit.
    gameTimer->SetTime(seconds >= 0 && seconds <= LONGEST_GAME_SECONDS ? seconds : 0);
    _lastBoardID = reader.GetString(LAST_BOARD_ID_KEY, NO_BOARD_ID);
    _hintManager.SetNumTimesHintsRequested(reader.GetInt(NUM_HINTS_KEY, 0));
    _isGameReplayed = reader.GetBool(REPLAYED_KEY, false);
    series.LoadMyData(reader);
    offers.LoadMyData(reader);
    endGame.LoadMyData(reader);
}
