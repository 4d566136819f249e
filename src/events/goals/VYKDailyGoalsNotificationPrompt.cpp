/*
 * Decides whether to offer goal reminders, shows the message box and remembers how often and when
 * that happened. `AttemptToShow` checks the limits, raises `onPromptShown` and hands over to
 * `Show`, which counts the box whatever the player answers. The answer comes later through
 * callbacks, which raise `onPromptAccepted` or `onPromptDeclined`. The counter and both dates are
 * saved, so the limits also hold after a restart.
 */
#include "events/goals/VYKDailyGoalsNotificationPrompt.h"

#include <algorithm>

#include "content/LocKey.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "events/goals/VYKGoalsManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
// These keys are part of the save format. Under a changed key, an old save would read as its
// default, such as a count of 0, and the player could be asked three more times.
constexpr const char* NUM_TIMES_DISPLAYED_KEY = "NumTimesDisplayed";
constexpr const char* LAST_TIME_DISPLAYED_KEY = "LastTimeDisplayed";
constexpr const char* EARLIEST_DISPLAY_DATE_KEY = "EarliestDisplayDate";
}  // namespace

bool VYKDailyGoalsNotificationPrompt::AttemptToShow(std::function<void()> onCloseCallback)
{
    if (!ShouldShow() || !VYKStandardUIManager::vykInstance())
        return false;
    // Listeners run before the box is made and counted, so at the first showing
    // `numTimesDisplayed` is still 0 for them.
    onPromptShown.Trigger();
    Show(std::move(onCloseCallback));
    return true;
}

bool VYKDailyGoalsNotificationPrompt::ShouldShow() const
{
    // `IsGoalsEnabled` must come first, since the manager is used right after it without a null
    // check.
    return VYKGoalsManager::IsGoalsEnabled() &&
           ShouldShow(numTimesDisplayed, VYKGoalsManager::instance()->goalNotificationsEnabled(), KVNDateTime::Now(),
               earliestDisplayDate, lastTimeDisplayed);
}

// Works on its arguments alone, so the rule can be tried with any time. With 2 showings, the last
// on 1 March at 10:00, it is false until 8 March at 10:00 and true from that moment on. With 3
// showings it stays false.
bool VYKDailyGoalsNotificationPrompt::ShouldShow(int numTimesDisplayed, bool areRemindersEnabled, KVNDateTime now,
    KVNDateTime earliestDisplayDate, KVNDateTime lastTimeDisplayed)
{
    if (numTimesDisplayed >= MAX_NUM_TIMES_SHOWN || areRemindersEnabled || now < earliestDisplayDate)
        return false;
    return now - lastTimeDisplayed >= std::chrono::days(MIN_DAYS_BETWEEN_PROMPTS);
}

void VYKDailyGoalsNotificationPrompt::ForbidPromptUntilDate(KVNDateTime allowedDate)
{
    // Keeps the later date, so several callers can each set a ban without shortening another's.
    earliestDisplayDate = std::max(earliestDisplayDate, allowedDate);
}

void VYKDailyGoalsNotificationPrompt::Show(std::function<void()> onCloseCallback)
{
    VYKStandardUIManager::vykInstance()->ShowView(CreateMessageBox(std::move(onCloseCallback)));
    lastTimeDisplayed = KVNDateTime::Now();
    ++numTimesDisplayed;
}

VYKMessageBoxController& VYKDailyGoalsNotificationPrompt::CreateMessageBox(std::function<void()> onDismissedCallback)
{
    // The box calls these later, and they use `this`, hence `WhileAlive`.
    const auto onDeclined = WhileAlive(this, [this] { onPromptDeclined.Trigger(); });
    const auto onAnswer = WhileAlive(this,
        [this](bool areAllowed)
        {
            // Pressing yes is not enough: `onPromptAccepted` waits for the manager's answer, and a
            // refused permission raises neither event.
            if (areAllowed)
                onPromptAccepted.Trigger();
        });
    const auto onAccepted = [onAnswer]
    {
        // The manager is fetched when the button is pressed, since it may be gone by then.
        if (const auto manager = VYKGoalsManager::instance())
            manager->EnableDailyGoalNotifications(onAnswer, /*onlyEnableIfPermissionGranted*/ true);
    };
    return VYKStandardUIManager::vykInstance()
        ->CreateMessageBox()
        .SetTitle(LocKey::VYK_GOAL_NOTIFICATION_PROMPT_TITLE)
        .SetMainText(LocKey::VYK_GOAL_NOTIFICATION_PROMPT_TEXT)
        .SetImage("img_messagebox_thumbs_up")
        .SetButton1(LocKey::VYK_GOAL_NOTIFICATION_PROMPT_NO, onDeclined, ButtonColor::Grey)
        .SetButton2(LocKey::VYK_GOAL_NOTIFICATION_PROMPT_YES, onAccepted, ButtonColor::Blue)
        .SetCancelable(true)
        .SetCancelAction(onDeclined)
        .SetOnDismissedCompleteAction(std::move(onDismissedCallback));
}

void VYKDailyGoalsNotificationPrompt::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(NUM_TIMES_DISPLAYED_KEY, numTimesDisplayed);
    writer.SetDateTime(LAST_TIME_DISPLAYED_KEY, lastTimeDisplayed);
    writer.SetDateTime(EARLIEST_DISPLAY_DATE_KEY, earliestDisplayDate);
}

void VYKDailyGoalsNotificationPrompt::LoadMyData(KVNIStorageReader& reader)
{
    numTimesDisplayed = reader.GetInt(NUM_TIMES_DISPLAYED_KEY, 0);
    lastTimeDisplayed = reader.GetDateTime(LAST_TIME_DISPLAYED_KEY, {});
    earliestDisplayDate = reader.GetDateTime(EARLIEST_DISPLAY_DATE_KEY, {});
}
