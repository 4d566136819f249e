/*
 * Opens the toy's scene with weekly events already available and photographs their prompts, badges
 * and objectives. Each show keeps the seasons assets alive for its whole length, opens the scene
 * and then calls the event managers directly instead of tapping through to the screens. Prompts
 * are dismissed between pictures, so that one does not cover the next.
 */
#include "Subject.h"
#include "core/time/KVNDateTime.h"
#include "events/objectives/VYKObjectiveHeader.h"
#include "events/screens/VYKWeeklyEventsNewEventPromptController.h"
#include "events/screens/VYKWeeklyEventsUIManager.h"
#include "events/weekly/VYKWeeklyEventsManager.h"
#include "presentation/screens/KVNUIManager.h"
#include "seasons/SeasonsAssets.h"
#include "seasons/SeasonsGame.h"

namespace
{
using Screens = VYKWeeklyEventsUIManager;

/// The toy, three days after its installation: by then new players have events.
void OpenSeasons(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    // The scene is opened with the calendar three days back, then the calendar is put right: the
    // shifts cancel out, but what was recorded at the opening is now three days old.
    player.engine.clock().ShiftCalendar(std::chrono::days(-3));
    player.Open("scenes/seasons.xml");
    player.Wait(1.5f);
    player.engine.clock().ShiftCalendar(std::chrono::days(3));
    player.Wait(1);
}

void Dismiss(RobotPlayer& player)
{
    KVNUIManager::instance()->DismissAllViewsImmediately();
    player.Wait(0.2f);
}

const Subject eventPrompts("event-prompts", "what weekly events announce",
    [](Photographer& photographer)
    {
        // Comes before the scene, which is opened while it exists, and goes after the last
        // picture.
        const SeasonsAssets assets;
        OpenSeasons(photographer);
        RobotPlayer& player = photographer.player;
        // The entries look the manager up only when called, by which time the scene is open. The
        // first of each pair also names the picture.
        const std::pair<const char*, std::function<void()>> prompts[] = {
            {"new", [] { Screens::instance()->ShowWeeklyEventsNewEventPrompt(); }},
            {"soon", [] { Screens::instance()->ShowWeeklyEventsComingSoonPopup(); }},
            {"ended", [] { Screens::instance()->ShowEndEventPopup(); }},
            {"blocked", [] { Screens::instance()->ShowWeeklyEventSagaMapBlockerPopup(5); }},
            {"unreachable", [] { Screens::instance()->ShowWeeklyEventSoftFailPopup(); }},
            {"failed", [] { Screens::instance()->ShowWeeklyEventDealObjectiveFailedPopup(); }},
        };
        for (const auto& [name, show] : prompts)
        {
            show();
            player.Wait(1.2f);
            photographer.Take(name);
            Dismiss(player);
        }
    });

const Subject eventBadges("event-badges", "the badges that the player has earned",
    [](Photographer& photographer)
    {
        const SeasonsAssets assets;
        OpenSeasons(photographer);
        RobotPlayer& player = photographer.player;
        VYKWeeklyEventsManager& events = *VYKWeeklyEventsManager::instance();
        // Taken before any badge is written to the archives below.
        Screens::instance()->ShowWeeklyEventsBadgeScreen();
        player.Wait(1.2f);
        photographer.Take("none");
        Dismiss(player);

        using enum VYKWeeklyEventBadgeStatus;
        const VYKWeeklyEventBadgeStatus earned[] = {ThirdBadge, FirstBadge, SecondBadge, ThirdBadge, NONE, SecondBadge};
        KVNDateTime start = events.currentEventStartDate();
        for (const VYKWeeklyEventBadgeStatus badge : earned)
        {
            // Each week ends one second before the next begins, so the weeks do not overlap. The
            // six records run backwards from the current week; the last starts 35 days before it.
            events.archives().SetDataForWeek(start, start + std::chrono::days(7) - std::chrono::seconds(1),
                events.GetWeekIndexForDate(start), badge, /*viewed*/ badge != ThirdBadge, 5, badge == ThirdBadge,
                VYKWeeklyEventType::HOLIDAY);
            start = start - std::chrono::days(7);
        }
        Screens::instance()->ShowWeeklyEventsBadgeScreen();
        player.Wait(1.2f);
        photographer.Take("some");
    });

const Subject eventObjective("event-objective", "what an event's deal asks for, and the button that leads to the event",
    [](Photographer& photographer)
    {
        const SeasonsAssets assets;
        OpenSeasons(photographer);
        RobotPlayer& player = photographer.player;
        photographer.Take("button");
        VYKWeeklyEventsManager& events = *VYKWeeklyEventsManager::instance();
        for (int deal = 1; deal <= 6; ++deal)
        {
            events.DealWeeklyEventGame();
            // The second deal gets an extra strip of twelve pictures, 3 s in all, before the wait
            // of 5 s that comes with each deal.
            if (deal == 2)
                photographer.TakeStrip("intro", [&](int) { player.Wait(0.25f); });
            player.Wait(5);
            photographer.Take("kind" + std::to_string(deal));
            // Ends this deal before the next is dealt.
            events.OnDealComplete();
        }
        VYKObjectiveHeader::instance()->PlayObjectiveCompleteAnimation({});
        photographer.TakeStrip("achieved", [&](int) { player.Wait(0.25f); });
    });

const Subject events("events", "all that weekly events show besides the map",
    std::vector<std::string>{"event-prompts", "event-badges", "event-objective"});
}  // namespace
