#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "core/save/KVNICloudSaveable.h"
#include "core/time/KVNITimeProvider.h"
#include "daily/archives/VYKDailyChallengeArchives.h"
#include "daily/archives/VYKDailyChallengeTrophyType.h"
#include "daily/rules/VYKDailyChallengeAudioHooks.h"
#include "daily/rules/VYKDailyChallengeInGameReminder.h"
#include "daily/rules/VYKDailyChallengeMonthExpirationNotification.h"
#include "daily/rules/VYKDailyChallengeNotificationPrompt.h"
#include "daily/rules/VYKDailyChallengesIntroPrompter.h"
#include "engine/text/Phrase.h"

class VYKDailyChallengeImagesConfig;
class VYKDailyChallengeThemeConfig;
class VYKTrophyMonthConfig;

/// The rules of the daily challenges: which days may be played and which comes next, what a win earns, and when the
/// player is reminded. A game derives from it and supplies the boards.
///
/// Whatever earns something goes by the time provider, which players can't set. Reminders and prompts go by the device.
class VYKDailyChallengeManager : public KVNSingletonManagerBehaviour<VYKDailyChallengeManager>, public KVNICloudSaveable
{
public:
    using Status = VYKDailyChallengeDayStatus;
    using TrophyType = VYKDailyChallengeTrophyType;

    static constexpr int NUM_CROWNS_FOR_BRONZE_TROPHY = 10, NUM_CROWNS_FOR_SILVER_TROPHY = 20;
    static constexpr int NUM_VIEWABLE_MONTHS = 2;
    static constexpr int DEFAULT_NOTIFICATION_HOUR = 20, DEFAULT_NOTIFICATION_MIN = 0;
    /// A reminder comes so many days after the player was last here.
    static constexpr std::array<int, 5> NOTIFICATION_DAYS = {1, 2, 3, 7, 30};
    static constexpr const char* NOTIFICATION_CHANNEL_ID = "DailyNotificationChannelID";
    static constexpr const char* NOTIFICATION_FLAG = "isDailyChallengeReminder";

    static void DeclareFields(FieldList& fields);

    /// Between the load and the first update.
    void Init(Ref<KVNITimeProvider> timeProvider);
    static bool IsInitialized();
    const Ref<KVNITimeProvider>& timeProvider() const { return _timeProvider; }
    /// Always the same object, so screens may keep it.
    VYKDailyChallengeArchives& archives() const;

    // Dealing
    virtual void PlayDailyChallengeGame(KVNDateTime date) = 0;
    virtual void DealNextBestDailyChallengeGame() = 0;
    virtual bool IsDailyChallengeInProgress(KVNDateTime date) const = 0;

    // What the player has done
    void HandleDailyChallengeGameDealt(KVNDateTime date);
    /// On time when the last deal was not after that day, however late the win. True when the day has risen by it.
    bool MarkChallengeAsCompleted(KVNDateTime date);
    void MarkChallengeAsViewed(KVNDateTime date) { archives().SetStatusForDay(date, Status::Viewed); }
    void MarkChallengeAsAttempted(KVNDateTime date) { archives().SetStatusForDay(date, Status::Attempted); }
    bool HasChallengeBeenCompleted(KVNDateTime date) const { return archives().HasChallengeBeenCompleted(date); }
    /// The calendar was opened.
    void OnUIShown();
    KVNDateTime lastTimeDailyChallengePlayed() const { return _lastTimeDailyChallengePlayed; }
    KVNDateTime uiLastShown() const { return _uiLastShown; }
    bool hasViewedDailyChallengeMenu = false, hasViewedFirstTrophy = false;

    // The days that may be played
    /// The window ends with the midnight that begins its last day, so ask with a date that has no time of day.
    bool IsDateAvailableForPlay(KVNDateTime date) const;
    bool IsDateInPlayableFutureRange(KVNDateTime date) const;
    KVNDateTime GetFurthestPlayableDateInThePast(KVNDateTime currentDate) const;
    KVNDateTime GetFurthestPlayableDateInThePast() const { return GetFurthestPlayableDateInThePast(Today()); }
    KVNDateTime GetFurthestPlayableDateInTheFuture(KVNDateTime currentDate) const;
    KVNDateTime GetFurthestPlayableDateInTheFuture() const { return GetFurthestPlayableDateInTheFuture(Today()); }
    bool CanViewMonth(KVNDateTime date) const;
    int numMaxMonthsPlayableInPast() const { return _numMaxMonthsPlayableInPast; }
    int numViewableMonths() const { return NUM_VIEWABLE_MONTHS; }

    // Which day comes next
    /// That day itself when all are won.
    KVNDateTime GetNextBestAvailableDailyChallengeDate(KVNDateTime from) const;
    /// The days from that one on, then the earlier ones, the nearest first.
    std::vector<KVNDateTime> GetOrderedUncompletedDailyChallengesInRange(KVNDateTime currentDate, KVNDateTime from,
        KVNDateTime earliest, KVNDateTime latest, int maxCount, const std::set<KVNDateTime>& datesToSkip = {}) const;
    /// At most one.
    std::vector<KVNDateTime> GetOrderedUncompletedDailyChallengesInRange(KVNDateTime from) const;
    /// The latest one up to today that is not won.
    KVNDateTime GetBestAvailableDailyChallengeDateInMonth(KVNDateTime month) const;

