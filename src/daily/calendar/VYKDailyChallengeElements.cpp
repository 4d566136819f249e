/*
 * Drives the calendar screen in one layout, where the calendar view holds the selected day and the
 * labels, arrows, trophy meter and play button are derived from it. Choosing a day or a month ends
 * in SelectDay, which updates these parts in a fixed order. Arrow clicks and drags don't turn the
 * page themselves: they go out through the month callbacks, and the owner then calls
 * SelectPreviousMonth or SelectNextMonth. Init must come first, as it hands clock and archives on
 * to the views and connects the controls.
 */
#include "daily/calendar/VYKDailyChallengeElements.h"

#include "ads/banners/KVNBannerAd.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "content/texts/MonthNames.h"
#include "core/phone/KVNScreenMetrics.h"
#include "core/time/KVNCalendar.h"
#include "core/time/KVNITimeProvider.h"
#include "daily/calendar/VYKDailyChallengeSolvedIcon.h"
#include "daily/calendar/VYKDailyChallengesCalendarView.h"
#include "daily/calendar/VYKTrophyMeterView.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "daily/trophies/VYKThemedDailyChallengeUI.h"
#include "engine/controls/DragTrigger.h"
#include "engine/controls/Toggle.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/controls/KVNButtonVisualDisable.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/tweens/KVNValueTweeners.h"
#include "presentation/widgets/KVNImageFlasher.h"

REGISTER_COMPONENT(VYKDailyChallengeElements);

namespace
{
/// Null for an arrow that the layout lacks.
Button* ButtonOf(const Ref<KVNButtonVisualDisable>& arrow)
{
    // Also null if the arrow's target is some other kind of control, so callers have one check for
    // both cases.
    return arrow ? dynamic_cast<Button*>(arrow->targetButton().get()) : nullptr;
}
}  // namespace

void VYKDailyChallengeElements::DeclareFields(FieldList& fields)
{
    using Self = VYKDailyChallengeElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("doneButton", &Self::doneButton);
    fields.Need("helpButton", &Self::helpButton);
    fields.Need("headerLabel", &Self::headerLabel);
    fields.Need("totalCrownsEarnedLabel", &Self::totalCrownsEarnedLabel);
    fields.Need("dateLabel", &Self::dateLabel);
    fields.Need("solvedStateLabel", &Self::solvedStateLabel);
    fields.Need("calendar", &Self::calendar);
    fields.Need("draggableCalendarRegion", &Self::draggableCalendarRegion);
    fields.Need("trophyMeter", &Self::trophyMeter);
    fields.Need("notificationsToggle", &Self::notificationsToggle);
    fields.Need("playButtonParent", &Self::playButtonParent);
    fields.Need("playButton", &Self::playButton);
    fields.Add("themedElements", &Self::themedElements);
    fields.Add("leaderboardVisibility", &Self::leaderboardVisibility);
    fields.Add("leaderboardButton", &Self::leaderboardButton);
    fields.Add("previousMonthButton", &Self::previousMonthButton);
    fields.Add("nextMonthButton", &Self::nextMonthButton);
    fields.Add("todayLabel", &Self::todayLabel);
    fields.Add("solvedIcon", &Self::solvedIcon);
    fields.Add("bannerAd", &Self::_bannerAd);
    fields.Add("pageAnimation", &Self::pageAnimation);
    fields.Add("previousMonthClip", &Self::previousMonthClip);
    fields.Add("nextMonthClip", &Self::nextMonthClip);
    fields.Add("changeMonthDragThreshold", &Self::changeMonthDragThreshold);
    fields.Add("solvedOnTimeLabelColor", &Self::solvedOnTimeLabelColor);
    fields.Add("unsolvedLabelColor", &Self::unsolvedLabelColor);
    fields.Add("areBannerAdsSupported", &Self::_areBannerAdsSupported);
    fields.Add("bannerAdPosition", &Self::_bannerAdPosition);
}

