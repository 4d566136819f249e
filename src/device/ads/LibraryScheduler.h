#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/scene/Ref.h"

class SceneObject;

/// Gives a simulated library timers on the engine's clock, and calls its listener from another thread.
/// Nothing runs in the frame in which it was asked for, and nothing once this has gone.
///
/// The frame waits for each notification to be delivered, so that a run on a manual clock is the same every time.
class LibraryScheduler
{
public:
    /// Adds a scene object of that name.
    explicit LibraryScheduler(std::string name);

    /// On the main thread.
    void Later(float seconds, std::function<void()> work);
    /// On the library's thread; those that are due together in the order in which they were asked for.
    void Notify(std::function<void()> notification, float seconds = 0);

    /// What the library draws lies below it.
    SceneObject& host() const { return *_host; }

private:
    struct Agenda;
    class Pump;

    std::shared_ptr<Agenda> agenda;
    Ref<SceneObject> _host;
};
