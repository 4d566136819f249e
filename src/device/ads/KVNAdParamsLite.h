#pragma once

#include "device/ads/AdParameterStore.h"
#include "device/ads/LibraryScheduler.h"

class KVNAdParamsLiteCallback
{
public:
    virtual ~KVNAdParamsLiteCallback() = default;

    /// Once, on the reader's own thread.
    virtual void OnAdParamsReady() = 0;
};

/// The maker's library that reads the remote configuration for an app without ads, simulated.
class KVNAdParamsLite
{
public:
    using Text = const std::string&;

    /// The callback outlives it.
    KVNAdParamsLite(Text paramsName, KVNAdParamsLiteCallback& callback);

    std::string GetAdParamLiteString(Text key, Text defaultValue) const { return parameters.Get(key, defaultValue); }
    int GetAdParamLiteInt(Text key, int defaultValue) const { return parameters.Get(key, defaultValue); }
    bool GetAdParamLiteBool(Text key, bool defaultValue) const { return parameters.Get(key, defaultValue); }
    std::string GetAdParamLiteArray(Text key, Text defaultValue) const
    {
        return parameters.GetArray(key, defaultValue);
    }

private:
    AdParameterStore parameters;
    LibraryScheduler scheduler{"adParamsReader"};
};
