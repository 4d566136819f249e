// NimbrelUIManager: the screens of the daily challenges.

#include "analytics/events/NimbrelDailyChallengeEvents.h"
#include "content/LocKey.h"
#include "content/texts/KVNLocalization.h"
#include "content/texts/LocStringExtentions.h"
#include "daily/art/VYKDailyChallengeImagesConfig.h"
#include "daily/calendar/VYKDailyChallengeController.h"
#include "daily/calendar/VYKDailyChallengeFTUEController.h"
#include "daily/trophies/VYKTrophyRoomController.h"
#include "daily/victory/VYKCrownVictoryAnimationSequence.h"
#include "daily/victory/VYKDailyChallengeVictoryAnimation.h"
#include "daily/victory/VYKTrophyVictoryAnimationSequence.h"
#include "game/NimbrelGameLogic.h"
#include "game/daily/NimbrelDailyChallengeManager.h"
#include "game/daily/NimbrelDailyChallengeToastConfig.h"
#include "game/daily/NimbrelLoadingOperation.h"
#include "network/KVNServerTimeManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/toasts/VYKToastSystem.h"

namespace
{
// Takes the player from a request for the daily challenge to a dealt day, and shows the trophies,
// toast and victory sequences around it. The calendar opens only after the time manager reports a
// valid time: a loading operation starts, the time callback builds the screen if there is none
// yet, and a frame timer then fills and shows it. Challenges() supplies the archives and the day
// to select, Game() knows the board and loads the chosen date. The calendar is kept in
// dcCalendarController and reused, so its absence means that it has yet to be built.
constexpr float TOAST_SECONDS = 3;

NimbrelGameLogic& Game()
{
    return *NimbrelGameLogic::instance();
}

NimbrelDailyChallengeManager& Challenges()
{
    return *NimbrelDailyChallengeManager::gameInstance();
}

// False also when no game is loaded, because the model is tested before it is asked.
bool IsDailyChallengeOnTheBoard()
{
    const auto& model = Game().activeGameModel();
    return model && model->IsGameDailyChallengeGame();
}
}  // namespace

void NimbrelUIManager::OnPlayMenuDailyChallengeClicked()
{
    DismissPlayMenu();
    // Either past archives or a challenge under way is reason enough for the calendar. The early
    // return means that the analytics event below is logged only for a direct deal.
    if (Challenges().archives().HasAnyArchives() || IsDailyChallengeOnTheBoard())
        return ShowDailyChallengeCalendar();

    // An empty calendar would tell a newcomer nothing.
    Challenges().DealNextBestDailyChallengeGame();
    LogAnalytics<NimbrelAnalyticsEvents::DailyChallengeShowDailyDeals>();
}

// The wait is captured by both callbacks. Whichever of them finishes the request calls End(), and
// acts only if that returns true.
void NimbrelUIManager::ShowDailyChallengeCalendar()
{
    const auto wait = NimbrelLoadingOperation::Start();
    const Callback open = WhileAlive(this,
        [this, wait]
        {
            // End() stands first so that the wait is over even if the calendar could not be built.
            // Swapped, an empty controller would leave the loading operation running.
            if (wait.End() && dcCalendarController)
                OpenDailyChallengeCalendar();
        });
    const auto onTimeKnown = [this, wait, open](KVNDateTime, bool isValid)
    {
        // An invalid time ends the wait here. With a valid one the short circuit leaves it
        // running, for open to end.
        if (!isValid && wait.End())
            ShowInternetConnectionRequired();
        if (!wait.isPlayerWaiting())
            return;
        // A calendar from an earlier visit needs no building, so it opens at once without the two
        // frames.
        if (dcCalendarController)
            return open();
        // Building it and drawing it for the first time are too much for one frame.
        KVNTimerManager::instance()->StartFrameTimer(2, open);
        // The timer already runs at this point. If building fails, open still comes two frames
        // later, ends the wait and finds no controller to show.
        Guarded("The calendar", [this] { CreateDailyChallengeCalendar(); });
    };
    KVNServerTimeManager::instance()->PerformTimeDependentAction(WhileAlive(this, onTimeKnown));
}

void NimbrelUIManager::OpenDailyChallengeCalendar()
{
    // The day is chosen before the view is shown or refreshed, so that the calendar comes up on
    // it.
    dcCalendarController->SelectDay(Challenges().GetBestDailyChallengeSelection());
    Challenges().OnUIShown();
    // A calendar that is already displayed is redrawn in place rather than shown a second time.
    if (IsViewDisplayed(*dcCalendarController))
        dcCalendarController->RefreshCalendar();
    else
        ShowView(*dcCalendarController);
}

void NimbrelUIManager::CreateDailyChallengeCalendar()
{
    // Init goes along with the instantiation instead of following it, and hands over the layouts,
    // the time source and the archives.
    const auto init = [this](SceneObject& made)
    {
        made.Need<VYKDailyChallengeController>().Init(
            currentLayout(), supportedLayouts(), KVNServerTimeManager::instance().get(), &Challenges().archives());
    };
    auto& calendar =
        InstantiateScreen(*lazyLoadingDefinitions().dcCalendarPath.Load(), init).Need<VYKDailyChallengeController>();
    calendar.SetDoneButtonCallback(WhileAlive(this, &NimbrelUIManager::OnDailyChallengeCalendarDone));
    calendar.SetHelpButtonCallback(WhileAlive(this, [this] { ShowDailyChallengeFtue(/*page*/ 0); }));
    calendar.SetPlayButtonCallback(WhileAlive(this, &NimbrelUIManager::OnDailyChallengePlayButtonPressed));
    calendar.SetTrophyMeterButtonCallback(WhileAlive(this, &NimbrelUIManager::ShowTrophyRoom));
    calendar.SetLeaderboardButtonVisible(false);
    // Stored last, so a failure further up leaves the member empty and the next request builds the
    // calendar again.
    dcCalendarController = calendar;
}

