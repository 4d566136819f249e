#include "engine/Engine.h"

#include <stdexcept>

#include <malloc.h>

#include "engine/basics/Guard.h"
#include "engine/controls/EventSystem.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Files.h"
#include "engine/interface/Layout.h"
#include "engine/system/ScreenCover.h"
#include "engine/web/WebClient.h"

namespace
{
Engine* currentEngine = nullptr;
}

Engine::Engine(std::unique_ptr<Clock> clock)
    : _clock(std::move(clock)), _preferences(DataFolder::Path() / "preferences.json"),
      _world(std::make_unique<World>()), lastFrameTime(_clock->Now())
{
    if (currentEngine)
        throw std::logic_error("There is an engine already");
    currentEngine = this;
    // Until everything is loaded, one picture after the other is drawn. On the heap each uses the memory of the last;
    // fresh pages from the system would take longer than the drawing.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
}

Engine::~Engine()
{
    _fileWorker.Finish();
    delete _world.get();  // what lives in it may still ask for the engine, and for the world
    _world.release();
    services.erase(typeid(WebClient));  // and so may what its requests hold
    _fileWorker.Finish();               // and what they have given it last
    std::exchange(completions, {});     // and what waits for a frame that won't come
    currentEngine = nullptr;
}

void Engine::SetRenderer(std::unique_ptr<Renderer> renderer)
{
    _renderer = std::move(renderer);
}

Engine& Engine::instance()
{
    if (!currentEngine)
        throw std::logic_error("There is no engine");
    return *currentEngine;
}

void Engine::CallNextFrame(std::function<void()> completion)
{
    std::lock_guard lock(completionMutex);
    completions.push_back(std::move(completion));
}

void Engine::RunCompletions()
{
    std::vector<std::function<void()>> due;
    {
        std::lock_guard lock(completionMutex);
        due.swap(completions);
    }
    for (auto& completion : due)
        Guarded("Completion", completion);
}

void Engine::RunFrame()
{
    const double now = _clock->Now();
    _deltaTime = static_cast<float>(now - lastFrameTime);
    lastFrameTime = now;
    ++_frameCount;

    RunCompletions();
    Service<WebClient>().DeliverAnswers();
    Guarded("onNoBrowser", [this] { _application.TellOfUnopenedAddresses(); });
    const Ref<ScreenCover> cover = ScreenCover::current();
    FollowCover(cover.get());
    _input.BeginFrame();
    _mixer.BeginFrame();
    if (EventSystem* events = EventSystem::current())
    {
        events->HandleTouches(_input.touches());
        if (_input.wheelTurn())
            events->HandleWheel(*_input.wheelTurn());
    }
    if (cover && _input.wentBackKeyDown())
        Guarded("DoBackKey", [&] { cover->DoBackKey(); });
    if (isCovered)
        _input.WithholdFrame();
    _world->RunStartHooks();
    _world->RunFrameHooks(_deltaTime * timeScale);
    _world->RunRoutines(_deltaTime * timeScale);
    Layout::Update();
    _hasPictureChanged = _renderer && isPictureWanted && _renderer->Draw(*_world, {_screen.width(), _screen.height()});
    _world->DestroyDoomed();
}

void Engine::UnloadUnusedAssets()
{
    _world->UnloadUnusedTemplates();
    if (_renderer)
        _renderer->ReleaseUnseen();
    // Pictures come and go all the time. Kept on the heap, their room would never go back to the system.
    // The limit lies above the blocks of 64 KiB that a software driver takes and returns in every frame.
    mallopt(M_MMAP_THRESHOLD, 128 * 1024);
    mallopt(M_TRIM_THRESHOLD, 128 * 1024);
    CallNextFrame([] { malloc_trim(0); });  // by then the renderer has given back its part
}

void Engine::FollowCover(const ScreenCover* cover)
{
    if (std::exchange(isCovered, cover != nullptr) != isCovered && isCovered)
        _input.CancelAllFingers();
    _world->foreground = cover ? cover->foreground : nullptr;
    PauseOrResumeWorld();
}

void Engine::PauseOrResumeWorld()
{
    const bool wasPaused = std::exchange(isWorldPaused, _isPaused || _world->foreground);
    _mixer.output = isWorldPaused ? Mixer::Output::Paused : isCovered ? Mixer::Output::Muted : Mixer::Output::Playing;
    if (isWorldPaused != wasPaused && _frameCount > 0)
        _world->TellPause(isWorldPaused);
}

void Engine::SetFocus(bool newFocus)
{
    if (std::exchange(hasFocus, newFocus) == newFocus || _frameCount == 0)
        return;
    if (!hasFocus)
        _input.CancelAllFingers();
    _world->TellFocus(hasFocus);
}

void Engine::SetPaused(bool newPaused)
{
    if (std::exchange(_isPaused, newPaused) == newPaused || _frameCount == 0)
        return;
    if (_isPaused)
        _input.CancelAllFingers();
    else
        lastFrameTime = _clock->Now();  // the time away is no frame
    PauseOrResumeWorld();
    if (_isPaused)
        _fileWorker.Finish();
}

void Engine::Quit()
{
    if (_frameCount > 0)
        _world->TellQuit();
    _fileWorker.Finish();
}
