/*
 * Decides whether a box should tell the player about the daily challenges; a saved flag keeps it
 * from coming twice. `AttemptToShow` is the way in: it looks at the flag first, then at the kind
 * of player, then at whether the challenges are still unknown to him, and sets the flag just
 * before the box opens. The green button leads on to `OnPlayNowPressed`, which takes the play menu
 * away and deals a daily game.
 */
#include "game/daily/NimbrelDailyChallengeNewFeaturePrompt.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "game/NimbrelGameLogic.h"
#include "game/NimbrelIGameScreens.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
constexpr std::string_view HAS_SHOWN_KEY = "HasShownDailyChallengeNewFeaturePrompt";

bool IsNewsToThePlayer()
{
    const Ref<VYKDailyChallengeManager> daily = VYKDailyChallengeManager::instance();
    const NimbrelGameLogic& logic = *NimbrelGameLogic::instance();
    // A daily board ends the starter boards, so nobody is lured away from those.
    return daily && !daily->archives().HasPlayedAnyChallenge() && !daily->hasViewedDailyChallengeMenu &&
           !logic.activeGameModel()->IsGameDailyChallengeGame() && logic.hasCompletedEasyFTUE();
}
}  // namespace

bool NimbrelDailyChallengeNewFeaturePrompt::PreventNewUsersFromNewFeaturePrompt()
{
    if (KVNAppManager::instance()->sessionInfo().isExistingUser)
        return false;
    // The flag is saved, so a later session that reports an existing user still finds the matter
    // settled.
    hasShown = true;
    return true;
}

bool NimbrelDailyChallengeNewFeaturePrompt::AttemptToShow()
{
    // When only the last test fails, the flag stays down, so a later call can still succeed, for
    // instance once the easy starter boards are done.
    if (hasShown || PreventNewUsersFromNewFeaturePrompt() || !IsNewsToThePlayer())
        return false;
    hasShown = true;
    Show();
    return true;
}

void NimbrelDailyChallengeNewFeaturePrompt::Show()
{
    VYKStandardUIManager& ui = *VYKStandardUIManager::vykInstance();
    ui.ShowView(ui.CreateMessageBox()
                    .SetTitle(LocKey::CAT_DAILY_CHALLENGE_NEW_FEATURE_POPUP_TITLE)
                    .SetMainText(LocKey::CAT_DAILY_CHALLENGE_NEW_FEATURE_POPUP_MESSAGE)
                    .SetImage("img_messagebox_daily_challenges_paws")
                    .SetButton1(LocKey::VYK_DAILY_CHALLENGE_INTRO_NO, {}, ButtonColor::Grey)
                    .SetButton2(LocKey::VYK_DAILY_CHALLENGE_INTRO_YES, OnPlayNowPressed, ButtonColor::Green));
}

void NimbrelDailyChallengeNewFeaturePrompt::OnPlayNowPressed()
{
    HidePlayMenu();
    VYKDailyChallengeManager::instance()->DealNextBestDailyChallengeGame();
}

void NimbrelDailyChallengeNewFeaturePrompt::HidePlayMenu()
{
    NimbrelIGameScreens::Current().DismissPlayMenu();
}

void NimbrelDailyChallengeNewFeaturePrompt::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetBool(HAS_SHOWN_KEY, hasShown);
}

void NimbrelDailyChallengeNewFeaturePrompt::LoadMyData(KVNIStorageReader& reader)
{
    hasShown = reader.GetBool(HAS_SHOWN_KEY, false);
}
