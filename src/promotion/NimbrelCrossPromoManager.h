#pragma once

#include "promotion/VYKCrossPromoManager.h"

/// This game's manager of promotions. What sets it apart, the scene says.
class NimbrelCrossPromoManager : public VYKCrossPromoManager
{
public:
    /// Empty when the scene's manager is of another class.
    static Ref<NimbrelCrossPromoManager> gameInstance();
};
