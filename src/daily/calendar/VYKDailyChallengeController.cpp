/*
 * Keeps all layouts of the calendar screen in step and turns what the player does into calls to
 * whoever opened it. A tap in one layout comes back through a callback set in Init, and the answer
 * goes to every layout through ForEachLayout, so the first layout can speak for all when the
 * selected day or month is read. ViewWillBeShown refreshes the layouts and subscribes to the
 * manager; ViewWasDismissed unloads and unsubscribes, so the two must stay paired. Reminders take
 * a path of their own, which may lead out to the system settings and back in through DoPause.
 */
#include "daily/calendar/VYKDailyChallengeController.h"

#include "ads/banners/KVNBannerAd.h"
#include "content/LocKey.h"
#include "content/audio/Sounds.h"
#include "content/texts/LocStringExtentions.h"
#include "core/phone/KVNDevice.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/timers/KVNTimerManager.h"
#include "services/notifications/KVNNotificationManager.h"

REGISTER_COMPONENT(VYKDailyChallengeController);

namespace
{
using Self = VYKDailyChallengeController;
using Elements = VYKDailyChallengeElements;
}  // namespace

void VYKDailyChallengeController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    // Without archives a layout's Refresh returns at once, and its details stop after the date.
    Init(currentLayout, supportedLayouts, /*timeProvider*/ nullptr, /*archives*/ nullptr);
}

void VYKDailyChallengeController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts,
    const KVNITimeProvider* timeProvider, const VYKDailyChallengeArchives* archives)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->Init(timeProvider, archives);
        layout->SetPreviousMonthButtonCallback(WhileAlive(this, &Self::OnPreviousMonthButtonPressed));
        layout->SetNextMonthButtonCallback(WhileAlive(this, &Self::OnNextMonthButtonPressed));
        layout->SetDaySelectedCallback(WhileAlive(this, &Self::OnDayButtonPressed));
        layout->SetDoneButtonCallback(WhileAlive(this, &Self::OnDoneButtonPressed));
        layout->SetHelpButtonCallback(WhileAlive(this, &Self::OnHelpButtonPressed));
        layout->SetPlayButtonCallback(WhileAlive(this, &Self::OnPlayButtonPressed));
    }
}

// The given callback is wrapped so that every layout's badge is updated after it has run, not just
// that of the layout tapped. An empty callback still leaves the badge update.
void VYKDailyChallengeController::SetTrophyMeterButtonCallback(Callback callback)
{
    const Callback onTapped = WhileAlive(this,
        [this, callback = std::move(callback)]
        {
            if (callback)
                callback();
            ForEachLayout(&Elements::UpdateTrophyMeterBadge);
        });
    ForEachLayout([&](Elements& layout) { layout.SetTrophyMeterButtonCallback(onTapped); });
}

void VYKDailyChallengeController::SetLeaderboardButtonVisible(bool visible)
{
    ForEachLayout([&](Elements& layout) { layout.SetLeaderboardButtonVisible(visible); });
}

void VYKDailyChallengeController::SetLeaderboardButtonCallback(const Callback& callback)
{
    ForEachLayout([&](Elements& layout) { layout.SetLeaderboardButtonCallback(callback); });
}

// Does not trigger onMonthSelected, even if the date lies in another month; only
// ChangeSelectedMonth does.
void VYKDailyChallengeController::SelectDay(KVNDateTime date)
{
    ForEachLayout([&](Elements& layout) { layout.SelectDay(date); });
}

void VYKDailyChallengeController::PopulateCalendar(KVNDateTime month)
{
    ForEachLayout([&](Elements& layout) { layout.SelectMonth(month); });
}

void VYKDailyChallengeController::OnDoneButtonPressed()
{
    if (delOnDoneButtonPressed)
        delOnDoneButtonPressed();
}

void VYKDailyChallengeController::OnHelpButtonPressed()
{
    if (delOnHelpButtonPressed)
        delOnHelpButtonPressed();
}

// The day is checked again at the moment of the press, since the screen may have stood open for
// long. If it has expired, the calendar moves on and nothing is dealt: the player sees the new day
// and has to press again.
void VYKDailyChallengeController::OnPlayButtonPressed()
{
    // The month has turned since the day was chosen.
    if (!DailyChallenges().IsDateAvailableForPlay(selectedDay()))
        ForEachLayout(&Elements::CatchUpWithTheClock);
    else if (onPlay)
        onPlay(selectedDay());
}

void VYKDailyChallengeController::OnDayButtonPressed(KVNDateTime date)
{
    SelectDay(date);
    PlaySound("defaultButtonTapSound");
}

// Takes the step as a member pointer so that both arrows share the comparison. A layout stays
// where it is when the month can't be viewed, so the event depends on what happened and not on the
// press: from 1 March to 1 April it fires with 1 April, while a refused step compares 1 March with
// 1 March and only the sound is heard.
void VYKDailyChallengeController::ChangeSelectedMonth(void (Elements::*change)())
{
    const Elements& first = *GetInstancedLayouts().front();
    const KVNDateTime former = first.selectedMonth();
    ForEachLayout(change);
    if (first.selectedMonth() != former)
        onMonthSelected.Trigger(first.selectedMonth());
    PlaySound("defaultButtonTapSound");
}

void VYKDailyChallengeController::ViewWillBeShown()
{
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->Refresh();
        // One that is called back on its way out has unloaded the details after its day was selected.
        layout->RefreshChallengeDetails();
        if (layout != currentlyDisplayedElement())
            layout->ForceElementsToPresented();
    }
    SetupDailyChallengeNotificationToggleListener();
    // Reminders switched off elsewhere must also clear the switch here while the screen is open.
    DailyChallenges().onNotificationsDisabledExternally.Subscribe(this, &Self::OnNotificationsDisabledExternally);
}

