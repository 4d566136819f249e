/*
 * Checks that Guarded answers false when the function it runs throws, and that the error is told
 * through the exception reporter, or on stderr when the reporter throws as well.
 */
#include "engine/basics/Guard.h"

#include <map>
#include <new>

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

TEST(Guard, HoldsWhenTheReportFails)
{
    ConsoleWatch::ExpectError("Cat: std::bad_alloc");
    SetExceptionReporter([](std::string_view, const std::exception&) { throw std::bad_alloc(); });
    testing::internal::CaptureStderr();
    EXPECT_FALSE(Guarded("Cat", [] { throw std::bad_alloc(); }));
    // The reporter is shared by the process, so the throwing one mustn't outlive this test.
    SetExceptionReporter({});
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "error: Cat: std::bad_alloc. The report of it failed, too\n");
}
