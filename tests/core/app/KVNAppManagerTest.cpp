/*
 * Runs a small app with two saved objects through whole lives of the program and checks what
 * survives from one to the next. A Run holds an engine, its managers and the app; Restart replaces
 * it with a new one, so whatever the new objects hold must have come from the data folder. Tests
 * set treats or a failure switch, leave, save or delete, and then read the value back after a
 * restart. The order of calls and hooks is checked through text that the app appends to. For
 * deletions, a child process is killed at one point after another and the next start must put
 * things right.
 */
#include "core/app/KVNAppManager.h"

#include <fstream>
#include <thread>

#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/ptrace.h>
#include <sys/wait.h>
#include <unistd.h>

#include "ConsoleWatch.h"
#include "core/app/KVNInputManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/save/KVNStorageManager.h"
#include "device/Phone.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace
{
/// Counts its treats and fails when it is told to.
struct Cat : KVNIManager
{
    explicit Cat(std::string name) : name(std::move(name)) {}
    void SaveMyData(KVNIStorageWriter& writer) override
    {
        // Zero is left out of the save, and loading takes a missing key as 0. A test can thus tell
        // whether an old value wrongly comes back for a key that is no longer written.
        if (treats != 0)
            writer.SetInt(name, treats);
        // Fails after the write, so the writer already holds the new value and the save has to
        // undo it.
        if (isAsleep)
            throw std::runtime_error(name + " is asleep");
    }
    void LoadMyData(KVNIStorageReader& reader) override
    {
        treats = reader.GetInt(name, 0);
        if (isAsleep)
            throw std::runtime_error(name + " is asleep");
    }
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override
    {
        // Fails before the count, so updates holds just the updates that went through.
        if (isAsleep)
            throw std::runtime_error(name + " is asleep");
        ++updates;
    }

    std::string name;
    int updates = 0;
    int treats = 0;
    bool isAsleep = false;
};

class CatApp : public KVNAppManager
{
public:
    std::string GetAppTitle() const override { return "Cats"; }
    std::string GetAppStoreID() const override { return "cats"; }
    // Five places have to be filled, and the same input manager takes them all. The &* turns what
    // instance() returns into a plain pointer.
    std::array<KVNIManager*, 5> FrameworkManagers() const override
    {
        KVNIManager* input = &*KVNInputManager::instance();
        return {input, input, input, input, input};
    }
    bool NeedsFullFrameRate() const override { return false; }
    bool OnAndroidBackButtonPressed() override { return false; }
    // The count rises before anything can fail, so it includes failed checks. Calling the base
    // method is what completes the checks; while isWaitingForCheck holds that back, the app stays
    // in its start-up.
    void DoSystemChecks() override
    {
        ++systemChecks;
        // The first check has the number 1, so the default of 0 matches none and nothing fails.
        if (systemChecks == failingSystemCheck)
            throw std::runtime_error("the cat sits on the cable");
        if (!isWaitingForCheck)
            KVNAppManager::DoSystemChecks();
    }
    // Goes straight to the base method, past the override above, so it neither counts as a check
    // nor waits.
    void EndSystemChecks() { KVNAppManager::DoSystemChecks(); }
    void DoFirstUpdate() override
    {
        log += "first ";
        KVNAppManager::DoFirstUpdate();
        // The exchange clears the switch as it reads it, so one attempt fails and the next
        // succeeds.
        if (std::exchange(firstUpdateFails, false))
            throw std::runtime_error("not awake yet");
    }
    void OnFirstUpdateFinished() override { log += "finished "; }
    // Logs game time before real time, such as "0.2/0.5 " for a frame of half a second.
    void DoUpdate(KVNTimeVals timeVals) override
    {
        KVNAppManager::DoUpdate(timeVals);
        UpdateObject(&minty, timeVals);
        UpdateObject(&rusty, timeVals);
        log += FormatText("{0}/{1} ", timeVals.deltaGameTime, timeVals.deltaRealTime);
    }
    // The order matters to the tests: when savingBreaksOff is set, minty has been saved and rusty
    // is never reached.
    void SaveMyData(KVNIStorageWriter& writer) override
    {
        KVNAppManager::SaveMyData(writer);
        SaveObject(writer, &minty);
        if (savingBreaksOff)
            throw std::runtime_error("the pen is empty");
        SaveObject(writer, &rusty);
    }
    void LoadMyData(KVNIStorageReader& reader) override
    {
        KVNAppManager::LoadMyData(reader);
        LoadObject(reader, &minty);
        LoadObject(reader, &rusty);
    }
    void HandleSaveLoadFailure(const std::string& type, const std::string&) override { log += type + " "; }

    void OnFreshInstall() override { hooks += "fresh "; }
    void OnNewVersion() override { hooks += "update "; }
    void OnVessaSplashScreenDismissed() override { hooks += "splash "; }
    void OnDeepLinkActivated(const std::string& link) override { hooks += link + " "; }
    void OnAndroidBackButtonReleased() override { hooks += "back "; }
    void PerformResourcesCleanup() override
    {
        KVNAppManager::PerformResourcesCleanup();
        hooks += "cleanup ";
    }

    Cat minty{"minty"}, rusty{"rusty"};
    std::string log, hooks;
    bool firstUpdateFails = false, savingBreaksOff = false;
    int systemChecks = 0, failingSystemCheck = 0;
    bool isWaitingForCheck = false;
};

/// One run of the program after the other, all with the same data folder.
struct Program : testing::Test
{
    struct Run
    {
        // The engine owns the clock and this pointer only lets Frame move it. The order of the
        // members counts: the engine needs the clock, and MakeApp needs the engine.
        ManualClock* clock = new ManualClock;
        Engine engine{std::unique_ptr<Clock>(clock)};
        CatApp* app = MakeApp();

        // The storage and input managers join the root before the app, so they are there when it
        // looks them up through instance().
        CatApp* MakeApp()
        {
            SceneObject& root = engine.world().root();
            root.AddComponent<KVNStorageManager>();
            root.AddComponent<KVNInputManager>();
            return &root.AddComponent<CatApp>();
        }
        // The clock moves before the frame runs, so that this very frame sees the given seconds as
        // its length.
        void Frame(double seconds = 0.02)
        {
            clock->Advance(seconds);
            engine.RunFrame();
        }
    };

    // The old run is destroyed before the new one is built; a plain assignment of make_unique
    // would have both alive for a moment. The three frames are for the system checks, the first
    // update and one normal update, whose traces in the log are then cleared.
    void Restart()
    {
        run.reset();
        run = std::make_unique<Run>();
        run->Frame();
        run->Frame();
        run->Frame();
        run->app->log.clear();
    }
    // Starts the program anew and returns what it has loaded. Pointers into the old run are dead
    // afterwards, while run->app already means the new app, so a test can go on to read the other
    // cat without another restart. Destroying a run doesn't save by itself, so unsaved values are
    // lost here.
    int SavedTreats(Cat CatApp::*cat)
    {
        Restart();
        return (run->app->*cat).treats;
    }

    // This first run has had no frame yet, so a test that doesn't call Restart sees the start-up
    // itself.
    std::unique_ptr<Run> run = std::make_unique<Run>();
};

// Includes the names of subfolders and is empty only for an empty folder. The iterator promises no
// order, so the text serves to notice a change or emptiness, not to be compared with a list.
std::string NamesInDataFolder()
{
    std::string names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(DataFolder::Path()))
        names += entry.path().filename().string() + " ";
    return names;
}

