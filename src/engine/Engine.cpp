#include "engine/Engine.h"

#include <stdexcept>

namespace
{
Engine* currentEngine = nullptr;
}

Engine::Engine(std::unique_ptr<Clock> clock)
    : _clock(std::move(clock)), _world(std::make_unique<World>()), lastFrameTime(_clock->Now())
{
    if (currentEngine)
        throw std::logic_error("There is an engine already");
    currentEngine = this;
}

Engine::~Engine()
{
    _world.reset();  // what lives in it may still ask for the engine
    currentEngine = nullptr;
}

Engine& Engine::instance()
{
    if (!currentEngine)
        throw std::logic_error("There is no engine");
    return *currentEngine;
}

void Engine::RunFrame()
{
    const double now = _clock->Now();
    _deltaTime = static_cast<float>(now - lastFrameTime);
    lastFrameTime = now;
    ++_frameCount;

    _input.BeginFrame();
    _world->RunStartHooks();
    _world->RunFrameHooks(_deltaTime);
    _world->RunRoutines(_deltaTime);
    _hasPictureChanged = _renderer && _renderer->Draw(*_world, {_screen.width(), _screen.height()});
    _world->DestroyDoomed();
}
