/*
 * Builds and changes the scene tree, passes activity down it, runs creation and destruction hooks,
 * and turns local placement into world matrices on demand. An object owns its children and
 * components, so taking one out of its list and dropping the result destroys it. Activity changes
 * are collected for a whole subtree before World hears of them. World matrices are cached per
 * object: a change of place clears the caches downwards, and the next reader fills them again from
 * the ancestors down.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <stdexcept>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/basics/EulerAngles.h"
#include "engine/basics/Guard.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/World.h"

namespace
{
/// Out of the list first: what runs when it goes may use that list. Null when it isn't there any more.
template <class Part>
std::unique_ptr<Part> TakeOut(std::vector<std::unique_ptr<Part>>& owners, const Part& part)
{
    const auto owner = std::ranges::find(owners, &part, &std::unique_ptr<Part>::get);
    if (owner == owners.end())
        return nullptr;
    // Erasing the emptied pointer destroys nothing, so the part's destructor runs in the caller's
    // hands, when the list is whole again.
    std::unique_ptr<Part> taken = std::move(*owner);
    owners.erase(owner);
    return taken;
}
}  // namespace

SceneObject::SceneObject(World& world, SceneObject* parent, std::string name)
    : name(std::move(name)), _world(&world), _parent(parent), _isActive(!parent || parent->_isActive)
{
    if (parent)
        layer = parent->layer;
}

// Taking a child and dropping the result destroys it on the spot, so the lists shrink. References
// to this object still read as alive here, since ~Referable runs after this body.
SceneObject::~SceneObject()
{
    // Children first, each before its parent's components are gone. What their last hooks add goes as well.
    while (!_children.empty() || !_components.empty())
        if (!_children.empty())
            _children.back()->TakeFromParent();
        else
            EndComponent(*_components.back());
}

void SceneObject::EndComponent(Component& component)
{
    component.SetEnabled(false);
    if (component.isCreated)
        Guarded("DoDestroy", [&] { component.DoDestroy(); });
    Detach(component);
}

SceneObject& SceneObject::AddChild(std::string childName)
{
    _children.push_back(std::unique_ptr<SceneObject>(new SceneObject(*_world, this, std::move(childName))));
    return *_children.back();
}

void SceneObject::SetParent(SceneObject& newParent, KeepPlacement keep)
{
    if (&newParent == _parent)
        return;
    for (const SceneObject* above = &newParent; above; above = above->_parent)
        if (above == this)
            throw std::logic_error("An object can't become a child of its own tree: " + name);

    // Read while the old parents still count. Only position and rotation are kept; the local scale
    // stays, so the size in the world may change.
    const Vector3 worldPosition = position();
    const Quaternion worldRotation = rotation();

    std::unique_ptr<SceneObject> self = TakeFromParent();
    if (!self)
        return;  // it is being destroyed
    newParent._children.push_back(std::move(self));
    // _parent is still the old one here, so its group hears of the loss; the call further down
    // tells the new one.
    TellLayout();
    _parent = &newParent;

    MarkMoved();
    if (keep == KeepPlacement::World)
    {
        SetRotation(worldRotation);
        SetPosition(worldPosition);
    }
    TellLayout();  // last: a group places it wherever it was
    UpdateActivity();
    for (std::size_t index = 0; index < _components.size(); ++index)
        Guarded("DoParentChanged", [&] { _components[index]->DoParentChanged(); });
}

std::unique_ptr<SceneObject> SceneObject::TakeFromParent()
{
    return TakeOut(_parent->_children, *this);
}

// Gives the number of siblings when this object has already left the list, which SetSiblingIndex
// takes as its sign to stop.
int SceneObject::siblingIndex() const
{
    if (!_parent)
        return 0;
    const auto& siblings = _parent->_children;
    return static_cast<int>(
        std::find_if(siblings.begin(), siblings.end(), [&](auto& child) { return child.get() == this; }) -
        siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    auto& siblings = _parent->_children;
    const auto from = siblings.begin() + siblingIndex();
    if (from == siblings.end())
        return;  // it is being destroyed
    const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    // In A B C D, moving A to 2 rotates the first three into B C A D; moving D to 1 rotates the
    // last three into A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    TellLayout();
}

void SceneObject::SetAsLastSibling()
{
    SetSiblingIndex(static_cast<int>(_parent->_children.size()) - 1);
}

SceneObject* SceneObject::Find(std::string_view path) const
{
    const std::size_t slash = path.find('/');
    const std::string_view childName = path.substr(0, slash);
    // The first child with the name decides: when the rest of the path isn't below it, a later
    // child of the same name is not tried.
    for (const auto& child : _children)
        if (child->name == childName)
            return slash == std::string_view::npos ? child.get() : child->Find(path.substr(slash + 1));
    return nullptr;
}

SceneObject& SceneObject::Need(std::string_view path) const
{
    SceneObject* found = Find(path);
    if (!found)
        throw std::runtime_error(WayFromRoot() + " has no " + std::string(path));
    return *found;
}

void SceneObject::ThrowLackOf(const std::type_info& componentType) const
{
    throw std::runtime_error(WayFromRoot() + " has no " + TypeName(componentType));
}

std::string SceneObject::WayFromRoot() const
{
    return _parent && _parent->_parent ? _parent->WayFromRoot() + "/" + name : name;
}

void SceneObject::SetActive(bool active)
{
    if (_isActiveSelf == active)
        return;
    _isActiveSelf = active;
    TellLayout();
    UpdateActivity();
}

void SceneObject::TellLayout() const
{
    if (_uiRect)
        LayoutGroup::OnChildrenChanged(_parent);
}

void SceneObject::Destroy()
{
    if (_isDoomed)
        return;
    _isDoomed = true;
    _world->doomedObjects.push_back(this);
}

void SceneObject::UpdateActivity()
{
    // Its memory is kept: some things come and go while a finger drags. Whoever is told may change others.
    static std::vector<Ref<Component>> spare;
    // A hook that changes activity comes back in here and finds spare empty, so it fills a list of
    // its own and leaves this one alone.
    std::vector<Ref<Component>> affected = std::exchange(spare, {});
    CollectActivityChanges(affected);
    for (const Ref<Component>& component : affected)
        if (component)
            _world->OnRunningChanged(*component);
    affected.clear();
    spare = std::move(affected);
}

void SceneObject::CollectActivityChanges(std::vector<Ref<Component>>& affected)
{
    const bool isActiveNow = _isActiveSelf && (!_parent || _parent->_isActive);
    // An unchanged state ends the descent, as everything below already fits it: a child switched
    // off by itself stays off when its parent comes back.
    if (_isActive == isActiveNow)
        return;
    _isActive = isActiveNow;
    for (const auto& component : _components)
        affected.push_back(component.get());
    for (const auto& child : _children)
        child->CollectActivityChanges(affected);
}

Component& SceneObject::Attach(std::unique_ptr<Component> component)
{
    component->_object = this;
    _components.push_back(std::move(component));
    if (auto* rect = dynamic_cast<UIRect*>(_components.back().get()))
    {
        _uiRect = rect;
        TellLayout();
    }
    return *_components.back();
}

void SceneObject::Detach(Component& component)
{
    // Lives until the function returns, so the comparison below still sees an existing component.
    const std::unique_ptr<Component> detached = TakeOut(_components, component);
    if (_uiRect != &component)
        return;
    // Before the pointer is cleared, since TellLayout does nothing without it.
    TellLayout();
    _uiRect = nullptr;
}

void SceneObject::RunCreationHooks()
{
    // Rectangles first: every hook may ask for sizes.
    for (UIRect* rect : GetComponentsInChildren<UIRect>(/*includeInactive*/ true))
        if (!rect->isCreated)
            rect->Update();

    // A creation hook may delete components or add some, and adding runs this method again; hence
    // the references and the second look at isCreated.
    std::vector<Ref<Component>> fresh;
    for (Component* component : GetComponentsInChildren<Component>(/*includeInactive*/ true))
        if (!component->isCreated)
            fresh.push_back(component);
    for (const Ref<Component>& component : fresh)
        if (component && !component->isCreated)
        {
            component->isCreated = true;
            Guarded("DoCreate", [&] { component->DoCreate(); });
        }
    for (const Ref<Component>& component : fresh)
        if (component)
            _world->OnRunningChanged(*component);
}

