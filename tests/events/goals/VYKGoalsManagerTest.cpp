/*
 * Runs a whole goals manager in a small engine with a simulated phone and a clock that the tests
 * move. The DailyGoals fixture writes the goal library as XML, and Begin builds the manager from
 * it, loads the save and gives it its first update. Restart saves and begins again, Pass moves
 * time, Reach completes one slot, and the events are collected in a list that TakeHeard empties.
 * The tests follow the goals through refresh, skipping, awards, damaged saves and reminders. The
 * prompt's rule is tested without the fixture.
 */
#include "events/goals/VYKGoalsManager.h"

#include <fstream>

#include <gmock/gmock.h>

#include "ConsoleWatch.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNDictionaryStorage.h"
#include "device/Phone.h"
#include "device/services/KVNNotificationServices.h"
#include "engine/Engine.h"
#include "engine/data/Template.h"
#include "engine/files/Files.h"
#include "events/goals/Goals.h"
#include "events/goals/VYKDailyGoalsNotificationPrompt.h"
#include "events/goals/VYKGoalToastConfigs.h"
#include "progression/levels/VYKProgressionManager.h"
#include "services/notifications/KVNNotificationManager.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

/// A game that has no boards: it notes what it is asked to do.
class GoalsInTest : public VYKGoalsManager
{
public:
    bool IsGameInProgress() override { return false; }
    void SetGoalsButtonBadged(bool badged) override { isBadged = badged; }

    bool isBadged = false;
    // Static, so that it can be set before a manager exists. It keeps its value from test to test,
    // which is why the fixture sets it to true again.
    static inline bool areAvailable = true;
    int gamesWon = 10;

protected:
    bool AreGoalsAvailable() const override { return areAvailable; }
    // One code for each reminder, in order: 61 goes to the one on day 1, 65 to the one on day 30.
    std::vector<int> GetNotificationRequestCodes() const override { return {61, 62, 63, 64, 65}; }
    bool IsCurrentGameValidForDealDescription(const VYKDealDescription*) override { return true; }
    void DealGameForDealDescription(const VYKDealDescription*) override {}
    int GetNumberOfGamesWon() const override { return gamesWon; }
};
REGISTER_COMPONENT(GoalsInTest);

/// Has a name, for the reminders.
struct AppInTest : KVNAppManager
{
    std::string GetAppTitle() const override { return "Cats"; }
    std::string GetAppStoreID() const override { return {}; }
    std::array<KVNIManager*, 5> FrameworkManagers() const override { return {}; }
    bool NeedsFullFrameRate() const override { return false; }
    bool OnAndroidBackButtonPressed() override { return false; }
};

/// Levels that cost 1000 XP each.
class LevelsInTest : public VYKProgressionManager
{
};
REGISTER_COMPONENT(LevelsInTest);

namespace
{
/// It is 14 March 2026, 10:00. One win reaches any goal; the ids tell the difficulty: 100 and on easy ones, 200 medium.
struct DailyGoals : testing::Test
{
    // The order matters: the switches, the app and the notification manager are in place and the
    // library is on disk before Begin creates the manager that uses them.
    DailyGoals()
    {
        GoalsInTest::areAvailable = true;
        Phone::instance().notifications = SimulatedNotifications::Granted;
        engine.world().root().AddComponent<AppInTest>();
        engine.world().root().AddComponent<KVNNotificationManager>();
        WriteLibrary(/*numGoals*/ 6, /*starters*/ "");
        Begin();
    }

