/*
 * Reaches the game's side of the interface manager by a cast and shows the HUD.
 */
#include "game/NimbrelIGameScreens.h"

#include "presentation/screens/KVNUIManager.h"

NimbrelIGameScreens& NimbrelIGameScreens::Current()
{
    return dynamic_cast<NimbrelIGameScreens&>(*KVNUIManager::instance());
}

void NimbrelIGameScreens::ShowHUD()
{
    SetHUDVisible(true);
    SetHUDButtonsInteractable(true);
}
