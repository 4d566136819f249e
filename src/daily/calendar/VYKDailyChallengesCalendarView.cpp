/*
 * Builds the selected month out of pooled spacers and day icons and keeps the selected day's icon
 * switched on. `SelectDay` stores the date, rebuilds the grid only for another month, and then
 * switches on the icon. A tap does not move the selection by itself: it goes to the callback,
 * whose owner answers with `SelectDay`. `Init` belongs before the first selection, since the clock
 * and the archives decide what the days show.
 */
#include "daily/calendar/VYKDailyChallengesCalendarView.h"

#include "core/time/KVNCalendar.h"
#include "core/time/KVNITimeProvider.h"
#include "daily/archives/VYKDailyChallengeArchives.h"
#include "daily/calendar/VYKDailyChallengeDayIcon.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(VYKDailyChallengesCalendarView);

namespace
{
using DayIconRef = Ref<VYKDailyChallengeDayIcon>;
}

void VYKDailyChallengesCalendarView::DeclareFields(FieldList& fields)
{
    fields.Need("calendarGrid", &VYKDailyChallengesCalendarView::calendarGrid);
    fields.Need("dayIconTemplate", &VYKDailyChallengesCalendarView::dayIconTemplate);
}

// Both pools hide what is returned and show what is fetched. Nothing leaves the grid, so a fetched
// object still has its old place among the children.
VYKDailyChallengesCalendarView::VYKDailyChallengesCalendarView()
    : calendarDayPool([this] { return CreateDayIcon(); }, {},
          [](const DayIconRef& icon) { icon->object().SetActive(true); },
          [](const DayIconRef& icon) { icon->object().SetActive(false); }),
      spacerPool([this] { return CreateSpacer(); }, {}, [](const Ref<SceneObject>& spacer) { spacer->SetActive(true); },
          [](const Ref<SceneObject>& spacer) { spacer->SetActive(false); })
{
}

void VYKDailyChallengesCalendarView::Init(const KVNITimeProvider* clock, const VYKDailyChallengeArchives* archives)
{
    timeProvider = clock;
    dailyChallengeArchives = archives;
    // Icons on show count too, so another `Init` makes no surplus: with 30 on show and 1 in the
    // pool, 31 - 1 - 30 = 0.
    calendarDayPool.Prepopulate(
        MAX_DAYS_PER_MONTH - calendarDayPool.Count() - static_cast<int>(activeCalendarDays.size()));
}

DayIconRef VYKDailyChallengesCalendarView::CreateDayIcon()
{
    SceneObject& icon = dayIconTemplate->Instantiate(calendarGrid->object());
    // Prepopulated icons stay hidden until the pool hands them out.
    icon.SetActive(false);
    return icon.Need<VYKDailyChallengeDayIcon>();
}

Ref<SceneObject> VYKDailyChallengesCalendarView::CreateSpacer()
{
    SceneObject& spacer = calendarGrid->object().AddChild("Empty Spacer Element");
    spacer.AddComponent<UIRect>();
    spacer.AddComponent<LayoutElement>();
    return spacer;
}

void VYKDailyChallengesCalendarView::DoEnable()
{
    if (_selectedDay == KVNDateTime())
        return;
    // Today and the statuses may have changed while the view was disabled, so the grid is built
    // anew.
    Populate();
    SwitchOnSelectedDay();
}

void VYKDailyChallengesCalendarView::SelectDay(KVNDateTime date)
{
    // The new date is stored first because `Populate` takes its month from it. From 3 June to 20
    // June the icons stay; from 30 June to 1 July they are rebuilt.
    const KVNDateTime former = std::exchange(_selectedDay, date);
    if (GetMonthDifference(former, date) != 0)
        Populate();
    SwitchOnSelectedDay();
}

void VYKDailyChallengesCalendarView::SwitchOnSelectedDay()
{
    if (VYKDailyChallengeDayIcon* icon = FindDayIcon(_selectedDay.day()))
        icon->SetIsOn(true);
}

