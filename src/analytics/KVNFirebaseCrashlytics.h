#pragma once

#include <exception>
#include <string>

/// What goes into crash reports. Until the library is ready the first fifty calls wait, and later ones are lost.
///
/// These are for the main thread; the log may be written on any.
namespace KVNFirebaseCrashlytics
{
/// From now on the log's errors, warnings and exceptions are passed on.
void Initialize();
void OnFirebaseInitialized();
/// Nothing more is passed on in this run.
void Disable();

/// Leaves a breadcrumb.
void Log(const std::string& text);
/// Reports one that the game has survived.
void LogException(const std::exception& problem);
void SetCustomKey(const std::string& key, const std::string& value);
}  // namespace KVNFirebaseCrashlytics
