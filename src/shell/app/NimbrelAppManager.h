#pragma once

#include "game/daily/NimbrelDailyChallengeNewFeaturePrompt.h"
#include "services/prompts/VYKUpdateAppPrompt.h"
#include "shell/app/VYKStandardAppManager.h"

class KVNAppRater;
class KVNPerformanceMonitor;
class KVNSurveyPrompter;

/// The root of this game: adds its own managers to those of the framework, and decides how the player is greeted.
///
/// A manager that the scene doesn't have is skipped.
class NimbrelAppManager : public VYKStandardAppManager
{
public:
    NimbrelAppManager();
    ~NimbrelAppManager() override;
    static Ref<NimbrelAppManager> gameInstance();

    std::string GetAppTitle() const override;
    std::string GetAppStoreID() const override;

    bool IsRightHandedMode() const override;
    bool ShowStartupPrompts() override;
    bool ShouldShowNewFeaturesPrompt() const;
    /// Once, for those who have played since before cats could be turned. Answers whether it was due.
    bool AttemptToShowNewFeaturesPrompt(std::function<void()> onCloseCallback);
    VYKUpdateAppPrompt updateAppPrompt;
    NimbrelDailyChallengeNewFeaturePrompt dailyChallengesNewFeaturePrompt;

    // The prompts after a game; null before the start hook.
    KVNAppRater* appRater() const { return _appRater.get(); }
    KVNSurveyPrompter* surveyPrompter() const { return _surveyPrompter.get(); }
    void PrepareAppRater();
    bool AttemptToShowAppRater();

    void DoStart() override;

protected:
    void DoFirstGameUpdate() override;
    void DoGameUpdate(KVNTimeVals timeVals) override;
    void OnGameResume() override;
    void SaveGameData(KVNIStorageWriter& writer) override;
    void LoadGameData(KVNIStorageReader& reader) override;
    void HandleSaveLoadFailure(const std::string& type, const std::string& description) override;
    void LaunchUrl(const std::string& url) override;
    void LaunchSource(const std::string& launchSource) override;
    void HandleLaunchFromNotification() override;

private:
    /// In the order in which they are saved and loaded.
    std::vector<KVNISaveable*> Saveables();
    void InitializeUserDataRightsManager();
    void HandleAnalyticsInitialized();
    void SaveAfterEveryChoice();
    void SetUpAppRater();
    void SetUpSurveyPrompter();
    void StartNotifications();
    void StartAds();
    void StartPerformanceMonitor();
    void OnAdParamsReady();
    void ReportTheStart();
    void KeepScreenAsThePlayerWishes();
    bool IsPlayerStillBeingIntroduced() const;
    void OnEnteredFromDailyChallengeNotification();
    bool AttemptToShowDailyChallengeReminders();

    std::unique_ptr<KVNAppRater> _appRater;
    std::unique_ptr<KVNSurveyPrompter> _surveyPrompter;
    std::unique_ptr<KVNPerformanceMonitor> performanceMonitor;
    std::array<Subscription, 3> dataRightsSubscriptions;
    /// A reminder that was tapped before the start-up prompts is left to them.
    bool enteredFromDailyChallengeNotification = false, haveStartupPromptsRun = false;
    bool showedNewFeaturePrompt = false;
    bool hasToldNewFeaturesInThisRun = false;
};