/// Works in a process of its own, which is killed once it has changed so many names in the data folder. False when it
/// had ended by then.
bool IsKilledAfter(int changes, const std::function<void()>& work)
{
    // The child gets a copy of the test's memory but shares the data folder, so the parent sees
    // its work through the disk alone.
    const pid_t process = ::fork();
    if (process == 0)
        [&]() noexcept  // or a child that fails would go on with the other tests
        {
            // Lets the parent watch this process, then stops until the parent has taken its first
            // look at the folder. An exit with 1 makes the check at the end of the function fail.
            if (::ptrace(PTRACE_TRACEME, 0, nullptr, nullptr) != 0)
                ::_exit(1);
            ::raise(SIGSTOP);
            // Unlike exit, _exit runs no exit handlers, so the child doesn't do the parent's
            // cleaning up a second time.
            work();
            ::_exit(0);
        }();

    // Returns as soon as the child has stopped itself, before it has begun its work.
    int status = 0;
    ::waitpid(process, &status, 0);
    // Each look at the folder happens while the child stands still. With 0 changes the loop is
    // skipped and the child is killed before it has done anything.
    std::string names = NamesInDataFolder();
    while (changes > 0 && WIFSTOPPED(status))
    {
        // To the beginning or the end of its next call to the system. A signal that ends it must reach it.
        const int signal = WSTOPSIG(status);
        ::ptrace(PTRACE_SYSCALL, process, nullptr, signal == SIGTRAP || signal == SIGSTOP ? 0L : signal);
        ::waitpid(process, &status, 0);
        // The exchange returns the old names by value, while the right side refers to the variable
        // that has the new ones by then. Files made, renamed or removed count as a change; new
        // contents under the same name don't.
        if (std::exchange(names, NamesInDataFolder()) != names)
            --changes;
    }
    // Still stopped means that the changes were reached in time. SIGKILL works on a stopped
    // process too, and the second wait collects it so that no zombie stays behind.
    if (WIFSTOPPED(status))
    {
        ::kill(process, SIGKILL);
        ::waitpid(process, nullptr, 0);
        return true;
    }
    EXPECT_EQ(status, 0) << "it has failed, or may not be watched";
    return false;
}
}  // namespace

