#pragma once

#include <functional>
#include <limits>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "device/services/Parameters.h"
#include "engine/data/EnumNames.h"
#include "events/data/VYKIWeeklyEventsInfo.h"
#include "events/data/VYKWeeklyEventsArchives.h"
#include "events/weekly/VYKWeeklyEventsDealSeries.h"
#include "events/weekly/VYKWeeklyEventsPace.h"
#include "presentation/layouts/KVNLayout.h"
#include "services/prompts/VYKIWeeklyEvents.h"

class VYKGoalTrigger;
class VYKSagaMapDefinitions;
class VYKSagaMapWorldSpaceController;
struct VYKSagaMapWeeklyEventsConfigData;
class VYKIWeeklyEventsScreens;

/// The rules of the weekly events. Every Sunday a new one begins: a run of deals, each with an objective, that earns up
/// to three badges. How many deals it has follows from how far the player came in the weeks before.
///
/// A game derives from it, switches it on and plays the deals. Everybody else asks `IsFeatureAvailable` first.
///
/// The schedule, the objectives, the badges, the map, the save and analytics have a source file each. It goes by the
/// latest time that the device's clock has ever shown, so that setting the clock back neither ends an event nor begins
/// it again.
class VYKWeeklyEventsManager : public KVNSingletonManagerBehaviour<VYKWeeklyEventsManager>,
                               public VYKIWeeklyEvents,
                               public VYKIWeeklyEventsInfo
{
public:
    enum class TutorialType
    {
        /// The player's first event is the tutorial.
        Date,
        /// The first deals are, as many as the tutorial has.
        Length
    };
    /// The deals of one kind of objective; null where the data has none.
    struct DealObjectiveSet
    {
        const std::vector<VYKDealObjective>*tutorialDealObjectives = nullptr, *allDealObjectives = nullptr,
              *easyDealObjectives = nullptr;
    };

    static constexpr int NUM_WEEKS_IN_YEAR = 53, NUM_DAYS_IN_WEEK = 7;
    static constexpr int REPLAYS_REQUIRED_FOR_EASING = 1;
    static constexpr int WEEKLY_EVENT_REFRESH_HOUR = 0;
    /// Objectives are counted from there, and no earlier week is restored.
    static KVNDateTime dateFeatureIntroduced() { return {2022, 1, 1}; }

    static void DeclareFields(FieldList& fields);

    static bool IsFeatureAvailable();
    bool IsFeatureEnabled() const override { return false; }
    const VYKWeeklyEventsData& GetWeeklyEventsData() const override { return *weeklyEventsData; }

    // The event
    bool eventStarted() const { return _eventStarted; }
    bool eventCompleted() const { return _dealsCompleted >= _dealsInCurrentEvent; }
    int dealsCompleted() const { return _dealsCompleted; }
    int dealsInCurrentEvent() const { return _dealsInCurrentEvent; }
    /// The level of the next deal on the map, from 1.
    int highestUnlockedLevel() const { return _dealsCompleted + 1; }
    bool isTutorialActive() const { return _isTutorialActive; }
    /// An event deal is current, or the map is open.
    virtual bool IsPlayingEvent() const;
    virtual std::string GetEventTypeString() const { return "weekly event"; }

    // Its week
    KVNDateTime latestDateTimeEver() const { return _latestDateTimeEver; }
    KVNDateTime nextEventRefreshTime() const { return _nextEventRefreshTime; }
    KVNDateTime currentEventStartDate() const override
    {
        return _nextEventRefreshTime - std::chrono::days(NUM_DAYS_IN_WEEK);
    }
    KVNDateTime previousEventStartDate() const { return _previousEventStartDate; }
    KVNDateTime eventChangedStartDate() const override { return _eventChangedStartDate; }
    virtual std::chrono::weekday WEEKLY_EVENT_REFRESH_DAY_OF_WEEK() const { return std::chrono::Sunday; }
    KVNDateTime GetNextRefreshDate() const { return GetNextRefreshDate(_latestDateTimeEver); }
    /// The first Sunday after that day.
    KVNDateTime GetNextRefreshDate(KVNDateTime date) const;
    KVNDateTime GetStartOfEvent(KVNDateTime day) const
    {
        return GetNextRefreshDate(day) - std::chrono::days(NUM_DAYS_IN_WEEK);
    }
    /// Of the year; 0 for the week of its first Sunday.
    static int GetWeekIndexForDate(KVNDateTime date);
    int GetCurrentWeekIndex() const { return GetWeekIndexForDate(sessionStartDate); }
    /// Begins the next event when it is time. Players find it when they look: nothing is shown here.
    virtual void RefreshEventIfNeeded(bool forceRefreshEvent);
    /// For a game whose objectives have changed.
    void ReInitializeWeeklyEventObjectivesWithNewData(bool forceRefreshEvent);
    /// Raised with each new event.
    KVNEvent<> OnEventRefreshed;

    // What a week celebrates; null when the data has no such week
    static int GetEventDefinitionIdForDate(KVNDateTime date) { return GetWeekIndexForDate(date); }
    const VYKWeeklyEventDefinition* GetWeeklyEventDefinitionById(int id) const;
    const VYKWeeklyEventDefinition* GetEventDefinitionByDate(KVNDateTime date) const;
    const VYKWeeklyEventDefinition* GetCurrentEventDefinition() const override;
    /// The last one that began here: weeks ago, if nobody played since.
    const VYKWeeklyEventDefinition* GetPreviousEventDefinition() const;
    const VYKWeeklyEventDefinition* GetNextEventDefinition() const;
    const VYKWeeklyEventDefinition* GetCurrentOrComingSoonEventDefinition() const;
    const VYKWeeklyEventDefinition* GetEventDefinitionForWeek(const VYKWeeklyEventsWeekArchive& archive) const override;

    // New players wait a little for their first event.
    KVNDateTime delayedStartDate() const { return _delayedStartDate; }
    bool ShouldWeeklyEventsBeDelayed() const;
    void ForceDelayedStartHasPassed() { delayedStartHasPassed = true; }

    // The time that is left: until the event ends, or until the first one begins
    float approxSecondsToRefreshTime() const { return _approxSecondsToRefreshTime; }
    /// Below 0 when the time is up.
    int GetWholeSecondsToRefreshTime() const;
    virtual void UpdateApproxSecondsToRefreshTime();
    /// "Time left: 2d 5h 7m 3s", or the short form of the event button.
    virtual std::string GetTimeLeftString(bool addLabel, bool eventButtonTimer) const;

    // Objectives
    const std::shared_ptr<VYKDealObjective>& currentDealObjective() const { return series.current(); }
    int activeObjectiveType() const { return _activeObjectiveType; }
    virtual DealObjectiveSet GetActiveObjectives() const;
    virtual std::string GetObjectiveTypeName(int /*type*/) const { return {}; }
    virtual bool IsTutorialActive(int dealIndex) const;
    /// The deal at that place of the event, from 0. Null, which is logged, when the data has none.
    std::shared_ptr<VYKDealObjective> GetDealObjective(int dealIndex) const;
    virtual std::shared_ptr<VYKDealObjective> GetEasyDealObjective();
    /// Goes on to the next deal when the current one is won. A game calls it before it deals.
    void AssignNextDealObjective();
    /// The remote configuration may replace any objective, or only its board.
    virtual std::shared_ptr<VYKDealObjective> ReplaceDealObjectiveIfNeeded(
        const VYKDealObjective& dealObjective, bool& replacementFound) const;
    virtual bool ReplaceDealNumberIfNeeded(VYKDealObjective& dealObjective) const;
    /// For a player who has failed: the same deal once more, then an easier one.
    virtual void ReplayOrEaseDealObjective();
    bool WillNextDealEase() const { return series.numReplays >= REPLAYS_REQUIRED_FOR_EASING; }
    /// A game calls it when something has happened on an event's board. The trigger may be missing.
    void EvaluateDealObjective(const VYKGoalTrigger* trigger);
    bool ShouldEvaluateDealObjective() const;
    bool HasCompletedDealObjective() const { return series.IsCurrentGoal(GoalState::Achieved); }
    bool HasCompletedCurrentEventDeal() const { return series.IsCurrentGoal(GoalState::Awarded); }
    /// -1, which is logged, when there is no objective.
    int GetCurrentDealNumber() const;
    int GetCurrDealObjectiveIndex() const;
    Phrase GetDealObjectiveText() const;
    Phrase GetDealObjectiveSoftFailPopupBodyText() const;
    virtual Phrase GetSoftFailPopupDealObjectiveDescription() const;

    // How many deals an event has
    virtual void RecordPaceOfCurrentEvent();
    virtual int GetNumDealsForNextEvent() const;
    virtual int GetExtraPaceOffset() const { return 0; }
    virtual int GetDefaultNumberDealObjectivesPerWeek() const { return defaultNumDealObjectivesPerWeek; }
    virtual int GetMinimumNumberDealObjectivesPerWeek() const { return minNumDealObjectivesPerWeek; }
    virtual int GetMaximumNumberDealObjectivesPerWeek() const { return maxNumDealObjectivesPerWeek; }

    // Badges and what is recorded of each week
    VYKWeeklyEventsArchives& archives() { return _archives; }
    const VYKWeeklyEventsArchives& archives() const { return _archives; }
    /// How many deals earn the first badge, the second and so on.
    const std::vector<int>& GetBadgeLevelsForCurrentEvent() const { return dealsToBadgeStatus; }
    VYKWeeklyEventBadgeStatus GetBadgeStatusForLevel(int dealsComplete) const override;
    VYKWeeklyEventBadgeStatus GetCurrentBadgeStatus() const;
    /// Gives back the badges of the last weeks. Support makes such links.
    void AttemptBadgeCollectionRestoreFromUrl(const std::string& restoreParam, const std::string& restoreHash) override;

    // Prompts. They answer whether they showed one.
    bool AttemptToShowStartupPrompt() override;
    bool AttemptToShowEndEventPrompt() override;
    bool AttemptToShowWeeklyEventsEndingSoonPopup() override;

    // The objective in the header
    void InitializeUIForCurrentDealObjective();
    /// While an event's deal is played.
    virtual bool ShouldHideToolbarToShowHeaderObjective() const { return false; }

    // The button beside the board
    virtual bool ShouldShowPlayfieldButton() const;
    virtual bool ShouldShowPlayfieldButtonOnRight(const KVNLayout& /*layout*/, bool isRightHanded) const
    {
        return isRightHanded;
    }
    /// While the maker's other games are shown.
    virtual bool ShouldShowPlayfieldButtonWithCrossPromo(const KVNLayout& layout) const;
    virtual bool ShouldPlayfieldButtonMatchToolbarHeight(const KVNLayout& layout) const;

    // The map. Its levels count from 1.
    /// Empty in a scene without a map.
    const Ref<VYKSagaMapWorldSpaceController>& sagaMapWorldSpaceController() const { return _sagaMapController; }
    virtual void OnSagaMapNodeClicked(int levelClicked);
    /// Also when the map opens: tells its play button what it does.
    void OnSagaMapBlockerLevelUpdated();
    /// Deals the next level. A blocked one is opened by a video first.
    void PlayNextLevelOnSagaMap(bool playFromBlockerPrompt);
    void TransitionSagaMapFromLastLevelToCurrentLevel(std::function<void()> onComplete);
    /// For the prompt of a blocked level; a picture from `Images/`.
    virtual std::string GetBlockerMessageBoxImagePath() const { return {}; }
    // Levels that reveal a picture
    bool IsDecorationLevel(int level) const;
    TexturePtr GetDecorationTextureByLevel(int level) const override;

    // What a game tells
    /// An event's board has been dealt.
    virtual void OnWeeklyEventGameDealt();
    /// The player has won an event's deal.
    virtual void OnDealComplete();
    void OnAppResume() override {}

    // What a game answers and does. Without an answer of its own that is logged, and means no.
    virtual void ClearCurrDeal();
    virtual void AttemptToUndoGame();
    virtual bool CurrentDealIsWeeklyEventsDeal() const;
    /// A new event waits for its end.
    virtual bool IsDoingWinningSequence() const;
    /// Deals the board of the current objective.
    virtual void DealWeeklyEventGame();
    virtual bool IsGameBeingReplayed() const;
    virtual void OnEndGameFlowFinished();
    virtual void LoseGame();
    virtual bool IsOutOfMoves() const;
    virtual bool IsWeeklyEventsDealInProgress() const;
    virtual bool IsGameInProgress() const;
    /// Asked every frame for every stat of the current goal.
    virtual void AttemptToEvaluateTimerObjective(VYKGoalStatBase& goalStat);
    virtual void ReplayWeeklyEventDealWithoutObjective() = 0;
    virtual void ReplayWeeklyEventDeal() = 0;
    static void LogFeatureEnabledError(std::string_view methodName);

    // For analytics
    virtual void PopulatePlayerData(Columns& playerData) const;
    Columns GetWeeklyEventsRVTreasureData() const;

    void DoCreate() override;
    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    /// True when the kind of objective has changed; then all are chosen anew.
    virtual bool UpdateActiveObjectiveType() { return false; }
    virtual std::string GetReplacementKeyForObjectiveJSON(
        const VYKDealObjective& dealObjective, const std::string& objectiveTypeName) const;
    virtual std::string GetReplacementKeyForObjectiveDealNumber(
        const VYKDealObjective& dealObjective, const std::string& objectiveTypeName) const;
    virtual bool AttemptReplaceDealObjectiveInProgress();
    virtual std::vector<int> GetBadgeLevelsForNextEvent() const { return dealsToBadgeStatus; }
    virtual std::vector<int> GetDecorationLevelsForNextEvent() const { return dealsToDecorationNodeStatus; }

    int _activeObjectiveType = 0;

private:
    enum class ObjectiveEventStatus
    {
        NONE,
        STARTED,
        MIDWAY,
        COMPLETE
    };
    friend constexpr auto NamesOf(ObjectiveEventStatus)
    {
        using enum ObjectiveEventStatus;
        return std::to_array<EnumName<ObjectiveEventStatus>>(
            {{NONE, "NONE"}, {STARTED, "STARTED"}, {MIDWAY, "MIDWAY"}, {COMPLETE, "COMPLETE"}});
    }

    /// Null in a scene without them.
    static VYKIWeeklyEventsScreens* Screens();
    void LoadDealObjectives();
    void UpdateLatestDateTimeEver();
    void DelayWeeklyEventsOnFreshInstall();
    void BeginNextEvent();

    void ForgetObjectivesOfAnotherType();
    std::shared_ptr<VYKDealObjective> ChooseNextObjective();
    void RestartObjective();
    std::set<int> GetDealNumbersOfCurrentEvent() const;
    VYKObjectiveGoal* currentGoal() const { return series.currentGoal(); }

    void ShowObjectiveProgress() const;
    void UpdateToolbar() const;
    void OfferToTryAgain() const;
    void SetUpScreens();
    void ConfigureMap();
    std::shared_ptr<const VYKSagaMapWeeklyEventsConfigData> CreateSagaMapConfigData() const;
    void ShowNewEventOnMap();
    void UpdateMap(KVNTimeVals timeVals);
    void RefreshEventWhenNothingIsShown();
    void DealNextWeeklyEventsGame();
    void OnAdRewardedPlayLevel();
    void TellScreensOfCompletedDeal();
    void UpdateCurrWeekData();
    KVNDateTime LoadNextRefreshTime(KVNIStorageReader& reader) const;

    ObjectiveEventStatus GetCurrentEventStatus() const;
    std::string GetCurrentEventName() const;

    // Set by the scene
    std::shared_ptr<VYKWeeklyEventsData> weeklyEventsData;
    /// For weeks without one.
    std::shared_ptr<const VYKObjectiveHeaderTheme> defaultHeaderTheme;
    std::shared_ptr<const VYKSagaMapDefinitions> sagaMapDefinitions;
    Ref<VYKSagaMapWorldSpaceController> _sagaMapController;
    int defaultNumDealObjectivesPerWeek = 10, minNumDealObjectivesPerWeek = 5, maxNumDealObjectivesPerWeek = 30;
    float endingSoonPopupSecondsLeft = 0;
    TutorialType tutorialType = TutorialType::Date;
    /// New players wait for a Sunday rather than for two days.
    bool useOldEventLockout = false;
    std::vector<int> dealsToBadgeStatus{5, 25, 50}, dealsToDecorationNodeStatus;

    bool areScreensSetUp = false;
    std::vector<DealObjectiveSet> dealObjectives;
    VYKWeeklyEventsDealSeries series;
    VYKWeeklyEventsPace pace;

    bool _eventStarted = false;
    int _dealsCompleted = 0, _dealsInCurrentEvent = 0;
    bool _isTutorialActive = false;
    /// Unset until the first event is played.
    KVNDateTime tutorialEndDate;

    float _approxSecondsToRefreshTime = std::numeric_limits<float>::max();
    KVNDateTime _nextEventRefreshTime, _latestDateTimeEver, _eventChangedStartDate;
    KVNDateTime _previousEventStartDate;
    /// When the event began or the save was loaded: it decides which deals the week has.
    KVNDateTime sessionStartDate;
    KVNDateTime _delayedStartDate;
    bool delayedStartHasPassed = false;
    bool shouldShowNewEventPopupForCurrEvent = false, shouldShowEndEventPopupForCurrEvent = false;
    bool hasShownEndingSoonPopupForCurrentEvent = false;

    VYKWeeklyEventsArchives _archives;
};

constexpr auto NamesOf(VYKWeeklyEventsManager::TutorialType)
{
    using enum VYKWeeklyEventsManager::TutorialType;
    return std::to_array<EnumName<VYKWeeklyEventsManager::TutorialType>>({{Date, "Date"}, {Length, "Length"}});
}
