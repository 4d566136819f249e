/*
 * Plays weekly events without boards, from the calendar to easing, badges, archives, saves and
 * analytics. Start builds a fresh engine at a given date and loads a save into the manager; Win
 * takes one deal from assignment to completion, and Wait moves the clock and runs frames, in which
 * an event may roll over. What has to outlast a restart is carried by a save taken before the next
 * Start.
 */
#include "ConsoleWatch.h"
#include "WeeklyRules.h"
#include "ads/KVNAdManager.h"
#include "content/LocKey.h"
#include "content/texts/KVNLocalization.h"
#include "core/save/KVNDictionaryStorage.h"
#include "core/values/KVNHash.h"
#include "engine/files/Settings.h"
#include "engine/text/TextBlock.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using BadgeStatus = VYKWeeklyEventBadgeStatus;
using Date = KVNDateTime;

TEST_F(WeeklyRules, TurnTheWeekOnSundays)
{
    struct Case
    {
        Date date, next;
        int week;
    };
    // A week belongs to the year of its Sunday, and its index counts that year's Sundays from 0. 8
    // March 2026 is the tenth, hence 9; 2 January 2027 still belongs to 27 December, hence 51. On
    // a Sunday the next refresh is a week away, not the same day.
    const Case cases[] = {
        {Date(2026, 3, 8), Date(2026, 3, 15), 9}, {Date(2026, 3, 14, 23h), Date(2026, 3, 15), 9},
        {Date(2026, 12, 31), Date(2027, 1, 3), 51},
        {Date(2027, 1, 2), Date(2027, 1, 3), 51},  // still the last week of the old year
        {Date(2027, 1, 3), Date(2027, 1, 10), 0}, {Date(2023, 12, 31), Date(2024, 1, 7), 52},  // a year with 53 Sundays
    };
    Start();
    for (const auto& [date, next, week] : cases)
    {
        SCOPED_TRACE(date.month() * 100 + date.day());
        EXPECT_EQ(events->GetNextRefreshDate(date), next);
        EXPECT_EQ(events->GetWeekIndexForDate(date), week);
    }
    EXPECT_EQ(events->currentEventStartDate(), Date(2026, 3, 8));
    EXPECT_EQ(events->GetCurrentEventDefinition()->GetEnglishEventLocationName(),
        GetEnglish(LocKey::VYK_WEEKLY_EVENTS_HALLOWEEN_TITLE));
}

TEST_F(WeeklyRules, GiveEachWeekDealsOfItsOwn)
{
    struct Case
    {
        Date day;
        int firstDeal;
    };
    // Each week has a block of 30 deals that starts at its index times 30: 8 February 2023 lies in
    // week 5, hence 150.
    const Case cases[] = {{Date(2022, 1, 5), 0}, {Date(2022, 1, 12), 30}, {Date(2023, 2, 8), 150}};
    for (const auto& [day, firstDeal] : cases)
    {
        SCOPED_TRACE(firstDeal);
        Start(day, &Experienced());
        EXPECT_EQ(events->GetCurrentDealNumber(), firstDeal);
        EXPECT_EQ(events->GetDealObjective(29)->dealNumber, firstDeal + 29);
    }

    Start();
    EXPECT_EQ(events->GetCurrentDealNumber(), 1000);  // a new player's tutorial
    // Win calls AssignNextDealObjective itself and still plays 1000, for an assignment moves on
    // only once the current deal is won.
    Win();
    events->AssignNextDealObjective();
    EXPECT_EQ(events->GetCurrentDealNumber(), 1001);
}