    static std::string Goal(int id)
    {
        // The hundreds of the id pick the entry: 250 / 100 - 1 = 1 is Medium, and it brings 250 /
        // 100 * 10 = 20 XP. Ids must therefore lie between 100 and 399.
        const char* const difficulties[] = {"Easy", "Medium", "Hard"};
        return FormatText(R"(<VYKGoal name="goal_{0}" goalID="{0}" difficulty="{1}" xpAwarded="{2}"><stats>
            <VYKGoalStatWinCount isProgressive="true">
                <backingLogicalOp logicOp="GreaterThanOrEqual" storedRhs="1"/>
            </VYKGoalStatWinCount></stats></VYKGoal>)",
            id, difficulties[id / 100 - 1], id / 100 * 10);
    }
    void WriteLibrary(int numGoals, const std::string& starters)
    {
        std::string goals;
        // With 6 goals for each difficulty the ids are 100 to 105, 200 to 205 and 300 to 305.
        for (const int first : {100, 200, 300})
            for (int index = 0; index < numGoals; ++index)
                goals += Goal(first + index);
        // The stream is a temporary, closed at the end of the statement, so the file is complete
        // before anything reads it.
        std::ofstream(folder / "goals.xml")
            << "<goals><allGoals>" << goals << "</allGoals><starterGoals>" << starters << "</starterGoals></goals>";
        std::ofstream(folder / "manager.xml")
            << "<object><GoalsInTest goalLibrary=\"" << (folder / "goals.xml").string() << "\"/></object>";
        std::ofstream(folder / "levels.xml") << R"(<object><LevelsInTest>
            <levelData expEarnedOnGameWon="1" experiencePointThresholds="0, 0, 1000" maxLevel="99"/>
            <titleData><titles><title levelEarned="1" titleId="0" maleTitleId="CAT_TITLE_001" femaleTitleId="CAT_TITLE_001"/>
                <title levelEarned="50" titleId="1" maleTitleId="CAT_TITLE_002" femaleTitleId="CAT_TITLE_002"/></titles></titleData>
        </LevelsInTest></object>)";
    }

    /// A run of the program, with the save of the one before.
    void Begin()
    {
        // There is no manager yet on the first call. Later the old one has to be gone before its
        // successor is made, so the doomed objects are destroyed at once and not at some later
        // frame.
        if (goals)
            goals->object().Destroy();
        engine.world().DestroyDoomed();
        goals = Template::Read(folder / "manager.xml")->Instantiate(engine.world().root()).Need<GoalsInTest>();
        // Loading and the first update can already announce new goals, so the listeners have to be
        // there first.
        Listen();
        goals->LoadMyData(save);
        goals->DoFirstUpdate();
    }
    void Restart()
    {
        // Starts from an empty storage, so that no key of an earlier save, or one a test has put
        // there, lives on.
        save = {};
        goals->SaveMyData(save);
        Begin();
    }
    void AddLevels()
    {
        levels = Template::Read(folder / "levels.xml")->Instantiate(engine.world().root()).Need<LevelsInTest>();
        levels->DoFirstUpdate();
    }
    void Listen()
    {
        goals->onNewGoalsReady.AddListener([this] { heard.push_back("new goals"); });
        goals->onBonusCompleted.AddListener([this] { heard.push_back("bonus"); });
        goals->onGoalEased.AddListener(
            [this](GoalDifficulty difficulty) { heard.push_back("eased to " + std::string(NameOf(difficulty))); });
    }
    // Hands the list over and leaves an empty one, so each check sees only what came since the
    // last.
    std::vector<std::string> TakeHeard() { return std::exchange(heard, {}); }

    void Pass(std::chrono::duration<double> time)
    {
        // The clock moves first, so that the update already sees the new time. A second update
        // follows in which no time passes.
        engine.clock().Sleep(time.count());
        const auto seconds = static_cast<float>(time.count());
        goals->DoUpdate({seconds, seconds});
        goals->DoUpdate({0, 0});
    }
    /// Wins reach all goals; this one only that of a slot.
    void Reach(int slot) { goals->GetActiveGoalAtIndex(slot)->Evaluate(&WON); }
    std::vector<int> Ids() const
    {
        std::vector<int> ids;
        // An empty slot counts as 0, which is no goal's id and, divided by 100, no difficulty
        // either.
        for (int slot = 0; slot < VYKGoalsManager::numGoalSlots; ++slot)
            ids.push_back(goals->GetActiveGoalAtIndex(slot) ? goals->GetActiveGoalAtIndex(slot)->goalID : 0);
        return ids;
    }
    GoalState StateOf(int slot) const { return goals->GetActiveGoalAtIndex(slot)->currentGoalState(); }

    const std::filesystem::path folder = DataFolder::Path();
    Engine engine{std::make_unique<ManualClock>()};
    Ref<GoalsInTest> goals;
    Ref<LevelsInTest> levels;
    KVNDictionaryStorage save;
    std::vector<std::string> heard;
};
}  // namespace

