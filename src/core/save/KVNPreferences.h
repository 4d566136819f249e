#pragma once

#include "engine/Engine.h"

/// Brings the preferences to disk without holding up a frame. Pause and quit wait for it.
inline void FlushPreferencesSoon()
{
    Engine& engine = Engine::instance();
    engine.fileWorker().Do([&engine] { engine.preferences().Flush(); });
}
