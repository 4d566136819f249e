#include "game/daily/NimbrelDailyChallengeManager.h"

#include "content/texts/LocStringExtentions.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/screens/KVNUIManager.h"
#include "services/notifications/NimbrelNotificationManager.h"

REGISTER_COMPONENT(NimbrelDailyChallengeManager);

Ref<NimbrelDailyChallengeManager> NimbrelDailyChallengeManager::gameInstance()
{
    return dynamic_cast<NimbrelDailyChallengeManager*>(instance().get());
}

void NimbrelDailyChallengeManager::PlayDailyChallengeGame(KVNDateTime)
{
    KVNUIManager::instance()->ShowInternetConnectionRequired();
}

void NimbrelDailyChallengeManager::DealNextBestDailyChallengeGame()
{
    PlayDailyChallengeGame(GetBestDailyChallengeSelection());
}

bool NimbrelDailyChallengeManager::IsDailyChallengeInProgress(KVNDateTime date) const
{
    const Ref<NimbrelGameLogic> logic = NimbrelGameLogic::instance();
    return logic && logic->activeGameModel()->IsGameDailyChallengeGame() &&
           logic->activeGameModel()->gameDate() == date.Date();
}

KVNDateTime NimbrelDailyChallengeManager::GetBestDailyChallengeSelection() const
{
    const Ref<NimbrelGameLogic> logic = NimbrelGameLogic::instance();
    if (!logic || !logic->isGameInProgress() || !logic->activeGameModel()->IsGameDailyChallengeGame())
        return GetNextBestAvailableDailyChallengeDate(Today());
    const KVNDateTime running = logic->activeGameModel()->gameDate();
    return IsDateAvailableForPlay(running) ? running : Today();
}

Phrase NimbrelDailyChallengeManager::jeweledCrownReminderMessageBoxBodyText() const
{
    return LocKey::CAT_DAILY_CHALLENGE_INTRODUCTION_POP_UP;
}

std::unique_ptr<VYKDailyChallengeArchives> NimbrelDailyChallengeManager::CreateArchives() const
{
    return std::make_unique<NimbrelDailyChallengeArchives>();
}

std::vector<int> NimbrelDailyChallengeManager::GetNotificationRequestCodes() const
{
    using enum NimbrelNotificationManager::RequestCodes;
    return {DailyChallenge_1, DailyChallenge_2, DailyChallenge_3, DailyChallenge_4, DailyChallenge_5};
}
