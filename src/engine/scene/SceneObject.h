#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/basics/Values.h"
#include "engine/interface/Layout.h"
#include "engine/scene/Component.h"
#include "engine/scene/ComponentClass.h"

/// What stays the same when an object gets another parent.
enum class KeepPlacement
{
    Local,
    World
};

/// A named place in the scene tree, with its components and children, which it owns.
///
/// Everybody else holds a `Ref`. Destroying takes effect at the end of the frame.
class SceneObject final : public Referable
{
public:
    ~SceneObject() override;

    std::string name;
    /// Index of a named layer, for cameras and picking.
    int layer = 0;

    World& world() const { return *_world; }

    // Tree
    SceneObject* parent() const { return _parent; }
    const std::vector<std::unique_ptr<SceneObject>>& children() const { return _children; }
    SceneObject& AddChild(std::string childName);
    void SetParent(SceneObject& newParent, KeepPlacement keep = KeepPlacement::World);
    int siblingIndex() const;
    /// The index counts as the final position. Later siblings are drawn over earlier ones and are touched first.
    void SetSiblingIndex(int index);
    void SetAsLastSibling();
    /// A descendant by its path of names, "panel/label"; null when there is none.
    SceneObject* Find(std::string_view path) const;
    /// The same, but throws when there is none.
    SceneObject& Need(std::string_view path) const;

    // Activity
    bool isActiveSelf() const { return _isActiveSelf; }
    bool isActive() const { return _isActive; }
    void SetActive(bool active);
    void Destroy();
    bool isDoomed() const { return _isDoomed; }

    // Components
    template <class T>
    T& AddComponent()
    {
        auto component = ComponentClass::Of<T>().Make();
        T& added = static_cast<T&>(*component);
        Attach(std::move(component));
        RunCreationHooks();
        return added;
    }
    const std::vector<std::unique_ptr<Component>>& components() const { return _components; }
    /// The first one of that class or interface, or null.
    template <class T>
    T* GetComponent() const
    {
        for (const auto& component : _components)
            if (T* found = dynamic_cast<T*>(component.get()); found && !component->isDoomed)
                return found;
        return nullptr;
    }
    /// The same, but throws when there is none: "bar/clear has no Button".
    template <class T>
    T& Need() const
    {
        T* found = GetComponent<T>();
        if (!found)
            ThrowLackOf(typeid(T));
        return *found;
    }
    template <class T>
    T& Need(std::string_view path) const
    {
        return Need(path).Need<T>();
    }
    /// On this object or the nearest one above it.
    template <class T>
    T* GetComponentInParents() const
    {
        for (const SceneObject* object = this; object; object = object->_parent)
            if (T* found = object->GetComponent<T>())
                return found;
        return nullptr;
    }
    /// On this object and all below it, in tree order.
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const
    {
        std::vector<T*> found;
        CollectComponents(found, includeInactive);
        return found;
    }

    // Place. Changing a local value of an interface object moves its rectangle.
    Vector3 localPosition() const
    {
        if (_uiRect)
            Layout::BringUpToDate();
        return _localPosition;
    }
    void SetLocalPosition(Vector3 position);
    Quaternion localRotation() const { return _localRotation; }
    void SetLocalRotation(Quaternion rotation);
    /// Degrees, turned in the order z, x, y; read back from 0 to 360.
    Vector3 localEulerAngles() const;
    void SetLocalEulerAngles(Vector3 degrees);
    Vector3 localScale() const { return _localScale; }
    void SetLocalScale(Vector3 scale);

    Vector3 position() const;
    void SetPosition(Vector3 position);
    Quaternion rotation() const;
    void SetRotation(Quaternion rotation);
    const Matrix4& localToWorld() const;
    Vector3 TransformPoint(Vector3 local) const;
    Vector3 InverseTransformPoint(Vector3 world) const;

    /// The interface rectangle, or null for an object of the world.
    UIRect* uiRect() const { return _uiRect; }

    // For those who build trees: attach everything first, then run the hooks of the whole tree at once.
    Component& Attach(std::unique_ptr<Component> component);
    /// Deletes it at once and runs no hook.
    void Detach(Component& component);
    /// First every creation hook of the tree that has not run yet, then the enabled hooks of what is active.
    void RunCreationHooks();

private:
    friend class Component;
    friend class UIRect;
    friend class World;

    SceneObject(World& world, SceneObject* parent, std::string name);
    std::string WayFromRoot() const;
    [[noreturn]] void ThrowLackOf(const std::type_info& componentType) const;
    /// From then on whoever holds it owns it; null when that has happened already.
    std::unique_ptr<SceneObject> TakeFromParent();
    void EndComponent(Component& component);
    void UpdateActivity();
    void CollectActivityChanges(std::vector<Ref<Component>>& affected);
    void TellLayout() const;
    void MarkMoved();
    void Place(Vector3 position);

    template <class T>
    void CollectComponents(std::vector<T*>& found, bool includeInactive) const
    {
        if (!includeInactive && !_isActive)
            return;
        for (const auto& component : _components)
            if (T* match = dynamic_cast<T*>(component.get()))
                found.push_back(match);
        for (const auto& child : _children)
            child->CollectComponents(found, includeInactive);
    }

    World* _world;
    SceneObject* _parent;
    std::vector<std::unique_ptr<SceneObject>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    UIRect* _uiRect = nullptr;
    bool _isActiveSelf = true;
    bool _isActive = true;
    bool _isDoomed = false;

    Vector3 _localPosition{0};
    Quaternion _localRotation{1, 0, 0, 0};
    Vector3 _localScale{1};
    mutable Matrix4 cachedLocalToWorld{1};
    mutable bool isPlacementCached = false;
};

template <class T>
T* Component::GetComponent() const
{
    return _object->GetComponent<T>();
}

template <class T>
T& Component::Need() const
{
    return _object->Need<T>();
}

template <class T>
T* Component::GetComponentInParents() const
{
    return _object->GetComponentInParents<T>();
}
