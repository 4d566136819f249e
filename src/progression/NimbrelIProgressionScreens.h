#pragma once

#include <functional>

#include "presentation/screens/KVNUIManager.h"

class NimbrelSkinSelectionController;

/// The screens of this module that only the game has, as they reach each other. The interface's manager makes them.
class NimbrelIProgressionScreens
{
public:
    /// Throws when the scene's interface manager is none.
    static NimbrelIProgressionScreens& Current()
    {
        return dynamic_cast<NimbrelIProgressionScreens&>(*KVNUIManager::instance());
    }

    virtual ~NimbrelIProgressionScreens() = default;

    virtual NimbrelSkinSelectionController& ShowSkinPickerMenu() = 0;
    /// Keeps fingers off until the answer is called; calling it again does no harm.
    virtual std::function<void()> WaitForSkins() = 0;
};
