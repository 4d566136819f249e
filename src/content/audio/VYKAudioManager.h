#pragma once

#include "content/audio/KVNAudioManager.h"
#include "content/audio/VYKAudioHooks.h"

/// The audio manager of puzzle games, whose standard screens ask for their sounds by name: see `Sounds.h`.
class VYKAudioManager : public KVNAudioManager
{
public:
    /// Empty when the scene has none, or another kind.
    static Ref<VYKAudioManager> vykInstance() { return dynamic_cast<VYKAudioManager*>(instance().get()); }

    virtual VYKAudioHooks& vykAudioHooks() const { return VYKAudioHooks::instance(); }
};