    // Crowns and trophies
    int GetMaxNumCrownsInMonth(KVNDateTime month) const;
    int GetNumCrownsEarnedInMonth(KVNDateTime month) const;
    int GetTotalNumberOfChallengesWithStatus(Status status, bool orHigher) const;
    TrophyType GetTrophyTypeEarnedInMonth(KVNDateTime month) const;
    int GetNumCrownsNeededForTrophyType(TrophyType type, KVNDateTime month) const;
    int GetNumTrophiesOfTypeEarned(TrophyType type, bool orHigher) const;

    static std::string FormatDailyChallengeDateRegionAware(KVNDateTime date);

    // Reminders
    bool notificationsEnabled() const { return _notificationsEnabled; }
    /// The callback hears whether the system allows them. The source tells analytics where they were switched on.
    void EnableNotifications(std::function<void(bool isAllowed)> osCallback, std::string source, bool askTheOS);
    void DisableNotifications();
    /// Replaces those that are pending: their days count from today.
    void RefreshNotifications();
    void ScheduleLocalNotificationsIfNeeded();
    void ScheduleNotification(KVNDateTime fireTime, int requestCode);
    bool IsNotificationScheduledForDate(KVNDateTime date) const;
    KVNDateTime GetNotificationTimeForDate(KVNDateTime date) const;
    void OnAppResume() override { CheckNotificationPermission(); }
    int notificationHour = DEFAULT_NOTIFICATION_HOUR, notificationMinute = DEFAULT_NOTIFICATION_MIN;

    // Prompts
    VYKDailyChallengeMonthExpirationNotification monthExpirationNotification;
    VYKDailyChallengeInGameReminder inGameReminder;
    VYKDailyChallengeNotificationPrompt notificationPrompt;
    VYKDailyChallengesIntroPrompter introPrompt;
    bool AttemptDisplayDailyChallengeMonthExpirationPopup() { return monthExpirationNotification.AttemptToShow(); }
    /// Explains the two kinds of crowns, once, to a player who has a plain one.
    bool DisplayNonJeweledPromptIfNeeded();
    virtual void ShowNonJeweledPrompt();
    virtual std::string jeweledCrownMessageBoxIcon() const { return "img_messagebox_daily_challenges"; }
    virtual Phrase jeweledCrownReminderMessageBoxBodyText() const;

    // Crowns that support gives back by a link
    /// A link that comes before the first update waits for it, and then for the server's time.
    static void AttemptRestoreFromUrl(const std::string& url);
    void AttemptCrownRestore(const std::string& code, const std::string& hash);
    static void RestoreCrownsBetweenDates(VYKDailyChallengeArchives& archives, KVNDateTime start, KVNDateTime end);
    static int RightShiftAndMaskBits(std::int64_t value, int shift, int bitCount);

    KVNEvent<> onNotificationsDisabledExternally;
    KVNEvent<> onFTUEDaily, onCalendarUiShown;
    KVNEvent<KVNDateTime> onDailyChallengeDealt;
    KVNEvent<std::string> onEnabledLocalNotifications;
    KVNEvent<> onNotificationPrompt1, onNotificationPrompt2, onNotificationPrompt3;
    KVNEvent<> onNotificationPromptYes1, onNotificationPromptYes2, onNotificationPromptYes3;
    KVNEvent<> onIntroPromptShown, onIntroPromptPlay, onIntroPromptDismiss;

    // Set by the scene
    VYKDailyChallengeAudioHooks audioHooks;
    Ref<VYKDailyChallengeThemeConfig> themes;
    Ref<VYKTrophyMonthConfig> trophies;
    Ref<VYKDailyChallengeImagesConfig> uiImages;

    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals) override {}
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
    void MergeNewDataFromCloud(KVNIStorageReader& newData, KVNIStorageReader& previousData) override;

protected:
    virtual std::unique_ptr<VYKDailyChallengeArchives> CreateArchives() const;
    /// One for each of the `NOTIFICATION_DAYS`.
    virtual std::vector<int> GetNotificationRequestCodes() const = 0;
    virtual std::string GetLargeNotificationIcon() const = 0;

    /// By the time provider; by the device until there is one.
    KVNDateTime Now() const;
    KVNDateTime Today() const { return Now().Date(); }

    int _numMaxMonthsPlayableInPast = 1, numMaxDaysPlayableInFuture = 0;

private:
    struct RestoreRequest
    {
        std::string code, hash;
    };

    void RestoreWhenTimeIsKnown(const RestoreRequest& request);
    void RegisterNotificationChannel();
    void CheckNotificationPermission();
    void SetNotificationsEnabled(bool isEnabled);
    void HandleNotificationPromptAnalytic(VYKDailyChallengeNotificationPrompt::AnalyticType type);
    void HandleIntroPromptAnalytic(VYKDailyChallengesIntroPrompter::IntroAnalytic type);
    void LoadArchives(const std::string& text);
    void SaveSoon();

    Ref<KVNITimeProvider> _timeProvider;
    mutable std::unique_ptr<VYKDailyChallengeArchives> _archives;
    /// A stored text that could not be read whole, kept so that support can still make something of it.
    std::string damagedArchiveText;
    /// As the clock on the wall read, without a zone.
    KVNDateTime _lastTimeDailyChallengePlayed;
    KVNDateTime _uiLastShown, notificationsScheduledDate;
    bool _notificationsEnabled = false, needsToSeeNonJeweledPrompt = true;
    bool hasBeenInitialized = false;
    std::optional<RestoreRequest> parkedRestore;
};

/// For what exists only in a game that has them.
inline VYKDailyChallengeManager& DailyChallenges()
{
    return *VYKDailyChallengeManager::instance();
}
