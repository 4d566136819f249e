/*
 * Checks that dates survive being stored as a number, and that calendar arithmetic throws when it
 * leaves the supported years. Because local times depend on the time zone of the process, the
 * tests concerned set TZ themselves before they create a date.
 */
#include <cstdlib>

#include <gtest/gtest.h>

#include "core/time/KVNCalendar.h"
#include "core/time/KVNDateTime.h"

using namespace std::chrono_literals;
using Kind = KVNDateTime::Kind;

namespace
{
/// A player whose clocks go forward on 29 March 2026 at 2:00 and back on 25 October at 3:00.
struct PlayerInBerlin : testing::Test
{
    PlayerInBerlin() { setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1); }
};
}  // namespace

TEST_F(PlayerInBerlin, ReadsTheSameTimeBackFromTheStore)
{
    // Includes both ends of the range, where converting local time to UTC could leave it, and
    // times beside the clock changes: 1:59 and 3:00 in March enclose the skipped hour.
    const KVNDateTime dates[] = {
        KVNDateTime(),
        KVNDateTime(KVNTicks(0), Kind::Local),
        KVNDateTime(9999, 12, 31, 24h - KVNTicks(1)),
        KVNDateTime(9999, 12, 31, 0h, Kind::Local),
        KVNDateTime(2026, 3, 14, 9h + KVNTicks(7), Kind::Utc),
        KVNDateTime(2026, 3, 29, 1h + 59min, Kind::Local),
        KVNDateTime(2026, 3, 29, 3h, Kind::Local),
        KVNDateTime(2026, 7, 1, 0h, Kind::Local),
        KVNDateTime(2026, 10, 25, 4h, Kind::Local),
    };
    for (const KVNDateTime& date : dates)
    {
        SCOPED_TRACE(date.ticks().count());
        const auto read = KVNDateTime::FromBinary(date.ToBinary());
        ASSERT_TRUE(read);
        EXPECT_EQ(*read, date);
        EXPECT_EQ(read->kind(), date.kind());
    }
    EXPECT_EQ(KVNDateTime(2026, 7, 1, 0h, Kind::Local).ToUniversalTime(), KVNDateTime(2026, 6, 30, 22h));

    // The first value is one tick past the end of year 9999.
    for (std::int64_t outside : {3155378976000000000, (std::int64_t(1) << 62) - 1, -(std::int64_t(1) << 60)})
        EXPECT_FALSE(KVNDateTime::FromBinary(outside)) << outside;
}

TEST(KVNDateTime, KnowsTheCalendar)
{
    const KVNDateTime date(2024, 2, 29, 13h);
    EXPECT_EQ(date.weekday(), std::chrono::Thursday);
    EXPECT_EQ((date + 24h).month(), 3);
    EXPECT_EQ(date.Date(), date - 13h);

    EXPECT_THROW(KVNDateTime(2023, 2, 29), std::out_of_range);
    EXPECT_THROW(KVNDateTime() - 1h, std::out_of_range);
    // The sum would overflow 64 bits, so it must be caught and not wrap into a valid date.
    EXPECT_THROW(date + KVNTicks::max(), std::out_of_range);
}

TEST_F(PlayerInBerlin, FindsAStoredDayUnmovedAfterAFlightWest)
{
    const KVNDateTime morning(2026, 3, 1, 8h, Kind::Local);
    // Midnight in Berlin is 18:00 of the day before in the second zone. Both functions must
    // therefore give a day whose stored form is not shifted between zones.
    const std::int64_t stored[] = {morning.Date().ToBinary(), GetFirstDayOfMonth(morning).ToBinary()};
    setenv("TZ", "EST5EDT,M3.2.0,M11.1.0", 1);
    for (const std::int64_t day : stored)
        EXPECT_EQ(KVNDateTime::FromBinary(day), KVNDateTime(2026, 3, 1));
}

TEST(KVNDateTime, StaysOnItsDayWhereMidnightIsSkipped)
{
    // Here clocks jump from 0:00 to 1:00 on 8 March 2026, so this midnight does not exist. Storing
    // it must not push it back to 7 March.
    setenv("TZ", "CST5CDT,M3.2.0/0,M11.1.0/1", 1);
    tzset();
    const KVNDateTime day(2026, 3, 8, 0h, KVNDateTime::Kind::Local);
    EXPECT_EQ(KVNDateTime::FromBinary(day.ToBinary())->Date(), day);
}
