// Lets the rude robot win many boards in one process, and watches the log and the memory meanwhile: see tools/soak.

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <span>
#include <vector>

#include <malloc.h>

#include "device/Phone.h"
#include "engine/basics/Console.h"
#include "robots/ResidentMemory.h"
#include "robots/RudePlayer.h"
#include "robots/ScratchDataFolder.h"
#include "server/StandInTransport.h"

namespace
{
/// In the first quarter the game is killed now and then; afterwards one run has to last. In the second, every screen
/// gets built and every sound played. The last must not need more memory than the third.
constexpr int NUM_REPORTS = 20, QUARTER = NUM_REPORTS / 4;
constexpr int FEWEST_BOARDS_TO_JUDGE_MEMORY = 400;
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
    std::vector<double> memory;
    for (int report = 1, numWon = 0; report <= std::min(NUM_REPORTS, numBoards); ++report)
    {
        player.mayKill = report <= QUARTER;
        for (; numWon < numBoards * report / std::min(NUM_REPORTS, numBoards); ++numWon)
        {
            player.WinBoards(1);
            if (numErrors > 0)
                throw std::runtime_error("There is an error in the log");
        }
        player.Stare();
        memory.push_back(MebibytesInUse());
        std::printf("%6d boards %8d steps %5d kills %7.1f MiB of heap %7.1f resident\n", numWon, player.numSteps(),
            player.numKills(), memory.back(), ResidentMebibytes());
        std::fflush(stdout);
    }

    // Boards and their pictures differ in size, so it is the least that counts.
    const auto leastIn = [&](int quarter)
    { return std::ranges::min(std::span(memory).subspan(quarter * QUARTER, QUARTER)); };
    if (numBoards >= FEWEST_BOARDS_TO_JUDGE_MEMORY && leastIn(3) > leastIn(2) + MOST_GROWTH_IN_MEBIBYTES)
        throw std::runtime_error("The memory keeps growing");
}
}  // namespace

int main(int argc, char** argv)
{
    const int numBoards = argc > 1 ? std::atoi(argv[1]) : 0;
    if (numBoards <= 0)
    {
        std::puts("usage: tools/soak BOARDS [SEED [DEVICE [AD_SCENARIOS]]]");
        return EXIT_FAILURE;
    }
    Console::Listen([](Console::Level level, std::string_view) { numErrors += level == Console::Level::Error; });
    StandInTransport::Install();
    // In memory where that is possible: every move waits for its save.
    const ScratchDataFolder folder(
        std::filesystem::is_directory("/dev/shm") ? "/dev/shm" : std::filesystem::temp_directory_path());

    int result = EXIT_SUCCESS;
    try
    {
        if (argc > 4)
            Phone::instance().ads.Choose(argv[4]);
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
