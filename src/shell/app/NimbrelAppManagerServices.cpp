// NimbrelAppManager's chapter on the rating prompt, surveys and come-back reminders.

#include "ads/KVNAdManager.h"
#include "analytics/events/NimbrelAnalyticsEvents.h"
#include "services/notifications/KVNNotificationManager.h"
#include "services/prompts/KVNAdParamsSurveyDataProvider.h"
#include "services/prompts/KVNAppRater.h"
#include "services/prompts/KVNSurveyPrompter.h"
#include "services/prompts/VYKStandardAppRaterUIProvider.h"
#include "services/prompts/VYKSurveyPromptUIProvider.h"
#include "shell/app/NimbrelAppManager.h"

using namespace NimbrelAnalyticsEvents;

// Until this has run, PrepareAppRater does nothing and AttemptToShowAppRater answers false. The
// listeners capture nothing, so they don't depend on this manager's life.
void NimbrelAppManager::SetUpAppRater()
{
    _appRater = std::make_unique<KVNAppRater>(GetAppStoreID(), std::make_shared<VYKStandardAppRaterUIProvider>());
    _appRater->SetupWithListOfPromptDays(/*daysBetweenPrompts*/ 3, /*daysBetweenCycles*/ 365, {3, 7, 14});
    _appRater->onShowingCallback.AddListener([] { LogAnalytics<AppReviewPromptShown>(); });
    _appRater->onRatedCallback.AddListener([] { LogAnalytics<AppReviewPromptRated>(); });
    _appRater->onRemindCallback.AddListener([] { LogAnalytics<AppReviewPromptRemind>(); });
    _appRater->onNoRateCallback.AddListener([] { LogAnalytics<AppReviewPromptNoRate>(); });
}

void NimbrelAppManager::PrepareAppRater()
{
    if (_appRater)
        _appRater->PrepareRaterIfNeeded();
}

// False has two meanings here: no rater has been set up, or the rater's own Show() answered false.
bool NimbrelAppManager::AttemptToShowAppRater()
{
    return _appRater && _appRater->Show();
}

// The listeners are attached before the prompter receives the invitation, so it never holds one
// whose events go unlogged. The invitation is shared, and lives on with the prompter after this
// method ends.
void NimbrelAppManager::SetUpSurveyPrompter()
{
    const auto invitation = std::make_shared<VYKSurveyPromptUIProvider>();
    invitation->onSurveyPromptShown.AddListener([] { LogAnalytics<SurveyPrompt>(); });
    invitation->onSurveyViewed.AddListener([] { LogAnalytics<SurveyYes>(); });
    invitation->onSurveyDismissed.AddListener([] { LogAnalytics<SurveyNo>(); });
    _surveyPrompter = std::make_unique<KVNSurveyPrompter>(
        std::make_shared<KVNAdParamsSurveyDataProvider>(KVNAdManager::instance()), invitation);
}

// Without a notification manager no come-back provider is made either, even if there are ads.
void NimbrelAppManager::StartNotifications()
{
    const auto notifications = KVNNotificationManager::instance();
    if (!notifications)
        return;
    notifications->DoFirstUpdate();
    // The provider works from the ad manager, so without one the member stays as it was, which is
    // null on a first call. The member belongs to the base class, which leaves it to the game to
    // fill.
    if (const auto ads = KVNAdManager::instance())
        adParamAndroidComeBackNotificationProvider =
            std::make_unique<VYKAdParamAndroidComeBackNotificationProvider>(GetAppTitle(), ads);
}