TEST_F(WeeklyRules, SizeAnEventByThoseBefore)
{
    struct Case
    {
        float last, before;
        int deals;
    };
    // With no pace known the event has 10 deals, with one it takes that pace, with two their
    // average. Halves go to the even number: 7.5 gives 8, but 6.5 gives 6. The result is held
    // between 5 and 30, as the averages 3.5 and 45 show.
    const Case cases[] = {{-1, -1, 10}, {14, -1, 14}, {6, 14, 10}, {7, 8, 8}, {6, 7, 6}, {3, 4, 5}, {40, 50, 30}};
    for (const auto& [last, before, deals] : cases)
    {
        SCOPED_TRACE(last);
        KVNDictionaryStorage& save = Experienced();
        save.SetFloat("PaceOfPrevWeeklyEvent", last);
        save.SetFloat("PaceOfTwicePrevWeeklyEvent", before);
        EXPECT_EQ(Start(Date(2026, 3, 10), &save).dealsInCurrentEvent(), deals);
    }

    // The same ten tutorial deals give a higher pace the earlier they are finished: 14 on Monday,
    // 12 on Thursday, 10 on Saturday.
    const std::pair<int, float> paceByDay[] = {{9, 14}, {12, 12}, {14, 10}};
    for (const auto& [day, pace] : paceByDay)
    {
        Start(Date(2026, 3, day, 1h));
        WinAll();
        EXPECT_FLOAT_EQ(Save().GetFloat("PaceOfPrevWeeklyEvent", 0), pace) << day;
    }
}

TEST_F(WeeklyRules, BeginAnEventWhenTheLastOneIsOver)
{
    Start();
    Win();
    Wait(4 * 24h);
    EXPECT_EQ(events->dealsCompleted(), 1);
    // It is 09:00 on 14 March, the last day of the event. The next 24 hours cross the boundary,
    // but a winning sequence holds the change back.
    events->isWinning = true;
    Wait(24h);
    EXPECT_EQ(events->dealsCompleted(), 1);  // the win is shown first
    events->isWinning = false;
    // No time passes here, but Wait still runs two frames, in which the manager makes up for the
    // change.
    Wait(0s);
    EXPECT_EQ(events->dealsCompleted(), 0);
    EXPECT_FALSE(events->eventStarted());
    EXPECT_EQ(events->currentEventStartDate(), Date(2026, 3, 15));
    EXPECT_EQ(events->dealsInCurrentEvent(), 5);  // no tutorial any more
    EXPECT_EQ(events->GetCurrentDealNumber(), events->GetDealObjective(0)->dealNumber);
    EXPECT_TRUE(Save().GetBool("HasShownEndEventPopupForCurrWeeklyEvent", false));
    EXPECT_FALSE(Save().GetBool("HasShownNewEventPopupForCurrWeeklyEvent", false));
}

TEST_F(WeeklyRules, NameTheEventThatWasBrokenOffWeeksAgo)
{
    Start();
    Win();
    // The previous event is the one last played, not the one of the week before: these days lie in
    // week 14, and week 13 has another title. The second round loads what the first one saved.
    for (const int day : {14, 15})  // also after a restart
    {
        KVNDictionaryStorage save = Save();
        Start(Date(2026, 4, day), &save);
        EXPECT_EQ(events->GetPreviousEventDefinition()->GetEnglishEventLocationName(),
            GetEnglish(LocKey::VYK_WEEKLY_EVENTS_HALLOWEEN_TITLE));
    }
}

TEST_F(WeeklyRules, GoByTheLatestTimeEverSeen)
{
    Start();
    Win();
    KVNDictionaryStorage save = Save();
    Start(Date(2026, 2, 20), &save);  // the clock was set back
    EXPECT_EQ(events->dealsCompleted(), 1);
    EXPECT_EQ(events->currentEventStartDate(), Date(2026, 3, 8));

    KVNDictionaryStorage carriedBack;
    // This refresh lies 26 days ahead, while a real one is at most seven days away, so it is
    // dropped and the current week's event begins.
    carriedBack.SetLong("WeeklyEventRefresh", Date(2026, 4, 5).ticks().count());
    Start(Date(2026, 3, 10), &carriedBack);
    EXPECT_EQ(events->currentEventStartDate(), Date(2026, 3, 8));

    // The Sunday after this date falls in the year 10000.
    save.SetDateTime("WeeklyEventsLatestDateTimeEver", Date(9999, 12, 31));
    Start(Date(2026, 3, 10), &save);  // it must not keep the game from starting
    EXPECT_GT(events->dealsInCurrentEvent(), 0);
}

