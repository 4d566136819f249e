/*
 * Runs the goals popup as a queue of steps: awards, flips to new goals, and a scroll or the
 * tutorial. ViewWillBeShown locks the buttons and fills the queue, ViewWasShown starts it,
 * DoUpdate drives it, and ViewWillBeDismissed cancels what is left. A step lasts until it calls
 * its onComplete, and the buttons come back when the queue has ended or the failsafe time has
 * passed. Changes to the rows go to the elements of each layout, so they agree when the layout
 * switches.
 */
#include "events/goals/screens/VYKGoalsController.h"

#include <algorithm>
#include <limits>

#include "content/LocKey.h"
#include "content/texts/KVNLocalization.h"
#include "core/flow/KVNSequenceableAction.h"
#include "events/goals/VYKGoalsManager.h"
#include "events/goals/screens/VYKGoalView.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKGoalsController);

namespace
{
constexpr float SECONDS_BETWEEN_CLOCK_CHECKS = 10;
constexpr float DELAY_BETWEEN_FLIPS = 0.5f;

bool IsSeen(const std::shared_ptr<VYKGoal>& goal)
{
    return goal && goal->currentGoalState() == GoalState::AwardedAndSeen;
}
}  // namespace

void VYKGoalsController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutPopup::DeclareFields(fields);
    fields.Add("shouldAwardGoalsIfNeeded", &VYKGoalsController::shouldAwardGoalsIfNeeded);
    fields.Add("onlyDimTablet", &VYKGoalsController::_onlyDimTablet);
}

void VYKGoalsController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    // With both at the maximum, the first update exceeds the 10 s limit and reads the clock, which
    // replaces the huge value before it is cast to int.
    secondsSinceLastTimeSync = approxSecondsToRefreshTime = std::numeric_limits<float>::max();
    ForEachLayout(
        [this](VYKGoalsElements& elements)
        {
            elements.Init();
            elements.onButtonDoneClicked.Subscribe(this, &VYKGoalsController::HandleDoneButtonClicked);
            elements.onInfoButtonClicked.Subscribe(this, &VYKGoalsController::HandleInfoButtonClicked);
            elements.onPlayClicked.Subscribe(this, &VYKGoalsController::HandlePlayButtonClicked);
            elements.onSkipClicked.Subscribe(this, &VYKGoalsController::HandleSkipButtonClicked);
        });
    SetTimeLeftLabelString(LocKey::VYK_TIME_LEFT);
    // A new language leaves the seconds unchanged, so the stored value is dropped to have the text
    // built again.
    languageChange = KVNLocalization::LanguageChanged().Subscribe([this] { prevTimeLeftSeconds = std::nullopt; });
}

void VYKGoalsController::SetButtonsInteractable(bool interactable)
{
    ForEachLayout([&](VYKGoalsElements& elements) { elements.SetAllButtonsInteractable(interactable); });
}

void VYKGoalsController::SetPlayButtonsVisible(bool visible)
{
    ForEachLayout([&](VYKGoalsElements& elements) { elements.SetPlayButtonsVisible(visible); });
}

void VYKGoalsController::SetSkipButtonsVisible(bool visible)
{
    ForEachLayout([&](VYKGoalsElements& elements) { elements.SetSkipButtonsVisible(visible); });
}

// ---- Coming and going

