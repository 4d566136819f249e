/*
 * Decides which components run and calls their hooks in a fixed order. OnRunningChanged reacts to
 * a change of state and puts a component that begins to run on the waiting list or, if it wants
 * frames, on the frame list. The frame loop then runs start hooks, frame hooks and routines, and
 * DestroyDoomed comes last and deletes what was marked. The lists hold references that are tested
 * before use, because a hook may delete what comes later.
 */
#include "engine/scene/World.h"

#include <algorithm>

#include "engine/basics/Guard.h"
#include "engine/interface/UIRect.h"

World::World() : _root(new SceneObject(*this, nullptr, "")) {}

// _root is declared last and so destroyed first, while the lists that its last hooks touch still
// exist.
World::~World() = default;

void World::OnRunningChanged(Component& component)
{
    const bool shouldRun = component.isCreated && component._isEnabled && component.object().isActive();
    if (component._isRunning == shouldRun)
        return;
    component._isRunning = shouldRun;
    if (dynamic_cast<HasLayoutSize*>(&component) && component.object().uiRect())
        component.rect().MarkLayoutChanged();
    if (!shouldRun)
    {
        std::erase(frameComponents, &component);
        Guarded("DoDisable", [&] { component.DoDisable(); });
        return;
    }
    // Switched off and on again before its start, a component stands here twice; RunStartHooks
    // starts it once and skips the second entry.
    if (!component.isStarted)
        waitingForStart.push_back(&component);
    else if (component._class->wantsFrames())
        frameComponents.push_back(&component);
    Guarded("DoEnable", [&] { component.DoEnable(); });
    if (component._isRunning && component.object().uiRect())
        Guarded("DoRectChanged", [&] { component.DoRectChanged(); });
}

void World::RunStartHooks()
{
    // A start hook may bring in objects whose own start is then due in this very frame.
    for (std::size_t index = 0; index < waitingForStart.size(); ++index)
    {
        // A copy, since a hook that adds to the list may move its entries.
        const Ref<Component> component = waitingForStart[index];
        if (!component || component->isStarted || !component->isRunning())
            continue;
        component->isStarted = true;
        // Joins before DoStart, so that OnRunningChanged can take it off the list if that hook
        // switches it off.
        if (component->_class->wantsFrames())
            frameComponents.push_back(component);
        Guarded("DoStart", [&] { component->DoStart(); });
    }
    waitingForStart.clear();
}

bool World::GetsFrames(const Component& component) const
{
    if (!foreground)
        return true;
    const SceneObject* object = &component.object();
    while (object && foreground != object)
        object = object->parent();
    return object != nullptr;
}

void World::RunFrameHooks(float deltaTime)
{
    // Whoever joins now begins with the next frame. The list keeps its memory.
    componentsOfFrame = frameComponents;
    for (const Ref<Component>& component : componentsOfFrame)
        if (component && component->isRunning() && GetsFrames(*component))
            Guarded("DoFrame", [&] { component->DoFrame(deltaTime); });
}

void World::RunRoutines(float deltaTime)
{
    // One that a routine starts has had its first step and goes on with the next frame.
    const std::size_t count = routines.size();
    auto hosted = routines.begin();
    for (std::size_t index = 0; index < count; ++index)
    {
        if (hosted->host && GetsFrames(*hosted->host))
            StepRoutine(*hosted, deltaTime);
        // A routine that threw rests at its final suspend and counts as done as well.
        if (!hosted->host || hosted->routine.isDone())
            hosted = routines.erase(hosted);
        else
            ++hosted;
    }
}

void World::StepRoutine(HostedRoutine& hosted, float deltaTime)
{
    Guarded("Routine", [&] { hosted.routine.Step(deltaTime); });
}

void World::UnloadUnusedTemplates()
{
    // A count of 1 means that only this map holds it. One being read is empty, has a count of 0
    // and stays.
    std::erase_if(templates, [](const auto& known) { return known.second.use_count() == 1; });
}

void World::DestroyDoomed()
{
    // Destruction hooks may doom more.
    while (!doomedComponents.empty() || !doomedObjects.empty())
    {
        for (const Ref<Component>& component : std::exchange(doomedComponents, {}))
            if (component)
                component->object().EndComponent(*component);
        for (const Ref<SceneObject>& object : std::exchange(doomedObjects, {}))
        {
            if (!object || !object->parent())
                continue;
            // Disable hooks run while the tree is still whole; dropping the taken pointer then
            // destroys the object.
            object->SetActive(false);
            object->TakeFromParent();
        }
    }
    std::erase_if(frameComponents, [](const Ref<Component>& component) { return !component; });
}

template <class Hook>
void World::ForEveryComponent(const char* hookName, Hook hook)
{
    // Listed beforehand: a hook may delete components, and those it adds are not told.
    std::vector<Ref<Component>> all;
    for (Component* component : _root->GetComponentsInChildren<Component>(/*includeInactive*/ true))
        all.push_back(component);
    for (const Ref<Component>& component : all)
        if (component)
            Guarded(hookName, [&] { hook(*component); });
}

void World::TellPause(bool isPaused)
{
    ForEveryComponent("DoPause", [&](Component& component) { component.DoPause(isPaused); });
}

void World::TellFocus(bool hasFocus)
{
    ForEveryComponent("DoFocus", [&](Component& component) { component.DoFocus(hasFocus); });
}

void World::TellQuit()
{
    ForEveryComponent("DoQuit", [&](Component& component) { component.DoQuit(); });
}
