// A robot plays the daily challenges from March 2027 to April 2028 and keeps its own count beside the game's.
//
// It visits the days on which something happens to the calendar. To visit every day, which takes some minutes:
//     EVERY_DAY=1 build/release/bin/game_tests --gtest_filter=FourteenMonths*

#include <cstdlib>
#include <ctime>
#include <random>

#include "DailyPlayer.h"
#include "core/time/KVNCalendar.h"
#include "device/Phone.h"
#include "device/services/KVNNotificationServices.h"
#include "statistics/NimbrelStatistics.h"

using namespace std::chrono;

namespace
{
constexpr const char* VIENNA = "CET-1CEST,M3.5.0,M10.5.0/3";
constexpr const char* NEW_YORK = "EST5EDT,M3.2.0,M11.1.0";

constexpr sys_seconds FIRST_START = sys_days(2026y / 3 / 14) + 9h;
constexpr sys_days FIRST_DAY = 2027y / 3 / 1, LAST_DAY = 2028y / 4 / 30;
constexpr sys_days FLIGHT_WEST = 2027y / 8 / 1, FLIGHT_HOME = 2027y / 8 / 20;

enum class Habit
{
    Wins,
    /// Also the days that were missed.
    CatchesUp,
    IsKilled,
    /// The board stays half done until the next visit.
    LeavesItForLater,
    IsOffline,
    StaysAway
};

// clang-format off
const std::map<sys_days, Habit> EVENTFUL_DAYS = {
    {FIRST_DAY,       Habit::Wins},
    {2027y /  3 / 27, Habit::LeavesItForLater}, {2027y /  3 / 28, Habit::CatchesUp},  // the clocks go forward
    {FLIGHT_WEST,     Habit::Wins},             {FLIGHT_HOME,     Habit::LeavesItForLater},
    {2027y / 10 / 30, Habit::LeavesItForLater}, {2027y / 10 / 31, Habit::IsOffline},  // and back
    {2027y / 12 / 31, Habit::LeavesItForLater}, {2028y /  1 /  1, Habit::IsKilled},
    {2028y /  2 / 29, Habit::IsKilled},         {LAST_DAY,        Habit::Wins},
};
// clang-format on

KVNDateTime DateOf(year_month_day day)
{
    return KVNDateTime(int(day.year()), static_cast<int>(unsigned(day.month())), static_cast<int>(unsigned(day.day())));
}

/// By the system's library, in the zone where the player is.
sys_seconds LocalTime(year_month_day day, int hour)
{
    tm local{.tm_hour = hour,
        .tm_mday = static_cast<int>(unsigned(day.day())),
        .tm_mon = static_cast<int>(unsigned(day.month())) - 1,
        .tm_year = int(day.year()) - 1900,
        .tm_isdst = -1};
    return sys_seconds(seconds(mktime(&local)));
}

struct FourteenMonths : DailyPlayer
{
    FourteenMonths() { TravelTo(VIENNA); }

    static void TravelTo(const char* zone) { setenv("TZ", zone, 1), tzset(); }

    Habit HabitOf(sys_days day)
    {
        if (const auto eventful = EVENTFUL_DAYS.find(day); eventful != EVENTFUL_DAYS.end())
            return eventful->second;
        if (!std::getenv("EVERY_DAY"))
            return Habit::StaysAway;
        // Keen months and lazy ones, for every kind of trophy.
        const unsigned laziness = unsigned(year_month_day(day).month()) % 4 * 28;
        if (random() % 100 < laziness)
            return Habit::StaysAway;
        return laziness == 0 && random() % 2 ? Habit::CatchesUp : Habit(random() % 5);
    }

    void Visit(Habit habit)
    {
        // Near midnight, where a wrong zone shows. After a flight east that may lie before the last visit.
        now = std::max(now, LocalTime(today, habit == Habit::LeavesItForLater || random() % 2 ? 23 : 0)) + 10min;
        Reopen(habit == Habit::IsOffline ? Network::None : Network::Local);
        if (unfinished)
            Finish();
        if (habit == Habit::IsOffline)
        {
            EXPECT_FALSE(Play(DateOf(today)));
            return;
        }

        Begin(today);
        if (habit == Habit::LeavesItForLater)
            return;
        if (habit == Habit::IsKilled)
            Reopen();
        Finish();
        if (habit == Habit::IsKilled)
            Reopen();
        if (habit == Habit::CatchesUp)
            CatchUp();
    }

    void Reopen(Network network = Network::Local)
    {
        Restart(now - FIRST_START, network);
        Compare();
    }