void SceneObject::MarkMoved()
{
    if (!isPlacementCached)
        return;  // nothing below was computed from this place either
    isPlacementCached = false;
    for (const auto& child : _children)
        child->MarkMoved();
}

void SceneObject::Place(Vector3 position)
{
    if (_localPosition == position)
        return;
    _localPosition = position;
    MarkMoved();
}

void SceneObject::SetLocalPosition(Vector3 position)
{
    Place(position);
    if (_uiRect)
        _uiRect->AdoptLocalPosition();
}

void SceneObject::SetLocalRotation(Quaternion rotation)
{
    if (_localRotation == rotation)
        return;
    _localRotation = rotation;
    MarkMoved();
}

Vector3 SceneObject::localEulerAngles() const
{
    return EulerFromRotation(_localRotation);
}

void SceneObject::SetLocalEulerAngles(Vector3 degrees)
{
    SetLocalRotation(RotationFromEuler(degrees));
}

void SceneObject::SetLocalScale(Vector3 scale)
{
    if (_localScale == scale)
        return;
    _localScale = scale;
    MarkMoved();
}

Vector3 SceneObject::position() const
{
    return Vector3(localToWorld()[3]);
}

void SceneObject::SetPosition(Vector3 position)
{
    SetLocalPosition(_parent ? _parent->InverseTransformPoint(position) : position);
}

Quaternion SceneObject::rotation() const
{
    return _parent ? _parent->rotation() * _localRotation : _localRotation;
}

void SceneObject::SetRotation(Quaternion rotation)
{
    // World is parent times local, so local is the inverse parent times world: under a parent
    // turned by 30 degrees, 90 about the same axis becomes 60.
    SetLocalRotation(_parent ? glm::inverse(_parent->rotation()) * rotation : rotation);
}

const Matrix4& SceneObject::localToWorld() const
{
    // A pending layout may still change the local position, so it comes before the look at the
    // cache.
    if (_uiRect)
        Layout::BringUpToDate();
    if (isPlacementCached)
        return cachedLocalToWorld;
    // Scale acts first, then rotation, then the shift in the last column: unturned, with scale 2
    // and position (5, 0, 0), the point (1, 0, 0) lands on (7, 0, 0).
    Matrix4 local = glm::mat4_cast(_localRotation);
    local[0] *= _localScale.x;
    local[1] *= _localScale.y;
    local[2] *= _localScale.z;
    local[3] = Vector4(_localPosition, 1);
    // This fills the caches of the ancestors too, so a cached object has a cached parent;
    // MarkMoved stops early on the strength of that.
    cachedLocalToWorld = _parent ? _parent->localToWorld() * local : local;
    isPlacementCached = true;
    return cachedLocalToWorld;
}

Vector3 SceneObject::TransformPoint(Vector3 local) const
{
    return Vector3(localToWorld() * Vector4(local, 1));
}

Vector3 SceneObject::InverseTransformPoint(Vector3 world) const
{
    return Vector3(glm::inverse(localToWorld()) * Vector4(world, 1));
}
