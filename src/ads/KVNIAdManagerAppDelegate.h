#pragma once

#include <optional>
#include <string>

/// A key and its value for the crash reports.
struct KVNAdCrashDataEventArgs
{
    std::string key, value;
};

/// What the ad manager needs of the app around it.
class KVNIAdManagerAppDelegate
{
public:
    virtual ~KVNIAdManagerAppDelegate() = default;

    virtual bool IsRunningOnTablet() const = 0;
    virtual bool IsAudioEnabled() const = 0;
    virtual void LogAdCrashData(const KVNAdCrashDataEventArgs& data) = 0;
    virtual std::optional<std::string> GetDebugAdParamUrl() const = 0;
};
