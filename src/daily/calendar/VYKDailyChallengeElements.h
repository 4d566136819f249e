#pragma once

#include <functional>

#include "ads/KVNAdManager.h"
#include "core/time/KVNDateTime.h"
#include "engine/scene/Event.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class AnimationPlayer;
class Button;
class DragTrigger;
class KVNBannerAd;
class KVNButtonVisualDisable;
class KVNITimeProvider;
class KVNImageFlasher;
class KVNSkribButton;
class KVNTweenerBase;
class Label;
class Toggle;
class VYKDailyChallengeArchives;
class VYKDailyChallengeSolvedIcon;
class VYKDailyChallengesCalendarView;
class VYKThemedDailyChallengeUI;
class VYKTrophyMeterView;
struct PointerEvent;
struct VYKDailyChallengeDayRecord;

/// The calendar screen in one layout.
class VYKDailyChallengeElements : public KVNMultiLayoutElementBase
{
public:
    using Callback = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    /// Both must outlive the screen; either may be missing.
    void Init(const KVNITimeProvider* clock, const VYKDailyChallengeArchives* archives);

    // What the controls do
    void SetDoneButtonCallback(Callback callback);
    void SetHelpButtonCallback(Callback callback);
    void SetPlayButtonCallback(Callback callback);
    void SetDaySelectedCallback(std::function<void(KVNDateTime)> callback);
    void SetPreviousMonthButtonCallback(Callback callback) { previousMonthButtonCallback = std::move(callback); }
    void SetNextMonthButtonCallback(Callback callback) { nextMonthButtonCallback = std::move(callback); }
    void SetTrophyMeterButtonCallback(const Callback& callback);
    void SetLeaderboardButtonVisible(bool visible);
    void SetLeaderboardButtonCallback(Callback callback);

    // Days and months
    KVNDateTime selectedDay() const;
    /// Its first day.
    KVNDateTime selectedMonth() const;
    void SelectDay(KVNDateTime date);
    /// Its latest unsolved day. Nothing happens for a month that can't be viewed.
    void SelectMonth(KVNDateTime month);
    void SelectPreviousMonth();
    void SelectNextMonth();
    /// An arrow that looks disabled says why.
    void HandlePreviousMonthButtonClicked();
    void HandleNextMonthButtonClicked();
    void ShowMonthMessageBox(Phrase text);
    /// A drag to the side presses one of the arrows, once.
    void OnCalendarDrag(const PointerEvent& event);
    void OnCalendarDragEnd(const PointerEvent&) { changedMonthOnDrag = false; }

    // Showing how things stand
    void Refresh();
    /// Marks today anew, and goes there when the selected day can't be played any more.
    void CatchUpWithTheClock();
    void UpdateNavigationButtons();
    void UpdateChallengeDetails(KVNDateTime date);
    void RefreshChallengeDetails() { UpdateChallengeDetails(selectedDay()); }
    void UpdateTheme();
    void UpdateTrophyMeterBadge();
    /// Also lets the play button rest, which would keep the game at its full frame rate.
    void UnloadResources();

    // The switch for reminders
    /// Hears only of what the player does.
    void SetCheckBoxOnValueChangedListener(std::function<void(bool isOn)> listener);
    void SetNotificationsToggleChecked(bool isOn);

    virtual bool areBannerAdsSupported() const { return _areBannerAdsSupported; }
    KVNAdManager::BannerAdPosition bannerAdPosition() const { return _bannerAdPosition; }
    /// May be missing.
    const Ref<KVNBannerAd>& bannerAd() const { return _bannerAd; }

protected:
    virtual void SetDateStatusLabel(const VYKDailyChallengeDayRecord& record);

private:
    void TurnPage(int months, const AnimationClipPtr& clip);
    void UpdateTodayLabel(KVNDateTime date);
    void UpdatePlayButton(const VYKDailyChallengeDayRecord& record);

    Ref<Button> doneButton, helpButton;
    Ref<Label> headerLabel, totalCrownsEarnedLabel, dateLabel, solvedStateLabel;
    Ref<VYKDailyChallengesCalendarView> calendar;
    Ref<DragTrigger> draggableCalendarRegion;
    Ref<VYKTrophyMeterView> trophyMeter;
    Ref<Toggle> notificationsToggle;
    Ref<SceneObject> playButtonParent;
    Ref<KVNSkribButton> playButton;

    // Each may be missing.
    Ref<VYKThemedDailyChallengeUI> themedElements;
    Ref<SceneObject> leaderboardVisibility;
    Ref<Button> leaderboardButton;
    Ref<KVNButtonVisualDisable> previousMonthButton, nextMonthButton;
    Ref<Label> todayLabel;
    Ref<VYKDailyChallengeSolvedIcon> solvedIcon;
    Ref<KVNBannerAd> _bannerAd;
    /// How another month comes in.
    Ref<AnimationPlayer> pageAnimation;
    AnimationClipPtr previousMonthClip, nextMonthClip;

    /// In dots of a screen with 160 of them to the inch.
    float changeMonthDragThreshold = 40;
    Color solvedOnTimeLabelColor = Color::white, unsolvedLabelColor = Color::white;
    bool _areBannerAdsSupported = false;
    KVNAdManager::BannerAdPosition _bannerAdPosition = KVNAdManager::BannerAdPosition::TopCenter;

    const KVNITimeProvider* timeProvider = nullptr;
    const VYKDailyChallengeArchives* dailyChallengeArchives = nullptr;
    Callback previousMonthButtonCallback, nextMonthButtonCallback;
    Ref<KVNImageFlasher> playButtonFlasher;
    std::shared_ptr<KVNTweenerBase> pageTurn;
    Subscription toggleChanges;
    bool changedMonthOnDrag = false;
    bool notificationsToggleListenerEnabled = false;
};