TEST_F(WeeklyRules, MakeAFailedDealEasier)
{
    Start(Date(2022, 1, 5), &Experienced());
    events->DealWeeklyEventGame();
    events->OnWeeklyEventGameDealt();
    // The first failure replays the deal and the second swaps it for an easy one. The swap starts
    // the count again, so the third replays deal 2000.
    for (int failure = 0; failure < 3; ++failure)
        events->ReplayOrEaseDealObjective();
    // Deal 0 is easy too, but the week has it already.
    EXPECT_THAT(events->log, ElementsAre("deal 0", "replay 0", "deal 2000", "replay 2000"));

    // Deal 2000 allows 40 moves, so 41 is the first count that loses. The counter is static and
    // outlives the manager, so it must return to 0 or later evaluations would lose too.
    MovesStat::moves = 41;
    events->EvaluateDealObjective(nullptr);
    MovesStat::moves = 0;
    EXPECT_EQ(events->log.back(), "lost");

    EXPECT_TRUE(events->WillNextDealEase());
    Win();
    events->AssignNextDealObjective();
    EXPECT_FALSE(events->WillNextDealEase()) << "the next one has not been failed yet";
}

TEST_F(WeeklyRules, ReplayAFailedDealWhenNoneIsEasier)
{
    easyDeals.clear();
    // The constructor has already written the files, so the emptied list reaches the game only if
    // they are written again before Start.
    WriteData();
    ConsoleWatch::ExpectError("easyDealObjectives is an empty list");
    Start(Date(2022, 1, 5), &Experienced());
    events->DealWeeklyEventGame();
    events->OnWeeklyEventGameDealt();
    for (int failure = 0; failure < 2; ++failure)
        events->ReplayOrEaseDealObjective();
    EXPECT_THAT(events->log, ElementsAre("deal 0", "replay 0", "replay 0"));
}

TEST_F(WeeklyRules, NameTheDealWhoseGoalIsMissing)
{
    // The goal library is left out on purpose. Deals 5, 6 and 7 stand in different lists, so the
    // number in the message shows that a new player's deal came from the tutorial list.
    Write("data.xml", "<VYKWeeklyEventsData><allEventObjectives><item><tutorialDealObjectives>" + Deals(5, 1) +
                          "</tutorialDealObjectives><allDealObjectives>" + Deals(6, 1) +
                          "</allDealObjectives><easyDealObjectives>" + Deals(7, 1) +
                          "</easyDealObjectives></item></allEventObjectives></VYKWeeklyEventsData>");
    ConsoleWatch::ExpectError("deal 5 asks for goal 3");
    Start();
}

TEST_F(WeeklyRules, LetTheRemoteConfigurationReplaceObjectives)
{
    struct RemoteParameters : KVNAdManager
    {
        std::string GetAdParamString(std::string_view key, std::string_view standard) const override
        {
            return std::string(key == "replaceObjectiveDealJSON_0_3" ? json : standard);
        }
        int GetAdParamInt(std::string_view key, int standard) const override
        {
            return key == "replaceObjectiveDealNumber_1_3" ? 71 : standard;
        }
        std::string json;
    };
    Start(Date(2022, 1, 5), &Experienced());
    auto& parameters = engine->world().root().AddComponent<RemoteParameters>();
    // The parameters are asked for at each GetDealObjective, so a new text takes effect without
    // another Start. The first number in a key matches the index asked for.
    const auto firstDeal = [&](const char* json)
    {
        parameters.json = json;
        return events->GetDealObjective(0)->ToString();
    };
    EXPECT_EQ(firstDeal(R"({"dealNumber":12,"goalId":3,"statValue":7})"), "Goal ID: 3, Deal #12, X: 7");
    ConsoleWatch::ExpectError("invalid deal objective from adparams");
    // Each of these leaves the week's own deal 0 in place: broken JSON, no fields, an unknown
    // goal, a negative number, text for a number, and a number too large for 32 bits.
    for (const char* useless : {"{", "{}", R"({"dealNumber":12,"goalId":99})", R"({"dealNumber":-7,"goalId":3})",
             R"({"dealNumber":"many","goalId":3})", R"({"dealNumber":99999999999,"goalId":3})"})
        EXPECT_EQ(firstDeal(useless), "Goal ID: 3, Deal #0, X: 40") << useless;
    EXPECT_EQ(events->GetDealObjective(1)->dealNumber, 71);
}