TEST_F(Program, BeginsStepByStep)
{
    CatApp& app = *run->app;
    // The first frame does the checks, the second fails in its first update, the third repeats
    // that and finishes, and the fourth is the first normal one.
    app.firstUpdateFails = true;
    run->Frame();
    EXPECT_EQ(app.log, "") << "the checks have a frame of their own";
    ConsoleWatch::ExpectError("DoFirstUpdateFailed : There was an exception in DoFirstUpdate");
    run->Frame();
    run->Frame();
    EXPECT_EQ(app.log, "first first finished ");
    // Half a second passes, but game time moves by no more than 0.2 in a frame.
    run->Frame(0.5);
    EXPECT_EQ(app.log, "first first finished 0.2/0.5 ");
}

TEST_F(Program, WaitsForAStartUpCheckThatTakesItsTime)
{
    CatApp& app = *run->app;
    app.isWaitingForCheck = true;
    // The first check throws and is repeated. The second returns without completing, and the app
    // then waits instead of asking again, which makes 2 checks in 10 frames.
    app.failingSystemCheck = 1;
    ConsoleWatch::ExpectError("DoSystemChecksFailed : There was an exception in DoSystemChecks");
    for (int frame = 0; frame < 10; ++frame)
        run->Frame();
    EXPECT_EQ(app.systemChecks, 2) << "only one that failed is repeated";
    EXPECT_EQ(app.log, "");

    app.EndSystemChecks();
    run->Frame();
    EXPECT_EQ(app.log, "first finished ");
}

TEST_F(Program, SavesWhenItIsLeft)
{
    // Each way of leaving gets a number of its own, so a value left by the step before can't pass
    // for a new save.
    const auto save = [this](int treats, auto leave)
    {
        run->app->minty.treats = treats;
        leave(run->engine);
        EXPECT_EQ(SavedTreats(&CatApp::minty), treats);
    };
    Restart();
    save(1, [](Engine& engine) { engine.SetPaused(true); });
    save(2, [](Engine& engine) { engine.SetFocus(false); });
    save(3, [](Engine& engine) { engine.Quit(); });
    // A pause saves even straight after another save. Had it been skipped, the 0 would be loaded
    // instead of the 4.
    save(4,
        [this](Engine& engine)
        {
            run->app->minty.treats = 0;
            run->app->SaveApplicationState();
            run->app->minty.treats = 4;
            engine.SetPaused(true);
        });

    // The clock stands still between the save and the lost focus, so the 6 is never written.
    run->app->minty.treats = 5;
    run->app->SaveApplicationState();
    run->app->minty.treats = 6;
    run->engine.SetFocus(false);
    EXPECT_EQ(SavedTreats(&CatApp::minty), 5) << "a lost focus so soon after a save is let pass";
}

