// Lets the rude robots win many games in one process, and watches the log and the memory meanwhile: see tools/soak.

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <span>
#include <vector>

#include <malloc.h>

#include "engine/basics/Console.h"
#include "program/ScratchDataFolder.h"
#include "robots/ResidentMemory.h"
#include "robots/RudePlayer.h"
#include "robots/RudeSeasonsPlayer.h"
#include "robots/TestServer.h"

namespace
{
/// In the first quarter the game is killed now and then; afterwards one run has to last. In the second, every screen
/// gets built and every sound played. The last must not need more memory than the third.
constexpr int NUM_REPORTS = 20, QUARTER = NUM_REPORTS / 4;
constexpr int FEWEST_GAMES_TO_JUDGE_MEMORY = 400;
constexpr double MOST_GROWTH_IN_MEBIBYTES = 6;

std::mutex mutex;
std::string firstError;

void Listen(Console::Level level, std::string_view text)
{
    const std::lock_guard lock(mutex);
    if (level == Console::Level::Error && firstError.empty() && !Surroundings::HasProvoked(text))
        firstError = text;
}

void CheckLog()
{
    const std::lock_guard lock(mutex);
    if (!firstError.empty())
        throw std::runtime_error("There is an error in the log: " + firstError);
}

double MebibytesInUse()
{
    const struct mallinfo2 heap = ::mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);
}

void Soak(RudeRobot& robot, int numGames, const std::function<void(int count)>& win)
{
    robot.alsoCheck = CheckLog;
    const int numReports = std::min(NUM_REPORTS, numGames);
    std::vector<double> memory;
    for (int report = 1, numWon = 0; report <= numReports; ++report)
    {
        robot.mayKill = report <= QUARTER;
        const int goal = numGames * report / numReports;
        win(goal - std::exchange(numWon, goal));
        robot.Stare();
        memory.push_back(MebibytesInUse());
        std::printf("%6d games %8d steps %5d kills %7.1f MiB of heap %7.1f resident\n", numWon, robot.numSteps(),
            robot.numKills(), memory.back(), ResidentMebibytes());
        std::fflush(stdout);
    }

    // Boards and their pictures differ in size, so it is the least that counts.
    const auto leastIn = [&](int quarter)
    { return std::ranges::min(std::span(memory).subspan(quarter * QUARTER, QUARTER)); };
    if (numGames >= FEWEST_GAMES_TO_JUDGE_MEMORY && leastIn(3) > leastIn(2) + MOST_GROWTH_IN_MEBIBYTES)
        throw std::runtime_error("The memory keeps growing");
}
}  // namespace

int main(int argc, char** argv)
{
    const std::vector<std::string> arguments(argv + 1, argv + argc);
    const bool isToy = !arguments.empty() && arguments[0] == "seasons";
    const auto argument = [&](std::size_t index, const char* missing)
    { return index + isToy < arguments.size() ? arguments[index + isToy] : missing; };
    const int numGames = std::atoi(argument(0, "0").c_str()), seed = std::atoi(argument(1, "1").c_str());
    const std::string device = argument(2, "phone");
    if (numGames <= 0)
    {
        std::puts("usage: tools/soak [seasons] GAMES [SEED [DEVICE]]");
        return EXIT_FAILURE;
    }
    Console::Listen(Listen);
    TestServer::Reset();
    // In memory where that is possible: every move waits for its save.
    const ScratchDataFolder folder(
        std::filesystem::is_directory("/dev/shm") ? "/dev/shm" : std::filesystem::temp_directory_path());

    int result = EXIT_SUCCESS;
    try
    {
        if (isToy)
        {
            RudeSeasonsPlayer player(seed, device);
            Soak(player, numGames, [&](int count) { player.WinGames(count); });
        }
        else
        {
            RudePlayer player(seed, device);
            Soak(player, numGames, [&](int count) { player.WinBoards(count); });
        }
        std::puts("Everything agreed.");
    }
    catch (const std::exception& problem)
    {
        std::fprintf(stderr, "tools/soak %s%d %d %s: %s\n", isToy ? "seasons " : "", numGames, seed, device.c_str(),
            problem.what());
        result = EXIT_FAILURE;
    }
    return result;
}