TEST_F(DailyGoals, ComeAtMidnightAndNotBefore)
{
    EXPECT_THAT(TakeHeard(), ElementsAre("new goals"));
    for (int slot = 0; slot < 3; ++slot)
        EXPECT_EQ(Ids()[slot] / 100, slot + 1) << "from easy to hard";
    EXPECT_EQ(goals->nextGoalRefreshTime(), KVNDateTime(2026, 3, 15));
    EXPECT_FALSE(goals->hasOldGoals());

    const std::vector<int> today = Ids();
    Reach(1);
    Restart();
    EXPECT_EQ(Ids(), today);
    EXPECT_EQ(StateOf(1), GoalState::Achieved);
    // From 10:00 this leads to 23:59, one minute short of the refresh.
    Pass(13h + 59min);
    EXPECT_THAT(TakeHeard(), IsEmpty());
    Pass(1min);
    EXPECT_THAT(TakeHeard(), ElementsAre("new goals"));
    for (int slot = 0; slot < 3; ++slot)
    {
        EXPECT_EQ(goals->GetOldGoalAtIndex(slot)->goalID, today[slot]);
        EXPECT_NE(Ids()[slot], today[slot]);
    }
    // ProcessCompletedGoals was not called here, so the refresh itself has to award a goal that
    // was reached but not yet paid out, and to count it as won.
    EXPECT_EQ(goals->GetOldGoalAtIndex(1)->currentGoalState(), GoalState::Awarded) << "reached before midnight";
    EXPECT_EQ(goals->numMediumGoalsWon(), 1);

    // The clock is set back by three days, so the next midnight of then is far away.
    save = {};
    goals->SaveMyData(save);
    // It is now midnight of 15 March, and a refresh four days ahead can't be right when one is due
    // every day. The manager must not wait for it but draw at once and aim for the 16th.
    save.SetLong("VYKGoalsManager.RefreshDate", KVNDateTime(2026, 3, 19).ticks().count());
    Begin();
    EXPECT_THAT(TakeHeard(), ElementsAre("new goals"));
    EXPECT_EQ(goals->nextGoalRefreshTime(), KVNDateTime(2026, 3, 16));
}

TEST_F(DailyGoals, BeginWithTheStartersInTheirOrder)
{
    // Starters have ids ending in 50 and 51, while the ordinary ones end in 00 to 05, so the id
    // shows where a goal came from.
    WriteLibrary(6, FormatText("<easyGoals>{0}{1}</easyGoals><mediumGoals>{2}{3}</mediumGoals>"
                               "<hardGoals>{4}{5}</hardGoals>",
                        Goal(150), Goal(151), Goal(250), Goal(251), Goal(350), Goal(351)));
    // Nothing has been saved yet, so this is a fresh start with the new library.
    Begin();
    EXPECT_THAT(Ids(), ElementsAre(150, 250, 350));
    goals->SkipGoalAtIndex(2);
    EXPECT_THAT(Ids(), ElementsAre(150, 250, 351)) << "the next starter";
    EXPECT_FALSE(goals->GetActiveGoalAtIndex(2)->isEased);
    Restart();
    // Slot 0 has used one starter and gets its second, 151. Slot 2 used 350 and, through the skip,
    // 351, so it draws from the ordinary goals.
    goals->RefreshGoalsIfNeeded(/*force*/ true);
    EXPECT_EQ(Ids()[0], 151);
    EXPECT_LT(Ids()[2], 350) << "no starters are left for it";
}

