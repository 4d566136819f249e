/*
 * Drives the game from the engine's callbacks: start-up, frames, pauses, links, saving and the
 * deletion of local data. DoFrame passes through three stages, system checks, first update and
 * regular updates, and a flag opens each next one only when the former has succeeded. Saving hangs
 * on the same progress, so that nothing is written before the old save was read. A deletion leaves
 * a note on disk while it runs, by which the next start can take it up again.
 */
#include "core/app/KVNAppManager.h"

#include <algorithm>
#include <filesystem>

#include "core/app/KVNInputManager.h"
#include "core/phone/KVNLaunchLink.h"
#include "core/save/KVNSaveChain.h"
#include "core/save/KVNSaveFailure.h"
#include "core/save/KVNStorageManager.h"
#include "device/AndroidActivity.h"
#include "device/AndroidBuild.h"
#include "device/KVNLaunchActivity.h"
#include "device/KVNUtils.h"
#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace
{
// Limits only game time: at a factor of 1, a frame of 3 seconds moves the game by 0.2 while 3 is
// passed on as real time.
constexpr float MAX_GAME_FRAME = 0.2f;
constexpr double MIN_SECONDS_BETWEEN_SAVES = 1, SECONDS_BEFORE_RETRY = 5;

double Now()
{
    return Engine::instance().clock().Now();
}

/// Lives as long as the engine, so that not even a manager that is being destroyed writes anything.
struct WritableAfterThisRun
{
    ~WritableAfterThisRun() { DataFolder::SetWritable(true); }
};

KVNPrefbook& Store()
{
    return KVNStorageManager::instance()->GetStorageWriter(GetPersistentDataPath());
}

/// A file that is there for as long as a deletion is under way.
std::filesystem::path DeletionNote()
{
    return DataFolder::Path() / "KVNDeletionUnderWay";
}

bool DeleteFiles(KVNPrefbook& store)
{
    // Each step counts by itself: one that fails must not keep the others from deleting. The preferences know where
    // saves may lie, so they go after these.
    constexpr const char* where = "DeleteLocalData";
    bool isAllGone = Guarded(where, [&] { store.DeleteAllFilesOnDisk(); });
    // `&=` runs its right side even after a failure, where `&&` would skip the remaining steps.
    isAllGone &= Guarded(where, [] { Engine::instance().preferences().DeleteAll(); });
    isAllGone &= Guarded(where, [] { KVNUtils::ClearDefaultSharedPreferences(); });
    isAllGone &= Guarded(where, [] { std::filesystem::remove_all(DataFolder::Cache()); });
    return isAllGone;
}

// The file is empty because its mere existence is the signal.
bool WriteDeletionNote()
{
    return Guarded("WriteDeletionNote", [] { Files::Write(DeletionNote(), ""); });
}

bool RemoveDeletionNote()
{
    return Guarded("RemoveDeletionNote", [] { Files::Remove(DeletionNote()); });
}
}  // namespace

std::string KVNAppManager::GetVersionDescriptionLabel()
{
    if (ENV == KVNEnvType::Prod)
        return "Version " + GetAppVersion();
    return FormatText("Version {0} {1}{2} Google", GetAppVersion(), ENV, DEBUG ? " Debug" : "");
}

void KVNAppManager::NavigateToZentrovaWebsite()
{
    Engine::instance().application().OpenAddress(Settings::Text("websiteAddress"));
}

void KVNAppManager::NavigateToZentrovaStorePage()
{
    Engine::instance().application().OpenAddress(Settings::Text("storePageAddress"));
}

void KVNAppManager::NavigateToFacebookLikePage()
{
    Engine::instance().application().OpenAddress(Settings::Text("socialPageAddress"));
}

// The life of the program

void KVNAppManager::DoCreate()
{
    KVNSingletonBehaviour::DoCreate();
    // Comes before the save is read, or what should be gone would be loaded again.
    FinishDeletion();
    _frameRateLimiter = std::make_unique<KVNFrameRateLimiter>();
    SetExceptionReporter(&KVNLogger::PassOnException);
    saveFailureSubscription = KVNSaveFailure::onSaveLoadFailure().Subscribe(
        [this](const std::string& type, const std::string& description) { HandleSaveLoadFailure(type, description); });
    _sessionInfo.onFreshInstall = [this] { OnFreshInstall(); };
    _sessionInfo.onNewVersion = [this] { OnNewVersion(); };
}