TEST_F(Program, KeepsWhatAFailingObjectSavedBefore)
{
    Restart();
    run->app->minty.treats = run->app->rusty.treats = 1;
    run->engine.SetPaused(true);

    // Minty writes its 2 and then throws, so its part must go back to the 1 of the last good save,
    // while rusty's 2 is kept.
    run->app->minty.treats = run->app->rusty.treats = 2;
    run->app->minty.isAsleep = true;
    ConsoleWatch::ExpectError("minty is asleep");
    run->app->SaveApplicationState();
    EXPECT_EQ(SavedTreats(&CatApp::minty), 1);
    EXPECT_EQ(run->app->rusty.treats, 2);

    // In this new run minty has loaded its 1 but not saved yet, so the old value has to come from
    // what was loaded. Rusty writes no key for 0, and its former 2 must not be carried over with
    // minty's value.
    run->app->minty.isAsleep = true;
    run->app->rusty.treats = 0;
    run->app->SaveApplicationState();
    EXPECT_EQ(SavedTreats(&CatApp::minty), 1) << "also when it has only loaded so far";
    EXPECT_EQ(run->app->rusty.treats, 0) << "what another one has dropped doesn't come back";
}

TEST_F(Program, KeepsWhatASaveThatBreaksOffNeverReaches)
{
    Restart();
    run->app->minty.treats = run->app->rusty.treats = 1;
    run->app->SaveApplicationState();

    // The save ends between the two cats: minty's 2 counts, and rusty, who was never asked, keeps
    // the 1 from before.
    run->app->minty.treats = run->app->rusty.treats = 2;
    run->app->savingBreaksOff = true;
    ConsoleWatch::ExpectError("SaveFailed : Not everything was saved");
    run->app->SaveApplicationState();
    run->app->savingBreaksOff = false;
    EXPECT_EQ(SavedTreats(&CatApp::minty), 2);
    EXPECT_EQ(run->app->rusty.treats, 1);
}

TEST_F(Program, RunsAtItsFullRateWhileAMouseWheelTurns)
{
    const auto isFast = [this](int frames)
    {
        while (frames-- > 0)
            run->Frame();
        return run->app->frameRateLimiter().isFullRateInForce();
    };
    // A hundred frames of 0.02 seconds are two seconds, enough for the full rate of the start to
    // run out. The same wait shows at the end that the wheel's effect passes too.
    EXPECT_FALSE(isFast(100));
    run->engine.input().TurnWheel({{}, {0, 1}});
    EXPECT_TRUE(isFast(1));
    EXPECT_FALSE(isFast(100));
}

TEST_F(Program, HandsItsWholeStateToWhoeverAsks)
{
    Restart();
    run->app->minty.treats = 3;
    run->app->rusty.treats = 4;
    // Serves as writer and as reader, without the app's own files. The version key shows that the
    // base class adds its state to that of the cats.
    KVNDictionaryStorage otherDevice;
    run->app->SaveMyData(otherDevice);
    EXPECT_EQ(otherDevice.GetInt("minty", 0), 3);
    EXPECT_TRUE(otherDevice.HasKey("OldestAppVersionRan"));

    otherDevice.SetInt("rusty", 9);
    run->app->LoadMyData(otherDevice);
    EXPECT_EQ(run->app->rusty.treats, 9);
}

