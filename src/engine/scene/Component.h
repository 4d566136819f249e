#pragma once

#include <string>
#include <vector>

#include "engine/scene/Ref.h"
#include "engine/scene/Routine.h"

class ComponentClass;
class FieldList;
class Painter;
class SceneObject;
class UIRect;
class World;

/// A part of a scene object: what it shows, does or answers. The object owns it.
///
/// A class that data may name or fill declares its fields once and registers itself:
///
///     class VYKHeaderField : public Component
///     {
///     public:
///         static void DeclareFields(FieldList& fields);  // call the base class's first, if it has one
///     };
///     REGISTER_COMPONENT(VYKHeaderField);  // at the top of the source file
///
/// The hooks below are called by the engine, which reports what they throw and goes on. They may do whatever they like
/// with the scene: add to it, move, switch off and destroy, themselves too. So whoever lets something go first takes it
/// out of its list, and whoever runs hooks along a list goes by number.
class Component : public Referable
{
public:
    static void DeclareFields(FieldList&) {}

    SceneObject& object() const { return *_object; }
    const ComponentClass& componentClass() const { return *_class; }
    World& world() const;
    /// The object's interface rectangle; throws when it has none.
    UIRect& rect() const;

    bool isEnabled() const { return _isEnabled; }
    void SetEnabled(bool enabled);
    /// Whether it is enabled and its object and all above it are active: only then do frame hooks run.
    bool isRunning() const { return _isRunning; }
    /// Takes effect at the end of the frame.
    void Destroy();

    /// Runs its first step now and one with each frame, until it is through or this component is destroyed.
    void StartRoutine(Routine routine);

    template <class T>
    T* GetComponent() const;
    template <class T>
    T& Need() const;
    template <class T>
    T* GetComponentInParents() const;

    /// Runs inside the call that loads, copies or adds the component, whether its object is active or not.
    virtual void DoCreate() {}
    virtual void DoEnable() {}
    virtual void DoDisable() {}
    /// Once, before its first frame, after all creation hooks of the scene.
    virtual void DoStart() {}
    /// Every frame while running. The time is real, in seconds.
    virtual void DoFrame(float /*deltaTime*/) {}
    /// What it adds to a tree that is going goes as well, so one that always brings a successor keeps the program from
    /// ending.
    virtual void DoDestroy() {}
    /// Adds what the component shows to the picture, while running. Called every frame, so nobody has to tell what
    /// changed; a picture like the last one costs no drawing.
    virtual void DoDraw(Painter&) {}
    /// Before everything on this object and below it is drawn: fades or clips it.
    virtual void DoPrepareDrawing(Painter&) {}

    virtual void DoPause(bool /*isPaused*/) {}
    virtual void DoFocus(bool /*hasFocus*/) {}
    virtual void DoQuit() {}

    /// While running: the object's interface rectangle has another size. Also told once after each `DoEnable`.
    virtual void DoRectChanged() {}
    virtual void DoParentChanged() {}
    /// A canvas group on this object or above it changed.
    virtual void DoCanvasGroupChanged() {}

private:
    friend class ComponentClass;
    friend class SceneObject;
    friend class World;

    SceneObject* _object = nullptr;
    const ComponentClass* _class = nullptr;
    bool _isEnabled = true;
    bool _isRunning = false;
    bool isCreated = false;
    bool isStarted = false;
    bool isDoomed = false;
};