void VYKGoalsController::ViewWillBeShown()
{
    VYKGoalsManager& goals = Goals();
    goals.DismissGoalToasts();
    FitPopupOnScreen();
    SetButtonsInteractable(false);
    sequencesQueue.CancelAllSequences(/*performComplete*/ false);

    // Both are asked now, since the queued flip clears the old goals later. The order of the steps
    // matters: old goals are awarded while the rows still show them, then the rows turn, then the
    // current goals are awarded.
    const bool awardsOldGoals = shouldAwardGoalsIfNeeded && goals.IsAnyOldGoalAwarded();
    const bool awardsCurrentGoals = shouldAwardGoalsIfNeeded && goals.IsAnyCurrentGoalAwarded();
    if (awardsOldGoals)
        AddGoalAwardAnimationToSequences(/*isAwardingOldGoals*/ true);
    if (goals.hasOldGoals())
        Enqueue([this](const Callback& onComplete) { FlipToNextGoals(onComplete); });
    if (awardsCurrentGoals)
        AddGoalAwardAnimationToSequences(/*isAwardingOldGoals*/ false);
    if (awardsOldGoals || awardsCurrentGoals)
        SetSkipButtonsVisible(false);
    else
        Enqueue(
            [this](const Callback& onComplete) {
                Goals().hasEverShownGoalsTutorial() ? ScrollToNextRelevantGoal(onComplete)
                                                    : RequestTutorial(onComplete);
            });

    // ViewWillBeDismissed undoes both this and the toast block. In between, new goals are turned
    // over in the open popup instead of being announced by a toast.
    goals.onNewGoalsReady.Subscribe(this, &VYKGoalsController::OnNewGoalsReady);
    goals.PreventNewGoalsToast();
    timeToFailsafeRefresh = awardsOldGoals || awardsCurrentGoals ? FAILSAFE_BUTTON_INTERACTABLE_TIMEOUT_AWARD
                                                                 : FAILSAFE_BUTTON_INTERACTABLE_TIMEOUT_DEFAULT;
    timeSinceShown = 0;
}

void VYKGoalsController::ViewWasShown()
{
    BeginSequences();
}

void VYKGoalsController::BeginSequences()
{
    sequencesQueue.BeginSequences([this] { SetButtonsInteractable(true); });
}

void VYKGoalsController::ViewWillBeDismissed()
{
    VYKGoalsManager& goals = Goals();
    goals.onNewGoalsReady.Unsubscribe(this, &VYKGoalsController::OnNewGoalsReady);
    goals.EnableNewGoalsToast();
    sequencesQueue.CancelAllSequences(/*performComplete*/ false);
    if (std::exchange(awardSequenceRunning, false))
        StandardUI().HideProgressionUI();
    // When only the bonus was not seen, nothing will ask for it any more.
    if (!goals.IsAnyGoalAwarded())
        goals.MarkAllAwardedGoalsAsShown();
    // Stops the failsafe, which could otherwise unlock the buttons of a popup that is going away.
    timeSinceShown = std::nullopt;
    SetButtonsInteractable(false);
    goals.UpdateGoalsButtonBadgeIfNeeded();
}

void VYKGoalsController::ViewWasDismissed()
{
    ForEachLayout([](VYKGoalsElements& elements) { elements.CleanUpGoalImageData(); });
    object().Destroy();
    onDismissed.Trigger();
}

bool VYKGoalsController::HandleBackButtonPressed()
{
    // The back button works as Done, and does nothing while Done is locked.
    if (currentlyDisplayedElement()->GetDoneButtonInteractable())
        HandleDoneButtonClicked();
    return true;
}

void VYKGoalsController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    KVNMultiLayoutPopup::HandleLayoutChanged(currentLayout);
    const auto wait = [](float seconds, Callback call)
    { KVNTimerManager::instance()->StartCountdownTimer(seconds, std::move(call)); };
    // A delay of 0 puts the fitting off until the timers next run, because the new layout has yet
    // to get its size.
    wait(0, WhileAlive(this, &VYKGoalsController::FitPopupOnScreen));
    if (!awardSequenceRunning)
        return;
    // The step moved things of the other layout. The next one waits until this layout has its size.
    sequencesQueue.InsertAtFront(
        std::make_shared<KVNSequenceableAction>([wait](Callback onComplete) { wait(0, std::move(onComplete)); },
            nullptr, /*canBeSkipped*/ false, /*canBeAutoSkipped*/ false));
    // Comes after the insertion, so that ending the current step leads to the wait and not
    // straight to the next step.
    sequencesQueue.SkipSequence();
}

/// A popup that is too tall becomes as tall as the screen, and its list scrolls.
void VYKGoalsController::FitPopupOnScreen()
{
    VYKGoalsElements& elements = *currentlyDisplayedElement();
    UIRect& popup = elements.GetPresentationTarget()->Need<UIRect>();
    // The natural height comes back first; otherwise a popup once cut to a low screen would stay
    // low on a higher one.
    if (elements.originalSizeDeltaY)
        popup.SetSizeDelta({popup.sizeDelta().x, *std::exchange(elements.originalSizeDeltaY, std::nullopt)});

    const float screenHeight = rect().size().y;
    // The scale counts: a popup 1200 high at scale 0.8 takes 960 and fits a screen of 1000.
    if (popup.size().y * popup.object().localScale().y <= screenHeight)
        return;
    elements.originalSizeDeltaY = popup.sizeDelta().y;
    popup.SetSizeDelta({popup.sizeDelta().x, screenHeight});
}