void VYKDailyChallengeElements::Init(const KVNITimeProvider* clock, const VYKDailyChallengeArchives* archives)
{
    timeProvider = clock;
    dailyChallengeArchives = archives;
    calendar->Init(clock, archives);
    trophyMeter->Init(archives);

    draggableCalendarRegion->onDrag.Subscribe(this, &VYKDailyChallengeElements::OnCalendarDrag);
    draggableCalendarRegion->onEndDrag.Subscribe(this, &VYKDailyChallengeElements::OnCalendarDragEnd);
    // The click goes to the handler and not straight to the outside callback, because an arrow
    // that looks disabled has to answer with a message.
    if (Button* arrow = ButtonOf(previousMonthButton))
        arrow->SetClickAction(WhileAlive(this, &VYKDailyChallengeElements::HandlePreviousMonthButtonClicked));
    if (Button* arrow = ButtonOf(nextMonthButton))
        arrow->SetClickAction(WhileAlive(this, &VYKDailyChallengeElements::HandleNextMonthButtonClicked));

    // Inactive children are searched too, as the flasher may be hidden at this point. The first
    // one found is used, and none at all is fine.
    const auto flashers = playButton->object().GetComponentsInChildren<KVNImageFlasher>(/*includeInactive*/ true);
    playButtonFlasher = flashers.empty() ? nullptr : flashers.front();
}

void VYKDailyChallengeElements::SetDoneButtonCallback(Callback callback)
{
    doneButton->SetClickAction(std::move(callback));
}

void VYKDailyChallengeElements::SetHelpButtonCallback(Callback callback)
{
    helpButton->SetClickAction(std::move(callback));
}

void VYKDailyChallengeElements::SetPlayButtonCallback(Callback callback)
{
    playButton->SetClickAction(std::move(callback));
}

void VYKDailyChallengeElements::SetDaySelectedCallback(std::function<void(KVNDateTime)> callback)
{
    calendar->SetDaySelectedCallback(std::move(callback));
}

void VYKDailyChallengeElements::SetTrophyMeterButtonCallback(const Callback& callback)
{
    trophyMeter->SetInteractionCallback(callback);
}

void VYKDailyChallengeElements::SetLeaderboardButtonVisible(bool visible)
{
    if (leaderboardVisibility)
        leaderboardVisibility->SetActive(visible);
}

void VYKDailyChallengeElements::SetLeaderboardButtonCallback(Callback callback)
{
    if (leaderboardButton)
        leaderboardButton->SetClickAction(std::move(callback));
}

KVNDateTime VYKDailyChallengeElements::selectedDay() const
{
    return calendar->selectedDay();
}

KVNDateTime VYKDailyChallengeElements::selectedMonth() const
{
    return GetFirstDayOfMonth(selectedDay());
}

void VYKDailyChallengeElements::SelectDay(KVNDateTime date)
{
    // Must be compared before the calendar is told, since selectedDay() is read from the calendar:
    // afterwards the difference would be zero and the header would keep the old month. Within one
    // month the header and the trophy meter need no change.
    if (GetMonthDifference(date, selectedDay()) != 0)
    {
        headerLabel->SetText(LocalizedMonthName(date.month(), /*titleCase*/ true));
        trophyMeter->SetStateImmediate(date, /*progressModifier*/ 0);
    }
    calendar->SelectDay(date);
    // Comes after the calendar's selection, because the arrows are judged from selectedMonth().
    UpdateNavigationButtons();
    UpdateChallengeDetails(date);
}

void VYKDailyChallengeElements::SelectMonth(KVNDateTime month)
{
    if (!DailyChallenges().CanViewMonth(month))
        return;
    SelectDay(DailyChallenges().GetBestAvailableDailyChallengeDateInMonth(month));
    UpdateTheme();
}

void VYKDailyChallengeElements::SelectPreviousMonth()
{
    TurnPage(-1, previousMonthClip);
}

void VYKDailyChallengeElements::SelectNextMonth()
{
    TurnPage(1, nextMonthClip);
}

// Steps from the first of the month, a day that every month has, so 1 March with -1 asks for 1
// February. The new month is already selected when the animation begins; the clip only dresses up
// the change.
void VYKDailyChallengeElements::TurnPage(int months, const AnimationClipPtr& clip)
{
    const KVNDateTime former = selectedMonth();
    SelectMonth(AddMonths(former, months));
    // SelectMonth may have refused, and then the month is the same as before and no page turns.
    if (selectedMonth() == former || !pageAnimation || !clip || !isRunning())
        return;
    // A turn still under way is removed first, so that quick presses don't leave two tweens
    // driving the same animation.
    if (pageTurn)
        pageTurn->Remove();
    pageTurn = KVNVessaAnimationTweener::GetPooledTween(pageAnimation, clip);
    pageTurn->Start();
}