void VYKDailyChallengeController::ViewWasShown()
{
    // Reads the old value and marks the menu as viewed in one step. The first visit finds false
    // and goes on to the help below; later ones find true and may get the warning about the
    // expiring month instead.
    if (std::exchange(DailyChallenges().hasViewedDailyChallengeMenu, true))
    {
        // A box that comes early ends the calendar's way in, and is on the screen only after this.
        const auto warn = [this]
        {
            // Within that frame another view may have come on top, and the warning must not cover
            // it.
            if (KVNUIManager::instance()->GetTopDisplayedView() == this)
                DailyChallenges().AttemptDisplayDailyChallengeMonthExpirationPopup();
        };
        KVNTimerManager::instance()->StartFrameTimer(1, WhileAlive(this, warn));
        return;
    }
    OnHelpButtonPressed();
    DailyChallenges().onFTUEDaily.Trigger();
}

void VYKDailyChallengeController::ViewWasDismissed()
{
    ForEachLayout(&Elements::UnloadResources);
    DailyChallenges().onNotificationsDisabledExternally.Unsubscribe(this, &Self::OnNotificationsDisabledExternally);
}

void VYKDailyChallengeController::DoPause(bool isPaused)
{
    // Only coming back to a running screen matters; going into the pause changes nothing.
    if (isPaused || !isRunning())
        return;
    ForEachLayout(&Elements::CatchUpWithTheClock);

    const Ref<KVNNotificationManager> notifications = KVNNotificationManager::instance();
    // The exchange stands first so that the flag is cleared on each such return, whatever the
    // other conditions say. A player who comes back without allowing notifications is thus not
    // switched on by some later return. The system isn't asked again, as its permission is already
    // there.
    if (std::exchange(wasSentToSettings, false) && notifications && notifications->localNotificationsEnabled())
        DailyChallenges().EnableNotifications(WhileAlive(this, &Self::OnNotificationsEnabledStateChanged),
            NOTIFICATIONS_ENABLED_ANALYTIC_TYPE, /*askTheOS*/ false);
}

void VYKDailyChallengeController::SetupDailyChallengeNotificationToggleListener()
{
    for (const auto& layout : GetInstancedLayouts())
        layout->SetCheckBoxOnValueChangedListener(WhileAlive(this, &Self::OnNotificationsToggleChanged));
}

void VYKDailyChallengeController::OnNotificationsToggleChanged(bool isOn)
{
    PlaySound("defaultSettingChangedSound");
    // A new choice overrides an earlier trip to the settings. Otherwise a player who has since
    // switched reminders off could find them on after the next pause.
    wasSentToSettings = false;
    if (isOn)
    {
        DailyChallenges().EnableNotifications(WhileAlive(this, &Self::OnNotificationPermissionAnswered),
            NOTIFICATIONS_ENABLED_ANALYTIC_TYPE, /*askTheOS*/ true);
        return;
    }
    // Switching off has no answer to wait for, so the layouts are updated at once; switching on
    // leaves that to the callback.
    DailyChallenges().DisableNotifications();
    OnNotificationsEnabledStateChanged(false);
}

// The tap has already moved the switch in the player's layout, so a refusal has to move it back
// before the box explains why.
void VYKDailyChallengeController::OnNotificationPermissionAnswered(bool isAllowed)
{
    OnNotificationsEnabledStateChanged(isAllowed);
    if (!isAllowed)
        ShowAllowNotificationsMessageBox();
}

void VYKDailyChallengeController::ShowAllowNotificationsMessageBox()
{
    const auto openSettings = [this]
    {
        // Set before the settings open, because DoPause reads it when the player returns.
        wasSentToSettings = true;
        OpenAppNotificationsPage();
    };
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::VYK_ALLOW_NOTIFICATIONS_TITLE,
        .bodyText = LocKey::VYK_ALLOW_NOTIFICATIONS_MESSAGE,
        .iconResourceName = "img_messagebox_warning",
        .button1Text = LocKey::VYK_NO_THANKS,
        .button1Color = KVNMessageBoxConfig::GREY,
        .button2Text = LocKey::VYK_YES,
        .button2Color = KVNMessageBoxConfig::GREEN,
        .button2Action = WhileAlive(this, openSettings)});
}

// Each layout mutes its listener while it is set, so this does not come back as a change made by
// the player.
void VYKDailyChallengeController::OnNotificationsEnabledStateChanged(bool isEnabled)
{
    ForEachLayout([&](Elements& layout) { layout.SetNotificationsToggleChecked(isEnabled); });
}

bool VYKDailyChallengeController::ShouldShowBannerAd() const
{
    KVNAppScreenManager& screen = *KVNAppScreenManager::instance();
    // A tablet held in landscape never shows a banner. A phone in either direction, or a tablet in
    // portrait, leaves it to the displayed layout.
    return (screen.isPortrait() || !screen.isTablet()) && currentlyDisplayedElement()->areBannerAdsSupported();
}

KVNAdManager::BannerAdPosition VYKDailyChallengeController::GetBannerAdPosition() const
{
    return currentlyDisplayedElement()->bannerAdPosition();
}

void VYKDailyChallengeController::ShowBannerAd(const KVNInternalBannerAdDefinition* houseBanner)
{
    for (const auto& layout : GetInstancedLayouts())
        if (layout->bannerAd() && layout->areBannerAdsSupported())
            layout->bannerAd()->Show(houseBanner);
}

// Unlike ShowBannerAd, this does not ask whether the layout supports banners: hiding applies
// wherever there is one.
void VYKDailyChallengeController::HideBannerAd()
{
    for (const auto& layout : GetInstancedLayouts())
        if (layout->bannerAd())
            layout->bannerAd()->Hide(/*resetHeight*/ true);
}
