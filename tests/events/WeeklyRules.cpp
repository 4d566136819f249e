/*
 * Builds the world that the weekly event tests run in. WriteData puts the event data and the game
 * object into files, Start reads them into a new engine at a chosen date and loads the save before
 * the manager's first update, and Wait lets time pass.
 */
#include "WeeklyRules.h"

REGISTER_DATA(MovesStat);
REGISTER_COMPONENT(BoardlessWeeklyManager);

void WeeklyRules::WriteData() const
{
    std::string weeks;
    // Week 9 is that of 8 March 2026, and its own title lets a test tell it apart. 53 weeks of 30
    // deals make the 1590 below.
    for (int week = 0; week < 53; ++week)
        weeks += week == 9 ? "<item locationName='VYK_WEEKLY_EVENTS_HALLOWEEN_TITLE'/>"
                           : "<item locationName='VYK_WEEKLY_EVENTS_NEW_YEARS_TITLE'/>";
    Write("data.xml",
        "<VYKWeeklyEventsData><eventDefinitions>" + weeks +
            "</eventDefinitions><objectiveGoalsLibrary>"
            "<VYKObjectiveGoal name='moves' goalID='3' displayFormatString='VYK_DEAL_OBJECTIVE_WIN_X_MOVES'><stats>"
            "<MovesStat useStatProgress='true' statValueToUse='Primary'>"
            "<backingLogicalOp logicOp='LessThanOrEqual'/></MovesStat></stats></VYKObjectiveGoal>"
            "</objectiveGoalsLibrary><allEventObjectives><item><tutorialDealObjectives>" +
            Deals(1000, 10) + "</tutorialDealObjectives><allDealObjectives>" + Deals(0, 1590) +
            "</allDealObjectives><easyDealObjectives>" + easyDeals +
            "</easyDealObjectives></item></allEventObjectives></VYKWeeklyEventsData>");
    Write("game.xml",
        "<object name='game'><BoardlessWeeklyManager weeklyEventsData='data.xml' " + settings + "/></object>");
}

BoardlessWeeklyManager& WeeklyRules::Start(KVNDateTime now, KVNIStorageReader* save)
{
    // Assignment alone would build the new engine while the old one still exists, so the old one
    // goes first.
    engine.reset();
    engine = std::make_unique<Engine>(std::make_unique<ManualClock>(
        std::chrono::sys_days(std::chrono::year(now.year()) / now.month() / now.day()) +
        std::chrono::duration_cast<std::chrono::system_clock::duration>(now.TimeOfDay())));
    events = Template::Read("game.xml")->Instantiate(engine->world().root()).Need<BoardlessWeeklyManager>();
    KVNDictionaryStorage empty;
    events->LoadMyData(save ? *save : empty);
    events->DoFirstUpdate();
    return *events;
}

void WeeklyRules::Wait(KVNTicks time)
{
    // The clock jumps at once while the frames stay short, so a change of week shows only if the
    // manager goes by the clock.
    static_cast<ManualClock&>(engine->clock()).Advance(std::chrono::duration<double>(time).count());
    for (int frame = 0; frame < 2; ++frame)
        events->DoUpdate({0.02f, 0.02f});
}
