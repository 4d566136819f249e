#pragma once

#include "daily/rules/VYKDailyChallengeManager.h"

class NimbrelDailyChallengeArchives : public VYKDailyChallengeArchives
{
};

/// The daily challenges of this game.
class NimbrelDailyChallengeManager : public VYKDailyChallengeManager
{
public:
    static Ref<NimbrelDailyChallengeManager> gameInstance();

    void PlayDailyChallengeGame(KVNDateTime date) override;
    void DealNextBestDailyChallengeGame() override;
    bool IsDailyChallengeInProgress(KVNDateTime date) const override;
    /// The day that is being played, or else the latest one that is not won.
    KVNDateTime GetBestDailyChallengeSelection() const;

    std::string jeweledCrownMessageBoxIcon() const override { return "img_messagebox_daily_challenges_paws"; }
    Phrase jeweledCrownReminderMessageBoxBodyText() const override;

private:
    std::unique_ptr<VYKDailyChallengeArchives> CreateArchives() const override;
    std::vector<int> GetNotificationRequestCodes() const override;
    std::string GetLargeNotificationIcon() const override { return "icon_calendar_notification_large"; }
};
