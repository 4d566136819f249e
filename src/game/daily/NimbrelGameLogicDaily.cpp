// NimbrelGameLogic's chapter on dealing daily challenges.

#include "content/NimbrelUserSettings.h"
#include "game/NimbrelGameLogic.h"
#include "game/NimbrelIGameScreens.h"
#include "game/daily/NimbrelDailyChallengeManager.h"
#include "game/daily/NimbrelDailyChallengeToastConfig.h"
#include "game/daily/NimbrelLoadingOperation.h"
#include "network/KVNServerTimeManager.h"
#include "standard/toasts/VYKToastSystem.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
// There must be a manager. The two loading methods below test `gameInstance()` for null before
// they come here.
NimbrelDailyChallengeManager& Daily()
{
    return *NimbrelDailyChallengeManager::gameInstance();
}
}  // namespace

void NimbrelGameLogic::LoadNextDailyChallengeGame()
{
    if (!NimbrelDailyChallengeManager::gameInstance())
        return LoadNextRandomGame();
    const KVNDateTime date = Daily().GetNextBestAvailableDailyChallengeDate(_activeGameModel->gameDate());
    // The proposed date may still be closed or already completed; then a random game takes its
    // place.
    if (Daily().IsDateAvailableForPlay(date) && !Daily().HasChallengeBeenCompleted(date))
        LoadDailyChallenge(date);
    else
        LoadNextRandomGame();
}

// Shows the loading indicator, has the server time confirmed, then asks for the board, and ends in
// `DealDailyBoard`. A failure on the way passes a null board, which brings up the network box.
void NimbrelGameLogic::LoadDailyChallenge(KVNDateTime date)
{
    const Ref<KVNServerTimeManager> serverTime = KVNServerTimeManager::instance();
    if (!serverTime || !NimbrelDailyChallengeManager::gameInstance())
        return DealDailyBoard(nullptr);

    // A toast that still waits behind the box or the calendar names the board that is about to go.
    VYKStandardUIManager::vykInstance()->GetToastSystem().DismissToastsOfType<NimbrelDailyChallengeToastConfig>();
    const auto loading = NimbrelLoadingOperation::Start(WhileAlive(this, &NimbrelGameLogic::GoOnWithoutDeal));
    const auto onBoard = WhileAlive(this,
        [this, loading](const DailyBoardPtr& board)
        {
            // `End` is false once the player has cancelled, so a board that arrives late is
            // dropped and doesn't replace the game he went on with.
            if (loading.End())
                DealDailyBoard(board);
        });
    serverTime->PerformTimeDependentAction(WhileAlive(&Daily(),
        [loading, date, onBoard](KVNDateTime, bool isTimeValid)
        {
            // Availability is judged only once the time is known to be valid. A player who has
            // given up costs no board request: the null board then goes to `onBoard`, where `End`
            // discards it.
            if (loading.isPlayerWaiting() && isTimeValid && Daily().IsDateAvailableForPlay(date))
                Daily().GetDailyChallengeBoardForDayAndDifficulty(
                    date, NimbrelUserSettings::instance().isHardMode, onBoard);
            else
                onBoard(nullptr);
        }));
}

void NimbrelGameLogic::DealDailyBoard(const DailyBoardPtr& board)
{
    NimbrelIGameScreens& screens = NimbrelIGameScreens::Current();
    // Nothing has been changed up to here, so the present game stays as it is behind the box.
    if (!board || !board->IsPlayable())
        return screens.ShowDailyChallengeNetworkNotAvailableMessageBox(
            [] { NimbrelIGameScreens::Current().ShowHUD(); }, WhileAlive(this, &NimbrelGameLogic::LoadNextRandomGame));

    // All of this goes into the one save with which the deal begins. Were the program killed in between, the game
    // would come back on another day's board, or count as dealt at another time.
    series.EndEasySeries();
    Daily().currentDCBoard = board;
    Daily().HandleDailyChallengeGameDealt(board->challengeDate);
    LoadGame(board->gameBoard, GameType::Daily, /*isGameReplayed*/ false, board->isHardMode, board->challengeDate);

    screens.ShowDailyChallengeToast(_activeGameModel.get(), /*isResuming*/ false);
    Daily().UpdateCache();
}

// Null unless the remembered board belongs to the active game. The date has to match as well as
// the ID, so the same board dealt for another day is refused.
NimbrelGameLogic::BoardPtr NimbrelGameLogic::GetCurrentDailyBoard() const
{
    const Ref<NimbrelDailyChallengeManager> daily = NimbrelDailyChallengeManager::gameInstance();
    const DailyBoardPtr board = daily ? daily->currentDCBoard : nullptr;
    const bool isOfThisGame = board && board->gameBoard->boardID == _activeGameModel->boardID() &&
                              board->challengeDate == _activeGameModel->gameDate();
    return isOfThisGame ? board->gameBoard : nullptr;
}
