/*
 * Photographs the questions that the app puts to a player, by calling each prompt directly after
 * preparing the phone or the statistics. The badge and the reply from support come first, as they
 * depend on the phone's state. After that, one prompt at a time is shown, photographed and
 * answered with its first button, so that it is gone before the next one.
 */
#include "Subject.h"
#include "device/Phone.h"
#include "game/NimbrelGameLogic.h"
#include "puzzle/NimbrelGameWonResults.h"
#include "robots/BoardPlayer.h"
#include "services/prompts/KVNSurveyPrompter.h"
#include "services/prompts/VYKStandardAppRaterUIProvider.h"
#include "shell/app/NimbrelAppManager.h"
#include "shell/ui/NimbrelUIManager.h"
#include "statistics/NimbrelStatistics.h"

namespace
{
void TakeAndAnswer(Photographer& photographer, const char* what)
{
    // The second wait lets the answered box go away before another prompt is shown.
    photographer.player.Wait(1);
    photographer.Take(what);
    photographer.player.Tap("messageBox/button1");
    photographer.player.Wait(1);
}

void ShowPrompts(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    // Set before the game opens, so that the badge is there for the first picture.
    Phone::instance().country = "US";
    Phone::instance().unreadSupportReplies = 1;
    BoardPlayer board(player);
    board.OpenGameOn("first-heart");
    player.Wait(2);
    NimbrelAppManager& app = *NimbrelAppManager::gameInstance();
    NimbrelUIManager& screens = *NimbrelUIManager::gameInstance();

    photographer.Take("support-badge");
    screens.ShowSettingsMenu();
    player.Wait(1.5f);
    photographer.Take("support-reply");
    player.PressBack();
    player.Wait(1);
    // The reply has been shown, so its badge should not appear in the pictures that follow.
    Phone::instance().unreadSupportReplies = 0;

    VYKTermsOfServiceUpdatePrompt terms;
    terms.Show();
    TakeAndAnswer(photographer, "terms");
    app.updateAppPrompt.Show();
    TakeAndAnswer(photographer, "update");
    app.userTrackingPopup.ShowPrePopup();
    TakeAndAnswer(photographer, "tracking");

    screens.ShowResults(/*showQuip*/ false, /*isPerfectGame*/ false, /*showConfetti*/ false, {}, {});
    player.Wait(3);
    // Ten wins are entered without being played, because the next prompt decides for itself
    // whether it is needed.
    for (int win = 0; win < 10; ++win)
        NimbrelStatistics::instance().UpdateGameWonStatistics({board.logic().activeGameModel(), 60, 0, false});
    NimbrelEndGamePrompts().ShowAndroidNotificationPromptIfNeeded();
    TakeAndAnswer(photographer, "notifications");
    app.surveyPrompter()->DebugForceShowSurveyPrompt();
    TakeAndAnswer(photographer, "survey");
    // The answer is ignored; only the look of the prompt matters here.
    VYKStandardAppRaterUIProvider().ShowInGameAppRaterPrompt([](bool, bool) {});
    TakeAndAnswer(photographer, "rating");
}

const Subject prompts(
    "prompts", "terms, update, tracking, notifications, survey, rating, and a reply from support", ShowPrompts);
}  // namespace
