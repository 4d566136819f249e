#pragma once

#include <array>
#include <memory>
#include <string>

#include "core/app/KVNAppSessionInfo.h"
#include "core/app/KVNEnvType.h"
#include "core/app/KVNFrameRateLimiter.h"
#include "core/app/KVNFrameRateTracker.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "core/phone/KVNDevice.h"
#include "core/save/KVNICloudSaveable.h"

/// The root of the game. The engine's frames, pauses and links arrive here, and from here every manager is driven, in a
/// fixed order.
///
/// The first frame runs the start-up checks. The next one loads the save and lets every manager begin; when that fails
/// it is tried again with the frame after. From then on each frame updates everybody.
///
/// A game derives from it and adds its own managers, each time after calling the base class.
class KVNAppManager : public KVNSingletonBehaviour<KVNAppManager>, public KVNISaveable, public KVNICloudSaveable
{
public:
    static inline KVNEnvType ENV = KVNEnvType::Prod;
    static inline bool DEBUG = false;

    virtual std::string GetAppTitle() const = 0;
    virtual std::string GetAppStoreID() const = 0;
    /// "Version 1.2.0"; outside production "Version 1.2.0 Dev Debug Google".
    static std::string GetVersionDescriptionLabel();
    static void NavigateToZentrovaWebsite();
    static void NavigateToZentrovaStorePage();
    static void NavigateToFacebookLikePage();

    const KVNAppSessionInfo& sessionInfo() const { return _sessionInfo; }
    KVNFrameRateLimiter& frameRateLimiter() { return *_frameRateLimiter; }
    const KVNFrameRateTracker& frameRateTracker() const { return _frameRateTracker; }

    /// How fast the game goes while `DEBUG` is on.
    float debugTimeScale() const { return _debugTimeScale; }
    void SetDebugTimeScale(float timeScale);

    bool FirstUpdatePerformed() const { return hasDoFirstUpdateBeenCalled; }
    KVNEvent<> onFirstUpdateFinished;
    /// Also with the link that opened the game. Only links of our own get so far, but their values come from outside.
    KVNEvent<std::string> OnLaunchedWithUrl;
    /// For a game that learns by which campaign or page it was found.
    KVNEvent<std::string> OnLaunchedWithSource;

    /// Gives back memory that nobody uses, at the end of so many frames from now, this one included.
    void ScheduleMemoryCleanup(int numFrames) { numFramesBeforeMemoryCleanup = numFrames; }
    virtual void PerformResourcesCleanup();

    // Saving
    /// After anything that the player would hate to lose. Pause, focus loss and quit save by themselves.
    ///
    /// A save that doesn't ignore the least time between two is left out within a second of the last one that went
    /// well. One that ignores the initialisation may come before the first update is through, but never before the
    /// last save was read.
    void SaveApplicationState(
        bool ignoreMinTimeBetweenSavesRule = true, bool ignoreInitializedRule = false, bool saveCloudData = true);
    void SetSavingIsAllowed(bool allowSaving);
    /// For a player who withdraws consent: deletes the save, the preferences and the cache folder. Unless saving is
    /// allowed afterwards, no file is written into the data folder for the rest of the run. False when something stays.
    [[nodiscard]] bool DeleteLocalData(bool allowSavingAfter);
    /// Goes on with a deletion in the middle of which the last run was ended. For whatever comes first in a program,
    /// before it reads anything.
    static void FinishDeletion();
    /// Whoever keeps data elsewhere, or has handed it to others, has it deleted there too.
    KVNEvent<> onLocalDataDeleted;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
    void MergeNewDataFromCloud(KVNIStorageReader&, KVNIStorageReader&) override {}

    void DoCreate() override;
    void DoStart() override;
    void DoFrame(float deltaTime) override;
    void DoPause(bool isPaused) override;
    void DoFocus(bool hasFocus) override;
    void DoQuit() override { SaveApplicationState(); }

protected:
    /// Timers, screen, input, tweens and interface: driven in this order before all others.
    virtual std::array<KVNIManager*, 5> FrameworkManagers() const = 0;
    /// Whether something moves that must not stutter.
    virtual bool NeedsFullFrameRate() const = 0;
    /// False when the interface has no use for the back button; then the game goes to the background.
    virtual bool OnAndroidBackButtonPressed() = 0;

    /// Called once, and again only when it throws. Nothing else begins before it, or whatever it has started, has
    /// called the base class.
    virtual void DoSystemChecks() { haveSystemChecksBeenCompleted = true; }
    /// May run more than once, until it succeeds.
    virtual void DoFirstUpdate();
    /// Right after the load, so that every manager finds the player in their buckets.
    virtual void InitializeABTestManager() {}
    virtual void OnFirstUpdateFinished();
    /// For a game whose players can bring their progress from elsewhere.
    virtual void AttemptPendingRestore() {}
    /// The engine has drawn what it shows of itself at the start.
    virtual void OnVessaSplashScreenDismissed() {}
    // While the save is read.
    virtual void OnFreshInstall() {}
    virtual void OnNewVersion() {}
    virtual void DoUpdate(KVNTimeVals timeVals);
    virtual void OnPause() {}
    virtual void OnResume() {}
    virtual void OnAndroidBackButtonReleased() {}
    virtual void LaunchUrl(const std::string& url);
    virtual void LaunchSource(const std::string& /*launchSource*/) {}
    /// With the link that started the game, and with those that come while it runs.
    virtual void OnDeepLinkActivated(const std::string& /*link*/) {}
    virtual void HandleSaveLoadFailure(const std::string& /*type*/, const std::string& /*description*/) {}
    virtual void HandleLaunchFromNotification() {}

    // One object that fails costs no other anything. Null stands for an object that this run lacks: what it saved in
    // an earlier one stays in the store.
    static void SaveObject(KVNIStorageWriter& writer, KVNISaveable* object);
    static void LoadObject(KVNIStorageReader& reader, KVNISaveable* object);
    static void UpdateObject(KVNIUpdatable* object, KVNTimeVals timeVals);

private:
    void LoadApplicationState();
    void KeepFullFrameRateWhileTouched();
    void RetryFailedSave();
    void HandleBackButton();
    void FollowNewLaunchUrl();
    void CleanUpMemoryWhenDue();

    bool doSystemsNeedToBeChecked = true, haveSystemChecksBeenCompleted = false;
    bool hasDoFirstUpdateBeenCalled = false;
    bool vessaSplashScreenDismissed = false;
    KVNAppSessionInfo _sessionInfo;
    std::string lastLaunchUrl;
    Subscription deepLinkSubscription;

    float _debugTimeScale = 1;
    int numFramesBeforeMemoryCleanup = -1;

    std::unique_ptr<KVNFrameRateLimiter> _frameRateLimiter;
    KVNFrameRateTracker _frameRateTracker;
    Subscription frameRateBlocker;
    std::array<Subscription, 4> touchSubscriptions;

    bool savingIsAllowed = true;
    bool hasLoadedSave = false;
    double timeOfLastSave = -1;
    Subscription saveFailureSubscription;
};