struct WeeklyBadges : WeeklyRules
{
    // The base constructor writes these settings into the manager's tag, so they must be handed
    // over here; a later change would need WriteData again.
    WeeklyBadges() : WeeklyRules("dealsToBadgeStatus='2, 5, 9, 20, 25, 30'") {}
};

TEST_F(WeeklyBadges, AreEarnedByDealsAndNeverLost)
{
    // A badge is earned on reaching its threshold: 4 deals still give the first, 5 the second.
    const std::pair<int, BadgeStatus> badges[] = {{1, BadgeStatus::NONE}, {2, BadgeStatus::FirstBadge},
        {4, BadgeStatus::FirstBadge}, {5, BadgeStatus::SecondBadge}, {9, BadgeStatus::ThirdBadge}};
    Start();
    for (const auto& [deals, badge] : badges)
        EXPECT_EQ(events->GetBadgeStatusForLevel(deals), badge) << deals;
    // 30 deals reach the sixth threshold, but the badges end at the fifth, which is given along
    // with an error.
    ConsoleWatch::ExpectError("does not support 6 badges");
    EXPECT_EQ(events->GetBadgeStatusForLevel(30), BadgeStatus::FifthBadge);

    WinAll();
    EXPECT_EQ(events->GetCurrentBadgeStatus(), BadgeStatus::ThirdBadge);
    events->archives().SetYearViewed(Date(2026, 1, 1));
    // The forced refresh begins the same week again. The archive takes over the lower count of 1
    // but keeps the better badge and the viewed mark, which was set before the refresh.
    events->RefreshEventIfNeeded(/*forceRefreshEvent*/ true);
    Win();
    const VYKWeeklyEventsWeekArchive& week = *events->archives().GetArchiveForWeek(Date(2026, 3, 14, 24h - 1s));
    EXPECT_EQ(week.badgeEarnedStatus, BadgeStatus::ThirdBadge);
    EXPECT_TRUE(week.viewed);
    EXPECT_EQ(week.dealsCompleted, 1);
    EXPECT_FALSE(events->archives().GetArchiveForWeek(Date(2026, 3, 15)));
}

TEST_F(WeeklyRules, RestoreBadgesFromALink)
{
    const auto hash = [](const std::string& text) { return CalcMD5(text + Settings::Text("badgeRestoreSalt")); };
    Start(Date(2022, 2, 1));
    events->AttemptBadgeCollectionRestoreFromUrl("10", hash("10"));
    events->AttemptBadgeCollectionRestoreFromUrl("10", hash("10"));
    const auto& weeks = events->archives().GetWeekArchives();
    // Ten badges are asked for, but only four Sundays of 2022 precede the running week of 30
    // January: the 2nd, 9th, 16th and 23rd. Using the same link twice adds nothing. The oldest
    // week stands at the back.
    ASSERT_EQ(weeks.size(), 4u);  // there were no events in 2021
    EXPECT_EQ(weeks.back().startDate, Date(2022, 1, 2));
    EXPECT_EQ(weeks.back().badgeEarnedStatus, BadgeStatus::ThirdBadge);
    EXPECT_EQ(weeks.back().dealsCompleted, 30);

    ConsoleWatch::ExpectError("hash code does not match");
    ConsoleWatch::ExpectError("out of range");
    events->AttemptBadgeCollectionRestoreFromUrl("11", hash("10"));
    // Each text comes with its own matching hash, so it is the range check that refuses it.
    for (const char* text : {"0", "-3", "many"})
        events->AttemptBadgeCollectionRestoreFromUrl(text, hash(text));
    Settings::Replace("badgeRestoreSalt", "");
    events->AttemptBadgeCollectionRestoreFromUrl("11", CalcMD5("11"));
    Settings::Reset();
    EXPECT_EQ(weeks.size(), 4u);
}

