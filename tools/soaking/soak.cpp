// Lets the rude robot win many boards in one process, and watches the log and the memory meanwhile: see tools/soak.

#include <atomic>
#include <cstdio>
#include <cstdlib>

#include <malloc.h>

#include "device/ScratchDataFolder.h"
#include "engine/basics/Console.h"
#include "robots/RudePlayer.h"

namespace
{
constexpr int NUM_REPORTS = 20;
/// Until then the game is killed now and then; afterwards one run has to last.
constexpr int LAST_REPORT_WITH_KILLS = 5;
/// By then every screen was built and every sound was played, unless the boards are few.
constexpr int REPORT_WITH_FULL_MEMORY = 10, FEWEST_BOARDS_TO_JUDGE_MEMORY = 200;
constexpr double MOST_GROWTH_IN_MEBIBYTES = 8;

std::atomic<int> numErrors = 0;

double MebibytesInUse()
{
    const struct mallinfo2 heap = ::mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);
}

void Soak(int numBoards, unsigned seed, const char* device)
{
    RudePlayer player(seed, device);
    // Pictures come and go with the boards, so it is the least that counts.
    std::vector<double> memory;
    for (int report = 1, numWon = 0; report <= NUM_REPORTS; ++report)
    {
        double least = INFINITY;
        for (; numWon < numBoards * report / NUM_REPORTS; ++numWon)
        {
            player.WinBoards(1);
            least = std::min(least, MebibytesInUse());
            if (numErrors > 0)
                throw std::runtime_error("There is an error in the log");
        }
        memory.push_back(least);
        player.mayKill = report < LAST_REPORT_WITH_KILLS;
        if (std::isfinite(least))
            std::printf(
                "%6d boards %8d steps %5d kills %7.1f MiB\n", numWon, player.numSteps(), player.numKills(), least);
        std::fflush(stdout);
    }
    if (numBoards >= FEWEST_BOARDS_TO_JUDGE_MEMORY &&
        memory.back() > memory[REPORT_WITH_FULL_MEMORY] + MOST_GROWTH_IN_MEBIBYTES)
        throw std::runtime_error("The memory keeps growing");
}
}  // namespace

int main(int argc, char** argv)
{
    const int numBoards = argc > 1 ? std::atoi(argv[1]) : 0;
    if (numBoards <= 0)
    {
        std::puts("usage: tools/soak BOARDS [SEED [DEVICE]]");
        return EXIT_FAILURE;
    }
    Console::Listen([](Console::Level level, std::string_view) { numErrors += level == Console::Level::Error; });
    // In memory where that is possible: every move waits for its save.
    const ScratchDataFolder folder(
        std::filesystem::is_directory("/dev/shm") ? "/dev/shm" : std::filesystem::temp_directory_path());

    int result = EXIT_SUCCESS;
    try
    {
        Soak(numBoards, argc > 2 ? std::atoi(argv[2]) : 1, argc > 3 ? argv[3] : "phone");
        std::puts("Everything agreed.");
    }
    catch (const std::exception& problem)
    {
        std::fprintf(stderr, "%s\n", problem.what());
        result = EXIT_FAILURE;
    }
    return result;
}
