#pragma once

#include "ads/banners/KVNIBannerAdDisplayer.h"
#include "daily/calendar/VYKDailyChallengeElements.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"

/// The screen on which the player picks a daily challenge: a month of days with their crowns, the selected day with the
/// button that plays it, the month's trophy meter, and the switch for reminders.
///
/// It only tells what the player wants; whoever opened it deals, helps and dismisses it.
class VYKDailyChallengeController : public KVNMultiLayoutPopup<VYKDailyChallengeElements>, public KVNIBannerAdDisplayer
{
public:
    using Callback = std::function<void()>;
    /// What analytics hear as the source when reminders are switched on here.
    static constexpr const char* NOTIFICATIONS_ENABLED_ANALYTIC_TYPE = "Clicks";

    /// Clock and archives must outlive the screen.
    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts, const KVNITimeProvider* timeProvider,
        const VYKDailyChallengeArchives* archives);
    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;

    /// Also for the back key.
    void SetDoneButtonCallback(Callback callback) { delOnDoneButtonPressed = std::move(callback); }
    /// Also for the player's first visit.
    void SetHelpButtonCallback(Callback callback) { delOnHelpButtonPressed = std::move(callback); }
    void SetPlayButtonCallback(std::function<void(KVNDateTime day)> callback) { onPlay = std::move(callback); }
    void SetTrophyMeterButtonCallback(Callback callback);
    void SetLeaderboardButtonVisible(bool visible);
    void SetLeaderboardButtonCallback(const Callback& callback);
    /// With its first day, when the player has turned to another month.
    KVNEvent<KVNDateTime> onMonthSelected;

    KVNDateTime selectedDay() const { return GetInstancedLayouts().front()->selectedDay(); }
    void SelectDay(KVNDateTime date);
    void PopulateCalendar(KVNDateTime month);
    void RefreshCalendar() { ForEachLayout(&VYKDailyChallengeElements::Refresh); }

    void OnDoneButtonPressed();
    void OnHelpButtonPressed();
    void OnPlayButtonPressed();
    void OnDayButtonPressed(KVNDateTime date);
    void OnPreviousMonthButtonPressed() { ChangeSelectedMonth(&VYKDailyChallengeElements::SelectPreviousMonth); }
    void OnNextMonthButtonPressed() { ChangeSelectedMonth(&VYKDailyChallengeElements::SelectNextMonth); }

    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void ViewWasDismissed() override;
    void Close() override { OnDoneButtonPressed(); }
    bool onlyDimTablet() const override { return true; }
    void ViewDismissedByClickingDimmer() override {}
    /// The player may be back on another day, or from allowing notifications.
    void DoPause(bool isPaused) override;

    bool ShouldShowBannerAd() const override;
    KVNAdManager::BannerAdPosition GetBannerAdPosition() const override;
    void ShowBannerAd(const KVNInternalBannerAdDefinition* houseBanner) override;
    void HideBannerAd() override;

private:
    void ChangeSelectedMonth(void (VYKDailyChallengeElements::*change)());

    void SetupDailyChallengeNotificationToggleListener();
    void OnNotificationsToggleChanged(bool isOn);
    void OnNotificationPermissionAnswered(bool isAllowed);
    void ShowAllowNotificationsMessageBox();
    void OnNotificationsEnabledStateChanged(bool isEnabled);
    void OnNotificationsDisabledExternally() { OnNotificationsEnabledStateChanged(false); }

    Callback delOnDoneButtonPressed, delOnHelpButtonPressed;
    std::function<void(KVNDateTime)> onPlay;
    /// The reminders stay off until the system allows them.
    bool wasSentToSettings = false;
};
