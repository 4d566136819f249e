#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/scene/Component.h"

/// What the engine knows of a component's class: its name in data files, how to make one, which fields it has.
class ComponentClass
{
public:
    template <class T>
    static const ComponentClass& Of()
    {
        static const ComponentClass instance(std::type_identity<T>{});
        return instance;
    }
    /// Null when no class registered that name.
    static const ComponentClass* Find(std::string_view name);
    /// For designers: every class that data may name, with its fields and operations.
    static std::string DescribeAll();
    static bool Register(const ComponentClass& componentClass, std::string_view name);

    const std::string& name() const { return _name; }
    /// Whether the class overrides `DoFrame`; the others cost nothing a frame.
    bool wantsFrames() const { return _wantsFrames; }
    /// The same for `DoDraw` and `DoPrepareDrawing`.
    bool draws() const { return _draws; }
    bool preparesDrawing() const { return _preparesDrawing; }
    std::unique_ptr<Component> Make() const;
    /// Whether the component is of this class or of one derived from it.
    bool Includes(const Component& component) const { return includes(component); }
    /// What it declares, and `enabled`.
    const FieldList& fields() const;

private:
    template <class T>
    explicit ComponentClass(std::type_identity<T>)
        : _wantsFrames(!std::is_same_v<decltype(&T::DoFrame), void (Component::*)(float)>),
          _draws(!std::is_same_v<decltype(&T::DoDraw), void (Component::*)(Painter&)>),
          _preparesDrawing(!std::is_same_v<decltype(&T::DoPrepareDrawing), void (Component::*)(Painter&)>),
          make([]() -> std::unique_ptr<Component> { return std::make_unique<T>(); }),
          includes([](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; }),
          declareFields(&T::DeclareFields)
    {
    }

    mutable std::string _name;
    bool _wantsFrames, _draws, _preparesDrawing;
    std::unique_ptr<Component> (*make)();
    bool (*includes)(const Component&);
    void (*declareFields)(FieldList&);
    mutable std::shared_ptr<const FieldList> _fields;
};

/// Lets data files name a component's class. Stands at the top of the class's source file.
#define REGISTER_COMPONENT(Class)                                                                                      \
    [[maybe_unused]] static const bool is##Class##Registered =                                                         \
        ComponentClass::Register(ComponentClass::Of<Class>(), #Class)
