#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <mutex>
#include <vector>

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/flow/KVNLogger.h"
#include "device/Phone.h"
#include "engine/basics/Console.h"
#include "engine/basics/Guard.h"
#include "engine/files/Settings.h"
#include "program/ScratchDataFolder.h"
#include "robots/TestServer.h"

namespace
{
struct Expectation
{
    std::string text;
    bool hasCome = false;
};

std::mutex mutex;
std::vector<Expectation> expectations;
std::vector<std::string> unexpectedErrors, seen;
std::function<bool(std::string_view)> isAllowed;

void Listen(Console::Level level, std::string_view text)
{
    if (level == Console::Level::Info)
        return;
    std::lock_guard lock(mutex);
    seen.emplace_back(text);
    bool isExpected = level != Console::Level::Error || (isAllowed && isAllowed(text));
    for (Expectation& expectation : expectations)
        if (text.find(expectation.text) != std::string_view::npos)
            isExpected = expectation.hasCome = true;
    if (!isExpected)
        unexpectedErrors.emplace_back(text);
}

/// Every test begins as if the game had just been installed, on a phone that speaks English and whose ad library has no
/// ad to give. Its clock is an hour ahead of UTC, wherever the test runs, so that a mix-up of the two shows.
class FreshDataFolder : public testing::EmptyTestEventListener
{
    void OnTestStart(const testing::TestInfo&) override
    {
        setenv("TZ", "CET-1", /*overwrite*/ 1);
        tzset();
        TestServer::Reset();
        Phone::instance() = {.country = "", .language = "en", .ads = {.hasAds = false}};
    }
    void OnTestEnd(const testing::TestInfo&) override
    {
        folder.Empty();
        Settings::Reset();
    }

    ScratchDataFolder folder;
};

/// An error in the log that a test did not ask for fails it.
class ErrorsFailTests : public testing::EmptyTestEventListener
{
    void OnTestStart(const testing::TestInfo&) override
    {
        std::lock_guard lock(mutex);
        expectations.clear();
        unexpectedErrors.clear();
        seen.clear();
        isAllowed = {};
        ResetLogRateLimit();
    }

    void OnTestEnd(const testing::TestInfo&) override
    {
        std::lock_guard lock(mutex);
        for (const std::string& error : unexpectedErrors)
            ADD_FAILURE() << "Unexpected error in the log: " << error;
        for (const Expectation& expectation : expectations)
            if (!expectation.hasCome)
                ADD_FAILURE() << "Expected in the log, but never came: " << expectation.text;
    }
};
}  // namespace

void ConsoleWatch::ExpectError(std::string text)
{
    std::lock_guard lock(mutex);
    expectations.push_back({std::move(text)});
    ResetLogRateLimit();
}

void ConsoleWatch::AllowErrors(std::function<bool(std::string_view)> isOfThatKind)
{
    std::lock_guard lock(mutex);
    isAllowed = isOfThatKind ? std::move(isOfThatKind) : [](std::string_view) { return true; };
}

bool ConsoleWatch::HasSeen(const std::string& text)
{
    std::lock_guard lock(mutex);
    return std::any_of(seen.begin(), seen.end(), [&](auto& line) { return line.find(text) != std::string::npos; });
}

/// Asked by the address checker. Given the addresses of thread-local blocks, GCC 12's leak checker takes one in 256 for
/// something else and crashes on it. It finds what they hold without them, too.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

/// Asked by the leak checker. SDL_image forgets a few bytes of a drawing that it can't read. Fontconfig remembers where
/// some of its own lie in a form that the checker doesn't know.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libSDL2\nleak:libfontconfig\n";
}

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new ErrorsFailTests);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshDataFolder);
    Console::SetPrinting(false);
    Console::Listen(Listen);
    KVNLogger::onWarningLogged().Add([](const std::string& text) { Listen(Console::Level::Warning, text); });
    return RUN_ALL_TESTS();
}