TEST_F(DailyGoals, GetEasierForThoseWhoSkip)
{
    TakeHeard();
    struct Case
    {
        int slot;
        std::vector<int> difficulties;
    };
    // The difficulty expected after each of four skips. Slot 1 stays medium for two skips and then
    // turns easy; slot 2 drops to medium at the first and to easy at the fourth; slot 0 can't get
    // any easier.
    const Case cases[] = {{0, {1, 1, 1, 1}}, {1, {2, 2, 1, 1}}, {2, {2, 2, 2, 1}}};
    for (const auto& [slot, difficulties] : cases)
        for (const int difficulty : difficulties)
        {
            // Taken over all slots, since an eased slot draws from the same difficulty as its
            // neighbour and must not bring a goal that is on show there.
            const std::vector<int> before = Ids();
            goals->SkipGoalAtIndex(slot);
            SCOPED_TRACE(FormatText("slot {0}, skip {1}", slot, goals->numTotalGoalsSkipped()));
            EXPECT_EQ(Ids()[slot] / 100, difficulty);
            EXPECT_THAT(before, testing::Not(testing::Contains(Ids()[slot]))) << "none that is there already";
            EXPECT_EQ(goals->GetActiveGoalAtIndex(slot)->isEased, difficulty != slot + 1);
            EXPECT_EQ(StateOf(slot), GoalState::InProgress);
        }
    // Each skip that ends below the slot's own difficulty is announced, even if the slot was eased
    // before: none for slot 0, two for slot 1 and four for slot 2.
    EXPECT_THAT(TakeHeard(), ElementsAre("eased to Easy", "eased to Easy", "eased to Medium", "eased to Medium",
                                 "eased to Medium", "eased to Easy"));
    EXPECT_TRUE(goals->hasEverSkippedGoal());
    ConsoleWatch::ExpectError("Index out of Range");
    goals->SkipGoalAtIndex(3);

    goals->RefreshGoalsIfNeeded(/*force*/ true);
    EXPECT_EQ(goals->numTotalGoalsSkipped(), 0);
    EXPECT_EQ(Ids()[2] / 100, 3) << "a new day";
}

TEST_F(DailyGoals, StayWhenThereIsNothingElseToOffer)
{
    WriteLibrary(/*numGoals*/ 1, "");
    Begin();
    const std::vector<int> before = Ids();
    ConsoleWatch::ExpectError("There is no goal of difficulty Easy for this player");
    // The only easy goal is the one being skipped. It stays, and the failed skip isn't counted, so
    // it doesn't bring an easier goal closer.
    goals->SkipGoalAtIndex(0);
    EXPECT_EQ(Ids(), before);
    EXPECT_EQ(goals->numTotalGoalsSkipped(), 0);

    ConsoleWatch::ExpectError("There is no goal of difficulty");
    goals->RefreshGoalsIfNeeded(/*force*/ true);
    EXPECT_THAT(Ids(), ElementsAre(0, 0, 0)) << "nobody gets yesterday's again";
    // With three empty slots, evaluating, processing, saving and loading still have to get
    // through.
    goals->EvaluateGoals(&WON);
    goals->ProcessCompletedGoals();
    Restart();
}