void VYKGoalsController::DoUpdate(KVNTimeVals timeVals)
{
    UpdateTimeLeft(timeVals);
    sequencesQueue.DoUpdate(timeVals);
    UpdateFailsafe(timeVals);
}

void VYKGoalsController::SetTimeLeftLabelString(Phrase label)
{
    timeLeftLabel = std::move(label);
    prevTimeLeftSeconds = std::nullopt;
}

void VYKGoalsController::UpdateTimeLeft(KVNTimeVals timeVals)
{
    secondsSinceLastTimeSync += timeVals.deltaRealTime;
    approxSecondsToRefreshTime -= timeVals.deltaRealTime;
    // Between readings the time is only counted down. The clock corrects the drift about every 10
    // s, and is also read when the countdown runs out, to get the next refresh time.
    if (secondsSinceLastTimeSync > SECONDS_BETWEEN_CLOCK_CHECKS || approxSecondsToRefreshTime <= 0)
    {
        approxSecondsToRefreshTime =
            std::chrono::duration<float>(Goals().nextGoalRefreshTime() - KVNDateTime::Now()).count();
        secondsSinceLastTimeSync = 0;
    }

    // Fractions are cut and times past become 0: 59.9 gives 59, and -3 gives 0.
    const int seconds = std::max(0, static_cast<int>(approxSecondsToRefreshTime));
    // Updates that leave the second unchanged stop here and build no text. An empty stored value
    // differs from every number and so forces a new text.
    if (std::exchange(prevTimeLeftSeconds, seconds) == seconds)
        return;
    timeLeftText = timeLeftLabel.Say() + " ";
    KVNLocalization::AppendTimeStringHours(seconds, timeLeftText);
    ForEachLayout([this](VYKGoalsElements& elements) { elements.SetTimeLeftSB(timeLeftText); });
}

/// Whatever a step waits for, the player gets the buttons back.
void VYKGoalsController::UpdateFailsafe(KVNTimeVals timeVals)
{
    if (!timeSinceShown)
        return;
    *timeSinceShown += timeVals.deltaGameTime;
    if (*timeSinceShown < timeToFailsafeRefresh)
        return;
    // Emptied so that it acts once per showing. The queue is left alone, and a slow step can still
    // finish.
    timeSinceShown = std::nullopt;
    SetButtonsInteractable(true);
}

// ---- What the buttons do

void VYKGoalsController::HandleDoneButtonClicked()
{
    KVNUIManager::instance()->DismissView(*this);
    // A copy is called, so the callback may replace or clear the member while it runs.
    if (const Callback done = delOnDoneButtonPressed)
        done();
}

void VYKGoalsController::HandleInfoButtonClicked()
{
    onTutorialRequested.Trigger({});
}

void VYKGoalsController::HandlePlayButtonClicked(int slot)
{
    // Held from here on, so the confirmation deals for the goal the player tapped even if the slot
    // has changed by then.
    const GoalPtr goal = Goals().GetActiveGoalAtIndex(slot);
    if (!Goals().IsGameInProgress())
        return DealGoalGame(goal);

    // It is a redeal when the goal needs a particular deal and the present game already serves it;
    // otherwise the box speaks of a new deal.
    const bool isGoalsOwnGame =
        Goals().IsSpecificDealRequiredForGoal(goal.get()) && Goals().IsCurrentGameValidForGoal(goal.get());
    StandardUI().ShowView(StandardUI()
                              .CreateMessageBox()
                              .SetTitle(LocKey::VYK_DEAL_IN_PROGRESS_TITLE)
                              .SetImage("img_messagebox_warning")
                              .SetMainText(isGoalsOwnGame ? LocKey::VYK_GOAL_DEAL_IN_PROGRESS_MESSAGE
                                                          : LocKey::VYK_DEAL_IN_PROGRESS_MESSAGE)
                              .SetButton1(LocKey::VYK_CANCEL, {}, ButtonColor::Red)
                              .SetButton2(isGoalsOwnGame ? LocKey::VYK_REDEAL : LocKey::VYK_NEW_DEAL,
                                  WhileAlive(this, [this, goal] { DealGoalGame(goal); }), ButtonColor::Blue));
}

