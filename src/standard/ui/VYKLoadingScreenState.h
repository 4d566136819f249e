#pragma once

#include "engine/Engine.h"

/// What the standard screens need to know of the loading screen, which sets it.
struct VYKLoadingScreenState
{
    static VYKLoadingScreenState& instance() { return Engine::instance().Service<VYKLoadingScreenState>(); }

    /// Until it begins to give way.
    bool isVisible = false;
};
