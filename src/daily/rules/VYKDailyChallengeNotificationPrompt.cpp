/*
 * Offers to turn on daily reminders, and keeps the count and dates that limit how often it asks.
 * AttemptToShow checks the limits, reports the showing and then calls Show, which puts up the box
 * and counts it. A yes comes back later through OnYes, when the count has already gone up. Count
 * and dates are saved, so the limits hold across runs.
 */
#include "daily/rules/VYKDailyChallengeNotificationPrompt.h"

#include <algorithm>

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"

namespace
{
constexpr std::string_view NUM_TIMES_KEY = "NumTimesDisplayed";
constexpr std::string_view LAST_TIME_KEY = "LastTimeDisplayed";
constexpr std::string_view EARLIEST_DATE_KEY = "EarliestDisplayDate";
}  // namespace

bool VYKDailyChallengeNotificationPrompt::AttemptToShow()
{
    if (!ShouldShow())
        return false;
    // Must come before Show, which raises the count: the first showing reports with 0 and so sends
    // NotificationPrompt1.
    Report(AnalyticType::NotificationPrompt1, numTimesDisplayed);
    Show();
    return true;
}

bool VYKDailyChallengeNotificationPrompt::ShouldShow() const
{
    return ShouldShow(numTimesDisplayed, VYKDailyChallengeManager::instance()->notificationsEnabled(),
        KVNDateTime::Now(), earliestDisplayDate, lastTimeDisplayed);
}

// Takes its whole state as arguments, so the rule can be tried with chosen dates and without a
// manager.
bool VYKDailyChallengeNotificationPrompt::ShouldShow(
    int numTimesShown, bool areRemindersOn, KVNDateTime now, KVNDateTime earliestDate, KVNDateTime lastTimeShown)
{
    return numTimesShown < MAX_NUM_TIMES_SHOWN && !areRemindersOn && now >= earliestDate &&
           now - lastTimeShown >= std::chrono::days(MIN_DAYS_BETWEEN_PROMPTS);
}

void VYKDailyChallengeNotificationPrompt::Show()
{
    // The box may outlast this object, hence the WhileAlive around the captured pointer.
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_PROMPT_TITLE,
        .bodyText = LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_PROMPT_TEXT,
        .iconResourceName = "img_messagebox_thumbs_up",
        .button1Text = LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_PROMPT_NO,
        .button1Color = KVNMessageBoxConfig::GREY,
        .button2Text = LocKey::VYK_DAILY_CHALLENGE_NOTIFICATION_PROMPT_YES,
        .button2Color = KVNMessageBoxConfig::BLUE,
        .button2Action = WhileAlive(this, [this] { OnYes(); })});
    // Time and count change on showing, not on an answer, so a refusal uses up a turn just as a
    // yes does.
    lastTimeDisplayed = KVNDateTime::Now();
    ++numTimesDisplayed;
}

void VYKDailyChallengeNotificationPrompt::OnYes()
{
    VYKDailyChallengeManager::instance()->EnableNotifications({}, "Intro", /*askTheOS*/ true);
    // Show has already counted this box, so one is taken off: on the second showing the count is
    // 2, and 2 - 1 = 1 gives NotificationYes2.
    Report(AnalyticType::NotificationYes1, numTimesDisplayed - 1);
}

void VYKDailyChallengeNotificationPrompt::Report(AnalyticType first, int showing)
{
    // Adds to the enumerator's number, so the three of a kind must stay in a row. Without the
    // limit, a showing of 3 would turn NotificationPrompt1 into NotificationYes1.
    if (showing < MAX_NUM_TIMES_SHOWN)
        sendAnalytic.Trigger(AnalyticType{static_cast<int>(first) + showing});
}

void VYKDailyChallengeNotificationPrompt::ForbidPromptUntilDate(KVNDateTime date)
{
    earliestDisplayDate = std::max(earliestDisplayDate, date);
}

void VYKDailyChallengeNotificationPrompt::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(NUM_TIMES_KEY, numTimesDisplayed);
    writer.SetDateTime(LAST_TIME_KEY, lastTimeDisplayed);
    writer.SetDateTime(EARLIEST_DATE_KEY, earliestDisplayDate);
}

void VYKDailyChallengeNotificationPrompt::LoadMyData(KVNIStorageReader& reader)
{
    // A stored count outside 0 to 3 is pulled back into range: -2 becomes 0, and 9 becomes 3,
    // which ends the prompts.
    numTimesDisplayed = std::clamp(reader.GetInt(NUM_TIMES_KEY, 0), 0, MAX_NUM_TIMES_SHOWN);
    lastTimeDisplayed = reader.GetDateTime(LAST_TIME_KEY, {});
    earliestDisplayDate = reader.GetDateTime(EARLIEST_DATE_KEY, {});
}