void VYKGoalsController::DealGoalGame(const GoalPtr& goal)
{
    StandardUI().DismissView(*this);
    onCloseToDealGoalGame.Trigger();
    if (goal)
        Goals().onGameStartedFromGoal.Trigger(*goal);
    Goals().DealGameForGoal(goal.get());
    if (const auto events = VYKWeeklyEventsUIManager::instance(); events && events->IsSagaMapEnabled())
        events->DismissSagaMap();
}

void VYKGoalsController::HandleSkipButtonClicked(int slot)
{
    const GoalPtr goal = Goals().GetActiveGoalAtIndex(slot);
    // The first skip ever gets the explanation, even if the goal has progress; later ones ask only
    // when progress is at stake.
    if (!Goals().hasEverSkippedGoal())
        ShowSkipInfoPrompt(slot);
    else if (goal && goal->HasActiveProgress())
        ShowSkipInProgressGoalPrompt(slot);
    else
        SkipGoal(slot);
}

void VYKGoalsController::ShowSkipInfoPrompt(int slot)
{
    ShowSkipPrompt(LocKey::VYK_GOAL_SKIP_TITLE, "img_messagebox_skip", LocKey::VYK_GOAL_SKIP_MESSAGE_UNLIMITED,
        LocKey::VYK_YES, slot);
}

void VYKGoalsController::ShowSkipInProgressGoalPrompt(int slot)
{
    ShowSkipPrompt(LocKey::VYK_GOAL_SKIP_IN_PROGRESS_TITLE, "img_messagebox_warning",
        LocKey::VYK_GOAL_SKIP_IN_PROGRESS_MESSAGE, LocKey::VYK_GOAL_SKIP_IN_PROGRESS_CONFIRM_BUTTON, slot);
}

void VYKGoalsController::ShowSkipPrompt(
    LocKey title, const std::string& image, LocKey text, LocKey confirmation, int slot)
{
    // Midnight may pass over the question, and nobody has asked about the new goal.
    const auto skip = [this, slot, goal = Goals().GetActiveGoalAtIndex(slot)]
    {
        if (goal == Goals().GetActiveGoalAtIndex(slot))
            SkipGoal(slot);
    };
    StandardUI().ShowView(StandardUI()
                              .CreateMessageBox()
                              .SetTitle(title)
                              .SetImage(image)
                              .SetMainText(text)
                              .SetButton1(LocKey::VYK_CANCEL, {}, ButtonColor::Red)
                              .SetButton2(confirmation, WhileAlive(this, skip), ButtonColor::Blue));
}

void VYKGoalsController::SkipGoal(int slot)
{
    const auto& layouts = GetInstancedLayouts();
    // Scrolling in any layout drops the request, which keeps a second skip from starting while the
    // first row is still being brought into view.
    if (std::any_of(layouts.begin(), layouts.end(), [](const auto& elements) { return elements->IsScrolling(); }))
        return;
    // Must precede the loop, which asks the slot for the goal that has taken its place.
    Goals().SkipGoalAtIndex(slot);
    ForEachLayout(
        [&](VYKGoalsElements& elements)
        {
            // The goal is taken before the scroll, while FlipRow takes it afterwards. The lambda
            // holds a plain reference to the elements, hence the WhileAlive around it.
            const auto flip = [&elements, slot, goal = Goals().GetActiveGoalAtIndex(slot)]
            { elements.AnimateFlipToGoal(slot, goal); };
            elements.ScrollToGoalAtIndex(slot, /*animated*/ true, WhileAlive(&elements, flip));
        });
}

// ---- Steps

void VYKGoalsController::Enqueue(
    std::function<void(Callback)> action, std::function<void(bool)> cleanup, bool canBeSkipped)
{
    // What a step has started may end after the screen has gone.
    if (cleanup)
        cleanup = WhileAlive(this, std::move(cleanup));
    sequencesQueue.Enqueue(std::make_shared<KVNSequenceableAction>(
        std::move(action), std::move(cleanup), canBeSkipped, /*canBeAutoSkipped*/ false));
}

