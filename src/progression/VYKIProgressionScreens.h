#pragma once

#include <functional>

#include "content/loading/KVNAsset.h"
#include "engine/pictures/Texture.h"
#include "engine/text/Phrase.h"
#include "presentation/screens/KVNUIManager.h"

class VYKLevelUpController;
class VYKProgressionController;

/// The screens of experience and levels as they reach each other. The interface's manager makes and keeps them.
class VYKIProgressionScreens
{
public:
    /// Throws when the scene's interface manager is none.
    static VYKIProgressionScreens& Current()
    {
        return dynamic_cast<VYKIProgressionScreens&>(*KVNUIManager::instance());
    }

    virtual ~VYKIProgressionScreens() = default;

    virtual VYKProgressionController& GetProgressionBar() = 0;
    /// Tells the level and its reward, whose picture may be null. Calls back once, when the player has answered.
    virtual VYKLevelUpController& ShowLevelUpDialog(unsigned newLevel, KVNAssetPtr<Texture> rewardPicture,
        const Phrase& rewardText, std::function<void()> onDone) = 0;
};
