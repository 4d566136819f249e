/*
 * Holds an alpha and an on/off state for a tree of objects. Alpha is multiplied into the painter's
 * state while drawing, whereas the on/off state is looked up from an object towards the root when
 * asked for. A change through the setters also calls a hook on the components of the tree.
 */
#include "engine/interface/CanvasGroup.h"

#include "engine/basics/Guard.h"
#include "engine/data/Fields.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(CanvasGroup);

void CanvasGroup::DeclareFields(FieldList& fields)
{
    // These bind the members themselves, so a value set this way doesn't pass through the setters
    // and calls no hook.
    fields.Add("alpha", &CanvasGroup::_alpha);
    fields.Add("interactable", &CanvasGroup::_isInteractable);
}

void CanvasGroup::SetAlpha(float alpha)
{
    if (_alpha == alpha)
        return;
    _alpha = alpha;
    TellTree();
}

void CanvasGroup::SetInteractable(bool interactable, bool looksDisabled)
{
    if (_isInteractable == interactable && _looksDisabled == looksDisabled)
        return;
    _isInteractable = interactable;
    _looksDisabled = looksDisabled;
    TellTree();
}

// One group that is off suffices, however many between it and the object are on.
bool CanvasGroup::IsInteractable(const SceneObject& object)
{
    for (const SceneObject* above = &object; above; above = above->parent())
        if (const auto* group = above->GetComponent<CanvasGroup>(); group && !group->_isInteractable)
            return false;
    return true;
}

bool CanvasGroup::LooksDisabled(const SceneObject& object)
{
    // Both flags must come from the same group: one that is off but need not look so doesn't end
    // the search.
    for (const SceneObject* above = &object; above; above = above->parent())
        if (const auto* group = above->GetComponent<CanvasGroup>())
            if (!group->_isInteractable && group->_looksDisabled)
                return true;
    return false;
}

void CanvasGroup::DoPrepareDrawing(Painter& painter)
{
    painter.state.alpha *= _alpha;
}

void CanvasGroup::TellTree()
{
    // Gathered before the first hook runs, so a hook that changes the tree doesn't disturb the
    // walk. Each entry is tested again just before its call.
    std::vector<Ref<Component>> below;
    for (Component* component : object().GetComponentsInChildren<Component>())
        below.push_back(component);
    for (const Ref<Component>& component : below)
        if (component)
            Guarded("DoCanvasGroupChanged", [&] { component->DoCanvasGroupChanged(); });
}
