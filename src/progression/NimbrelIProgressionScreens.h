#pragma once

#include <functional>

#include "presentation/screens/KVNUIManager.h"

class NimbrelSkinSelectionController;
class VYKProgressionController;

/// The screens of this module as they reach each other. The interface's manager makes and keeps them.
class NimbrelIProgressionScreens
{
public:
    /// Throws when the scene's interface manager is none.
    static NimbrelIProgressionScreens& Current()
    {
        return dynamic_cast<NimbrelIProgressionScreens&>(*KVNUIManager::instance());
    }

    virtual ~NimbrelIProgressionScreens() = default;

    virtual VYKProgressionController& GetProgressionBar() = 0;
    /// With the reward that is pending. Calls back once, when the player has answered.
    virtual void ShowLevelUpDialog(unsigned newLevel, std::function<void()> onDone) = 0;
    virtual NimbrelSkinSelectionController& ShowSkinPickerMenu() = 0;
    /// Keeps fingers off until the answer is called; calling it again does no harm.
    virtual std::function<void()> WaitForSkins() = 0;
};
