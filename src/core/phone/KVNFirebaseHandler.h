#pragma once

#include <functional>

/// Starts the library behind analytics and crash reports, and tells those who wait for it.
namespace KVNFirebaseHandler
{
/// Asks the library to get ready, which it does on a thread of its own.
void Initialize();
bool isFirebaseInitialized();
/// Runs once on the main thread when the library is ready, also for those who come late; never when it can't be used.
void AddOnFirebaseInitializedListener(std::function<void()> listener);
}  // namespace KVNFirebaseHandler
