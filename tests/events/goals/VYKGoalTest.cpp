/*
 * Drives single goals, the goal library and the starter goals without a manager. Most tests take a
 * runtime goal from Begin, feed it triggers through Evaluate and compare its progress and state.
 * The number of undos is shared by all stats, so a test sets it before the Evaluate that should
 * see it. The library tests check which goals may be drawn, and the starter test walks the lists
 * across a save.
 */
#include "events/goals/VYKGoal.h"

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "core/save/KVNDictionaryStorage.h"
#include "events/goals/Goals.h"

// GoalTemplate's stats are turned into runtime ones by the library, which knows data classes by
// registration; this one exists only in the tests.
REGISTER_DATA(UndosInTest);

namespace
{
using enum KVNLogicOperatorInt::LogicalOperators;

std::shared_ptr<VYKGoal> Begin(std::initializer_list<std::shared_ptr<VYKGoalStatBase>> stats)
{
    // The count may be left over from an earlier test, and the first Evaluate would read it.
    UndosInTest::numUndos = 0;
    auto goal = VYKGoalLibrary::CreateRuntimeGoalFromTemplate(*GoalTemplate(1, GoalDifficulty::Easy, stats));
    goal->SetCurrentGoalState(GoalState::InProgress);
    return goal;
}
}  // namespace

TEST(VYKGoal, CountsWinsFromGameToGame)
{
    const auto goal = Begin({Wins(3)});
    struct Step
    {
        const char* story;
        const VYKGoalTrigger* trigger;
        int progress;
        GoalState state;
    };
    // Only wins move the progress, and neither a new game nor a loss takes it back. The third win
    // meets 3 >= 3; the fourth finds the goal achieved and leaves it at 3.
    const Step steps[] = {
        {"before anything", nullptr, 0, GoalState::InProgress},
        {"a win", &WON, 1, GoalState::InProgress},
        {"a new game", &DEALT, 1, GoalState::InProgress},
        {"a loss", &LOST, 1, GoalState::InProgress},
        {"a second win", &WON, 2, GoalState::InProgress},
        {"the third", &WON, 3, GoalState::Achieved},
        {"too late to count", &WON, 3, GoalState::Achieved},
    };
    for (const auto& [story, trigger, progress, state] : steps)
    {
        SCOPED_TRACE(story);
        goal->Evaluate(trigger);
        EXPECT_EQ(goal->GetProgressCurValue(/*alwaysReturnCurValue*/ true), progress);
        EXPECT_EQ(goal->currentGoalState(), state);
    }
    // The goal is achieved by now, and still this deal is counted: 1 + 2 = 3.
    goal->Evaluate(&DEALT);
    EXPECT_EQ(goal->numGamesStartedWhileInProgress, 3) << "one to begin with, and two were dealt";
}

TEST(VYKGoal, LooksOnlyAtTheEndWhenItHoldsFromTheStart)
{
    const auto goal = Begin({Undos(LessThanOrEqual, 2)});
    goal->onlyEvaluateOnGameOver = true;
    // One undo satisfies "at most 2" from the start, so without onlyEvaluateOnGameOver the goal
    // would be reached before the game is played.
    UndosInTest::numUndos = 1;
    goal->Evaluate(nullptr);
    goal->Evaluate(&DEALT);
    EXPECT_EQ(goal->currentGoalState(), GoalState::InProgress);
    goal->Evaluate(&WON);
    EXPECT_EQ(goal->currentGoalState(), GoalState::Achieved);
}

TEST(VYKGoal, KeepsTheBestOfAGameOrItsLatest)
{
    for (const bool latest : {false, true})
    {
        const auto goal = Begin({Undos(Equal, 9)});
        goal->stats[0]->useStatProgress = true;
        goal->GetGoalStatOfType<VYKGoalStatInt>()->ignoreMaxValue = latest;
        // The counts fall, 4, 3, 2, so that the highest and the latest differ. None equals 9, so
        // the goal stays open throughout.
        for (UndosInTest::numUndos = 4; UndosInTest::numUndos >= 2; --UndosInTest::numUndos)
            goal->Evaluate(nullptr);
        EXPECT_EQ(goal->GetProgressCurValue(false), latest ? 2 : 4);
        // The loop leaves numUndos at 1, so the 0 below is a real reset and not just the latest
        // count.
        goal->Evaluate(&LOST);
        EXPECT_EQ(goal->GetProgressCurValue(false), 0) << "this one starts again with every game";
    }
}

