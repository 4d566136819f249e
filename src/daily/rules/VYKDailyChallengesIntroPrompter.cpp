/*
 * Invites a player who has won some ordinary games to try a daily challenge.
 * AttemptToShowDailyChallengeIntroPrompt holds the conditions, and ShowDailyChallengeIntroPrompt
 * puts up the box without checking them. Showing moves nextShowDateTime ahead, and that saved date
 * is what spaces the invitations across runs. The box's two buttons report their answers through
 * triggerAnalytic.
 */
#include "daily/rules/VYKDailyChallengesIntroPrompter.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"

namespace
{
constexpr std::string_view START_DATE_KEY = "DailyChallengeIntro_StartDate";
}  // namespace

bool VYKDailyChallengesIntroPrompter::AttemptToShowDailyChallengeIntroPrompt(int numGamesWon)
{
    // A challenge found in the archives ends the invitations for good, whatever the date says.
    if (numGamesWon < NORMAL_GAMES_WON_REQ || DailyChallenges().archives().HasPlayedAnyChallenge() ||
        KVNDateTime::UtcNow() < nextShowDateTime)
        return false;
    ShowDailyChallengeIntroPrompt();
    return true;
}

void VYKDailyChallengesIntroPrompter::ShowDailyChallengeIntroPrompt()
{
    // The wait starts with the showing, so it runs the same whether the player accepts, declines
    // or quits with the box open.
    SetNextShowDateTime();
    triggerAnalytic.Trigger(IntroAnalytic::Prompted);
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::VYK_DAILY_CHALLENGE_INTRO_TITLE,
        .bodyText = LocKey::VYK_DAILY_CHALLENGE_INTRO_BODY,
        .iconResourceName = DailyChallenges().jeweledCrownMessageBoxIcon(),
        .button1Text = LocKey::VYK_DAILY_CHALLENGE_INTRO_NO,
        .button1Color = KVNMessageBoxConfig::GREY,
        .button1Action = WhileAlive(this, [this] { triggerAnalytic.Trigger(IntroAnalytic::Dismissed); }),
        .button2Text = LocKey::VYK_DAILY_CHALLENGE_INTRO_YES,
        .button2Color = KVNMessageBoxConfig::GREEN,
        .button2Action = WhileAlive(this, [this] { OnPlayPressed(); })});
}

void VYKDailyChallengesIntroPrompter::SetNextShowDateTime()
{
    // UTC here and in the check, so a change of time zone neither shortens nor lengthens the wait.
    nextShowDateTime = KVNDateTime::UtcNow() + std::chrono::days(DAYS_BETWEEN_PROMPTS);
}

void VYKDailyChallengesIntroPrompter::OnPlayPressed()
{
    // Reported here and not in PlayDailyChallenge, which can be called without the box and then
    // sends no answer.
    triggerAnalytic.Trigger(IntroAnalytic::Play);
    PlayDailyChallenge();
}

void VYKDailyChallengesIntroPrompter::PlayDailyChallenge()
{
    KVNUIManager::instance()->DismissAllViewsImmediately();
    DailyChallenges().DealNextBestDailyChallengeGame();
}

void VYKDailyChallengesIntroPrompter::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetDateTime(START_DATE_KEY, nextShowDateTime);
}

void VYKDailyChallengesIntroPrompter::LoadMyData(KVNIStorageReader& reader)
{
    // A save without this key gets the present moment, so the date holds nothing back and the
    // other conditions decide.
    nextShowDateTime = reader.GetDateTime(START_DATE_KEY, KVNDateTime::UtcNow());
}
