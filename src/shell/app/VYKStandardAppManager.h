#pragma once

#include "core/app/KVNAppManager.h"
#include "services/notifications/VYKAdParamAndroidComeBackNotificationProvider.h"
#include "services/prompts/VYKIWeeklyEvents.h"
#include "services/prompts/VYKTermsOfServiceUpdatePrompt.h"
#include "services/prompts/VYKUserTrackingPopup.h"

class VYKIPlayfieldButton;

/// What every game of the framework does at its start: drives the interface, hears of the maker's parameters, and shows
/// at most one prompt.
class VYKStandardAppManager : public KVNAppManager
{
public:
    VYKStandardAppManager();
    /// Empty when the scene's manager is of another kind.
    static Ref<VYKStandardAppManager> vykInstance();

    virtual bool IsRightHandedMode() const = 0;
    /// Now, or after the first update if that is still to come.
    void AttemptToShowStartupPrompts();
    /// Once, when the game has come to rest after its start. Answers whether one was shown.
    virtual bool ShowStartupPrompts();
    /// For a game with weekly events; the same, once it has come to rest.
    virtual bool AttemptToShowWeeklyEventStartupPrompts();
    bool AttemptToShowUserTrackingPopup(std::function<void()> onPopupDismissed, bool shouldShowPrePopup);
    VYKUserTrackingPopup userTrackingPopup;
    /// The game makes it in its first update, if it wants such reminders.
    std::unique_ptr<VYKAdParamAndroidComeBackNotificationProvider> adParamAndroidComeBackNotificationProvider;

    /// The player is signed in when the game next offers it, if there is a service for that.
    void ScheduleUserAuthentication() { userAuthenticationScheduled = true; }
    void AuthenticateUserIfScheduled(bool authenticateFromLaunch, float delay);
    /// Whether features that need much memory may be offered; the remote configuration says how much.
    static bool DoesDeviceMeetMemoryFeatureThreshold();

    /// Only until a first update has ever been finished.
    virtual bool ShouldWaitForAdParamsToDismissLoadingScreen() const { return !hasEverPerformedATTPromptStartupDelay; }

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    // A game's managers that need an order or wiring of their own. They follow those of the framework.
    virtual void DoFirstGameUpdate() {}
    virtual void DoGameUpdate(KVNTimeVals /*timeVals*/) {}
    virtual void OnGameResume() {}
    virtual void SaveGameData(KVNIStorageWriter& /*writer*/) {}
    virtual void LoadGameData(KVNIStorageReader& /*reader*/) {}
    /// All its others, such as those of goals and weekly events. They come last in every chain: first update, update,
    /// save, load and resume. A missing one may be null.
    virtual std::vector<KVNIManager*> FurtherManagers() const { return {}; }

    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;
    void OnPause() override;
    void OnResume() override;
    void InitializeABTestManager() override;
    void OnFirstUpdateFinished() override;
    /// What a link brought before the managers had begun.
    void AttemptPendingRestore() override;
    virtual void HandleAdParamsReady();
    /// Or known to stay off.
    virtual void OnAllAnalyticsInitialized() { UpdateCrashReporterKeyValues(); }
    /// Lets a crash be found among the player's records.
    virtual void UpdateCrashReporterKeyValues();
    std::array<KVNIManager*, 5> FrameworkManagers() const override;
    bool NeedsFullFrameRate() const override;
    bool OnAndroidBackButtonPressed() override;
    void OnDeepLinkActivated(const std::string& link) override;

private:
    /// Null in a game without them, and while they are switched off.
    VYKIWeeklyEvents* WeeklyEvents() const;
    void KeepRestoreLink(std::string url);
    void TellNewPlayfieldButtonOfHand();

    VYKTermsOfServiceUpdatePrompt termsOfServicePrompt;
    bool hasEverPerformedATTPromptStartupDelay = false;
    bool userAuthenticationScheduled = false;
    Ref<VYKIPlayfieldButton> knownPlayfieldButton;
    std::string pendingWeeklyEventsBadgeCollectionRestoreCode, pendingWeeklyEventsBadgeCollectionRestoreHash;
};