void KVNAppManager::DoStart()
{
    // Remembered even if LaunchUrl rejects it, so that the next focus doesn't take the same link
    // for a new one.
    lastLaunchUrl = KVNLaunchActivity::GetLaunchURL();
    LaunchUrl(lastLaunchUrl);

    Application& application = Engine::instance().application();
    // A link that came before the subscription below raises no event here, so it is picked up by
    // hand.
    if (!application.deepLink.empty())
        OnDeepLinkActivated(application.deepLink);
    deepLinkSubscription =
        application.onDeepLinkActivated.Subscribe([this](const std::string& link) { OnDeepLinkActivated(link); });
    HandleLaunchFromNotification();
}

void KVNAppManager::SetDebugTimeScale(float timeScale)
{
    Engine::instance().timeScale = _debugTimeScale = timeScale;
}

void KVNAppManager::DoFrame(float)
{
    // Set again at every frame, so that in debug mode no other change of the engine's time scale
    // lasts.
    if (DEBUG)
        Engine::instance().timeScale = _debugTimeScale;
    const float realTime = Engine::instance().deltaTime(), factor = DEBUG ? _debugTimeScale : 1;
    if (!haveSystemChecksBeenCompleted)
    {
        // The flag falls once the checks run without throwing, but they may complete later. Until
        // then every frame ends here, and so does the one in which they complete.
        if (doSystemsNeedToBeChecked)
            doSystemsNeedToBeChecked = !Guarded(
                "DoSystemChecksFailed : There was an exception in DoSystemChecks", [this] { DoSystemChecks(); });
        return;
    }
    if (!hasDoFirstUpdateBeenCalled)
    {
        // Set before the listeners are told, so they already see FirstUpdatePerformed() as true.
        // Regular updates begin with the following frame.
        hasDoFirstUpdateBeenCalled =
            Guarded("DoFirstUpdateFailed : There was an exception in DoFirstUpdate", [this] { DoFirstUpdate(); });
        if (!hasDoFirstUpdateBeenCalled)
            return;
        OnFirstUpdateFinished();
    }
    else
        DoUpdate(KVNTimeVals{std::min(realTime, MAX_GAME_FRAME), realTime} * KVNTimeVals{factor, factor});

    CleanUpMemoryWhenDue();
    if (!std::exchange(vessaSplashScreenDismissed, true))
        OnVessaSplashScreenDismissed();
    RetryFailedSave();
    HandleBackButton();
}

void KVNAppManager::CleanUpMemoryWhenDue()
{
    // With 2 scheduled, this frame counts down to 1 and the next to 0, which cleans up. At 0 or
    // below nothing is pending, and the count stands still.
    if (numFramesBeforeMemoryCleanup > 0 && --numFramesBeforeMemoryCleanup == 0)
        PerformResourcesCleanup();
}

void KVNAppManager::PerformResourcesCleanup()
{
    Engine::instance().UnloadUnusedAssets();
}

// A failure starts all of this over with the next frame, including the load and the managers that
// had already got through, so each step must bear being repeated.
void KVNAppManager::DoFirstUpdate()
{
    LoadApplicationState();
    InitializeABTestManager();
    for (KVNIManager* manager : FrameworkManagers())
        manager->DoFirstUpdate();
    _frameRateLimiter->DoFirstUpdate();
    frameRateBlocker = _frameRateLimiter->AddFrameRateLimiterBlocker([this] { return NeedsFullFrameRate(); });
    KeepFullFrameRateWhileTouched();
}

void KVNAppManager::OnFirstUpdateFinished()
{
    onFirstUpdateFinished.Trigger();
    AttemptPendingRestore();
}

