#pragma once

#include <functional>

#include "core/flow/KVNEvent.h"
#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"

class VYKMessageBoxController;

/// Asks the player whether to send reminders of new goals: three times at most, a week apart, and not once they are on.
class VYKDailyGoalsNotificationPrompt : public KVNISaveable, public Referable
{
public:
    static constexpr int MAX_NUM_TIMES_SHOWN = 3;
    static constexpr int MIN_DAYS_BETWEEN_PROMPTS = 7;

    /// False when it isn't time to ask; then the callback never runs.
    bool AttemptToShow(std::function<void()> onCloseCallback);
    bool ShouldShow() const;
    static bool ShouldShow(int numTimesDisplayed, bool areRemindersEnabled, KVNDateTime now,
        KVNDateTime earliestDisplayDate, KVNDateTime lastTimeDisplayed);
    /// An earlier date than the one that holds changes nothing.
    void ForbidPromptUntilDate(KVNDateTime allowedDate);

    KVNEvent<> onPromptShown, onPromptAccepted, onPromptDeclined;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    virtual VYKMessageBoxController& CreateMessageBox(std::function<void()> onDismissedCallback);

private:
    void Show(std::function<void()> onCloseCallback);

    int numTimesDisplayed = 0;
    KVNDateTime lastTimeDisplayed, earliestDisplayDate;
};
