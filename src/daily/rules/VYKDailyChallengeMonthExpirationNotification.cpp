/*
 * Decides near a month's end whether to put up a message box about the month before, and starts an
 * earlier daily board if the player accepts. AttemptToShow asks ShouldShow, marks this run as
 * served and calls Show, which stamps lastDayShown. The stamp is saved and spaces the warnings
 * across runs, while _hasShown is not saved and stops a second one within a run.
 */
#include "daily/rules/VYKDailyChallengeMonthExpirationNotification.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "content/texts/MonthNames.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/time/KVNCalendar.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"

namespace
{
constexpr std::string_view LAST_DAY_SHOWN_KEY = "DAILY_CHALLENGE_EXPIRATION_NOTIFICATION_LAST_SHOWN";
// Today is not counted: in a month of 31 days 31 - 24 = 7, so the warning may come from the 24th
// on, and in one of 28 days from the 21st.
constexpr int MOST_DAYS_LEFT_IN_MONTH = 7;
// Longer than the eight days in which a warning may come, so further runs at the same month's end
// do not repeat it.
constexpr std::chrono::days TIME_BETWEEN_WARNINGS(10);

void PlayOldestMonth()
{
    // Going to the first of the month before stepping back avoids days that a shorter month lacks:
    // one month back from 31 March gives 1 February.
    const KVNDateTime month =
        AddMonths(GetFirstDayOfMonth(KVNDateTime::Today()), -DailyChallenges().numMaxMonthsPlayableInPast());
    const KVNDateTime day = DailyChallenges().GetBestAvailableDailyChallengeDateInMonth(month);
    // Checked before the dismissal, so that the open views stay when the chosen day is already
    // completed.
    if (DailyChallenges().HasChallengeBeenCompleted(day))
        return;
    KVNUIManager::instance()->DismissAllViewsImmediately();
    DailyChallenges().PlayDailyChallengeGame(day);
}
}  // namespace

bool VYKDailyChallengeMonthExpirationNotification::AttemptToShow(KVNDateTime currentDateTime)
{
    if (!ShouldShow(currentDateTime))
        return false;
    // Set here and not in Show, so a direct call of Show leaves this run's warning unused.
    _hasShown = true;
    Show();
    return true;
}

bool VYKDailyChallengeMonthExpirationNotification::ShouldShow(KVNDateTime date) const
{
    // The last warning lies ahead when the device's clock has been set back since.
    const bool hasWarnedLately = std::chrono::abs(date - lastDayShown) < TIME_BETWEEN_WARNINGS;
    return !_hasShown && !KVNAppManager::instance()->sessionInfo().isFreshInstall &&
           DailyChallenges().GetNumCrownsEarnedInMonth(date) >= MINIMUM_COMPLETED_CHALLENGES_FOR_WARNING &&
           GetDaysInMonth(date) - date.day() <= MOST_DAYS_LEFT_IN_MONTH &&
           !KVNUIManager::instance()->IsShowingUI<KVNIPopup>() && !hasWarnedLately &&
           DailyChallenges().GetTrophyTypeEarnedInMonth(AddMonths(date, -1)) != VYKDailyChallengeTrophyType::Gold;
}

void VYKDailyChallengeMonthExpirationNotification::Show()
{
    const KVNDateTime now = lastDayShown = KVNDateTime::Now();
    // Counts from the present month: in March, -1 names February and 1 names April.
    const auto nameOfMonthIn = [&](int months)
    { return LocalizedMonthName(AddMonths(now, months).month(), /*titleCase*/ false); };
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::VYK_DAILY_CHALLENGES_EXPIRATION_HEADER,
        .bodyText = Localized(LocKey::VYK_DAILY_CHALLENGES_EXPIRATION_MESSAGE, nameOfMonthIn(-1), nameOfMonthIn(1)),
        .iconResourceName = "img_messagebox_warning",
        .button1Text = LocKey::VYK_DAILY_CHALLENGES_EXPIRATION_DISMISS_BUTTON,
        .button1Color = KVNMessageBoxConfig::GREY,
        .button2Text = LocKey::VYK_DAILY_CHALLENGES_EXPIRATION_AFFIRM_BUTTON,
        .button2Color = KVNMessageBoxConfig::GREEN,
        .button2Action = PlayOldestMonth});
    // Keeps the reminder prompt from following this box within a day. A later date already set
    // there stands.
    DailyChallenges().notificationPrompt.ForbidPromptUntilDate(now + std::chrono::days(1));
}

void VYKDailyChallengeMonthExpirationNotification::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetDateTime(LAST_DAY_SHOWN_KEY, lastDayShown);
}

void VYKDailyChallengeMonthExpirationNotification::LoadMyData(KVNIStorageReader& reader)
{
    lastDayShown = reader.GetDateTime(LAST_DAY_SHOWN_KEY, KVNDateTime());
}