TEST_F(WeeklyRules, PlayWhatTheHeaderCannotShow)
{
    Start();
    Write("header.xml", "<object name='header'><VYKObjectiveHeader/></object>");
    // This header has no display kinds assigned, so playing a deal makes it report errors. The log
    // at the end shows that the deal was dealt all the same.
    SceneObject& header = Template::Read("header.xml")->Instantiate(engine->world().root());
    Template::Load("screens/events/objective/area.xml")->Instantiate(header);
    ConsoleWatch::ExpectError("requires an ObjectiveHeaderDisplayBaseSo");
    ConsoleWatch::ExpectError("Add a type of ObjectiveHeaderDisplayBaseSo");
    ConsoleWatch::ExpectError("No header theme assigned");
    Win();
    EXPECT_EQ(events->log, std::vector<std::string>{"deal 1000"});
}

TEST_F(WeeklyRules, OutlastARestart)
{
    Start();
    Win();
    events->AssignNextDealObjective();
    events->DealWeeklyEventGame();
    events->OnWeeklyEventGameDealt();
    events->ReplayOrEaseDealObjective();
    KVNDictionaryStorage save = Save();
    Start(Date(2026, 3, 11), &save);
    // Loading and saving again must neither lose nor add an entry.
    EXPECT_EQ(Save().entries().size(), save.entries().size());
    EXPECT_EQ(events->GetCurrentDealNumber(), 1001);
    EXPECT_EQ(events->currentDealObjective()->backingGoal()->currentGoalState(), GoalState::InProgress);
    EXPECT_EQ(events->currentDealObjective()->backingGoal()->GetProgressMaxValue(), 40);
    EXPECT_TRUE(events->WillNextDealEase());
    EXPECT_EQ(events->archives().GetNumDealsCompleted(), 1);
    events->isEnabled = false;  // until the remote configuration has come
    events->LoadMyData(save);
    EXPECT_EQ(events->archives().GetNumDealsCompleted(), 1);
    EXPECT_EQ(events->GetCurrentDealNumber(), 1001);
    events->isEnabled = true;

    // Values out of bounds are mended one by one. 12 deals shrink to the event's 10, an unreadable
    // badge level becomes 0 without moving its neighbours, and type 7 falls back to 0. The refresh
    // goes back to Sunday and loses its hours but not its minutes, so Tuesday 05:30 becomes Sunday
    // 00:30.
    save.SetInt("WeeklyEventDealsCompleted", 12);
    save.SetString("EventBadgeLevels", "5,x,50");
    save.SetInt("ActiveEventObjectiveType", 7);
    save.SetLong("WeeklyEventRefresh", Date(2026, 3, 17, 5h + 30min).ticks().count());  // a Tuesday
    events->LoadMyData(save);
    EXPECT_EQ(events->dealsCompleted(), 10);
    EXPECT_THAT(events->GetBadgeLevelsForCurrentEvent(), ElementsAre(5, 0, 50));
    EXPECT_EQ(events->nextEventRefreshTime(), Date(2026, 3, 15, 30min));
    EXPECT_EQ(events->activeObjectiveType(), 0);
}

TEST_F(WeeklyRules, BeginAnewAfterADamagedSave)
{
    Start();
    Win();
    KVNDictionaryStorage save = Save();
    // The dates, the size and the pace are spoilt together while the archive is left as it was.
    // The event must then follow from the clock, and the archived win must survive.
    for (const std::int64_t ticks : {std::int64_t(0), std::int64_t(-1), std::numeric_limits<std::int64_t>::max()})
    {
        SCOPED_TRACE(ticks);
        save.SetLong("WeeklyEventRefresh", ticks);
        save.SetLong("TutorialEndDate", ticks);
        save.SetInt("DealsInCurrentlyWeeklyEvent", std::numeric_limits<int>::max());
        save.SetFloat("PaceOfPrevWeeklyEvent", std::numeric_limits<float>::infinity());
        Start(Date(2026, 3, 11), &save);
        EXPECT_EQ(events->nextEventRefreshTime(), Date(2026, 3, 15));
        EXPECT_LE(events->dealsInCurrentEvent(), 30);
        EXPECT_EQ(events->archives().GetNumDealsCompleted(), 1);
    }
    save.SetDateTime("0StartDate", {});
    Start(Date(2026, 3, 11), &save);
    EXPECT_EQ(events->archives().GetOldestViewableYear(Date(2026, 3, 11)).year(), 2026)
        << "nobody pages back to year 1";
}

