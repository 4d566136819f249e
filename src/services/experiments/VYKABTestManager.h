#pragma once

#include "services/experiments/KVNABTestManager.h"

/// The A/B tests of a puzzle game.
class VYKABTestManager : public KVNABTestManager
{
public:
    /// Empty when the scene's manager is of another kind.
    static Ref<VYKABTestManager> vykInstance() { return dynamic_cast<VYKABTestManager*>(instance().get()); }
};
