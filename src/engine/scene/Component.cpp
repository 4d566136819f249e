/*
 * Sets a component's flags and passes the consequences to its world, which it reaches through its
 * object, so that must be set first.
 */
#include "engine/scene/Component.h"

#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

World& Component::world() const
{
    return _object->world();
}

UIRect& Component::rect() const
{
    if (!_object->uiRect())
        throw std::logic_error("This object has no interface rectangle: " + _object->name);
    return *_object->uiRect();
}

void Component::SetEnabled(bool enabled)
{
    if (_isEnabled == enabled)
        return;
    // Set before the world is told, so that it finds the new state.
    _isEnabled = enabled;
    world().OnRunningChanged(*this);
}

void Component::Destroy()
{
    // A second call must not list the component twice.
    if (isDoomed)
        return;
    isDoomed = true;
    world().doomedComponents.push_back(this);
}

void Component::StartRoutine(Routine routine)
{
    auto& routines = world().routines;
    routines.push_back({this, std::move(routine)});
    world().StepRoutine(routines.back(), 0);
}
