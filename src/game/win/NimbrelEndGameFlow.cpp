/*
 * Runs the end of a game through its stages: Landing while cats are still in the air, Cheering
 * while the queued sequences play, Asking while the last screen waits, then Over. OnGameWon books
 * the win and fills the queue, DoUpdate starts it once the cats have landed, and its completion
 * opens the results or the choice of style. The buttons of that screen act only in the stage
 * Asking, and the first one that gets through sets Over, so that the flow goes on once. Cancel can
 * end it at any stage.
 */
#include "game/win/NimbrelEndGameFlow.h"

#include <random>

#include "analytics/VYKConversionValueAnalytics.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "board/NimbrelGameView.h"
#include "board/cats/NimbrelCatManager.h"
#include "content/LocKey.h"
#include "content/audio/NimbrelAudioManager.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "game/NimbrelGameLogic.h"
#include "game/NimbrelIGameScreens.h"
#include "game/daily/NimbrelDailyChallengeManager.h"
#include "game/win/NimbrelLevelUpAnimationSequence.h"
#include "presentation/screens/KVNUIManager.h"
#include "progression/levels/NimbrelProgressionManager.h"
#include "puzzle/NimbrelGameWonResults.h"
#include "standard/ui/VYKStandardUIManager.h"
#include "standard/victory/VYKExperienceAnimationSequence.h"
#include "standard/victory/VYKSetHudVisibleSequence.h"
#include "statistics/NimbrelStatistics.h"

namespace
{
constexpr std::string_view SELECTED_STYLE_KEY = "GameLogic_Has_Selected_Style";
constexpr std::string_view WON_FIRST_GAME_KEY = "GameLogic_Won_First_FTUEGame";

constexpr int WINS_FROM_QUIP_TO_QUIP = 5;

void LogWin(const NimbrelGameWonResults& results)
{
    using namespace NimbrelAnalyticsEvents;
    // OnGameWon calls this after BookWin, so the total is read after the statistics were updated.
    if (const int wins = NimbrelStatistics::instance().totalWins(); wins == 1)
        LogAnalytics<GameWon1>();
    else if (wins == 100)
        LogAnalytics<GameWon100>();
    LogAnalytics<GameWon>(*results.model->board(), results.hintsUsed, results.time, results.model->gameDate());
}

/// What the end of a game shows of a grant: the XP, and the new level if there is one.
std::vector<std::shared_ptr<KVNISequence>> GetProgressionSequences(
    const VYKProgressionDelta& grant, const VYKGameWonExpResult& result)
{
    using enum VYKExperienceAnimation::ClipType;
    // Without a new level the XP display is hidden at the end of its own sequence. With one it
    // stays up, as the level sequence follows directly.
    std::vector<std::shared_ptr<KVNISequence>> steps{std::make_shared<VYKExperienceAnimationSequence>(grant,
        result.HasExtraBonus() ? BonusLong : Standard, /*shouldHideProgressionUIAtEnd*/ !grant.WillLevel(), result)};
    if (grant.WillLevel())
        steps.push_back(std::make_shared<NimbrelLevelUpAnimationSequence>(grant.endingLevel));
    return steps;
}

/// At random, but the same throughout a frame.
ResultsTrayOpenAnimType SelectResultsCrossPromoTrayOpenAnimType(const VYKCrossPromoTrayScrollingResultsElement&)
{
    // A new generator seeded with the frame number keeps no state, so repeated calls within a
    // frame agree.
    std::mt19937 random(static_cast<unsigned>(Engine::instance().frameCount()));
    return random() % 2 == 0 ? ResultsTrayOpenAnimType::Scroll : ResultsTrayOpenAnimType::Bounce;
}
}  // namespace

void NimbrelEndGameFlow::OnGameWon(const NimbrelGameWonResults& results)
{
    // In this stage DoUpdate holds the queue back. The order of the Enqueue calls is the order of
    // the show: HUD away, banner, crown, trophy, XP, level.
    stage = Stage::Landing;
    NimbrelIGameScreens& screens = NimbrelIGameScreens::Current();
    screens.SetHUDButtonsInteractable(false);
    endGameSequenceQueue.Enqueue(std::make_shared<VYKSetHudVisibleSequence>(/*isVisible*/ false));
    // The win counts with or without a banner.
    Guarded("The victory banner",
        [&]
        {
            endGameSequenceQueue.Enqueue(screens.CreateNimbrelVictorySequence(
                LocKey::VYK_CONGRATULATIONS_HEADER, LocKey::VYK_YOU_WON, /*gotNewRecord*/ false));
        });
    CheckForDailyChallengeWon(*results.model, endGameSequenceQueue);

    // A practice board brings no XP and doesn't enter the statistics. It only leaves the mark that
    // IsStyleChoiceDue looks at.
    if (series.IsPracticeBoard(*results.model->board()))
        wonFirstFTUEGame = true;
    else
        BookWin(results);
    LogWin(results);
    Guarded("PrepareAppRater", NimbrelEndGamePrompts::PrepareAppRater);
}

