/*
 * Photographs the map of the weekly events at several dates and stages of progress. A subject
 * first climbs: it opens the seasons scene on an earlier day, moves the calendar on and reports
 * finished deals to the events manager. Then the screen is cleared and the map is opened over it,
 * so the progress is already there when the map appears. Clock, events manager and view managers
 * are shared by these steps, which is why their order counts.
 */
#include "Subject.h"
#include "events/map/VYKSagaMapWorldSpaceController.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "presentation/screens/KVNUIManager.h"
#include "seasons/SeasonsAssets.h"

namespace
{
/// The toy's player, who has got so far in the event of that week.
void Climb(Photographer& photographer, int numDeals, std::chrono::days untilThen = {})
{
    // The scene is opened three days early, and the calendar moves on while it runs. The two
    // shifts cancel out except for untilThen: with 100 days they are -3 and +103, so the run ends
    // up 100 days ahead.
    RobotPlayer& player = photographer.player;
    player.engine.clock().ShiftCalendar(std::chrono::days(-3));
    player.Open("scenes/seasons.xml");
    player.Wait(1.5f);
    player.engine.clock().ShiftCalendar(std::chrono::days(3) + untilThen);
    player.Wait(1);
    // The deals are reported after the jump, so they count for the date that was reached. With 0
    // deals the player stays at the start.
    for (int deal = 0; deal < numDeals; ++deal)
        VYKWeeklyEventsManager::instance()->OnDealComplete();
}

void ShowMap(Photographer& photographer, bool withUnlockStep = false)
{
    KVNUIManager::instance()->DismissAllViewsImmediately();
    photographer.player.Wait(8);  // until the toast of new goals has gone
    VYKWeeklyEventsUIManager::instance()->ShowWeeklyEventSagaMap(withUnlockStep);
}

Subject::Show MapAfter(int numDeals, std::chrono::days untilThen = {})
{
    // Captures by value, because the function runs long after the arguments of MapAfter are gone.
    return [=](Photographer& photographer)
    {
        // Declared first so that it outlives the climb and the picture.
        const SeasonsAssets assets;
        Climb(photographer, numDeals, untilThen);
        ShowMap(photographer);
        photographer.player.Wait(1.5f);
        photographer.Take();
    };
}

const Subject foot("map-foot", "the first level in the spring", MapAfter(0));
const Subject badge("map-badge", "a badge to be won next", MapAfter(1));
const Subject halfWay("map-half-way", "a blocked level in the summer", MapAfter(5, std::chrono::days(100)));
const Subject summit("map-summit", "the last level in the autumn", MapAfter(9, std::chrono::days(190)));
const Subject winter("map-winter", "the last level in the winter", MapAfter(6, std::chrono::days(290)));

const Subject step("map-step", "the step to the next level, and a badge",
    [](Photographer& photographer)
    {
        const SeasonsAssets assets;
        Climb(photographer, 4);
        ShowMap(photographer, /*withUnlockStep*/ true);
        photographer.TakeStrip("", [&](int) { photographer.player.Wait(0.5f); });
    });

const Subject names("event-names", "the longest names of events: on the map, in the play menu, in a prompt",
    [](Photographer& photographer)
    {
        const SeasonsAssets assets;
        Climb(photographer, 0);
        RobotPlayer& player = photographer.player;
        const auto take = [&](const std::string& what)
        {
            // Closes the views after each picture, so that the next one starts from the bare
            // scene.
            player.Wait(1);
            photographer.Take(what);
            KVNUIManager::instance()->DismissAllViewsImmediately();
            player.Wait(1);
        };
        for (const int week : {30, 31, 35, 39, 44, 46})
        {
            // The shift is relative to the week the manager reports now: from week 31 to 35 it is
            // four weeks. A start later than week 30 gives a negative shift, which goes back.
            player.engine.clock().ShiftCalendar(
                std::chrono::weeks(week - VYKWeeklyEventsManager::instance()->GetCurrentWeekIndex()));
            player.Wait(1);
            ShowMap(photographer);
            take("map" + std::to_string(week));
            player.Tap("toolbar/play");
            take("menu" + std::to_string(week));
            VYKWeeklyEventsUIManager::instance()->ShowWeeklyEventsNewEventPrompt();
            take("prompt" + std::to_string(week));
        }
    });

// Refers to the subjects above by their ids, so a changed id has to be changed here too.
const Subject map("map", "the map of the weekly events",
    {"map-foot", "map-badge", "map-half-way", "map-summit", "map-winter", "map-step"});
}  // namespace
