#include "shell/loading/NimbrelLoadingScreen.h"

#include "game/NimbrelGameLogic.h"
#include "shell/loading/NimbrelLoadingRoutine.h"

REGISTER_COMPONENT(NimbrelLoadingScreen);

void NimbrelLoadingScreen::OnMainSceneLoaded(std::function<void()> onReady)
{
    NimbrelLoadingRoutine::DoLoadingRoutine(std::move(onReady));
}

void NimbrelLoadingScreen::OnLoadingScreenDismissed()
{
    VYKLoadingScreenController::OnLoadingScreenDismissed();
    NimbrelGameLogic::instance()->OnLoadingScreenDismissed();
}
