/*
 * Fills in the game's own part of the loading: the name for the consent popups, the work that
 * makes the main scene playable, and word to the game logic afterwards.
 */
#include "shell/loading/NimbrelLoadingScreen.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "game/NimbrelGameLogic.h"
#include "shell/loading/NimbrelLoadingRoutine.h"

REGISTER_COMPONENT(NimbrelLoadingScreen);

Phrase NimbrelLoadingScreen::GetAppName() const
{
    return LocKey::CAT_APP_NAME;
}

void NimbrelLoadingScreen::OnMainSceneLoaded(std::function<void()> onReady)
{
    NimbrelLoadingRoutine::DoLoadingRoutine(std::move(onReady));
}

void NimbrelLoadingScreen::OnLoadingScreenDismissed()
{
    // The shared work goes first, so sign-in and cleanup are scheduled before the game logic hears
    // of it.
    VYKLoadingScreenController::OnLoadingScreenDismissed();
    NimbrelGameLogic::instance()->OnLoadingScreenDismissed();
}
