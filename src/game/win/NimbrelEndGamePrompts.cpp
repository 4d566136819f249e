/*
 * Picks the questions a player gets after a win and passes the exit from the results on. When the
 * results are left, the prompts are tried in turn; the first that shows takes over the exit
 * callback, and with none the callback runs at once. Two flags keep questions from being repeated,
 * and waitingForPrompt holds the subscriptions through which the promotion or the rater calls
 * back, until StopWaiting drops them.
 */
#include "game/win/NimbrelEndGamePrompts.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "device/AndroidBuild.h"
#include "device/services/NotificationPermission.h"
#include "game/NimbrelIGameScreens.h"
#include "network/KVNServerTimeManager.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "promotion/VYKCrossPromoManager.h"
#include "services/notifications/KVNAndroidNotificationService.h"
#include "services/notifications/KVNNotificationManager.h"
#include "services/prompts/KVNAppRater.h"
#include "services/prompts/KVNSurveyPrompter.h"
#include "standard/ui/VYKStandardUIManager.h"
#include "statistics/NimbrelStatistics.h"

namespace
{
constexpr int ANDROID_NOTIFICATION_PROMPT_LEVEL_INDEX = 10;

// The manager is checked here because RequestNotificationPermission later uses it without asking
// again.
bool CanAskForNotifications()
{
    return KVNNotificationManager::instance() &&
           AndroidBuild::SDK_INT() >=
               KVNAndroidNotificationService::MIN_ANDROID_SDK_LEVEL_NOTIFICATION_PERMISSION_REQUIRED &&
           NotificationPermission::status() == NotificationPermission::Status::NotRequested;
}

void RequestNotificationPermission()
{
    KVNNotificationManager::instance()->RegisterForLocalNotifications(
        [](bool areEnabled)
        {
            if (areEnabled)
                NimbrelIGameScreens::Current().RefreshComeBackNotifications();
        });
}
}  // namespace

void NimbrelEndGamePrompts::PrepareAppRater()
{
    if (KVNAppRater* rater = NimbrelIGameScreens::Current().appRater())
        rater->PrepareRaterIfNeeded();
}

void NimbrelEndGamePrompts::ShowAndroidNotificationPromptIfNeeded()
{
    // The count must match exactly: at 9 or 11 wins nothing is shown, so a chance missed at 10
    // doesn't come back later.
    if (hasSeenAndroidNotificationPrompt ||
        NimbrelStatistics::instance().totalWins() != ANDROID_NOTIFICATION_PROMPT_LEVEL_INDEX ||
        !CanAskForNotifications())
        return;

    VYKStandardUIManager& ui = *VYKStandardUIManager::vykInstance();
    ui.ShowMessageBox({.headerText = LocKey::VYK_ANDROID_COMEBACK_HOOK_PROMPT_TITLE,
        .bodyText = Localized(LocKey::VYK_ANDROID_COMEBACK_HOOK_PROMPT_BODY, LocKey::CAT_APP_NAME),
        .iconResourceName = ui.GetMessageBoxAppIcon(),
        .button1Text = LocKey::VYK_NO_THANKS,
        .button1Color = KVNMessageBoxConfig::GREY,
        .button2Text = LocKey::VYK_YES,
        .button2Color = KVNMessageBoxConfig::GREEN,
        .button2Action = RequestNotificationPermission});
    // Set whatever the player answers, so coming back to the results with the same ten wins asks
    // nothing.
    hasSeenAndroidNotificationPrompt = true;
}

void NimbrelEndGamePrompts::DisplayEndGamePrompt(const std::function<void()>& onDismissedCallback)
{
    if (!hasShownEndGamePromptThisSession)
    {
        // A prompt that can't be shown must not keep the player on the results.
        Guarded("The prompt after a game",
            [&] { hasShownEndGamePromptThisSession = AttemptToShowPrompt(onDismissedCallback); });
        // The flag takes the attempt's result, so after an attempt that showed nothing it stays
        // false and the next game tries again. Once a prompt is up the callback is that prompt's
        // to call, hence the return.
        if (hasShownEndGamePromptThisSession)
            return;
    }
    onDismissedCallback();
}

bool NimbrelEndGamePrompts::AttemptToShowPrompt(const std::function<void()>& onDismissedCallback)
{
    KVNSurveyPrompter* survey = NimbrelIGameScreens::Current().surveyPrompter();
    // The order is the priority: `||` stops at the first prompt that shows, so the rater gets its
    // turn last.
    return ShowBurstPromotionIfDue(onDismissedCallback) ||
           (survey && survey->AttemptToShowSurveyPrompt(onDismissedCallback)) ||
           ShowAppRaterIfNeeded(onDismissedCallback);
}

bool NimbrelEndGamePrompts::ShowBurstPromotionIfDue(const std::function<void()>& onDismissedCallback)
{
    const auto promos = VYKCrossPromoManager::instance();
    const auto serverTime = KVNServerTimeManager::instance();
    if (!promos || !serverTime || !promos->IsCpxBurstEnabled() ||
        !promos->DisplayBurstPromotionForDate(serverTime->currentTime()))
        return false;

    // The callback is copied, since the reference may be gone by the time the player answers. Both
    // subscriptions are let go before the callback can start another wait.
    const auto goOn = [this, onDismissedCallback](const VYKCrossPromoGetXData&)
    {
        StopWaiting();
        onDismissedCallback();
    };
    waitingForPrompt = {promos->burstDeclined.Subscribe(goOn), promos->burstAccepted.Subscribe(goOn)};
    return true;
}

bool NimbrelEndGamePrompts::ShowAppRaterIfNeeded(const std::function<void()>& onDismissedCallback)
{
    KVNAppRater* rater = NimbrelIGameScreens::Current().appRater();
    if (!rater)
        return false;
    // The store may decide to show nothing, and then the button that was pressed must still do its work.
    waitingForPrompt = {rater->onDismissedCallback.Subscribe(onDismissedCallback),
        rater->onStoreReviewFinished.Subscribe(onDismissedCallback)};
    // Subscribing comes before this call, so an event raised during it isn't lost. On false the
    // subscriptions go, because DisplayEndGamePrompt then calls back itself and a late event would
    // do it a second time.
    const bool isShown = rater->Show();
    if (!isShown)
        StopWaiting();
    return isShown;
}