void VYKGoalsController::OnNewGoalsReady()
{
    Enqueue([this](const Callback& onComplete) { FlipToNextGoals(onComplete); });
    // A running queue reaches the new step by itself and unlocks the buttons at its end; an idle
    // one has to be locked and started again.
    if (sequencesQueue.IsSequencePlaying())
        return;
    SetButtonsInteractable(false);
    BeginSequences();
}

void VYKGoalsController::RequestTutorial(const Callback& onClosed)
{
    // Without a listener nobody would call onClosed, and the queue would wait on this step.
    if (onTutorialRequested.HasListeners())
        onTutorialRequested.Trigger(onClosed);
    else
        onClosed();
}

void VYKGoalsController::ScrollToNextRelevantGoal(const Callback& onComplete)
{
    const auto findSlot = [](GoalState state)
    {
        for (int slot = 0; slot < VYKGoalsManager::numGoalSlots; ++slot)
            if (const GoalPtr goal = Goals().GetActiveGoalAtIndex(slot); goal && goal->currentGoalState() == state)
                return slot;
        return -1;
    };
    // A goal in progress wins over an achieved one, even from a later slot: Achieved, InProgress,
    // InProgress leads to slot 1. Slot 0 needs no scroll, and -1 means that none was found.
    const int open = findSlot(GoalState::InProgress);
    if (const int slot = open >= 0 ? open : findSlot(GoalState::Achieved); slot > 0)
        ForEachLayout([&](VYKGoalsElements& elements) { elements.ScrollToGoalAtIndex(slot, /*animated*/ true); });
    onComplete();
}

void VYKGoalsController::FlipToNextGoals(const Callback& onComplete)
{
    VYKGoalsManager& goals = Goals();
    // Two flips may be queued, one on opening and one by OnNewGoalsReady; the first clears the old
    // goals and the second ends here.
    if (!goals.hasOldGoals())
        return onComplete();

    // Counts the active goals already seen, as the bonus is achieved when every slot holds one.
    int numSeen = 0;
    for (int slot = 0; slot < VYKGoalsManager::numGoalSlots; ++slot)
    {
        const bool isSeen = IsSeen(goals.GetActiveGoalAtIndex(slot));
        numSeen += isSeen;
        ForEachLayout([&](VYKGoalsElements& elements) { elements.SetGoalChecked(slot, isSeen, /*animated*/ true); });
    }
    ForEachLayout([&](VYKGoalsElements& elements)
        { elements.SetBonusAchieved(numSeen == VYKGoalsManager::numGoalSlots, /*animated*/ true); });

    // The last row turns once in each layout, and the copies of its callback share this counter:
    // with two layouts the first call takes it to 1 and returns, the second takes it to 0 and
    // completes the step.
    const auto numLayoutsToGo = std::make_shared<std::size_t>(GetInstancedLayouts().size());
    const auto onLastRowFlipped = WhileAlive(this,
        [this, numLayoutsToGo, onComplete]
        {
            if (--*numLayoutsToGo > 0)
                return;
            OnFlipToNextGoalsCompleted();
            onComplete();
        });
    for (int slot = 0; slot < VYKGoalsManager::numGoalSlots; ++slot)
    {
        // The last slot starts latest, so it alone reports the end.
        const Callback onFlipped = slot == VYKGoalsManager::numGoalSlots - 1 ? Callback(onLastRowFlipped) : Callback();
        KVNTimerManager::instance()->StartCountdownTimer(DELAY_BETWEEN_FLIPS * static_cast<float>(slot),
            WhileAlive(this, [this, slot, onFlipped] { FlipRow(slot, onFlipped); }));
    }

    // The rows keep what they show.
    goals.ClearOldGoals();
    goals.UpdateGoalsButtonBadgeIfNeeded();
    goals.DismissNewGoalsToast();
}

void VYKGoalsController::FlipRow(int slot, const Callback& onFlipped)
{
    ForEachLayout(
        [&](VYKGoalsElements& elements)
        {
            // The slot is asked after the scroll, so the row shows whatever goal is there by then.
            // Each layout gets onFlipped, which is what the counter in FlipToNextGoals expects.
            const auto flip = [&elements, slot, onFlipped]
            { elements.AnimateFlipToGoal(slot, Goals().GetActiveGoalAtIndex(slot), onFlipped); };
            elements.ScrollToGoalAtIndex(slot, /*animated*/ true, WhileAlive(&elements, flip), /*alwaysDelay*/ true);
        });
}