TEST_F(Program, SavesOnlyWhatIsWrittenAfterAReset)
{
    Restart();
    run->app->minty.treats = 3;
    run->app->SaveApplicationState();
    KVNStorageManager& storage = *KVNStorageManager::instance();
    // The reset drops what the writer held, minty's 3 included, so the file that is written next
    // knows rusty alone.
    storage.GetAndResetStorageWriter(DataFolder::Path()).SetInt("rusty", 1);
    storage.WriteStorageValues(DataFolder::Path());
    EXPECT_EQ(SavedTreats(&CatApp::minty), 0);
    EXPECT_EQ(run->app->rusty.treats, 1);
}

TEST_F(Program, KeepsACopyOfTheSaveThatAnObjectCouldNotLoad)
{
    Restart();
    run->app->minty.treats = 5000;
    run->engine.Quit();

    // Restart would run its frames at once, but minty has to be asleep before the frames in which
    // the app loads.
    run.reset();
    run = std::make_unique<Run>();
    run->app->minty.isAsleep = true;
    ConsoleWatch::ExpectError("minty is asleep");
    run->Frame();
    run->Frame();
    run->app->minty.isAsleep = false;
    // Three saves are one more than there are files A and B, so that the 5000 has every chance to
    // be overwritten there.
    for (int treats : {1, 2, 3})
    {
        run->app->minty.treats = treats;
        run->engine.Quit();
    }
    EXPECT_EQ(SavedTreats(&CatApp::minty), 3);

    // With both files gone, the 5000 can only come from the copy that was put aside when loading
    // failed.
    for (const char* file : {"KVNPrefbookA.txt", "KVNPrefbookB.txt"})
        std::filesystem::remove(DataFolder::Path() / file);
    ConsoleWatch::ExpectError("SavedFileNotFound");
    EXPECT_EQ(SavedTreats(&CatApp::minty), 5000);
}

TEST_F(Program, GoesOnQuietlyBehindAManagerThatFailsEveryFrame)
{
    Restart();
    int heard = 0;
    // The listener refers to a local variable, so it has to be removed before the test ends.
    const int listening = KVNLogger::onErrorLogged().Add([&](const std::string&) { ++heard; });
    ConsoleWatch::ExpectError("minty is asleep");
    run->app->minty.isAsleep = true;
    // The restart has already counted updates. From here rusty must get one in each frame,
    // although minty, who comes before it, throws every time.
    run->app->rusty.updates = 0;
    for (int frame = 0; frame < 600; ++frame)
        run->Frame();
    KVNLogger::onErrorLogged().Remove(listening);
    EXPECT_EQ(run->app->rusty.updates, 600);
    EXPECT_EQ(heard, 3) << "the first, the tenth and the hundredth";
}

TEST_F(Program, TriesAgainWhenTheSaveFails)
{
    Restart();
    // A plain file takes the folder's name, so the folder can't be made again and the save has to
    // fail.
    const auto folder = DataFolder::Path(), away = std::filesystem::path(folder.string() + "-away");
    std::filesystem::rename(folder, away);
    std::ofstream(folder.string()) << "in the way";
    ConsoleWatch::ExpectError("All attempts to save have failed!");
    ConsoleWatch::ExpectError("FileSaveDirectoryNotFoundException");
    ConsoleWatch::ExpectError("PrefbookSaveException");
    run->app->minty.treats = 7;
    run->app->SaveApplicationState();
    // Waits until the attempt has failed; if the way were cleared earlier, the save might still
    // succeed.
    run->engine.fileWorker().Finish();
    std::filesystem::remove_all(away);
    std::filesystem::remove(folder);  // the game makes it anew
    // The next attempt comes between 4.9 and 5.1 seconds later, so this frame is just too early.
    // Its own entry follows the two failures in the log, hence starts_with.
    run->Frame(4.9);
    EXPECT_FALSE(std::filesystem::exists(folder / "KVNPrefbookA.txt"));
    EXPECT_TRUE(run->app->log.starts_with("FileSaveDirectoryNotFoundException PrefbookSaveException "));

    run->Frame(0.2);
    EXPECT_EQ(SavedTreats(&CatApp::minty), 7);
}

