/*
 * Drives the toy's level map through a robot that taps, drags, turns the wheel and turns the
 * phone, and checks what the strip shows, which deal starts and what remains once the map has
 * closed. Climber starts the toy twice to get past the wait for the first event, completes deals
 * straight on the events manager, and opens the map with or without the step to the next level.
 * OtherToy starts from a scene file with some of its text exchanged, which can put the subclasses
 * registered here in the place of the usual managers.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "SeasonsPlayer.h"
#include "engine/files/Files.h"
#include "engine/world/Camera.h"
#include "events/map/VYKSagaMapScreenController.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "seasons/SeasonsAppManager.h"
#include "seasons/SeasonsGame.h"
#include "seasons/SeasonsWeeklyEventsManager.h"

namespace
{
/// A game whose world lies before the same screen as the map.
struct MapOfAGame : VYKSagaMapScreenController
{
    std::vector<Ref<Camera>> GetGameCameras() const override { return {gameCamera}; }
    // Static, because the screen is made from a template by its tag, and the test sets the camera
    // before there is a screen.
    static inline Ref<Camera> gameCamera;
};
REGISTER_COMPONENT(MapOfAGame);

/// A player of the toy, on the map of the week's event.
struct Climber : SeasonsPlayer
{
    // Hides the Start of the base, so a restart from StartAfter or from a test also clears away
    // the opening screens.
    void Start(std::chrono::days later = {})
    {
        SeasonsPlayer::Start(later);
        robot->Wait(1);
        KVNUIManager::instance()->DismissAllViewsImmediately();
        robot->Wait(8);  // until the toast of new goals has gone, which would lie over the levels
    }
    /// New players wait some days for their first event.
    void StartAfter(int numDeals)
    {
        Start();
        // Nine days are more than a week, so a further call on the same save comes to another
        // event, whose deals count from none.
        Start(std::chrono::days(9));
        // Completes deals without playing a board: after two of them, level 3 is the next to play.
        for (int deal = 0; deal < numDeals; ++deal)
            events().OnDealComplete();
    }
    void ShowMap(bool withUnlockStep = false)
    {
        // With the step, this returns while the step has hardly begun, so that a test can choose
        // its own moment to step in.
        screens().ShowWeeklyEventSagaMap(withUnlockStep);
        if (!withUnlockStep)
            robot->Wait(1);
    }
    void Climb(int numDeals)
    {
        StartAfter(numDeals);
        ShowMap();
    }

    // These ask for the instance at each call, since Start puts a new engine in the place of the
    // old one.
    static VYKWeeklyEventsManager& events() { return *VYKWeeklyEventsManager::instance(); }
    static VYKWeeklyEventsUIManager& screens() { return *VYKWeeklyEventsUIManager::instance(); }
    static VYKSagaMapWorldSpaceController& map() { return *screens().GetWeeklyEventSagaMapWorldSpaceController(); }
    static VYKSagaMapProceduralVerticalScroller& strip() { return map().sagaMapWorldSpaceScrollView().scroller(); }

    /// The levels that are to be seen on the strip, from below.
    static std::vector<int> LevelsThere()
    {
        std::vector<int> levels;
        // Nodes that are not active are left out, even if their element is on the strip.
        for (const auto& element : strip().spawnedElements())
            for (int index = 0; index < element->amountOfItemsInElement(); ++index)
                if (const auto* node = element->GetNode(element->currentStartNodeIndex() + index);
                    node->object().isActive())
                    levels.push_back(node->levelNumber());
        return levels;
    }
    // In pixels of the screen, whereas HeightOfLevel gives a height in the world.
    Vector2 PlaceOfLevel(int level) const { return robot->PlaceOf("Level " + std::to_string(level)); }
    static float HeightOfLevel(int level) { return strip().GetNodeForLevel(level)->object().position().y; }
    // Gives up after 200 waits of a tenth of a second, which is 20 seconds. The assertion leaves
    // only this method, so the calling test goes on.
    void WaitForEndOfStep()
    {
        for (int tenths = 0; map().isUnlockNextLevelTransitionInProgress(); ++tenths)
        {
            ASSERT_LT(tenths, 200) << "the step doesn't end";
            robot->Wait(0.1f);
        }
    }
    bool CanTapMapScreen() const { return robot->CanTouch("eventMap/home"); }
    // Negative pixels pull the map down, towards the higher levels.
    void Fling(float pixels)
    {
        const Vector2 middle(540, 1100);
        robot->Drag(middle, middle + Vector2(0, pixels), 0.1f);
    }
};

/// Asks its remote configuration whether it has events.
struct LateEvents : SeasonsWeeklyEventsManager
{
    bool IsFeatureEnabled() const override { return areOn; }
    bool ShouldHideToolbarToShowHeaderObjective() const override { return true; }
    // Keeps its value from one test to the next, so a test sets it before it starts the toy.
    static inline bool areOn = true;
};
REGISTER_COMPONENT(LateEvents);

struct LeftHandedToy : SeasonsAppManager
{
    bool IsRightHandedMode() const override { return false; }
};
REGISTER_COMPONENT(LeftHandedToy);

/// A toy whose scene says something else at some places.
struct OtherToy : testing::Test
{
    // Exchanges the first occurrence of each text, in the given order, each in the result of the
    // one before. A text that the scene doesn't contain makes replace throw, so an entry renamed
    // in the scene can't go unnoticed.
    void StartWith(std::initializer_list<std::pair<std::string_view, std::string_view>> changes)
    {
        std::string scene = *Files::Read(Assets::Path("scenes/seasons.xml"));
        for (const auto& [former, other] : changes)
            scene.replace(scene.find(former), former.size(), other);
        const std::filesystem::path file = DataFolder::Path() / "other_toy.xml";
        Files::Write(file, scene);
        robot.emplace("phone");
        robot->Open(file.string());
        robot->Wait(2);
        KVNUIManager::instance()->DismissAllViewsImmediately();
    }
    // More than a question: it asks for the map to be opened and tells whether it came.
    static bool ShowsMap()
    {
        VYKWeeklyEventsUIManager::instance()->ShowWeeklyEventSagaMap(/*unlockNextLevel*/ false);
        return VYKWeeklyEventsUIManager::instance()->IsSagaMapEnabled();
    }

    // Stands before the robot, so it is made first and destroyed last.
    const SeasonsAssets assets;
    std::optional<RobotPlayer> robot;
};
}  // namespace