TEST(VYKGoal, TellsAllStatsThatTheGameIsOver)
{
    // The second is not asked, since the first isn't reached, and yet its game is over.
    const auto goal = Begin({Undos(GreaterThan, 5), Wins(1)});
    // Wins makes a progressive stat, which would carry its count over to the next game; this one
    // is to count within a game.
    goal->stats[1]->isProgressive = false;
    UndosInTest::numUndos = 6;
    goal->Evaluate(nullptr);
    UndosInTest::numUndos = 0;
    goal->Evaluate(&LOST);
    EXPECT_EQ(goal->stats[0]->progressCurVal(), 0);
    // Six undos pass "more than 5" and the win passes "at least 1", so both stats hold on the same
    // trigger.
    UndosInTest::numUndos = 6;
    goal->Evaluate(&WON);
    EXPECT_EQ(goal->currentGoalState(), GoalState::Achieved);
}

TEST(VYKGoal, ShowsItsWholeWayOnceItIsReached)
{
    const auto goal = Begin({Wins(5)}), plain = Begin({Undos(GreaterThan, 0)});
    EXPECT_FALSE(goal->HasActiveProgress());
    EXPECT_EQ(plain->GetProgressCurValue(false), 0);
    int changes = 0;
    // Only the first goal is listened to. It is set to Awarded twice, so a single change means
    // that setting the same state again is not announced.
    const Subscription counting = goal->onGoalStateChanged.Subscribe([&](VYKGoal&) { ++changes; });
    for (VYKGoal* reached : {goal.get(), plain.get()})
    {
        reached->SetCurrentGoalState(GoalState::Awarded);
        reached->SetCurrentGoalState(GoalState::Awarded);
        EXPECT_EQ(reached->GetProgressCurValue(false), reached->GetProgressMaxValue());
    }
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(goal->GetProgressMaxValue(), 5);
    // No win was ever evaluated. With true the real count comes back, 0, where false gave the full
    // 5 for an awarded goal.
    EXPECT_EQ(goal->GetProgressCurValue(true), 0);
}

TEST(VYKGoal, ComesBackFromTheSave)
{
    // The casts are needed: auto deduces an initializer_list only if all elements have the same
    // type, and Undos and Wins return different ones.
    const auto stats = {
        std::shared_ptr<VYKGoalStatBase>(Undos(GreaterThan, 5)), std::shared_ptr<VYKGoalStatBase>(Wins(3))};
    const auto goal = Begin(stats), loaded = Begin(stats);
    UndosInTest::numUndos = 6;
    goal->Evaluate(&DEALT);
    goal->Evaluate(&WON);
    goal->isEased = true;

    KVNDictionaryStorage storage;
    goal->SaveMyData(storage);
    EXPECT_FALSE(storage.HasKey("STAT0.StoredValue")) << "only a progressive stat has something to keep";
    EXPECT_TRUE(storage.HasKey("STAT1.StoredValue"));
    loaded->LoadMyData(storage);
    EXPECT_TRUE(loaded->isEased);
    EXPECT_EQ(loaded->numGamesStartedWhileInProgress, 2);
    EXPECT_EQ(loaded->GetProgressCurValue(false), 1);

    // A number that stands for no state must not get into the goal; loading falls back to
    // InProgress.
    storage.SetInt("Status", 77);
    loaded->LoadMyData(storage);
    EXPECT_EQ(loaded->currentGoalState(), GoalState::InProgress);
}

/// What a designer writes down, good and bad.
struct GoalFile : OwnAssets
{
    GoalFile()
    {
        // The second goal names a stat class that doesn't exist, which leaves a gap at index 0 of
        // its stats. The error about stat[0] further down comes from this.
        Write("goals.xml", R"(<goals>
            <allGoals>
                <VYKGoal name="three_wins" goalID="1" displayFormatString="VYK_NEW_GOALS_TOAST" xpAwarded="50">
                    <stats>
                        <VYKGoalStatWinCount isProgressive="true">
                            <backingLogicalOp logicOp="GreaterThanOrEqual" storedRhs="3"/>
                        </VYKGoalStatWinCount>
                    </stats>
                </VYKGoal>
                <VYKGoal name="broken" goalID="2" difficulty="Hard"><stats><VYKGoalStatDreams/></stats></VYKGoal>
            </allGoals>
        </goals>)");
    }
};