void VYKDailyChallengesCalendarView::OnDayButtonToggledOn(KVNDateTime date)
{
    // The selected day itself is not reported, so switching on its icon from `SelectDay` cannot
    // lead to another `SelectDay`.
    if (date.Date() != _selectedDay.Date() && newDaySelectedCallback)
        newDaySelectedCallback(date);
}

void VYKDailyChallengesCalendarView::Populate()
{
    Clear();
    KVNDateTime now = timeProvider ? timeProvider->currentTime() : KVNDateTime();
    // Without a usable clock the selected day counts as today, and later days cannot be tapped.
    if (now.year() <= 1)
        now = _selectedDay;

    // One spacer for each weekday before the first, counted from Sunday as 0: a month that begins
    // on a Wednesday gets 3, one that begins on a Sunday none.
    const KVNDateTime first = GetFirstDayOfMonth(_selectedDay);
    while (activeSpacers.size() < first.weekday().c_encoding())
        activeSpacers.emplace_back(spacerPool.Fetch())->SetAsLastSibling();
    for (int day = 1; day <= GetDaysInMonth(first); ++day)
        AddDay(KVNDateTime(first.year(), first.month(), day), now);
}

void VYKDailyChallengesCalendarView::AddDay(KVNDateTime date, KVNDateTime now)
{
    VYKDailyChallengeDayIcon& icon = *activeCalendarDays.emplace_back(calendarDayPool.Fetch());
    icon.object().name = "day" + std::to_string(date.day());
    // Puts the icon behind the spacers and the earlier days, wherever it stood in its former
    // month.
    icon.object().SetAsLastSibling();
    calendarGrid->Add(icon);
    icon.onToggledOn.Subscribe(this, &VYKDailyChallengesCalendarView::OnDayButtonToggledOn);
    icon.SetIsCurrentDay(date == now.Date());
    // `date` is midnight, so today passes at any hour and tomorrow does not.
    icon.SetInteractable(date <= now);
    ShowStatus(icon, date);
}

void VYKDailyChallengesCalendarView::Clear()
{
    for (const DayIconRef& icon : std::exchange(activeCalendarDays, {}))
    {
        // Undoes what `AddDay` did, or a reused icon would be subscribed twice.
        icon->onToggledOn.Unsubscribe(this, &VYKDailyChallengesCalendarView::OnDayButtonToggledOn);
        icon->SetIsCurrentDay(false);
        calendarGrid->Remove(*icon);
        calendarDayPool.Return(icon);
        icon->SetIsOn(false);  // while it is hidden, or it would fade out on some other day
    }
    for (const Ref<SceneObject>& spacer : std::exchange(activeSpacers, {}))
        spacerPool.Return(spacer);
}

void VYKDailyChallengesCalendarView::Refresh()
{
    // Counting along is enough, as the icons stand in day order and `SelectDay` keeps them in the
    // selected day's month.
    int day = 0;
    for (const DayIconRef& icon : activeCalendarDays)
        ShowStatus(*icon, KVNDateTime(_selectedDay.year(), _selectedDay.month(), ++day));
}

void VYKDailyChallengesCalendarView::ShowStatus(VYKDailyChallengeDayIcon& icon, KVNDateTime date) const
{
    icon.SetData(dailyChallengeArchives ? dailyChallengeArchives->GetRecordForDay(date)
                                        : VYKDailyChallengeDayRecord{date, VYKDailyChallengeDayStatus::NeverAttempted});
}

VYKDailyChallengeDayIcon* VYKDailyChallengesCalendarView::FindDayIcon(int dayOfMonth) const
{
    // Day 0 wraps round to a huge index, so one comparison rejects it as well as day 31 in a month
    // of 30, or any day after `Clear`.
    const auto index = static_cast<std::size_t>(dayOfMonth - 1);
    return index < activeCalendarDays.size() ? activeCalendarDays[index].get() : nullptr;
}
