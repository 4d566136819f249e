/*
 * Checks that a version counts as below another number by number, so 1.10.0 isn't below 1.2.0, and
 * that malformed text gives no answer.
 */
#include <gtest/gtest.h>

#include "core/values/KVNVersion.h"

TEST(Versions, AreComparedNumberByNumber)
{
    const std::pair<const char*, std::optional<bool>> cases[] = {{"1.1.9", true}, {"1.2", true}, {"1.2.0", false},
        {"1.10.0", false}, {"1.2.0.1", false}, {"1", {}}, {"1.2.", {}}, {"1.2.3.4.5", {}}, {"one.two", {}}, {"", {}}};
    for (const auto& [version, isBelow] : cases)
        EXPECT_EQ(IsVersionBelow(version, "1.2.0"), isBelow) << version;
}
