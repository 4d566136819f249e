#pragma once

#include <string>
#include <string_view>

/// Values that the maker may change by remote configuration for all players, by name. The default answers for what is
/// not set.
class KVNIRemoteParameters
{
public:
    virtual ~KVNIRemoteParameters() = default;

    virtual bool GetAdParamBool(std::string_view name, bool defaultValue) const = 0;
    virtual int GetAdParamInt(std::string_view name, int defaultValue) const = 0;
    virtual std::string GetAdParamString(std::string_view name, std::string_view defaultValue) const = 0;
};
