/*
 * Adds a month name, a theme and a trophy meter to the calendar, for one layout. All but the meter
 * follow `SelectDay`; the meter is handed out for others to drive. Once the view was dismissed,
 * the controller has each layout unload its theme and trophies.
 */
#include "daily/calendar/VYKDailyChallengesEndGameCalendarController.h"

#include "content/texts/MonthNames.h"
#include "daily/calendar/VYKTrophyMeterView.h"
#include "daily/trophies/VYKThemedDailyChallengeUI.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(VYKDailyChallengesEndGameCalendarElements);
REGISTER_COMPONENT(VYKDailyChallengesEndGameCalendarController);

void VYKDailyChallengesEndGameCalendarElements::DeclareFields(FieldList& fields)
{
    using Self = VYKDailyChallengesEndGameCalendarElements;
    // This function hides the base's, so the grid and the icon template are bound only through
    // this call.
    VYKDailyChallengesCalendarView::DeclareFields(fields);
    fields.Add("layoutType", &Self::_layoutType);
    fields.Need("presentationParams", &Self::presentationParams);
    fields.Need("presentationTarget", &Self::presentationTarget);
    fields.Need("headerLabel", &Self::headerLabel);
    fields.Need("trophyMeter", &Self::_trophyMeter);
    fields.Add("themedElements", &Self::themedElements);
}

void VYKDailyChallengesEndGameCalendarElements::SelectDay(KVNDateTime date)
{
    VYKDailyChallengesCalendarView::SelectDay(date);
    headerLabel->SetText(LocalizedMonthName(date.month(), /*titleCase*/ true));
    if (themedElements)
        themedElements->SetTheme(static_cast<KVNMonth>(date.month()));
}

VYKDailyChallengeDayIcon& VYKDailyChallengesEndGameCalendarElements::GetDayIconForDate(KVNDateTime date) const
{
    // Only the day of the month is looked up, so the date's month must have been selected before.
    // Asking for the 31st while 30 days are on show throws.
    VYKDailyChallengeDayIcon* icon = FindDayIcon(date.day());
    if (!icon)
        throw std::out_of_range("The calendar shows no day " + std::to_string(date.day()));
    return *icon;
}

VYKTrophyMeterView& VYKDailyChallengesEndGameCalendarElements::trophyMeter() const
{
    return *_trophyMeter;
}

void VYKDailyChallengesEndGameCalendarElements::UnloadResources()
{
    if (themedElements)
        themedElements->UnloadCurrentTheme();
    _trophyMeter->UnloadResources();
}