TEST_F(Climber, FindsEveryLevelOnItsElement)
{
    Climb(0);
    // Three nodes share an element: 5 / 3 gives element 1, and 100 / 3 gives element 33.
    for (const auto& [nodeIndex, element] :
        std::initializer_list<std::pair<int, int>>{{0, 0}, {2, 0}, {3, 1}, {5, 1}, {6, 2}, {8, 2}, {9, 3}, {100, 33}})
    {
        SCOPED_TRACE(nodeIndex);
        EXPECT_EQ(strip().GetElementIndexBasedOnNodeIndex(nodeIndex), element);
        EXPECT_LE(strip().GetStartingNodeIndexBasedOnElementIndex(element), nodeIndex);
    }
}

TEST_F(Climber, TapsTheNextLevelToPlayButNeverByDragging)
{
    Climb(2);
    const float height = HeightOfLevel(3);
    // The drag starts on the very level that a tap would play, and must scroll without starting
    // its deal.
    robot->Drag(PlaceOfLevel(3), PlaceOfLevel(3) + Vector2(0, -150));
    robot->Wait(1);
    EXPECT_LT(HeightOfLevel(3), height) << "the finger on a level moves the map";
    // Level 2 is already done, so a tap on it neither closes the map nor starts a deal.
    robot->Tap(PlaceOfLevel(2));
    robot->Wait(0.5f);
    EXPECT_TRUE(screens().IsSagaMapEnabled());
    EXPECT_EQ(SeasonsGame::instance()->currentDeal(), SeasonsGame::Deal::None);

    robot->Tap(PlaceOfLevel(3));
    robot->Wait(1);
    EXPECT_FALSE(screens().IsSagaMapEnabled());
    EXPECT_EQ(SeasonsGame::instance()->currentDeal(), SeasonsGame::Deal::WeeklyEvent);
}

TEST_F(Climber, FlingsTheMapFromEndToEndAndSeesEachLevelOnce)
{
    Climb(0);
    const int numLevels = events().dealsInCurrentEvent();
    // Up to the last level, down to the first and up again, so the way up is also tried after a
    // way back.
    for (const float way : {-700.0f, 700.0f, -700.0f})
    {
        SCOPED_TRACE(way);
        for (int fling = 0; fling < 8; ++fling)
        {
            Fling(way);
            robot->Wait(0.7f);
            // Checked between the flings, not just at the end: 4, 5, 6 passes, while 4, 4 would be
            // a level shown twice and 4, 6 one left out.
            const std::vector<int> levels = LevelsThere();
            ASSERT_FALSE(levels.empty());
            for (std::size_t index = 1; index < levels.size(); ++index)
                ASSERT_EQ(levels[index], levels[index - 1] + 1);
            ASSERT_LE(levels.back(), numLevels);
        }
        robot->Wait(3);
        // Pulling down ends at the last level, pulling up at the first.
        const int end = way < 0 ? numLevels : 1;
        ASSERT_TRUE(strip().GetNodeForLevel(end)) << "the end of the map is there";
        EXPECT_GT(PlaceOfLevel(end).y, 200);
        EXPECT_LT(PlaceOfLevel(end).y, 1800);
        const float height = HeightOfLevel(end);
        Fling(way);
        robot->Wait(1);
        EXPECT_NEAR(HeightOfLevel(end), height, 0.01f) << "it goes no further";
    }
}

