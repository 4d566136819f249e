/*
 * Photographs the menus, help pages, message boxes and offers that lie over a board. Both subjects
 * open the same board first, then bring up one view after another by calling the UI manager or the
 * offers directly, or by tapping through from a view that is already open. A view is waited for,
 * photographed and closed with the back button before an unrelated one is shown. Hence a step that
 * leaves a view open changes what the next picture shows.
 */
#include "Subject.h"
#include "content/LocKey.h"
#include "content/NimbrelUserSettings.h"
#include "content/loading/KVNResourcesAssetLoader.h"
#include "content/texts/LocStringExtentions.h"
#include "game/NimbrelGameLogic.h"
#include "game/daily/NimbrelDailyChallengeToastConfig.h"
#include "puzzle/NimbrelGameWonResults.h"
#include "robots/BoardPlayer.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/boxes/NoBrowserBox.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/toasts/VYKToastSystem.h"
#include "statistics/NimbrelStatistics.h"

namespace
{
void Take(Photographer& photographer, const char* what, float seconds = 0.8f)
{
    // The wait comes before the picture, so that the view has time to settle.
    photographer.player.Wait(seconds);
    photographer.Take(what);
}

void GoBack(RobotPlayer& player)
{
    player.PressBack();
    player.Wait(0.8f);
}

void ShowLists(Photographer& photographer, NimbrelUIManager& screens)
{
    // Goes down through nested views, so the presses of the back button must match the depth.
    // Legal is left with one; the question about the reset lies over the statistics, which lie
    // over the settings, and that takes three.
    RobotPlayer& player = photographer.player;
    screens.ShowSettingsMenu();
    Take(photographer, "settings");
    player.ScrollTo("Copyright");
    Take(photographer, "settings-end");
    player.Tap("Legal");
    Take(photographer, "legal");
    GoBack(player);
    player.Tap("Statistics");
    Take(photographer, "statistics");
    player.Tap("STATISTICS_MENU/reset");
    Take(photographer, "reset");
    for (int step = 0; step < 3; ++step)
        GoBack(player);
}

void ShowHowToPlay(Photographer& photographer, NimbrelUIManager& screens)
{
    screens.ShowTutorialPopup(0, /*keepOpenUntilEnd*/ false, {});
    Take(photographer, "help-1", 2.1f);
    // Each page has its own wait, which picks the moment of its animation to be shown: help-2 is
    // taken 3.9 seconds after the tap. Only the first pair is spelled out, as it gives the list
    // its element type.
    for (const auto& [page, second] : {std::pair{"help-2", 3.9f}, {"help-3", 2.5f}, {"help-4", 1.2f}})
    {
        photographer.player.Tap("howToPlay/next");
        Take(photographer, page, second);
    }
    GoBack(photographer.player);
}

void ShowBoxes(Photographer& photographer, NimbrelUIManager& screens)
{
    const auto takeAndClose = [&](const char* what)
    {
        Take(photographer, what);
        GoBack(photographer.player);
    };
    screens.ShowMoreGamesMessageBox();
    takeAndClose("box-games");
    screens.ShowInternetConnectionRequired();
    takeAndClose("box-offline");
    screens.ShowDisableDontKeepActivitiesPrompt();
    takeAndClose("box-long");
    // Put together here with an image, a ticked check box and two buttons, so that one picture
    // shows these parts side by side.
    screens.ShowView(screens.CreateMessageBox()
                         .SetTitle(LocKey::VYK_RATE_PROMPT_TITLE)
                         .SetMainText(Localized(LocKey::VYK_RATE_PROMPT_MESSAGE, LocKey::CAT_APP_NAME))
                         .SetImage("img_messagebox_thumbs_up")
                         .SetCheckBox(LocKey::VYK_RATE_PROMPT_DONT_SHOW_AGAIN, /*isChecked*/ true)
                         .SetButton1(LocKey::VYK_LATER, {}, ButtonColor::Blue)
                         .SetButton2(LocKey::VYK_RATE_PROMPT_YES_BUTTON, {}, ButtonColor::Green));
    takeAndClose("box-rating");
    NoBrowserBox::Show("https://example.org/privacy");
    takeAndClose("box-no-browser");

    // Comes last because nothing closes it here. The date is plain text and does not depend on the
    // clock.
    screens.GetToastSystem().EnqueueToast(std::make_unique<NimbrelDailyChallengeToastConfig>(
        Localized(LocKey::VYK_DAILY_CHALLENGE_RESUME_TOAST, "14/03/2026"),
        KVNResourcesAssetLoader::LoadAsset<Texture>("ui/button_calendar.svg"), 3));
    Take(photographer, "toast");
}

const Subject menus("menus", "lists, how to play, message boxes and a toast",
    [](Photographer& photographer)
    {
        // The board player is needed just to open the game. The UI manager is fetched afterwards,
        // and must exist by then because the pointer is dereferenced at once.
        BoardPlayer(photographer.player).OpenGameOn("first-heart");
        photographer.player.Wait(2);
        NimbrelUIManager& screens = *NimbrelUIManager::gameInstance();
        ShowLists(photographer, screens);
        ShowHowToPlay(photographer, screens);
        ShowBoxes(photographer, screens);
    });

void ShowOffers(Photographer& photographer)
{
    RobotPlayer& player = photographer.player;
    BoardPlayer board(player);
    board.OpenGameOn("first-heart");
    // Enters five wins in the statistics without playing them, before the offers look at whether
    // they are due.
    for (int win = 0; win < 5; ++win)
        NimbrelStatistics::instance().UpdateGameWonStatistics({board.logic().activeGameModel(), 60, 0, false});
    // Refuses with the back button, then waits for the cats, so that the next question does not
    // come up over a moving board.
    const auto takeAndRefuse = [&](const char* what)
    {
        Take(photographer, what);
        GoBack(player);
        board.WaitForCats();
    };

    NimbrelHardModeOffers offers(board.logic());
    // One call gives two pictures: the offer itself, and what follows its refusal.
    offers.OfferHardModeIfDue();
    takeAndRefuse("hard");
    takeAndRefuse("hard-refused");

    // The flag makes the offer due again after the refusal. This time button2 answers it instead
    // of the back button, since the next question is about staying in hard mode.
    offers.needsToShowHardModeOfferPopup = true;
    offers.OfferHardModeIfDue();
    player.Wait(1);
    player.Tap("messageBox/button2");
    player.Wait(3);
    offers.AskToStayInHardModeIfDue();
    takeAndRefuse("hard-again");

    // Both values are set by hand, so that the suggestion is due without further games.
    NimbrelUserSettings::instance().isConfirmPlacementEnabled = true;
    offers.confirmPlacementPopup_numHardFTUEWins = -5;
    offers.SuggestPlayingWithoutLocksIfDue();
    takeAndRefuse("locks");
    takeAndRefuse("locks-refused");
}

const Subject offers("offers", "the questions on hard mode and on playing without locks", ShowOffers);
}  // namespace