void NimbrelUIManager::OnDailyChallengeCalendarDone()
{
    // The player returns to a challenge that is still being played, so the toast names its date
    // again. A finished game or a running deal gets none.
    if (IsDailyChallengeOnTheBoard() && Game().isGameInProgress() && !Game().isDealing())
        ShowDailyChallengeToast(Game().activeGameModel().get(), /*isResuming*/ true);
    DismissView(*dcCalendarController);
}

void NimbrelUIManager::OnDailyChallengePlayButtonPressed(KVNDateTime date)
{
    // The calendar goes first and the play menu second, as either may be in front of the board
    // when a day is chosen.
    if (dcCalendarController)
        DismissView(*dcCalendarController);
    // This overload passes no callback, so the menu's departure does not itself make the bars
    // interactable again and undo the next step.
    DismissPlayMenu();
    // Nothing may open between the choice and its deal. The game gives the bars back, with or without a board.
    SetHUDButtonsInteractable(false);
    Game().LoadDailyChallenge(date);
}

// The calendar's help opens page 0 and the trophy room's help page 1 of the same popup.
void NimbrelUIManager::ShowDailyChallengeFtue(int page)
{
    auto& popup = InstantiateMultiLayoutUI<VYKDailyChallengeFTUEController>(lazyLoadingDefinitions().dcFtuePath);
    popup.ShowPage(page);
    // The lambda holds the popup by reference, so it is tied to the popup's lifetime and not to
    // the manager's.
    popup.SetOnCloseButtonPressed(WhileAlive(&popup, [&popup] { instance()->DismissView(popup); }));
    ShowView(popup);
}

void NimbrelUIManager::ShowTrophyRoom()
{
    // A second press while the room is open does nothing.
    if (IsShowingUI<VYKTrophyRoomController>())
        return;

    const auto init = [this](SceneObject& made)
    {
        auto& room = made.Need<VYKTrophyRoomController>();
        room.Init(currentLayout(), supportedLayouts(), KVNServerTimeManager::instance(), Challenges().archives(),
            WhileAlive(&room, [&room] { instance()->DismissView(room); }));
    };
    auto& room =
        InstantiateScreen(*lazyLoadingDefinitions().dcTrophyRoomPath.Load(), init).Need<VYKTrophyRoomController>();
    room.SetHelpButtonCallback(WhileAlive(this, [this] { ShowDailyChallengeFtue(/*page*/ 1); }));
    // The flag is set only if there was a trophy to see. With 0 earned it keeps its value; with 1
    // of Bronze or higher it becomes true.
    if (Challenges().GetNumTrophiesOfTypeEarned(VYKDailyChallengeTrophyType::Bronze, /*orHigher*/ true) > 0)
        Challenges().hasViewedFirstTrophy = true;
    ShowView(room);
}

std::shared_ptr<KVNISequence> NimbrelUIManager::CreateDailyChallengeCrownVictorySequence(KVNDateTime completedDate)
{
    // Crown and trophy sequences share the one dailyChallengeVictoryUI, which is instantiated by
    // whichever is asked for first.
    return std::make_shared<VYKCrownVictoryAnimationSequence>(
        GetOrInstantiate(dailyChallengeVictoryUI, lazyLoadingDefinitions().dcVictoryPath), completedDate);
}

std::shared_ptr<KVNISequence> NimbrelUIManager::CreateDailyChallengeTrophyVictorySequence(KVNDateTime completedDate)
{
    return std::make_shared<VYKTrophyVictoryAnimationSequence>(
        GetOrInstantiate(dailyChallengeVictoryUI, lazyLoadingDefinitions().dcVictoryPath), completedDate);
}

// Cancelling counts as No: onNoDeal is copied into both places, whereas onDealRandom has one use
// and is moved.
void NimbrelUIManager::ShowDailyChallengeNetworkNotAvailableMessageBox(Callback onNoDeal, Callback onDealRandom)
{
    ShowView(CreateMessageBox()
                 .SetTitle({})
                 .SetMainText(LocKey::VYK_ERROR_DC_DEAL_NO_NET)
                 .SetImage("img_messagebox_warning")
                 .SetButton1(LocKey::VYK_NO, onNoDeal, ButtonColor::Blue)
                 .SetButton2(LocKey::VYK_YES, std::move(onDealRandom), ButtonColor::Blue)
                 .SetCancelAction(onNoDeal));
}

void NimbrelUIManager::ShowDailyChallengeToast(const NimbrelGameModel* model, bool isResuming)
{
    // No toast without a model, nor for a game whose date is the default one.
    if (!model || model->gameDate() == KVNDateTime())
        return;
    // The day is captured by value, so the phrase does not need the model once this method has
    // returned.
    const Phrase date([day = model->gameDate()] { return KVNLocalization::FormatDateToMoreFriendlyDisplay(day); });
    const LocKey text = isResuming ? LocKey::VYK_DAILY_CHALLENGE_RESUME_TOAST : LocKey::VYK_DAILY_CHALLENGE_TOAST;
    // Without an image set the toast still appears, only with no picture.
    const auto& images = Challenges().uiImages;
    GetToastSystem().EnqueueToast(std::make_unique<NimbrelDailyChallengeToastConfig>(Localized(text, date),
        images ? images->LoadImageForDayStatus(VYKDailyChallengeDayStatus::CompletedLate) : nullptr, TOAST_SECONDS));
}