TEST_F(Climber, TurnsTheMouseWheelToGoUpAndDown)
{
    Climb(2);
    // Returns the height of level 3 a second after the turn; a lower number means that the map has
    // gone on to higher levels.
    const auto turn = [&](float notches)
    {
        robot->engine.input().TurnWheel({{540, 1100}, {0, notches}});
        robot->Wait(1);
        return HeightOfLevel(3);
    };
    const float start = HeightOfLevel(3);
    EXPECT_LT(turn(1), start - 0.5f);
    EXPECT_NEAR(turn(-1), start, 0.01f);
    // Far more notches than the way to the end needs, so the strip has to stop there by itself.
    turn(100);
    EXPECT_TRUE(strip().GetNodeForLevel(events().dealsInCurrentEvent())) << "the end of the map is there";
    turn(-100);
    EXPECT_GT(PlaceOfLevel(1).y, 200);
}

TEST_F(Climber, IsShownTheStepToTheNextLevel)
{
    StartAfter(1);
    ShowMap(/*withUnlockStep*/ true);
    // Half a second in, the step is still under way and level 2 is still locked; it is unlocked by
    // the end.
    robot->Wait(0.5f);
    EXPECT_TRUE(map().isUnlockNextLevelTransitionInProgress());
    EXPECT_EQ(strip().GetNodeForLevel(2)->button()->currentState(), VYKSagaMapLevelNodeButton::NodeState::Locked);
    robot->Tap(robot->PlaceOf("eventMap/home"));
    robot->Wait(0.3f);
    EXPECT_TRUE(screens().IsSagaMapEnabled()) << "no finger counts meanwhile";

    WaitForEndOfStep();
    robot->Wait(0.5f);
    EXPECT_EQ(strip().GetNodeForLevel(2)->button()->currentState(), VYKSagaMapLevelNodeButton::NodeState::Unlocked);
    const Vector2 way = robot->PlaceOf("marker") - PlaceOfLevel(2);
    EXPECT_LT(glm::length(way), 150) << "the marker has arrived";
    robot->Tap("eventMap/home");
    robot->Wait(1);
    EXPECT_FALSE(screens().IsSagaMapEnabled());
}

TEST_F(Climber, MayLeaveOrTurnTheDeviceInTheMiddleOfTheStep)
{
    // Moments spread over the step, so that leaving and turning interrupt it at different places.
    for (const float seconds : {0.1f, 0.6f, 1.0f, 1.6f, 2.4f})
    {
        SCOPED_TRACE(seconds);
        StartAfter(5);  // the step leads to the blocked level
        ShowMap(/*withUnlockStep*/ true);
        robot->Wait(seconds);
        robot->PressBack();
        // Leaves time for anything that the step had still planned to show itself over the game.
        robot->Wait(4);
        EXPECT_FALSE(KVNUIManager::instance()->IsViewDisplayed()) << "nothing opens over the game";
        EXPECT_FALSE(map().isUnlockNextLevelTransitionInProgress());
        EXPECT_TRUE(robot->CanTouch("place/nextDay"));

        ShowMap(/*withUnlockStep*/ true);
        robot->Wait(seconds);
        robot->Turn(ScreenOrientation::LandscapeLeft);
        WaitForEndOfStep();
        robot->Wait(1);
        EXPECT_TRUE(strip().GetNodeForLevel(6));
        // Upright again and without screens, as the next round has to begin.
        robot->Turn(ScreenOrientation::Portrait);
        robot->Wait(1);
        KVNUIManager::instance()->DismissAllViewsImmediately();
        robot->Wait(0.5f);
        EXPECT_TRUE(robot->CanTouch("place/nextDay"));
    }
}