TEST_F(Program, EndsWhenAnotherGameHasTakenItsFolder)
{
    ASSERT_TRUE(DataFolder::Claim());
    Restart();
    std::filesystem::remove_all(DataFolder::Path());
    // A lock of flock belongs to the opened file, not to the process, so this descriptor can play
    // the other game from within the same program. LOCK_NB makes the test fail rather than hang if
    // the lock is taken.
    const int otherGame = ::open(DataFolder::Path().c_str(), O_RDONLY | O_DIRECTORY);
    ASSERT_EQ(::flock(otherGame, LOCK_EX | LOCK_NB), 0);
    ConsoleWatch::ExpectError("Another game has the folder");
    ConsoleWatch::ExpectError("All attempts to save have failed!");
    run->app->SaveApplicationState();
    // The refusal must be known before the frame, which then asks the application to quit.
    run->engine.fileWorker().Finish();
    run->Frame();
    EXPECT_TRUE(run->engine.application().wantsToQuit());
    ::close(otherGame);
}

TEST_F(Program, SavesOnWhenTheStoreWasForgotten)
{
    Restart();
    // Waiting for the worker each time makes five separate writes. After the store is cleared, the
    // sixth save must be the one that the next start loads.
    for (int treats : {1, 2, 3, 4, 5})
    {
        run->app->minty.treats = treats;
        run->app->SaveApplicationState();
        run->engine.fileWorker().Finish();
    }
    KVNStorageManager::instance()->ClearAndDeleteCurrPrefbook();
    EXPECT_FALSE(KVNStorageManager::instance()->GetStorageReader(DataFolder::Path()).HasKey("minty"));
    run->app->minty.treats = 6;
    run->app->SaveApplicationState();
    EXPECT_EQ(SavedTreats(&CatApp::minty), 6);
}

TEST_F(Program, DeletesEverythingForGood)
{
    Restart();
    run->app->SaveApplicationState();
    run->app->SaveApplicationState();
    // Besides the saves there are preferences, a cached file and the remains of a write that was
    // cut off; the deletion has to find them all.
    run->engine.preferences().SetText("consent", "yes");
    std::ofstream(DataFolder::Cache() / "calendar") << "1 2 3";
    std::ofstream(DataFolder::Path() / "preferences.json.new2") << "cut off";
    bool isTold = false;
    const Subscription told = run->app->onLocalDataDeleted.Subscribe([&] { isTold = true; });

    EXPECT_TRUE(run->app->DeleteLocalData(/*allowSavingAfter*/ false));
    // Saving isn't allowed any more, so each of these late writes must come to nothing, even the
    // save on quitting.
    run->app->SaveApplicationState();
    run->engine.preferences().SetInt("late", 1);
    run->engine.preferences().Flush();
    Files::Write(DataFolder::Cache() / "late", "an answer that was under way");
    run->engine.Quit();
    EXPECT_TRUE(isTold);
    EXPECT_EQ(NamesInDataFolder(), "");
    // The ban ends with the run: the next start is a fresh install.
    Restart();
    EXPECT_TRUE(run->app->sessionInfo().isFreshInstall);
    EXPECT_FALSE(run->engine.preferences().HasKey("consent"));
}