TEST_F(DailyGoals, BringExperienceOnceAndABonusForAllThree)
{
    AddLevels();
    TakeHeard();
    Reach(0);
    Reach(2);
    goals->ProcessCompletedGoals();
    // The second call must find nothing left to pay: the sum stays at 10 + 30.
    goals->ProcessCompletedGoals();
    EXPECT_EQ(levels->exp(), 10u + 30u);
    EXPECT_TRUE(goals->IsAnyCurrentGoalAwarded());
    Reach(1);
    goals->ProcessCompletedGoals();
    goals->ProcessCompletedGoals();
    // The three goals bring 60 and the bonus 300. That makes four deltas, one for each goal and
    // one for the bonus.
    EXPECT_EQ(levels->exp(), 10u + 20u + 30u + 300u);
    EXPECT_EQ(goals->totalXPEarnedFromGoals(), 360);
    EXPECT_EQ(goals->goalsProgressionDeltas.size(), 4u);
    EXPECT_THAT(TakeHeard(), ElementsAre("bonus"));

    Restart();
    EXPECT_FALSE(goals->IsAnyGoalAwarded()) << "what wasn't shown is not shown later";
    // Awarded turns into AwardedAndSeen on the way through the save, so the goal isn't presented
    // again and the bonus isn't earned twice.
    EXPECT_EQ(StateOf(0), GoalState::AwardedAndSeen);
    goals->ProcessCompletedGoals();
    EXPECT_EQ(goals->numTimesBonusEarned(), 1);
}

TEST_F(DailyGoals, TakeTheirUnseenAwardsWithThem)
{
    AddLevels();
    Reach(0);
    // Moves the reached easy goal among the old ones and awards its 10 XP, which makes the first
    // delta. The medium goal of the new set adds the second, with 20.
    goals->RefreshGoalsIfNeeded(/*force*/ true);
    Reach(1);
    goals->ProcessCompletedGoals();
    ASSERT_EQ(goals->goalsProgressionDeltas.size(), 2u);
    goals->ClearOldGoals();
    ASSERT_EQ(goals->goalsProgressionDeltas.size(), 1u);
    EXPECT_EQ(goals->goalsProgressionDeltas[0].expAdded, 20u);
    // The old goal's entry has to leave the progression manager's queue too, or the bar would
    // still show it.
    EXPECT_EQ(levels->PeekProgressionDeltaQueue()->expAdded, 20u);
}

TEST_F(DailyGoals, SurviveADamagedOrOlderSave)
{
    // Fills the old slots, so that both lists have something to damage.
    goals->RefreshGoalsIfNeeded(/*force*/ true);
    goals->SaveMyData(save);
    const std::vector<int> ids = Ids();
    save.SetString("VYKGoalsManager.OldGoals.Slot1.TypeID", "forgotten");
    save.SetString("VYKGoalsManager.CurrentGoals.Slot2.TypeID", "forgotten");
    // A refresh due at the coming midnight lets the loaded goals stay, so only the unknown ones
    // have to be replaced.
    save.SetLong("VYKGoalsManager.RefreshDate", KVNDateTime(2026, 3, 15).ticks().count());
    save.SetInt("numEasyGoalsSkipped", -5);
    // One skip more would overflow this count, and -5 would still be negative after one. Both
    // slots are skipped below, and the total must come out above 0.
    save.SetInt("numMediumGoalsSkipped", std::numeric_limits<int>::max());
    Begin();
    EXPECT_TRUE(goals->GetOldGoalAtIndex(0));
    EXPECT_FALSE(goals->GetOldGoalAtIndex(1)) << "only the one that is unknown";
    EXPECT_EQ(Ids()[0], ids[0]);
    EXPECT_EQ(Ids()[2] / 100, 3) << "another one in its place";
    EXPECT_EQ(StateOf(2), GoalState::InProgress);
    goals->SkipGoalAtIndex(0);
    goals->SkipGoalAtIndex(1);
    EXPECT_GT(goals->numTotalGoalsSkipped(), 0);

    goals->areAvailable = false;
    EXPECT_FALSE(VYKGoalsManager::IsGoalsEnabled());
    EXPECT_FALSE(goals->GetActiveGoalAtIndex(-1));
    EXPECT_FALSE(goals->GetActiveGoalAtIndex(3));
}

