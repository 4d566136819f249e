// The save must outlive whatever ends the program. Here it is ended a few hundred times, at any moment.

#include <fstream>
#include <random>
#include <thread>

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/save/KVNPrefbook.h"
#include "core/save/KVNSaveChain.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"

namespace
{
constexpr int DAMAGED = -1;

/// A game whose save is the number of its last move, written under many keys.
class Game
{
public:
    /// The last move that was saved; `DAMAGED` when the keys don't agree.
    int Load()
    {
        store.LoadPrefs();
        const int move = store.GetInt("key0", 0);
        for (int key = 0; key < KEYS; ++key)
            if (store.GetInt("key" + std::to_string(key), 0) != move)
                return DAMAGED;
        return move;
    }

    /// Whether the move is safe now.
    bool Save(int move)
    {
        store.BeginSave();
        for (int key = 0; key < KEYS; ++key)
            store.SetInt("key" + std::to_string(key), move);
        store.SavePrefs();
        engine.fileWorker().Finish();
        return !chain->hasFailed();
    }

private:
    static constexpr int KEYS = 500;
    Engine engine;
    std::shared_ptr<KVNSaveChain> chain = std::make_shared<KVNSaveChain>(DataFolder::Path(), "8 bytes!");
    KVNPrefbook store{chain};
};

/// A game in a process of its own. It tells which move it found, then each one that is safe.
class RunningGame
{
public:
    explicit RunningGame(bool isDiskFull)
    {
        int ends[2];
        if (::pipe(ends) != 0 || (process = ::fork()) < 0)
            throw std::runtime_error("No process for the game");
        reports = ends[0];
        if (process == 0)
            Play(ends[1], isDiskFull);
        ::close(ends[1]);
        foundMove = NextReport().value_or(DAMAGED);
    }

    int foundMove;

    /// Lets it play some moves, kills it somewhere in the next one and gives the last move that it reported safe. A
    /// full disk lets it finish none.
    int KillAfter(int moves, double partOfNextMove)
    {
        using std::chrono::steady_clock;
        int safeMove = foundMove;
        const auto start = steady_clock::now();
        for (int move = 0; move < moves; ++move)
            safeMove = NextReport().value_or(safeMove);
        if (moves > 0)
            timeOfMove = (steady_clock::now() - start) / moves;
        std::this_thread::sleep_for(timeOfMove * partOfNextMove);

        ::kill(process, SIGKILL);
        ::waitpid(process, nullptr, 0);
        while (const std::optional<int> report = NextReport())
            safeMove = *report;
        ::close(reports);
        return safeMove;
    }

private:
    [[noreturn]] static void Play(int reports, bool isDiskFull)
    {
        const auto report = [&](int move) { static_cast<void>(!::write(reports, &move, sizeof move)); };
        Game game;
        int move = game.Load();
        report(move);
        if (isDiskFull)
        {
            const rlimit tiny{1000, 1000};
            ::signal(SIGXFSZ, SIG_IGN);
            ::setrlimit(RLIMIT_FSIZE, &tiny);
        }
        for (;;)
            if (game.Save(++move))
                report(move);
    }

    std::optional<int> NextReport() const
    {
        int move;
        return ::read(reports, &move, sizeof move) == sizeof move ? std::optional(move) : std::nullopt;
    }

    static inline std::chrono::steady_clock::duration timeOfMove = std::chrono::milliseconds(1);
    pid_t process = 0;
    int reports = 0;
};
}  // namespace

TEST(Save, SurvivesWhateverEndsTheProgram)
{
    // In memory, where a sync takes no time: what a killed program has written stays either way.
    const auto usualFolder = DataFolder::Path();
    if (std::filesystem::exists("/dev/shm"))
        DataFolder::Set("/dev/shm/" + usualFolder.filename().string());

    Game().Save(0);  // brings up the cipher once, instead of in every process

    std::mt19937 random(7);
    const auto oneOf = [&](int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); };
    int safeMove = 0;
    bool areBothFilesGood = false;
    for (int round = 0; round < 200 && !HasFailure(); ++round)
    {
        std::string story = "round " + std::to_string(round);
        int oldestAllowed = safeMove;
        if (areBothFilesGood && oneOf(2) == 0)
        {
            // One of them suffers: then the save before the last one may have to do.
            const auto file = DataFolder::Path() / (oneOf(2) ? "KVNPrefbookA.txt" : "KVNPrefbookB.txt");
            const std::size_t length = random() % std::filesystem::file_size(file);
            const bool isLost = oneOf(2) == 0;
            isLost ? static_cast<void>(std::filesystem::remove(file)) : std::filesystem::resize_file(file, length);
            story += ", " + file.filename().string() + (isLost ? " lost" : " cut to " + std::to_string(length));
            --oldestAllowed;
            areBothFilesGood = false;
        }
        SCOPED_TRACE(story);

        const bool isDiskFull = oneOf(4) == 0;
        RunningGame game(isDiskFull);
        EXPECT_GE(game.foundMove, oldestAllowed);
        EXPECT_LE(game.foundMove, safeMove + 1) << "the move that was being saved when the program ended";
        safeMove = game.KillAfter(isDiskFull ? 0 : oneOf(4), oneOf(150) / 100.0);
        areBothFilesGood |= safeMove > game.foundMove + 1;
    }
    std::filesystem::remove_all(DataFolder::Path());
    DataFolder::Set(usualFolder);
}
