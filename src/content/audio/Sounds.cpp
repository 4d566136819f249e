/*
 * Turns a sound's name into its hook set and hands that to the scene's audio manager. Playing,
 * looping and preloading all pass through `FindPlayable`, where a scene without a manager or an
 * unknown name ends the call. Immediate starts are noted by set and frame, to drop doubles.
 */
#include "content/audio/Sounds.h"

#include "content/audio/KVNAudioManager.h"
#include "content/audio/VYKAudioHooks.h"
#include "engine/Engine.h"
#include "engine/sound/SoundName.h"

namespace
{
// Screen files may now name sounds.
[[maybe_unused]] const bool areNamesKnown = []
{
    // Runs before `main`, so it only stores the functions; the engine is first needed when one is
    // called.
    SoundName::isKnown = [](std::string_view name) { return VYKAudioHooks::instance().Find(name) != nullptr; };
    SoundName::play = [](std::string_view name) { PlaySound(name); };
    return true;
}();

/// In which frame each sound was last started without delay.
struct LastStarts : std::map<const KVNAudioHookSet*, int>
{
};

/// Null when nobody could play it.
KVNAudioHookSet* FindPlayable(std::string_view name)
{
    // Comes before the search, so that a scene without a manager logs nothing.
    if (!KVNAudioManager::instance())
        return nullptr;
    KVNAudioHookSet* set = VYKAudioHooks::instance().Find(name);
    if (!set)
        KVNLogger::LogErrorFormat("There is no sound called {0}", name);
    return set;
}

bool IsFirstStartInThisFrame(const KVNAudioHookSet& set)
{
    Engine& engine = Engine::instance();
    // A new entry starts at -1, which matches no frame, so the first start counts.
    int& lastFrame = engine.Service<LastStarts>().try_emplace(&set, -1).first->second;
    // In frame 100, a stored 99 gives true and becomes 100; a second call then finds 100 and gives
    // false.
    return std::exchange(lastFrame, engine.frameCount()) != engine.frameCount();
}
}  // namespace

void PlaySound(std::string_view name, float delay)
{
    KVNAudioHookSet* set = FindPlayable(name);
    // A delayed sound neither checks nor marks the frame, so it does not swallow an immediate one.
    if (set && (delay > 0 || IsFirstStartInThisFrame(*set)))
        KVNAudioManager::instance()->PlayAudioHookSet(*set, {.delay = delay});
}

KVNAudioRequestPtr LoopSound(std::string_view name)
{
    KVNAudioHookSet* set = FindPlayable(name);
    if (!set)
        return nullptr;
    return KVNAudioManager::instance()->PlayAudioHookSet(*set, {.timesToPlay = KVNAudioRequest::INFINITE_LOOP});
}

void StopSound(const KVNAudioRequestPtr& request)
{
    if (const Ref<KVNAudioManager> manager = KVNAudioManager::instance())
        manager->StopRequest(request, /*callCompletion*/ true);
}

void PreloadSound(std::string_view name)
{
    // Loads all variations, as any of them may be drawn.
    if (const KVNAudioHookSet* set = FindPlayable(name))
        for (const KVNAudioHookPtr& hook : set->audioHooks)
            KVNAudioManager::instance()->PreloadAudioHook(hook);
}
