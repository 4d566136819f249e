// VYKDailyChallengeManager's chapter on reminders and prompts.

#include <algorithm>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"
#include "services/notifications/KVNNotification.h"
#include "services/notifications/KVNNotificationChannel.h"
#include "services/notifications/KVNNotificationManager.h"

// Reminders

void VYKDailyChallengeManager::RegisterNotificationChannel()
{
    constexpr int LOW_IMPORTANCE = 2;
    const Ref<KVNNotificationManager> notifications = KVNNotificationManager::instance();
    // Without a notification manager, or while services aren't allowed, no channel is registered
    // and Init simply goes on.
    if (notifications && KVNUserDataRightsFlagHandler::instance().AreServicesAllowed())
        notifications->RegisterNotificationChannel(std::make_shared<KVNNotificationChannel>(NOTIFICATION_CHANNEL_ID,
            Get(LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_TITLE), Get(LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_BODY),
            LOW_IMPORTANCE, GetNotificationRequestCodes()));
}

void VYKDailyChallengeManager::CheckNotificationPermission()
{
    const Ref<KVNNotificationManager> notifications = KVNNotificationManager::instance();
    // Works in one direction: when the system has switched notifications off, the game follows,
    // but a permission given back later doesn't switch them on again here.
    if (!_notificationsEnabled || !notifications || notifications->localNotificationsEnabled())
        return;
    SetNotificationsEnabled(false);
    // By now the flag is off and the pending reminders are cancelled, so listeners see the final
    // state.
    onNotificationsDisabledExternally.Trigger();
}

void VYKDailyChallengeManager::EnableNotifications(
    std::function<void(bool isAllowed)> osCallback, std::string source, bool askTheOS)
{
    // The system may answer much later, so the callback, which captures this, is tied to the
    // manager's life.
    const auto onAnswer = WhileAlive(this,
        [this, osCallback = std::move(osCallback), source = std::move(source)](bool isAllowed)
        {
            // Only the step from off to on schedules reminders and reports the source. If they
            // were on already, the caller just gets the answer. A refusal doesn't switch anything
            // off.
            if (isAllowed && !_notificationsEnabled)
            {
                SetNotificationsEnabled(true);
                if (!source.empty())
                    onEnabledLocalNotifications.Trigger(source);
            }
            if (osCallback)
                osCallback(isAllowed);
        });
    // When the system should be asked but there is no manager to ask, the answer is no. When it
    // needn't be asked, the answer is yes, at once.
    if (const Ref<KVNNotificationManager> notifications = KVNNotificationManager::instance(); askTheOS && notifications)
        notifications->RegisterForLocalNotifications(onAnswer);
    else
        onAnswer(/*isAllowed*/ !askTheOS);
}

void VYKDailyChallengeManager::DisableNotifications()
{
    if (_notificationsEnabled)
        SetNotificationsEnabled(false);
}

void VYKDailyChallengeManager::SetNotificationsEnabled(bool isEnabled)
{
    // The flag has to change before the refresh, which reads it: switched off, the refresh only
    // cancels; switched on, it cancels and schedules anew.
    _notificationsEnabled = isEnabled;
    RefreshNotifications();
    SaveSoon();
}

void VYKDailyChallengeManager::RefreshNotifications()
{
    if (const Ref<KVNNotificationManager> notifications = KVNNotificationManager::instance())
        notifications->CancelLocalNotifications(GetNotificationRequestCodes());
    ScheduleLocalNotificationsIfNeeded();
}

void VYKDailyChallengeManager::ScheduleLocalNotificationsIfNeeded()
{
    const std::vector<int> requestCodes = GetNotificationRequestCodes();
    // Codes and days are paired by index, so a list of another length schedules nothing and leaves
    // the stored date alone.
    if (!_notificationsEnabled || requestCodes.size() != NOTIFICATION_DAYS.size())
        return;
    const KVNDateTime today = KVNDateTime::Today();
    // Scheduled on 1 March for 20:00, the reminders fall on 2, 3, 4, 8 and 31 March, each at
    // 20:00.
    for (std::size_t index = 0; index < requestCodes.size(); ++index)
        ScheduleNotification(
            GetNotificationTimeForDate(today + std::chrono::days(NOTIFICATION_DAYS[index])), requestCodes[index]);
    // The schedule is later worked out from this date alone, without asking the system what is
    // pending.
    notificationsScheduledDate = today;
}