// Does nothing for other boards or without a daily manager. If the challenge can't be marked as
// completed, nothing is shown or reported either.
void NimbrelEndGameFlow::CheckForDailyChallengeWon(const NimbrelGameModel& wonGame, KVNSequenceQueue& queue)
{
    const Ref<NimbrelDailyChallengeManager> daily = NimbrelDailyChallengeManager::gameInstance();
    if (!daily || !wonGame.IsGameDailyChallengeGame())
        return;
    const KVNDateTime date = wonGame.gameDate();
    // Both values must be read before MarkChallengeAsCompleted, which can change them. Read
    // afterwards, no trophy would look new and no completion would look like the first.
    const VYKDailyChallengeTrophyType trophyBefore = daily->GetTrophyTypeEarnedInMonth(date);
    const bool wasCompleted = daily->HasChallengeBeenCompleted(date);
    if (!daily->MarkChallengeAsCompleted(date))
        return;

    // Crown and trophy count, whether or not they can be shown.
    NimbrelIGameScreens& screens = NimbrelIGameScreens::Current();
    Guarded("The crown", [&] { queue.Enqueue(screens.CreateDailyChallengeCrownVictorySequence(date)); });
    if (const VYKDailyChallengeTrophyType trophy = daily->GetTrophyTypeEarnedInMonth(date); trophy > trophyBefore)
    {
        Guarded("The trophy", [&] { queue.Enqueue(screens.CreateDailyChallengeTrophyVictorySequence(date)); });
        daily->ReportTrophyEarned(trophy);
    }
    daily->RefreshNotifications();
    // Winning the same day again can still queue a crown, but isn't logged as a further
    // conversion.
    if (!wasCompleted)
        LogConversion(
            VYKConversionEventType::DailyChallengeCompleted, daily->archives().GetTotalNumOfCompletedChallenges());
}

void NimbrelEndGameFlow::BookWin(const NimbrelGameWonResults& results)
{
    if (VYKProgressionManager::IsProgressionEnabled())
    {
        VYKProgressionManager& progression = *VYKProgressionManager::instance();
        const VYKGameWonExpResult result(progression.GetExpEarnedOnGameWon());
        // The XP is added here, at once. The sequences below only show the grant, so skipping or
        // cancelling them takes nothing away.
        const VYKProgressionDelta grant =
            progression.AddExpToPlayer(result.GetTotalExpApplied(), /*doQueueDelta*/ true);
        for (const auto& step : GetProgressionSequences(grant, result))
            endGameSequenceQueue.Enqueue(step);
    }
    NimbrelStatistics::instance().UpdateGameWonStatistics(results);
    // Asked after the statistics are updated. A win that leads to the choice of style shows no
    // results and isn't counted, so the next win is number 1 and gets the quip.
    if (!IsStyleChoiceDue())
        ++winsThisSession;
}

void NimbrelEndGameFlow::DoUpdate(KVNTimeVals timeVals)
{
    // The queue is updated in each stage. The check below only decides when it starts.
    endGameSequenceQueue.DoUpdate(timeVals);
    if (stage != Stage::Landing || NimbrelGameView::instance()->IsAnyCatInTheAir())
        return;
    // Set before the queue begins, so that the next update doesn't start it again.
    stage = Stage::Cheering;
    endGameSequenceQueue.BeginSequences(
        [this]
        {
            // Nobody is left waiting for the answer to a screen that can't be shown.
            const bool isPerfectGame = logic.hintManager().numTimesHintsRequested() == 0;
            // An answer works only in the stage Asking. ShowEndGameScreen sets that stage before
            // it opens a screen, so if opening fails, goOn gets through and deals the next board.
            const auto goOn = Answer(&NimbrelEndGameFlow::OnResultsScreenNewDealButtonPressed);
            if (!Guarded("The screen after a win", [&] { ShowEndGameScreen(isPerfectGame); }))
                goOn();
        });
}

void NimbrelEndGameFlow::Cancel()
{
    // The completion isn't performed, as it would open the results over the board that comes next.
    endGameSequenceQueue.CancelAllSequences(/*performComplete*/ false);
    // If the flow is already over, there is no screen of its own to dismiss.
    if (stage != Stage::Over)
    {
        StandardUI().HideProgressionUI();
        OnEndGameFlowFinished({});
    }
    // Answers handed out earlier find this stage and do nothing when they are called late.
    stage = Stage::Over;
    prompts.StopWaiting();
}

// Due after the first counted win, or after a won practice board while the easy starter series
// isn't completed. Once a style has been chosen, it isn't due again.
bool NimbrelEndGameFlow::IsStyleChoiceDue() const
{
    return !hasSelectedStyle &&
           (NimbrelStatistics::instance().totalWins() == 1 || (!series.hasCompletedEasyFTUE() && wonFirstFTUEGame));
}