TEST_F(Program, EndsADeletionHoweverOftenItIsKilled)
{
    const std::filesystem::path note = DataFolder::Path() / "KVNDeletionUnderWay";
    // The first pass kills the deletion itself, the second a start that has to finish a deletion
    // begun earlier.
    for (const bool isSecondTime : {false, true})
    {
        bool isKilled = true;
        // Kills after 0 changes, then 1, then 2, until the child ends before its number is
        // reached. Any failure stops the loop too, as it could otherwise go on for ever.
        for (int changes = 0; isKilled && !HasFailure(); ++changes)
        {
            SCOPED_TRACE(FormatText("{0} after {1} changes", isSecondTime ? "killed again" : "killed", changes));
            Restart();
            run->app->minty.treats = 3;
            run->engine.preferences().SetText("consent", "yes");
            run->engine.preferences().Flush();
            run->engine.Quit();
            // The run ends before the fork, because a child gets only the thread that forked and
            // would hold an engine without its other threads.
            run.reset();
            // The note alone makes the next start believe that a deletion was interrupted.
            if (isSecondTime)
                Files::Write(note, "");
            isKilled = IsKilledAfter(changes,
                [&]
                {
                    Restart();
                    // In the second pass the restart does the deleting. The result is dropped,
                    // since the parent judges by what is left on the disk.
                    if (!isSecondTime)
                        std::ignore = run->app->DeleteLocalData(/*allowSavingAfter*/ false);
                });

            Restart();
            // The consent tells which side of the deletion the kill fell on: if it is left, the 3
            // treats must be too. In the second pass the note was there from the beginning, so
            // nothing may be left even after 0 changes.
            const bool isConsentLeft = run->engine.preferences().HasKey("consent");
            EXPECT_FALSE(isConsentLeft && isSecondTime);
            EXPECT_EQ(run->app->minty.treats, isConsentLeft ? 3 : 0) << "either nothing was deleted or everything";
            EXPECT_FALSE(std::filesystem::exists(note));
        }
    }
}

TEST_F(Program, DeletesNothingWhenItWouldDoSoAtEveryStart)
{
    Restart();
    run->app->minty.treats = 3;
    run->app->SaveApplicationState();
    const std::filesystem::path note = DataFolder::Path() / "KVNDeletionUnderWay";
    // A folder with something in it can be neither replaced by a file nor removed like one. As the
    // note would stay and cause a deletion at every start, nothing is deleted.
    std::filesystem::create_directories(note / "a cat sits here");
    ConsoleWatch::ExpectError("WriteDeletionNote");
    ConsoleWatch::ExpectError("RemoveDeletionNote");
    EXPECT_EQ(SavedTreats(&CatApp::minty), 3);

    // Now the folder is empty and can be removed, so the deletion goes ahead.
    std::filesystem::remove(note / "a cat sits here");
    EXPECT_EQ(SavedTreats(&CatApp::minty), 0) << "like a note on a full disk, this can't be replaced, but removed";
}

TEST_F(Program, SavesAgainAfterADeletionThatAllowsIt)
{
    const std::filesystem::path stuck = DataFolder::Path() / "preferences.json.damaged";
    for (const bool isAllGone : {true, false})
    {
        Restart();
        run->app->minty.treats = 3;
        run->app->SaveApplicationState();
        if (!isAllGone)
        {
            // A folder that isn't empty, under a file's name, makes the deletion incomplete, so it
            // returns false.
            std::filesystem::create_directories(stuck / "a cat sits here");
            ConsoleWatch::ExpectError("DeleteLocalData");
        }
        EXPECT_EQ(run->app->DeleteLocalData(/*allowSavingAfter*/ true), isAllGone);
        // The deletion leaves the objects in memory as they are, so this save writes the 3 again.
        run->app->SaveApplicationState();
        EXPECT_EQ(SavedTreats(&CatApp::minty), 3) << "whatever is left";
    }
}

TEST_F(Program, KeepsItsSavesWhereThePhoneWantsThem)
{
    const std::filesystem::path card = DataFolder::Path() / "card";
    // Set before the restart, so that the new run uses this folder from its beginning.
    Phone::instance().filesDir = card;
    Restart();
    run->app->minty.treats = 3;
    run->app->SaveApplicationState();
    EXPECT_EQ(SavedTreats(&CatApp::minty), 3);
    EXPECT_TRUE(std::filesystem::exists(card / "KVNPrefbookA.txt"));

    EXPECT_TRUE(run->app->DeleteLocalData(/*allowSavingAfter*/ false));
    EXPECT_FALSE(std::filesystem::exists(card / "KVNPrefbookA.txt"));
    EXPECT_EQ(SavedTreats(&CatApp::minty), 0);
}

TEST_F(Program, LeavesTheDiskAloneWhileNothingHappens)
{
    Restart();
    const std::filesystem::path folder = DataFolder::Path();
    std::filesystem::remove_all(folder);
    run->Frame();
    EXPECT_FALSE(std::filesystem::exists(folder)) << "each frame asked for it, which costs time and memory";
    std::filesystem::create_directory(folder);  // for the next test
}