TEST_F(WeeklyRules, TellTheTimeThatIsLeft)
{
    Start();
    // The button shows at most the two largest units, the label all four with their zeros.
    const std::tuple<KVNTicks, std::string, std::string> cases[] = {
        {24h, "1d\u00A00h", "Time left: 1d\u00A00h\u00A00m\u00A00s"},
        {1h, "1h\u00A00m", "Time left: 0d\u00A01h\u00A00m\u00A00s"},
        {1h - 1s, "59m\u00A059s", "Time left: 0d\u00A00h\u00A059m\u00A059s"},
        {59s, "59s", "Time left: 0d\u00A00h\u00A00m\u00A059s"},
        {-1s, Get(LocKey::VYK_EVENT_TIMER_OUT_OF_TIME), Get(LocKey::VYK_EVENT_TIMER_OUT_OF_TIME)},
    };
    for (const auto& [left, button, label] : cases)
    {
        Start();
        events->isWinning = true;  // the event stays
        // The half second guards against rounding down: for 59s the clock stops 59.5 seconds
        // before Sunday and the text says 59. For -1s it stops half a second after, when the
        // frames would begin the next event if nothing were being won.
        Wait(Date(2026, 3, 15) - left - 500ms - Date::Now());
        EXPECT_EQ(events->GetTimeLeftString(/*addLabel*/ false, /*eventButtonTimer*/ true), button);
        EXPECT_EQ(events->GetTimeLeftString(/*addLabel*/ true, /*eventButtonTimer*/ false), label);
    }
}

TEST_F(WeeklyRules, KeepTheTimeThatIsLeftOnOneLine)
{
    Start();
    // Chinese and Japanese text may break between characters even without a space, so non-breaking
    // spaces alone do not hold it together.
    for (const char* language : {"DE", "KO", "JA", "ZH-HANS", "ZH-HANT"})
    {
        KVNLocalization::SetLanguage(language);
        TextBlock block;
        block.Shape(
            Markup::Read(events->GetTimeLeftString(/*addLabel*/ false, /*eventButtonTimer*/ false)), Font::Standard());
        EXPECT_TRUE(std::ranges::none_of(block.glyphs(), &TextBlock::Glyph::mayBreak)) << language;
    }
}

TEST_F(WeeklyRules, TellAnalyticsHowFarThePlayerIs)
{
    const auto told = [this](std::string_view key)
    {
        Columns data;
        events->PopulatePlayerData(data);
        for (const auto& [name, value] : data.entries)
            if (name == key)
                return std::holds_alternative<std::string>(value) ? std::get<std::string>(value)
                                                                  : std::to_string(std::get<std::int32_t>(value));
        return std::string("nothing");
    };
    const std::string statuses[] = {"NONE", "STARTED", "MIDWAY"};
    Start();
    // Each status is read before the next win, so the three stand for 0, 1 and 2 deals. The week
    // is not told because Win leaves isEventDeal false.
    for (const std::string& status : statuses)
    {
        EXPECT_EQ(told("parameter_objective_event_status"), status);
        EXPECT_EQ(told("parameter_current_event_week"), "nothing");
        Win();
    }
    WinAll();
    EXPECT_EQ(told("parameter_objective_event_status"), "COMPLETE");
    // Win has ended the deal, so a running one is feigned to have the week told. Index 9 appears
    // as Week 10, counted from 1.
    events->isEventDeal = true;
    EXPECT_EQ(told("parameter_current_event_week"), "Week 10");
    EXPECT_EQ(told("parameter_deal_objective_type"), "moves");
    EXPECT_EQ(told("parameter_objective_event_deal_number"), "10");
}

TEST_F(WeeklyRules, LogWhatAGameForgotOnlyWhenItHasEvents)
{
    Start();
    events->isEnabled = false;
    // The qualified call goes past the override, which only notes the loss, to the base method.
    // Switched off, it must stay silent; the error belongs to the second call.
    events->VYKWeeklyEventsManager::LoseGame();
    ConsoleWatch::ExpectError("Weekly Events feature is enabled but LoseGame is not implemented!");
    events->isEnabled = true;
    events->VYKWeeklyEventsManager::LoseGame();
}