TEST_F(Climber, WaitsForTheNextDayBeforeABlocker)
{
    Climb(5);
    EXPECT_TRUE(map().IsLevelBlocked(6));
    EXPECT_TRUE(robot->Sees("blocker/plate"));
    Start();
    ShowMap();
    EXPECT_TRUE(map().IsLevelBlocked(6)) << "also after a restart";
    EXPECT_TRUE(robot->Sees("blocker/plate"));

    // The calendar moves while the map is open, so the blocker must go without a restart.
    robot->engine.clock().ShiftCalendar(std::chrono::days(1));
    robot->Wait(3);
    EXPECT_FALSE(map().IsLevelBlocked(6));
    EXPECT_EQ(map().blockerTimerState(), VYKSagaMapWorldSpaceController::BlockerState::NotStarted);
    EXPECT_TRUE(CanTapMapScreen());
}

TEST_F(Climber, GetsBackTheCamerasOfTheGame)
{
    StartAfter(0);
    auto& camera = robot->world.root().AddChild("game camera").AddComponent<Camera>();
    // Two bits with a gap between them, so neither all layers nor a single one would pass for the
    // restored value.
    camera.layers = 0b101;
    MapOfAGame::gameCamera = camera;
    const std::filesystem::path file = DataFolder::Path() / "map_of_a_game.xml";
    Files::Write(file,
        R"(<ui name="eventMap" active="false"><MapOfAGame layoutTemplates="screens/event_map/upright.xml"/></ui>)");
    KVNUIManager& ui = *KVNUIManager::instance();
    // Counted with the game's camera already there; the map adds three more while it is shown and
    // has to take them away again.
    const std::size_t numCameras = Camera::all().size();
    for (const char* time : {"first", "second"})
    {
        SCOPED_TRACE(time);
        auto& screen = ui.InstantiateMultiLayoutUI<VYKSagaMapScreenController>(*Template::Read(file));
        int timesDismissed = 0;
        screen.Configure(map(), [&] { ++timesDismissed; });
        ui.ShowView(screen);
        robot->Wait(1);
        EXPECT_EQ(camera.layers, 0u);
        EXPECT_EQ(Camera::all().size(), numCameras + 3);
        robot->PressBack();
        robot->Wait(1);
        EXPECT_EQ(camera.layers, 0b101u);
        EXPECT_EQ(Camera::all().size(), numCameras);
        EXPECT_EQ(timesDismissed, 1);
    }
}

TEST_F(OtherToy, StartsAlsoWithoutAMap)
{
    // The errors have to be expected before the toy starts and can report them.
    ConsoleWatch::ExpectError("misspelt");
    ConsoleWatch::ExpectError("needs sagaMapDefinitions");
    StartWith({{"map/definitions.xml", "map/misspelt.xml"}});
    EXPECT_TRUE(KVNAppManager::instance()->FirstUpdatePerformed());
    EXPECT_FALSE(ShowsMap());
}

TEST_F(OtherToy, MaySwitchItsEventsOnLater)
{
    LateEvents::areOn = false;
    StartWith({{"SeasonsWeeklyEventsManager", "LateEvents"}, {"SeasonsAppManager", "LeftHandedToy"}});
    EXPECT_FALSE(robot->Sees("eventButton/event"));
    LateEvents::areOn = true;
    // The toy keeps running: the button has to appear within a second of the events being switched
    // on.
    robot->Wait(1);
    EXPECT_TRUE(robot->Sees("eventButton/event"));
    EXPECT_LT(robot->PlaceOf("eventButton/event").x, 540) << "the player is left-handed";
    EXPECT_TRUE(ShowsMap());
}

TEST_F(OtherToy, MayGiveTheToolbarsRoomToTheObjective)
{
    LateEvents::areOn = true;
    StartWith({{"SeasonsWeeklyEventsManager", "LateEvents"}});
    const auto showsToolbar = [this]
    {
        robot->Wait(1);
        return robot->Sees("toolbar/play");
    };
    EXPECT_TRUE(showsToolbar());
    // The second deal is dealt while the first is under way, which must not bring the toolbar
    // back.
    for (const char* deal : {"first", "second"})
    {
        SCOPED_TRACE(deal);
        VYKWeeklyEventsManager::instance()->DealWeeklyEventGame();
        EXPECT_FALSE(showsToolbar());
    }
    EXPECT_TRUE(ShowsMap());
    robot->Wait(1);
    // The event's deal goes on beneath the map, so going back to it must leave the toolbar hidden
    // until a plain deal comes.
    robot->PressBack();
    EXPECT_FALSE(showsToolbar()) << "the map has brought back the bars";
    SeasonsGame::instance()->DealGame(SeasonsGame::Deal::Plain);
    EXPECT_TRUE(showsToolbar());
}
