#pragma once

#include "ads/KVNIAdManagerAppDelegate.h"
#include "analytics/KVNFirebaseCrashlytics.h"

/// Lets the crash reports tell which ad was shown last.
class VYKStandardAdManagerAppDelegate : public KVNIAdManagerAppDelegate
{
public:
    void LogAdCrashData(const KVNAdCrashDataEventArgs& data) override
    {
        KVNFirebaseCrashlytics::SetCustomKey(data.key, data.value);
    }
    std::optional<std::string> GetDebugAdParamUrl() const override { return std::nullopt; }
};
