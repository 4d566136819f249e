/*
 * Chooses which daily challenge to deal and hands the day to `NimbrelGameLogic`, which loads it.
 * The automatic choice first waits for the server's time, then prefers the day being played to the
 * latest one not won. Without a valid time, a message box offers a random board instead. The rest
 * answers what the base class leaves to the game.
 */
#include "game/daily/NimbrelDailyChallengeManager.h"

#include "analytics/events/NimbrelDailyChallengeEvents.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "game/NimbrelGameLogic.h"
#include "game/NimbrelIGameScreens.h"
#include "game/daily/NimbrelLoadingOperation.h"
#include "network/KVNServerTimeManager.h"
#include "services/notifications/NimbrelNotificationManager.h"

REGISTER_COMPONENT(NimbrelDailyChallengeManager);

// Null when the running manager is not of this class.
Ref<NimbrelDailyChallengeManager> NimbrelDailyChallengeManager::gameInstance()
{
    return dynamic_cast<NimbrelDailyChallengeManager*>(instance().get());
}

// Dealing

void NimbrelDailyChallengeManager::PlayDailyChallengeGame(KVNDateTime date)
{
    NimbrelGameLogic::instance()->LoadDailyChallenge(date);
}

void NimbrelDailyChallengeManager::DealNextBestDailyChallengeGame()
{
    const Ref<KVNServerTimeManager> serverTime = KVNServerTimeManager::instance();
    if (!serverTime)
        return DealBestDay(/*isTimeValid*/ false);
    // The loading operation starts while the lambda is being built, so before the time is asked
    // for. When `End()` returns false, the answer deals nothing.
    serverTime->PerformTimeDependentAction(WhileAlive(this,
        [this, loading = NimbrelLoadingOperation::Start()](KVNDateTime, bool isValid)
        {
            if (loading.End())
                DealBestDay(isValid);
        }));
}

void NimbrelDailyChallengeManager::DealBestDay(bool isTimeValid)
{
    if (!isTimeValid)
        return NimbrelIGameScreens::Current().ShowDailyChallengeNetworkNotAvailableMessageBox(
            /*onNoDeal*/ {}, [] { NimbrelGameLogic::instance()->LoadNextRandomGame(); });
    // A day that may not be played deals nothing and shows no box.
    if (const KVNDateTime day = GetBestDailyChallengeSelection(); IsDateAvailableForPlay(day))
        PlayDailyChallengeGame(day);
}

bool NimbrelDailyChallengeManager::IsDailyChallengeInProgress(KVNDateTime date) const
{
    const Ref<NimbrelGameLogic> logic = NimbrelGameLogic::instance();
    return logic && logic->activeGameModel()->IsGameDailyChallengeGame() &&
           logic->activeGameModel()->gameDate() == date.Date();
}

// With the board of May 3 in play on May 5, this gives May 3 as long as that day is available, and
// May 5 once it is not. With no daily challenge in play, the search starts from today.
KVNDateTime NimbrelDailyChallengeManager::GetBestDailyChallengeSelection() const
{
    const Ref<NimbrelGameLogic> logic = NimbrelGameLogic::instance();
    if (!logic || !logic->isGameInProgress() || !logic->activeGameModel()->IsGameDailyChallengeGame())
        return GetNextBestAvailableDailyChallengeDate(Today());
    const KVNDateTime running = logic->activeGameModel()->gameDate();
    return IsDateAvailableForPlay(running) ? running : Today();
}

// A type other than these three logs nothing.
void NimbrelDailyChallengeManager::ReportTrophyEarned(TrophyType type)
{
    using namespace NimbrelAnalyticsEvents;
    if (type == TrophyType::Gold)
        LogAnalytics<DailyChallengeGoldTrophyEarned>();
    else if (type == TrophyType::Silver)
        LogAnalytics<DailyChallengeSilverTrophyEarned>();
    else if (type == TrophyType::Bronze)
        LogAnalytics<DailyChallengeBronzeTrophyEarned>();
}

// What the framework leaves to the game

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