TEST_F(DailyGoals, OutlastARunWithoutGoals)
{
    const std::vector<int> today = Ids();
    Reach(1);
    for (const bool areAvailable : {false, true})
    {
        // The switch is thrown before Restart saves. The first save is thus taken with goals off,
        // and the second by a manager that began without them; neither may lose today's goals.
        GoalsInTest::areAvailable = areAvailable;
        Restart();
    }
    EXPECT_EQ(Ids(), today);
    EXPECT_EQ(StateOf(1), GoalState::Achieved);
}

TEST_F(DailyGoals, RemindThoseWhoWantIt)
{
    const auto pending = []
    {
        std::vector<std::string> days;
        for (const KVNNotificationServices::Alarm& alarm : KVNNotificationServices::alarms())
            days.push_back(FormatText("{0}: {1}h", alarm.requestCode,
                (std::chrono::milliseconds(alarm.fireTime) -
                    std::chrono::sys_days{std::chrono::year{2026} / 3 / 14}.time_since_epoch()) /
                    1h));
        return days;
    };
    EXPECT_THAT(pending(), IsEmpty());
    goals->SetGoalNotificationsEnabled(true);
    EXPECT_THAT(pending(), ElementsAre("61: 43h", "62: 67h", "63: 91h", "64: 187h", "65: 739h"))
        << "20:00 on days 1, 2, 3, 7 and 30";
    Restart();
    // Still five and not ten: a new run replaces the reminders and doesn't add to them.
    EXPECT_EQ(pending().size(), 5u);

    Phone::instance().notifications = SimulatedNotifications::Refused;
    // The permission can change while the app is in the background, so it is looked at again on
    // return.
    goals->OnAppResume();
    EXPECT_FALSE(goals->goalNotificationsEnabled()) << "switched off in the system's settings";
    goals->SetGoalNotificationsEnabled(false);
    EXPECT_THAT(pending(), IsEmpty());
}

TEST(VYKDailyGoalsNotificationPrompt, AsksThreeTimesAWeekApart)
{
    const KVNDateTime now(2026, 3, 14, 12h), never;
    struct Case
    {
        const char* story;
        int timesShown;
        bool areRemindersOn;
        KVNDateTime earliest, last;
        bool isShown;
    };
    // Each row that expects false breaks just one condition. A week is 168 hours, and exactly that
    // is enough, while 167 are too few.
    const Case cases[] = {
        {"the first time", 0, false, never, never, true},
        {"reminders are on", 0, true, never, never, false},
        {"six days and 23 hours later", 1, false, never, now - 167h, false},
        {"a week later", 2, false, never, now - 168h, true},
        {"after three times", 3, false, never, never, false},
        {"the game forbids it until tomorrow", 0, false, now + 24h, never, false},
    };
    for (const Case& each : cases)
        EXPECT_EQ(VYKDailyGoalsNotificationPrompt::ShouldShow(
                      each.timesShown, each.areRemindersOn, now, each.earliest, each.last),
            each.isShown)
            << each.story;
}

TEST_F(DailyGoals, AreToldByAToastOnlyWhileThatIsNews)
{
    // The toast keeps hold of its goal and asks for its state each time: it is valid while the
    // goal is reached but not yet awarded. Without a goal it stays valid.
    VYKGoalsProgressToastConfig toast("Reached", 1, goals->GetActiveGoalAtIndex(0), 4);
    EXPECT_FALSE(toast.IsStillValid()) << "not reached yet";
    Reach(0);
    EXPECT_TRUE(toast.IsStillValid());
    goals->ProcessCompletedGoals();
    EXPECT_FALSE(toast.IsStillValid());
    EXPECT_TRUE(VYKGoalsProgressToastConfig("Reached", 1, nullptr, 4).IsStillValid());
    // The last argument, 1 against 4, plays no part in the comparison, but the second one does.
    EXPECT_TRUE(toast == VYKGoalsProgressToastConfig("Reached", 1, goals->GetActiveGoalAtIndex(0), 1));
    EXPECT_FALSE(toast == VYKGoalsProgressToastConfig("Reached", 2, goals->GetActiveGoalAtIndex(0), 4));
}