void KVNAppManager::KeepFullFrameRateWhileTouched()
{
    const auto keepGoing = [this](auto...) { _frameRateLimiter->ResetTimer(1); };
    KVNInputManager& input = *KVNInputManager::instance();
    touchSubscriptions = {input.onTouchStarted.Subscribe(keepGoing), input.onTouchHappening.Subscribe(keepGoing),
        input.onTouchBecameDrag.Subscribe(keepGoing), input.onTouchEnded.Subscribe(keepGoing)};
}

// Each object is guarded by itself, so one that throws doesn't keep those after it from their
// update.
void KVNAppManager::DoUpdate(KVNTimeVals timeVals)
{
    for (KVNIManager* manager : FrameworkManagers())
        UpdateObject(manager, timeVals);
    // Touches reset the timer through their events, while the wheel is asked here, before the
    // limiter's own update.
    if (Engine::instance().input().wheelTurn())
        _frameRateLimiter->ResetTimer(1);
    UpdateObject(_frameRateLimiter.get(), timeVals);
    UpdateObject(&_frameRateTracker, timeVals);
}

void KVNAppManager::UpdateObject(KVNIUpdatable* object, KVNTimeVals timeVals)
{
    if (object)
        Guarded("DoUpdate", [&] { object->DoUpdate(timeVals); });
}

void KVNAppManager::HandleBackButton()
{
    const Input& input = Engine::instance().input();
    if (!input.wentBackKeyDown() && input.wentBackKeyUp())
        OnAndroidBackButtonReleased();
    if (input.wentBackKeyDown() && !OnAndroidBackButtonPressed())
        AndroidActivity::moveTaskToBack();
}

void KVNAppManager::DoPause(bool isPaused)
{
    if (!isPaused)
    {
        OnResume();
        return;
    }
    // Guarded so that an exception in a game's OnPause can't prevent the save.
    Guarded("OnPause", [this] { OnPause(); });
    SaveApplicationState();
}

void KVNAppManager::DoFocus(bool hasFocus)
{
    constexpr int LAST_LEVEL_THAT_ALWAYS_PAUSES = 30;
    // Level 30 leaves the save to the pause, 31 saves here already. Focus can come and go quickly,
    // hence the least time between saves applies.
    if (hasFocus)
        FollowNewLaunchUrl();
    else if (AndroidBuild::SDK_INT() > LAST_LEVEL_THAT_ALWAYS_PAUSES)
        SaveApplicationState(/*ignoreMinTimeBetweenSavesRule*/ false);
}

// Links

void KVNAppManager::FollowNewLaunchUrl()
{
    const std::string url = KVNLaunchActivity::GetLaunchURL();
    // The activity may still report the link already followed; without the comparison each return
    // of focus would trigger it again.
    if (!url.empty() && url != lastLaunchUrl)
        LaunchUrl(url);
}

void KVNAppManager::LaunchUrl(const std::string& url)
{
    if (!IsValidLaunchUrl(url))
        return;
    OnLaunchedWithUrl.Trigger(url);
    lastLaunchUrl = url;
}

// Saving

void KVNAppManager::SaveApplicationState(
    bool ignoreMinTimeBetweenSavesRule, bool ignoreInitializedRule, bool /*saveCloudData*/)
{
    // Before the load the objects hold only their defaults, and saving those would overwrite the
    // player's progress.
    if (!savingIsAllowed || !(ignoreInitializedRule ? hasLoadedSave : hasDoFirstUpdateBeenCalled))
        return;
    // The initial -1 lets a save at time 0 through, as 0 - -1 is 1 and not below the minimum.
    // After a failed save the limit doesn't apply.
    if (!ignoreMinTimeBetweenSavesRule && Now() - timeOfLastSave < MIN_SECONDS_BETWEEN_SAVES &&
        !KVNStorageManager::instance()->hasSaveFailed())
        return;

    // Marks the attempt, not its success, so a retry waits 5 seconds from here.
    timeOfLastSave = Now();
    KVNStorageManager& storage = *KVNStorageManager::instance();
    KVNPrefbook& store = storage.GetAndResetStorageWriter(GetPersistentDataPath());
    // When saving breaks off halfway, the former entries are kept and the store is still written
    // below.
    if (!Guarded("SaveFailed : Not everything was saved", [&] { SaveMyData(store); }))
        store.KeepFormerEntries();
    storage.WriteStorageValues(GetPersistentDataPath());
}

