#include "engine/basics/Guard.h"

#include <map>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"

TEST(Guard, TellsOnceWhereTheLibraryThrew)
{
    ConsoleWatch::ExpectError("Cat: std::out_of_range: map::at\n  at ");
    ConsoleWatch::ExpectError("map::at (10 times)");
    for (int count = 0; count < 10; ++count)
        EXPECT_FALSE(Guarded("Cat", [] { std::map<int, int>().at(1); }));
    EXPECT_FALSE(ConsoleWatch::HasSeen("(10 times)\n"));
}
