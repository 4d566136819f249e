#pragma once

#include "core/app/KVNISingleton.h"
#include "core/app/KVNIUpdatable.h"
#include "core/flow/KVNLogger.h"
#include "core/save/KVNISaveable.h"
#include "engine/scene/ComponentClass.h"

/// A component of which the scene holds one. Its class names itself: `class X : public KVNSingletonBehaviour<X>`.
template <class SingletonType>
class KVNSingletonBehaviour : public Component, public KVNISingleton
{
public:
    /// Empty when the scene has none: then the feature is missing, and its callers go on without it.
    static Ref<SingletonType> instance() { return _instance; }

    /// Those who override it call this one first.
    void DoCreate() override
    {
        if (_instance)
            KVNLogger::LogError("Singleton object already exists!");
        else
            _instance = static_cast<SingletonType*>(this);
    }

private:
    static inline Ref<SingletonType> _instance;
};

/// What the application manager drives and saves: it calls every manager itself, in a fixed order.
class KVNIManager : public KVNIUpdatable, public KVNISaveable
{
public:
    /// The game is in front again.
    virtual void OnAppResume() {}
};

/// A manager of which there is one object. The application manager calls it by its class's `instance()`.
class KVNISingletonManager : public KVNIManager
{
};

/// A manager lives in the main scene for as long as the program runs.
template <class SingletonType>
class KVNSingletonManagerBehaviour : public KVNSingletonBehaviour<SingletonType>, public KVNISingletonManager
{
public:
    void SaveMyData(KVNIStorageWriter&) override {}
    void LoadMyData(KVNIStorageReader&) override {}
};