    void Begin(sys_days day)
    {
        ASSERT_TRUE(Play(DateOf(day)));
        unfinished = {day, day == today ? 'J' : 'c'};
        numGamesDealt += 1;
        count.emplace(day, 'v');
        PlaceCats(1);
    }

    void Finish()
    {
        const auto [day, crown] = *std::exchange(unfinished, std::nullopt);
        ASSERT_TRUE(logic().isGameInProgress() && daily().IsDailyChallengeInProgress(DateOf(day)));
        PlaceCats();
        numWins += 1;
        if (count[day] != 'v')
            return;
        count[day] = crown;
        reminders.clear();
        for (const int daysLater : {1, 2, 3, 7, 30})
            reminders.push_back(LocalTime(today + days(daysLater), 20));
    }

    /// The game names the days. Enough of them for a trophy.
    void CatchUp()
    {
        const year_month_day date = today;
        for (sys_days day = today, firstOfMonth = date.year() / date.month() / 1; day >= firstOfMonth; --day)
        {
            if (IsCrown(day) || today - day > days(10))
                continue;
            ASSERT_EQ(daily().GetBestDailyChallengeSelection(), DateOf(day));
            Begin(day);
            Finish();
        }
    }

    bool IsCrown(sys_days day) const { return count.contains(day) && count.at(day) != 'v'; }

    void Compare()
    {
        trophies = {};
        for (year_month month = 2027y / 2; month <= 2028y / 5; month += months(1))
            CompareMonth(month);
        EXPECT_EQ(daily().GetNumTrophiesOfTypeEarned(VYKDailyChallengeTrophyType::Bronze, /*orHigher*/ true),
            trophies[1] + trophies[2] + trophies[3]);
        EXPECT_EQ(NimbrelStatistics::instance().totalWins(), numWins);
        EXPECT_EQ(NimbrelStatistics::instance().numGamesPlayedEver(), numGamesDealt);

        // Those that were delivered are taken out of the tray at a start.
        std::vector<sys_seconds> pending, expected;
        for (const KVNNotificationServices::Alarm& alarm : KVNNotificationServices::alarms())
            if (const sys_seconds time{seconds(alarm.fireTime / 1000)}; alarm.requestCode >= 100 && time > now)
                pending.push_back(time);
        std::ranges::copy_if(reminders, std::back_inserter(expected), [this](sys_seconds time) { return time > now; });
        EXPECT_TRUE(numWins == 0 || pending == expected) << "the reminders differ";
    }

    void CompareMonth(year_month month)
    {
        std::string letters;
        int crowns = 0;
        for (sys_days day = month / 1; day <= sys_days(month / last); ++day)
        {
            letters += count.contains(day) ? count.at(day) : '.';
            crowns += IsCrown(day);
        }
        const int trophy = crowns == std::ssize(letters) ? 3 : std::min(crowns / 10, 2);
        ++trophies[trophy];

        const KVNDateTime date = DateOf(month / 1);
        EXPECT_EQ(DailyHistory::Draw(daily().archives(), date.year(), date.month()),
            letters.substr(0, letters.find_last_not_of('.') + 1));
        EXPECT_EQ(static_cast<int>(daily().GetTrophyTypeEarnedInMonth(date)), trophy);
    }

    std::mt19937 random{1};
    sys_days today;
    sys_seconds now;

    // The robot's own count. Days are drawn as in `DailyHistory`.
    std::map<sys_days, char> count;
    /// The day that lies on the board, and the crown that it is worth.
    std::optional<std::pair<sys_days, char>> unfinished;
    std::vector<sys_seconds> reminders;
    /// Months without one, with bronze, silver and gold.
    std::array<int, 4> trophies{};
    int numWins = 0, numGamesDealt = 0;
};
}  // namespace

TEST_F(FourteenMonths, AgreeWithAPlainCount)
{
    Phone::instance().notifications = SimulatedNotifications::Granted;
    Install();
    daily().EnableNotifications({}, "", /*askTheOS*/ false);

    for (today = FIRST_DAY; today <= LAST_DAY && !HasFailure(); ++today)
    {
        SCOPED_TRACE(ToMonthDayYearString(DateOf(today)));
        if (const Habit habit = HabitOf(today); habit != Habit::StaysAway)
            Visit(habit);
        if (today == FLIGHT_WEST || today == FLIGHT_HOME)
            TravelTo(today == FLIGHT_WEST ? NEW_YORK : VIENNA);
    }
    Reopen();
    std::printf("%d wins; %d bronze, %d silver, %d gold\n", numWins, trophies[1], trophies[2], trophies[3]);
    EXPECT_GT(trophies[1] + trophies[2] + trophies[3], 0);
}