TEST_F(Program, FollowsLaunchLinks)
{
    std::string heard;
    const Subscription listening =
        run->app->OnLaunchedWithUrl.Subscribe([&](const std::string& url) { heard += url + " "; });
    Phone::instance().launchLink = "cats://launch?a=1";
    run->Frame();
    // A link is looked for when the focus returns. The same link isn't reported twice, and the one
    // to "elsewhere" isn't reported at all, which leaves two of the three.
    run->engine.SetFocus(false);
    run->engine.SetFocus(true);
    Phone::instance().launchLink = "cats://elsewhere";
    run->engine.SetFocus(false);
    run->engine.SetFocus(true);
    Phone::instance().launchLink = "cats://parameters?b=2";
    run->engine.SetFocus(false);
    run->engine.SetFocus(true);
    // The phone outlives the test, so the link would reach the next one.
    Phone::instance().launchLink.clear();
    EXPECT_EQ(heard, "cats://launch?a=1 cats://parameters?b=2 ");
}

TEST_F(Program, CallsItsHooks)
{
    run->engine.application().deepLink = "cats://launch";
    for (int frame = 0; frame < 4; ++frame)
        run->Frame();
    EXPECT_EQ(run->app->hooks, "cats://launch fresh splash ");

    run->app->hooks.clear();
    run->engine.application().onDeepLinkActivated.Trigger("cats://parameters");
    // Counts frames: nothing happens in the first, and the cleanup comes in the second.
    run->app->ScheduleMemoryCleanup(2);
    run->Frame();
    EXPECT_EQ(run->app->hooks, "cats://parameters ");
    run->Frame();
    run->engine.input().PressBackKey();
    run->Frame();
    run->engine.input().ReleaseBackKey();
    run->Frame();
    EXPECT_EQ(run->app->hooks, "cats://parameters cleanup back ");

    // Quitting saves under the old version, so the next start finds a save from another version
    // and calls the update hook instead of the one for a fresh install.
    run->engine.Quit();
    Settings::Replace("version", "9.9.9");
    Restart();
    EXPECT_EQ(run->app->hooks, "update splash ");
}

TEST_F(Program, GoesFasterForDevelopers)
{
    Restart();
    // The switch is static and is turned off again for the tests that follow.
    KVNAppManager::DEBUG = true;
    run->app->SetDebugTimeScale(2);
    // Real time doubles from 0.5 to 1. Game time is limited to 0.2 first and then doubled, which
    // gives 0.4.
    run->Frame(0.5);
    KVNAppManager::DEBUG = false;
    EXPECT_EQ(run->app->log, "0.4/1 ");
}

TEST_F(Program, GoesToTheBackgroundWhenNobodyWantsTheBackButton)
{
    Restart();
    bool isInBackground = false;
    const Subscription leaving = run->engine.application().onGoToBackground.Subscribe([&] { isInBackground = true; });
    // CatApp answers the press with false, which leaves it to the framework to act.
    run->engine.input().PressBackKey();
    run->Frame();
    EXPECT_TRUE(isInBackground);
}

TEST(KVNAppManager, NamesTheEnvironmentOutsideProduction)
{
    const std::string version = "Version " + GetAppVersion();
    KVNAppManager::ENV = KVNEnvType::Stage;
    EXPECT_EQ(KVNAppManager::GetVersionDescriptionLabel(), version + " Stage Google");
    KVNAppManager::DEBUG = true;
    EXPECT_EQ(KVNAppManager::GetVersionDescriptionLabel(), version + " Stage Debug Google");
    // In production the label is the bare version, even while DEBUG is on. The test also leaves
    // ENV at this value.
    KVNAppManager::ENV = KVNEnvType::Prod;
    EXPECT_EQ(KVNAppManager::GetVersionDescriptionLabel(), version);
    KVNAppManager::DEBUG = false;
}