void VYKDailyChallengeManager::ScheduleNotification(KVNDateTime fireTime, int requestCode)
{
    const Ref<KVNNotificationManager> notifications = KVNNotificationManager::instance();
    if (!notifications)
        return;
    // RefreshNotifications cancels by the codes from GetNotificationRequestCodes, so a
    // notification with any other code would outlast it.
    notifications->ScheduleLocalNotification(KVNNotification{.requestCode = requestCode,
        .notificationChannelID = NOTIFICATION_CHANNEL_ID,
        .title = Get(LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_TITLE),
        .body = Get(LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_BODY),
        .actionTitle = Get(LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_ACTION),
        .largeIconName = GetLargeNotificationIcon(),
        .fireDate = fireTime,
        .userInfo = {{{NOTIFICATION_FLAG, true}}}});
}

bool VYKDailyChallengeManager::IsNotificationScheduledForDate(KVNDateTime date) const
{
    const auto isThatDay = [&](int days)
    { return date.Date() - notificationsScheduledDate == std::chrono::days(days); };
    // After scheduling on 1 March, 4 March matches as day 3, while 5 March and 1 March itself
    // don't. The flag is tested too because the date stays behind when reminders are switched off.
    return _notificationsEnabled && std::ranges::any_of(NOTIFICATION_DAYS, isThatDay);
}

KVNDateTime VYKDailyChallengeManager::GetNotificationTimeForDate(KVNDateTime date) const
{
    // Any time of day in the given date is dropped. An hour of 20 and a minute of 30 give 20:30
    // local time on that day.
    const KVNTicks timeOfDay = std::chrono::hours(notificationHour) + std::chrono::minutes(notificationMinute);
    return KVNDateTime(date.year(), date.month(), date.day(), timeOfDay, KVNDateTime::Kind::Local);
}

// Prompts

bool VYKDailyChallengeManager::DisplayNonJeweledPromptIfNeeded()
{
    // An exact match is asked for, so a player who has only won on time isn't shown the prompt and
    // it stays owed.
    if (!needsToSeeNonJeweledPrompt || !archives().HasAnyChallengeWithStatus(Status::CompletedLate, /*orHigher*/ false))
        return false;
    needsToSeeNonJeweledPrompt = false;
    ShowNonJeweledPrompt();
    // Keeps the notification prompt from following on the same day.
    notificationPrompt.ForbidPromptUntilDate(KVNDateTime::Today() + std::chrono::days(1));
    return true;
}

void VYKDailyChallengeManager::ShowNonJeweledPrompt()
{
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::VYK_JEWELED_CROWN_PROMPT_TITLE,
        .bodyText = LocKey::VYK_JEWELED_CROWN_PROMPT_TEXT,
        .iconResourceName = jeweledCrownMessageBoxIcon(),
        .button1Text = LocKey::VYK_JEWELED_CROWN_PROMPT_DISMISS_BUTTON,
        .button1Color = KVNMessageBoxConfig::BLUE});
}

Phrase VYKDailyChallengeManager::jeweledCrownReminderMessageBoxBodyText() const
{
    return LocKey::VYK_DAILY_CHALLENGE_IN_GAME_REMINDER_TEXT;
}

void VYKDailyChallengeManager::HandleNotificationPromptAnalytic(VYKDailyChallengeNotificationPrompt::AnalyticType type)
{
    // The order has to match the values of AnalyticType, which serve as the index. A value past
    // the end makes at() throw.
    const std::array events = {&onNotificationPrompt1, &onNotificationPrompt2, &onNotificationPrompt3,
        &onNotificationPromptYes1, &onNotificationPromptYes2, &onNotificationPromptYes3};
    events.at(static_cast<std::size_t>(type))->Trigger();
}

void VYKDailyChallengeManager::HandleIntroPromptAnalytic(VYKDailyChallengesIntroPrompter::IntroAnalytic type)
{
    // Paired with IntroAnalytic by position, so a new value there needs its event at the same
    // place here.
    const std::array events = {&onIntroPromptShown, &onIntroPromptPlay, &onIntroPromptDismiss};
    events.at(static_cast<std::size_t>(type))->Trigger();
}