void NimbrelEndGameFlow::ShowEndGameScreen(bool isPerfectGame)
{
    if (IsStyleChoiceDue())
        return ShowFTUECatSelectionScreen();

    // Must come before ShowResults, because its buttons are ignored in the other stages.
    stage = Stage::Asking;
    // With 5 wins from quip to quip, the results of wins 1, 6 and 11 of the session show one, and
    // only with the cat skin.
    const bool showQuip = NimbrelCatManager::instance()->currentSkinType() == NimbrelCatManager::SkinType::Cat &&
                          winsThisSession % WINS_FROM_QUIP_TO_QUIP == 1;
    const Ref<NimbrelProgressionManager> progression = NimbrelProgressionManager::gameInstance();
    NimbrelIGameScreens::Current().ShowResults(showQuip, isPerfectGame,
        /*showConfetti*/ progression && progression->HasRecentUnlock(),
        AnswerAfterPrompt(&NimbrelEndGameFlow::OnResultsScreenMenuButtonPressed),
        AnswerAfterPrompt(&NimbrelEndGameFlow::OnResultsScreenNewDealButtonPressed));
    // Guarded on its own: a failure here would otherwise reach the guard in DoUpdate, which would
    // take the results for failed and deal the next board.
    Guarded("The notification prompt", [this] { prompts.ShowAndroidNotificationPromptIfNeeded(); });
    NimbrelIGameScreens::Current().SetTrayOpenAnimTypeSelector(SelectResultsCrossPromoTrayOpenAnimType);
}

void NimbrelEndGameFlow::ShowFTUECatSelectionScreen()
{
    stage = Stage::Asking;
    NimbrelIGameScreens::Current().ShowFTUESkinSelectionPopup(Answer(&NimbrelEndGameFlow::OnStyleChosen));
}

// The stage is set to Over before the step runs, so a second press, or one made from within the
// step, finds the flow closed.
std::function<void()> NimbrelEndGameFlow::Answer(void (NimbrelEndGameFlow::*goOn)())
{
    return WhileAlive(this,
        [this, goOn]
        {
            if (stage != Stage::Asking)
                return;
            stage = Stage::Over;
            prompts.StopWaiting();
            (this->*goOn)();
        });
}

// The stage stays Asking while the prompt is open. The inner Answer checks it again, so if Cancel
// comes during the prompt, closing the prompt has no effect.
std::function<void()> NimbrelEndGameFlow::AnswerAfterPrompt(void (NimbrelEndGameFlow::*goOn)())
{
    return WhileAlive(this,
        [this, goOn]
        {
            if (stage == Stage::Asking)
                prompts.DisplayEndGamePrompt(Answer(goOn));
        });
}

void NimbrelEndGameFlow::OnStyleChosen()
{
    // Set before the next deal, so that IsStyleChoiceDue is false from then on.
    hasSelectedStyle = true;
    OnResultsScreenNewDealButtonPressed();
}

void NimbrelEndGameFlow::OnResultsScreenMenuButtonPressed()
{
    // The results are dismissed before the menu opens, with nothing to follow: no board is dealt
    // on this way.
    OnEndGameFlowFinished({});
    NimbrelIGameScreens::Current().ShowPlayMenu();
    NimbrelGameView::instance()->AnimateBoardCatsForWin();
    KVNAppManager::instance()->frameRateLimiter().ResetTimer(10);
    NimbrelIGameScreens::Current().ShowHUD();
    logic.UpdateToolbar();
}

void NimbrelEndGameFlow::OnResultsScreenNewDealButtonPressed()
{
    NimbrelAudioManager::gameInstance()->PlayResultsNextPuzzleSFX();
    LogAnalytics<NimbrelAnalyticsEvents::CongratsNewDeal>();
    // The next board is loaded only once the view is dismissed. The callback holds a Ref to the
    // logic and doesn't need this flow.
    OnEndGameFlowFinished([logic = Ref(&logic)] { logic->LoadNextGameFromCurrentGameType(); });
}

// The way out for both buttons, the choice of style and Cancel. An empty function means that
// nothing follows the dismissal.
void NimbrelEndGameFlow::OnEndGameFlowFinished(std::function<void()> onDismissed)
{
    // ShowEndGameScreen turns recent unlocks into confetti. Cleared here, they don't bring it
    // again after the next win.
    if (const Ref<NimbrelProgressionManager> progression = NimbrelProgressionManager::gameInstance())
        progression->ClearRecentUnlocks();
    KVNUIManager& ui = *KVNUIManager::instance();
    // The lowest view: a prompt that calls back may still lie on top.
    ui.DismissViewAndGoOn(ui.GetShowingUI<KVNIPresentableUIView>(), std::move(onDismissed));
    NimbrelGameView::instance()->PlayCorrectIdleAnimationForAllCats();
}

// Stage and winsThisSession aren't saved: a loaded game starts without a running flow and counts
// its wins anew.
void NimbrelEndGameFlow::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetBool(SELECTED_STYLE_KEY, hasSelectedStyle);
    writer.SetBool(WON_FIRST_GAME_KEY, wonFirstFTUEGame);
}

void NimbrelEndGameFlow::LoadMyData(KVNIStorageReader& reader)
{
    // Without a saved value both are false, as for a new player, so the choice of style can still
    // come.
    hasSelectedStyle = reader.GetBool(SELECTED_STYLE_KEY, false);
    wonFirstFTUEGame = reader.GetBool(WON_FIRST_GAME_KEY, false);
}
