/*
 * Holds callbacks back until the library behind this handler reports that it can be used, then
 * passes them to the main thread. Initialize starts the check, and its answer arrives in
 * OnDependenciesChecked. Listeners added before that wait in the shared State, later ones go
 * straight on. Flag and list share one mutex, as the answer and the registrations may come from
 * different threads.
 */
#include "core/phone/KVNFirebaseHandler.h"

#include <mutex>
#include <utility>
#include <vector>

#include "core/app/KVNThreadManager.h"
#include "core/flow/KVNLogger.h"
#include "device/services/Firebase.h"
#include "engine/Engine.h"

namespace
{
struct State
{
    std::mutex mutex;
    bool isInitialized = false;
    std::vector<std::function<void()>> listeners;
};

State& state()
{
    return Engine::instance().Service<State>();
}

void OnDependenciesChecked(State& handler, const std::string& status)
{
    // With any other status the flag stays false and the listeners stay in the list, uncalled.
    if (status != "Available")
    {
        KVNLogger::LogErrorFormat("Could not resolve all Firebase dependencies: {0}", status);
        return;
    }
    std::vector<std::function<void()>> listeners;
    {
        // The flag is set and the list emptied under one lock, so a listener is either in the list
        // taken here or finds the flag set. They are passed on after the lock is released, so none
        // of their work runs while it is held.
        std::lock_guard lock(handler.mutex);
        handler.isInitialized = true;
        listeners = std::exchange(handler.listeners, {});
    }
    for (auto& listener : listeners)
        KVNThreadManager::ExecuteOnMainThread(std::move(listener));
}
}  // namespace

void KVNFirebaseHandler::Initialize()
{
    try
    {
        Firebase::CheckAndFixDependencies(std::bind_front(OnDependenciesChecked, std::ref(state())));
    }
    catch (const std::exception&)
    {
        KVNLogger::LogError("[FirebaseApp] Could not initialize. This is most likely because your Mac OS version is "
                            "outdated. Mac OS 12.3+ is required for this to function in editor.");
    }
}

bool KVNFirebaseHandler::isFirebaseInitialized()
{
    std::lock_guard lock(state().mutex);
    return state().isInitialized;
}

void KVNFirebaseHandler::AddOnFirebaseInitializedListener(std::function<void()> listener)
{
    {
        std::lock_guard lock(state().mutex);
        if (!state().isInitialized)
        {
            state().listeners.push_back(std::move(listener));
            return;
        }
    }
    KVNThreadManager::ExecuteOnMainThread(std::move(listener));
}