// The arrow only looks disabled and still takes clicks, which is what lets it explain itself.
// UpdateNavigationButtons decides the look, so the message and the limits agree.
void VYKDailyChallengeElements::HandlePreviousMonthButtonClicked()
{
    if (previousMonthButton && previousMonthButton->showDisabled())
        ShowMonthMessageBox(LocKey::VYK_DAILY_CHALLENGE_NO_PAST_MONTH);
    else if (previousMonthButtonCallback)
        previousMonthButtonCallback();
}

void VYKDailyChallengeElements::HandleNextMonthButtonClicked()
{
    if (nextMonthButton && nextMonthButton->showDisabled())
        ShowMonthMessageBox(LocKey::VYK_DAILY_CHALLENGE_NO_FUTURE_MONTH);
    else if (nextMonthButtonCallback)
        nextMonthButtonCallback();
}

void VYKDailyChallengeElements::ShowMonthMessageBox(Phrase text)
{
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::VYK_DAILY_CHALLENGES,
        .bodyText = std::move(text),
        .button1Text = LocKey::VYK_OK,
        .button1Color = KVNMessageBoxConfig::BLUE});
}

void VYKDailyChallengeElements::OnCalendarDrag(const PointerEvent& event)
{
    // The whole way counts: that of a single frame depends on the frame rate.
    const Vector2 way = event.position - event.pressPosition;
    // The threshold scales with the screen's density: 40 at 320 dots to the inch gives 40 * 320 /
    // 160 = 80. A way of (90, 30) passes, being longer than 80 and more sideways than upright;
    // (90, 100) does not, since the larger of 80 and 100 is 100.
    const float threshold = changeMonthDragThreshold * GetScreenDPI() / 160;
    if (changedMonthOnDrag || std::abs(way.x) < std::max(threshold, std::abs(way.y)))
        return;
    // Holds until OnCalendarDragEnd, or every further move of the same drag would turn another
    // page.
    changedMonthOnDrag = true;
    // Dragging to the right brings the previous month. Going through the arrow's own click gives a
    // drag at the last month the same message as a press; a layout without that arrow ignores the
    // drag.
    if (Button* arrow = ButtonOf(way.x >= 0 ? previousMonthButton : nextMonthButton))
        arrow->onClick.Trigger();
}

void VYKDailyChallengeElements::Refresh()
{
    // Without archives nothing below is brought up to date, the reminder switch and the theme
    // included.
    if (!dailyChallengeArchives)
        return;
    calendar->Refresh();
    trophyMeter->SetStateImmediate(selectedDay(), /*progressModifier*/ 0);
    const Phrase total = LocalizedNumber(dailyChallengeArchives->GetTotalNumOfCompletedChallenges());
    // The text is put together when the phrase is said, which may be after this method has
    // returned, so the number is captured by value.
    totalCrownsEarnedLabel->SetText(Phrase([total] { return ": " + total.Say(); }));
    SetNotificationsToggleChecked(DailyChallenges().notificationsEnabled());
    UpdateTheme();
}

// SelectDay is called even if the day stays the same, because the arrows and details depend on the
// clock too. The theme follows last, as the selection may have moved to another month.
void VYKDailyChallengeElements::CatchUpWithTheClock()
{
    calendar->Populate();
    const bool isPlayable = DailyChallenges().IsDateAvailableForPlay(selectedDay());
    SelectDay(isPlayable ? selectedDay() : DailyChallenges().GetFurthestPlayableDateInTheFuture());
    UpdateTheme();
}

void VYKDailyChallengeElements::UpdateNavigationButtons()
{
    if (previousMonthButton)
        previousMonthButton->SetShowDisabled(!DailyChallenges().CanViewMonth(AddMonths(selectedMonth(), -1)));
    if (nextMonthButton)
        nextMonthButton->SetShowDisabled(!DailyChallenges().CanViewMonth(AddMonths(selectedMonth(), 1)));
}