TEST(VYKGoalLibrary, ReadsWhatDesignersWriteAndRefusesAGoalWithoutItsStats)
{
    const GoalFile file;
    ConsoleWatch::ExpectError("There is no such class of data");
    const auto library = VYKGoalLibrary::Load("goals.xml");
    const auto goal = library->CreateGoalInstanceForName("three_wins");
    ASSERT_TRUE(goal);
    EXPECT_TRUE(goal->runtimeInstance);
    EXPECT_EQ(goal->xpAwarded, 50);
    EXPECT_EQ(goal->GetProgressMaxValue(), 3);
    goal->stats[0]->ImportStatValueFromDealObjective(7);
    EXPECT_EQ(library->allGoals[0]->GetProgressMaxValue(), 3) << "players never change the template";

    ConsoleWatch::ExpectError("Goal Stat MISSING! stat[0] on goal \"broken\"");
    // The broken goal is the only one marked Hard, so the draw lands on it and has to come back
    // empty.
    EXPECT_FALSE(library->CreateRandomGoal(GoalDifficulty::Hard, 0, 0, {}));
    EXPECT_FALSE(library->CreateGoalInstanceForName("forgotten"));
}

TEST(VYKGoalLibrary, DrawsWhatSuitsThePlayer)
{
    const auto offer = GoalTemplate(7, GoalDifficulty::Medium, {Wins(1)});
    offer->gamesUntilAvailable = 5;
    VYKGoalLibrary library;
    library.allGoals = {offer};
    struct Case
    {
        const char* story;
        int minExp, maxExp;
        GoalDifficulty difficulty;
        int wins, exp;
        std::vector<int> excluded;
        bool isDrawn;
    };
    using enum GoalDifficulty;
    // Both ends belong to the range: 100 and 200 are drawn, 99 and 201 are not. An end that is not
    // set lifts the whole check and not just its own side: from -1 to 200 even 999 passes, and
    // from 100 to 0 even 0 does.
    const Case cases[] = {
        {"just enough wins", 0, 0, Medium, 5, 0, {}, true},
        {"one too few", 0, 0, Medium, 4, 0, {}, false},
        {"another difficulty", 0, 0, Easy, 5, 0, {}, false},
        {"skipped today", 0, 0, Medium, 5, 0, {3, 7}, false},
        {"at the lower end", 100, 200, Medium, 5, 100, {}, true},
        {"below it", 100, 200, Medium, 5, 99, {}, false},
        {"at the upper end", 100, 200, Medium, 5, 200, {}, true},
        {"beyond it", 100, 200, Medium, 5, 201, {}, false},
        {"no lower end", -1, 200, Medium, 5, 999, {}, true},
        {"no upper end", 100, 0, Medium, 5, 0, {}, true},
    };
    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.story);
        // The library holds a pointer to this same goal, so the change reaches it without a
        // reload.
        offer->minExpRequired = each.minExp;
        offer->maxExpRequired = each.maxExp;
        EXPECT_EQ(
            library.CreateRandomGoal(each.difficulty, each.wins, each.exp, each.excluded) != nullptr, each.isDrawn);
    }
}

TEST(VYKStarterGoalsController, HandsOutOneAfterTheOther)
{
    using enum GoalDifficulty;
    VYKStarterGoalLibrary starters;
    starters.easyGoals = {GoalTemplate(1, Easy, {Wins(1)}), nullptr, GoalTemplate(3, Easy, {Wins(1)})};
    starters.mediumGoals = starters.hardGoals = starters.easyGoals;
    VYKStarterGoalsController controller(starters);

    EXPECT_EQ(controller.GetNextGoal(Easy)->goalID, 1);
    ConsoleWatch::ExpectError("Starter Goal is missing for Easy Goals at Element 1");
    // The gap costs one call but doesn't block the list: the position moves past it and is saved,
    // so the next controller goes on with goal 3.
    EXPECT_FALSE(controller.GetNextGoal(Easy));
    KVNDictionaryStorage storage;
    controller.SaveMyData(storage);

    VYKStarterGoalsController later(starters);
    later.LoadMyData(storage);
    EXPECT_EQ(later.GetNextGoal(Easy)->goalID, 3);
    EXPECT_FALSE(later.GetNextGoal(Easy));
    EXPECT_FALSE(later.HasMoreGoalsAvailableForDifficulty(Easy));
    // Only the easy list is used up; the medium and hard ones have not been touched.
    EXPECT_TRUE(later.HasAnyRemainingGoals());
    ConsoleWatch::ExpectError("passed invalid difficulty");
    EXPECT_FALSE(later.GetNextGoal(Any));
}
