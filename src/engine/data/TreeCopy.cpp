/*
 * Copies a tree of objects in two passes. The first makes all objects and components and records
 * which copy belongs to which source; the second copies the fields with that record at hand, so a
 * reference can be turned to its counterpart even if that was made later. Creation hooks are left
 * to the caller.
 */
#include "engine/data/TreeCopy.h"

#include <utility>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/interface/LayoutGroup.h"

namespace
{
class TreeCopy
{
public:
    SceneObject& CopyObjects(const SceneObject& source, SceneObject& parent)
    {
        SceneObject& copy = parent.AddChild(source.name);
        copies[&source] = &copy;
        copy.layer = source.layer;
        copy.SetActive(source.isActiveSelf());
        copy.SetLocalPosition(source.localPosition());
        copy.SetLocalRotation(source.localRotation());
        copy.SetLocalScale(source.localScale());
        for (const auto& component : source.components())
        {
            Component& added = copy.Attach(component->componentClass().Make());
            copies[component.get()] = &added;
            components.emplace_back(component.get(), &added);
        }
        // Doomed children are skipped with all below them, so they have no entry among the copies.
        for (const auto& child : source.children())
            if (!child->isDoomed())
                CopyObjects(*child, copy);
        return copy;
    }

    void CopyFields()
    {
        // The pairs hold Component pointers because valueIn takes its untyped owner for exactly
        // that; a pointer to the derived class could have another address.
        for (const auto& [source, copy] : components)
            for (const FieldList::Field& field : source->componentClass().fields().fields())
                field.type.Copy(field.valueIn(copy), field.valueIn(source), copies);
    }

private:
    CopiedObjects copies;
    std::vector<std::pair<Component*, Component*>> components;
};
}  // namespace

SceneObject& CopyTree(const SceneObject& source, SceneObject& parent)
{
    TreeCopy copying;
    SceneObject& copy = copying.CopyObjects(source, parent);
    copying.CopyFields();
    // A group may have placed the copy while it was being made, and its fields have just overwritten that place.
    LayoutGroup::OnChildrenChanged(&parent);
    return copy;
}
