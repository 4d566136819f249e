#pragma once

#include <list>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"

class Template;

/// All living scene objects under one root, and the order in which their hooks run.
///
/// Scenes are loaded on top of what is there already.
class World
{
public:
    World();
    ~World();
    World(const World&) = delete;

    SceneObject& root() const { return *_root; }

    /// While it is set, frame hooks and routines run only on it and below it.
    Ref<SceneObject> foreground;

    // What the frame loop calls, in this order.
    void RunStartHooks();
    void RunFrameHooks(float deltaTime);
    void RunRoutines(float deltaTime);
    void DestroyDoomed();

    void TellPause(bool isPaused);
    void TellFocus(bool hasFocus);
    void TellQuit();

    /// They are read again when somebody wants them.
    void UnloadUnusedTemplates();

private:
    friend class Component;
    friend class SceneObject;
    friend class Template;

    bool GetsFrames(const Component& component) const;
    void OnRunningChanged(Component& component);
    template <class Hook>
    void ForEveryComponent(const char* hookName, Hook hook);

    struct HostedRoutine
    {
        Ref<Component> host;
        Routine routine;
    };
    void StepRoutine(HostedRoutine& hosted, float deltaTime);

    std::vector<Ref<Component>> waitingForStart;
    std::vector<Ref<Component>> frameComponents, componentsOfFrame;
    std::vector<Ref<SceneObject>> doomedObjects;
    std::vector<Ref<Component>> doomedComponents;
    std::list<HostedRoutine> routines;
    /// By path; an empty one is being read.
    std::map<std::string, std::shared_ptr<const Template>> templates;
    std::unique_ptr<SceneObject> _root;
};
