#pragma once

#include "core/flow/KVNEvent.h"
#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"

/// Asks whether the player wants to be reminded of the daily boards: three times at most, a week apart.
class VYKDailyChallengeNotificationPrompt : public KVNISaveable, public Referable
{
public:
    enum class AnalyticType
    {
        NotificationPrompt1,
        NotificationPrompt2,
        NotificationPrompt3,
        NotificationYes1,
        NotificationYes2,
        NotificationYes3
    };

    static constexpr int MAX_NUM_TIMES_SHOWN = 3, MIN_DAYS_BETWEEN_PROMPTS = 7;

    bool AttemptToShow();
    bool ShouldShow() const;
    static bool ShouldShow(
        int numTimesShown, bool areRemindersOn, KVNDateTime now, KVNDateTime earliestDate, KVNDateTime lastTimeShown);
    virtual void Show();
    /// Never brings it nearer.
    void ForbidPromptUntilDate(KVNDateTime date);

    KVNEvent<AnalyticType> sendAnalytic;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void OnYes();
    /// The first, second or third of that kind, counted from 0.
    void Report(AnalyticType first, int showing);

    int numTimesDisplayed = 0;
    KVNDateTime lastTimeDisplayed, earliestDisplayDate;
};
