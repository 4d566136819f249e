/*
 * Reads date texts in several notations, compares each with the expected date or none, and then
 * passes the same texts to ReadDamagedTexts.
 */
#include <gtest/gtest.h>

#include "Fuzz.h"
#include "core/time/KVNDateText.h"

using namespace std::chrono_literals;

TEST(ParseDateTime, ReadsWhatServersWrite)
{
    const KVNDateTime ten(2026, 12, 17, 10h);
    // A text with an offset is converted to local time: 11:30 at +01:30 is 10:00 UTC. Without one
    // the time stays as written. The last text would reach year 10000 in UTC.
    const std::pair<const char*, std::optional<KVNDateTime>> cases[] = {
        {"2026-12-17T10:00:00Z", ten.ToLocalTime()},
        {"2026-12-17T11:30:00.25+01:30", (ten + 250ms).ToLocalTime()},
        {"2026-12-17 05:00 -0500", ten.ToLocalTime()},
        {" 12/17/2026 10:00:00 ", ten},
        {"2026-12-17", ten.Date()},
        {"", {}},
        {"2026-02-30", {}},
        {"2026-12-17T24:00", {}},
        {"2026-12-17T10:00:00Zulu", {}},
        {"9999-12-31T23:59-01:00", {}},
    };
    std::vector<std::string> samples;
    for (const auto& [text, date] : cases)
    {
        EXPECT_EQ(ParseDateTime(text), date) << text;
        samples.push_back(text);
    }
    ReadDamagedTexts(samples, ParseDateTime);
}
