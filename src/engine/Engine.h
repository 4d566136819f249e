#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/files/Preferences.h"
#include "engine/files/Worker.h"
#include "engine/scene/World.h"
#include "engine/sound/Mixer.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "engine/system/Input.h"
#include "engine/system/Screen.h"

class ScreenCover;
class Renderer;

/// Everything under the game: owns the scene tree, the clock and the device's sides, and turns the frame.
///
/// One exists at a time; whoever needs it asks for `Engine::instance()`.
class Engine
{
public:
    explicit Engine(std::unique_ptr<Clock> clock = std::make_unique<SystemClock>());
    ~Engine();
    Engine(const Engine&) = delete;

    /// Throws when there is none.
    static Engine& instance();

    Clock& clock() { return *_clock; }
    Screen& screen() { return _screen; }
    Input& input() { return _input; }
    World& world() { return *_world; }
    /// Null while nobody looks: then nothing is drawn.
    Renderer* renderer() { return _renderer.get(); }
    void SetRenderer(std::unique_ptr<Renderer> renderer);
    /// Off while frames run that nobody sees.
    bool isPictureWanted = true;
    /// Whether the last frame looked different from the one before.
    bool hasPictureChanged() const { return _hasPictureChanged; }
    Mixer& mixer() { return _mixer; }
    Application& application() { return _application; }
    Preferences& preferences() { return _preferences; }
    /// For slow writes. Pause and quit wait for it.
    Worker& fileWorker() { return _fileWorker; }

    /// The one object of that type that lives as long as the engine, made when it is first asked for.
    template <class T>
    T& Service()
    {
        std::shared_ptr<void>& service = services[typeid(T)];
        if (!service)
            service = std::make_shared<T>();
        return *static_cast<T*>(service.get());
    }

    /// Real seconds between the last two frames.
    float deltaTime() const { return _deltaTime; }
    int frameCount() const { return _frameCount; }
    /// Frames a second. A change holds from the next frame on.
    int targetFrameRate = 60;
    /// How fast time goes for hooks and routines.
    float timeScale = 1;
    /// Gives back the memory of what was read from files and is in use no more.
    void UnloadUnusedAssets();

    /// Runs it at the beginning of the next frame, on the main thread. May be called from any thread. For workers that
    /// bring a result home; the game's callbacks take `KVNThreadManager`, which runs them in the managers' order.
    void CallNextFrame(std::function<void()> completion);

    /// One turn of everything: completions, input, hooks, routines, layout, drawing, destruction.
    void RunFrame();

    // What the system does with the program. The hooks hear of changes only, and of nothing before their first frame.
    void SetFocus(bool hasFocus);
    void SetPaused(bool isPaused);
    bool isPaused() const { return _isPaused; }
    void Quit();

private:
    void RunCompletions();
    void FollowCover(const ScreenCover* cover);
    void PauseOrResumeWorld();

    std::unique_ptr<Clock> _clock;
    Screen _screen;
    Input _input;
    std::unique_ptr<Renderer> _renderer;
    Mixer _mixer;
    Application _application;
    Preferences _preferences;
    std::unordered_map<std::type_index, std::shared_ptr<void>> services;
    std::unique_ptr<World> _world;
    double lastFrameTime;
    float _deltaTime = 0;
    int _frameCount = 0;
    bool _hasPictureChanged = false;
    bool hasFocus = true;
    bool _isPaused = false, isWorldPaused = false;
    bool isCovered = false;

    std::mutex completionMutex;
    std::vector<std::function<void()>> completions;
    Worker _fileWorker;
};