void VYKDailyChallengeElements::UpdateChallengeDetails(KVNDateTime date)
{
    // The time of day is dropped so that the date can be compared with today's, which is cut in
    // the same way.
    date = date.Date();
    UpdateTodayLabel(date);
    dateLabel->SetText(Localized(LocKey::KVN_MONTH_AND_DATE, LocalizedMonthAbbreviation(date.month()), date.day()));
    // The date is shown even without archives, but the solved state and the play button stay as
    // they were.
    if (!dailyChallengeArchives)
        return;
    const VYKDailyChallengeDayRecord record = dailyChallengeArchives->GetRecordForDay(date);
    SetDateStatusLabel(record);
    if (solvedIcon)
        solvedIcon->SetStatus(record);
    UpdatePlayButton(record);
}

void VYKDailyChallengeElements::UpdateTodayLabel(KVNDateTime date)
{
    if (!todayLabel || !timeProvider)
        return;
    const KVNDateTime today = timeProvider->currentTime().Date();
    todayLabel->SetText(date == today ? LocKey::VYK_DAILY_CHALLENGES_TODAY : LocKey::VYK_DAILY_CHALLENGES_FUTURE);
    // A past day has no label. If today is the 14th, the 14th reads as today, the 15th as future,
    // and on the 13th the label is hidden.
    todayLabel->object().SetActive(today <= date);
}

void VYKDailyChallengeElements::SetDateStatusLabel(const VYKDailyChallengeDayRecord& record)
{
    const bool isSolved = dailyChallengeArchives->HasChallengeBeenCompleted(record.date);
    const bool isOnTime = record.status == VYKDailyChallengeDayStatus::CompletedOnTime;
    solvedStateLabel->SetText(isSolved ? LocKey::VYK_SOLVED : LocKey::VYK_UNSOLVED);
    // Text and colour are chosen separately: a day solved late reads as solved but keeps the
    // colour of the unsolved ones.
    solvedStateLabel->SetColor(isOnTime ? solvedOnTimeLabelColor : unsolvedLabelColor);
}

void VYKDailyChallengeElements::UpdatePlayButton(const VYKDailyChallengeDayRecord& record)
{
    // Depends on the order of the enum: statuses after Attempted offer a redeal. Attempted itself
    // or anything before it does so only while that day's challenge is in progress.
    const bool wasDealt = record.status > VYKDailyChallengeDayStatus::Attempted ||
                          DailyChallenges().IsDailyChallengeInProgress(record.date);
    if (playButton->label)
        playButton->label->SetText(wasDealt ? LocKey::VYK_REDEAL : LocKey::VYK_PLAY);
    playButtonParent->SetActive(true);
    // UnloadResources stops the flashing, so each update of the details starts it again.
    if (playButtonFlasher)
        playButtonFlasher->SetFlashing(true);
}

void VYKDailyChallengeElements::UpdateTheme()
{
    if (themedElements)
        themedElements->SetTheme(static_cast<KVNMonth>(selectedDay().month()));
}

void VYKDailyChallengeElements::UpdateTrophyMeterBadge()
{
    trophyMeter->UpdateButtonBadge();
}

// Showing the screen again takes both Refresh, which sets the theme, and RefreshChallengeDetails,
// which sets the solved icon and the flashing.
void VYKDailyChallengeElements::UnloadResources()
{
    if (themedElements)
        themedElements->UnloadCurrentTheme();
    if (solvedIcon)
        solvedIcon->UnloadResources();
    if (playButtonFlasher)
        playButtonFlasher->SetFlashing(false);
    trophyMeter->UnloadResources();
}

void VYKDailyChallengeElements::SetCheckBoxOnValueChangedListener(std::function<void(bool)> listener)
{
    toggleChanges = notificationsToggle->onValueChanged.Subscribe(
        [this, listener = std::move(listener)](bool isOn)
        {
            // Read at each change and not when subscribing, so that SetNotificationsToggleChecked
            // can mute the listener for a moment.
            if (notificationsToggleListenerEnabled)
                listener(isOn);
        });
    notificationsToggleListenerEnabled = true;
}

void VYKDailyChallengeElements::SetNotificationsToggleChecked(bool isOn)
{
    // The flag has to enclose SetIsOn. When the system refuses permission, for example, the switch
    // is set back to off here; if the listener heard that, it would take it for the player's wish,
    // play the sound and disable the reminders.
    notificationsToggleListenerEnabled = false;
    notificationsToggle->SetIsOn(isOn);
    notificationsToggleListenerEnabled = true;
}