void KVNAppManager::RetryFailedSave()
{
    if (!KVNStorageManager::instance()->hasSaveFailed())
        return;
    // Whatever is played from now on would be lost, and the player may not know of the other game.
    if (DataFolder::IsTaken())
        Engine::instance().application().Quit();
    else if (Now() - timeOfLastSave >= SECONDS_BEFORE_RETRY)
        SaveApplicationState();
}

void KVNAppManager::LoadApplicationState()
{
    LoadMyData(KVNStorageManager::instance()->GetAndReloadStorageReader(GetPersistentDataPath()));
    // Reached only if loading didn't throw; otherwise saving stays blocked and the first update is
    // tried again.
    hasLoadedSave = true;
}

void KVNAppManager::SaveMyData(KVNIStorageWriter& writer)
{
    SaveObject(writer, &_sessionInfo);
}

void KVNAppManager::LoadMyData(KVNIStorageReader& reader)
{
    LoadObject(reader, &_sessionInfo);
}

// A null object keeps its former entries in our own store, and is passed over with any other
// writer. There an existing object writes directly, under a guard.
void KVNAppManager::SaveObject(KVNIStorageWriter& writer, KVNISaveable* object)
{
    auto* store = dynamic_cast<KVNPrefbook*>(&writer);
    if (store && object)
        store->SaveObject(*object);
    else if (store)
        store->KeepFormerEntries();
    else if (object)
        Guarded("An object was not saved elsewhere", [&] { object->SaveMyData(writer); });
}

void KVNAppManager::LoadObject(KVNIStorageReader& reader, KVNISaveable* object)
{
    auto* store = dynamic_cast<KVNPrefbook*>(&reader);
    if (store && object)
        store->LoadObject(*object);
    else if (object)
        Guarded("An object was not loaded from elsewhere", [&] { object->LoadMyData(reader); });
}

// Allowing also makes the data folder writable; forbidding only stops SaveApplicationState and
// leaves the folder as it is.
void KVNAppManager::SetSavingIsAllowed(bool allowSaving)
{
    savingIsAllowed = allowSaving;
    if (allowSaving)
        DataFolder::SetWritable(true);
}

bool KVNAppManager::DeleteLocalData(bool allowSavingAfter)
{
    // Written while the folder still takes files and before anything is deleted, so that a run
    // ended at any later point leaves the note behind.
    WriteDeletionNote();
    Engine& engine = Engine::instance();
    engine.Service<WritableAfterThisRun>();
    DataFolder::SetWritable(false);
    SetSavingIsAllowed(false);
    // Writes already handed over must be through before deleting, or one could bring a file back
    // afterwards.
    engine.fileWorker().Finish();

    bool isAllGone = DeleteFiles(Store());
    // The next start tries again to delete what is left, unless there will be something new by then.
    if (isAllGone || allowSavingAfter)
        isAllGone &= RemoveDeletionNote();
    onLocalDataDeleted.Trigger();

    // Only after the listeners, so that nothing they do can save in between. If a step failed and
    // saving stays off, the note remains for the next start.
    SetSavingIsAllowed(allowSavingAfter);
    return isAllGone;
}

void KVNAppManager::FinishDeletion()
{
    // With an error code, a folder that can't be reached counts as having no note instead of
    // throwing.
    std::error_code unreachable;
    if (!std::filesystem::exists(DeletionNote(), unreachable))
        return;
    // A note that stays would delete at every start what was played since. One that can be replaced can be removed, and
    // is there at every moment, should the program be ended again. On a full disk it can only be removed.
    if (!WriteDeletionNote() && !RemoveDeletionNote())
        return;
    // A store of its own, because this may run before there is a storage manager to ask for one.
    KVNPrefbook store(std::make_shared<KVNSaveChain>(GetPersistentDataPath(), /*key*/ ""));
    DeleteFiles(store);
    // Also when something stays: it must not cost the player whatever is played from now on.
    RemoveDeletionNote();
}
