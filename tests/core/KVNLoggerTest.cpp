/*
 * Checks how patterns are filled in and how errors and exceptions travel from the logger to the
 * console and to its listeners. The listeners are held by the logger and not by a test, so each
 * test removes its own before the local variables they refer to go out of scope.
 */
#include <stdexcept>
#include <vector>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/flow/KVNLogger.h"

TEST(FormatText, FillsPlacesAndLeavesTheRestAsItStands)
{
    struct Case
    {
        const char* pattern;
        const char* expected;
    };
    // A place stays as written if it has no argument, like {2}, or a format that does not suit its
    // value, like D2 for a text. Lone braces and JSON pass through unchanged too.
    const Case cases[] = {
        {"{1} of {0}", "cats of 7"},
        {"{0:D2}:{0:D1}{{x}}", "07:7{x}"},
        {"{0:000} {0:0.0} {0:F}", "007 7.0 7.00"},
        {"{2} {1:D2} {0:Q} { {", "{2} {1:D2} {0:Q} { {"},
        {R"({"json": [1]})", R"({"json": [1]})"},
        {"{99999999999999999999}{-1}{", "{99999999999999999999}{-1}{"},
        {"", ""},
    };
    for (const auto& [pattern, expected] : cases)
        EXPECT_EQ(FormatText(pattern, 7, "cats"), expected);
    EXPECT_EQ(FormatText("{0:D3} {1} {2} {3}", -5, 0.1f, true, 1234.5678), "-005 0.1 True 1234.5678");
    // -2.25 lies exactly half way and is rounded away from zero to -2.3. D2 wants a whole number
    // and so stays as it stands, and -0.01 loses its sign when rounded to 0.0.
    EXPECT_EQ(FormatText("{0:00.0} {0:0} {0:D2} {1:F1}", -2.25, -0.01), "-02.3 -2 {0:D2} 0.0");
}

TEST(KVNLogger, TellsItsSinksAndNeverFails)
{
    std::vector<std::string> heard;
    // Added first and throwing, so the test shows that later listeners still hear the text.
    const int failing = KVNLogger::onErrorLogged().Add([](const std::string&) { throw std::runtime_error("no disk"); });
    const int error = KVNLogger::onErrorLogged().Add([&](const std::string& text) { heard.push_back(text); });
    const int exception =
        KVNLogger::onExceptionLogged().Add([&](const std::exception& problem) { heard.push_back(problem.what()); });

    ConsoleWatch::ExpectError("no disk");
    ConsoleWatch::ExpectError("as {0} stands");
    KVNLogger::LogError("as {0} stands");
    ConsoleWatch::ExpectError("[ZQException] N : R:\nstd::runtime_error : M\n");
    KVNLogger::LogExceptionWithDetails("N", "R", std::runtime_error("M"));

    KVNLogger::onErrorLogged().Remove(failing);
    KVNLogger::onErrorLogged().Remove(error);
    KVNLogger::onExceptionLogged().Remove(exception);
    // One exception reaches both kinds of listener: first as an error text, then as an exception
    // whose message ends with name and reason.
    const std::vector<std::string> expected = {"[ZQError] as {0} stands",
        "[ZQError] [ZQException] N : R:\nstd::runtime_error : M\n", "std::runtime_error : M : N : R"};
    EXPECT_EQ(heard, expected);
}

TEST(Logger, PassesOnNameReasonAndStackOfWhatWasThrown)
{
    std::string error, exception;
    const int errors = KVNLogger::onErrorLogged().Add([&](const std::string& text) { error = text; });
    const int exceptions =
        KVNLogger::onExceptionLogged().Add([&](const std::exception& problem) { exception = problem.what(); });
    try
    {
        // Really thrown and caught, since the text expected below goes on with stack lines, unlike
        // that of the exception only constructed above.
        throw std::runtime_error("M");
    }
    catch (const std::exception& problem)
    {
        KVNLogger::PassOnException("N : R", problem);
    }
    KVNLogger::onErrorLogged().Remove(errors);
    KVNLogger::onExceptionLogged().Remove(exceptions);
    EXPECT_TRUE(error.starts_with("[ZQError] [ZQException] N : R:\nstd::runtime_error : M\n  at ")) << error;
    EXPECT_EQ(exception, "std::runtime_error : M : N : R");
}
