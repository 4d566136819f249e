/*
 * Enabled covers stand in a list held by the engine: when the last one is disabled, the one
 * enabled before it becomes current again.
 */
#include "engine/system/ScreenCover.h"

#include "engine/Engine.h"

namespace
{
struct RunningCovers
{
    std::vector<Ref<ScreenCover>> list;
};

std::vector<Ref<ScreenCover>>& Running()
{
    return Engine::instance().Service<RunningCovers>().list;
}
}  // namespace

ScreenCover* ScreenCover::current()
{
    return Running().empty() ? nullptr : Running().back().get();
}

void ScreenCover::DoEnable()
{
    Running().push_back(this);
}

void ScreenCover::DoDisable()
{
    std::erase(Running(), this);
}
