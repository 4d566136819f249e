#pragma once

#include <atomic>
#include <functional>

#include "device/ads/AdScenario.h"

class LibraryScheduler;

/// The remote configuration as the maker's libraries hold it. A getter answers with its default until the parameters
/// have arrived, and for a value of another type.
class AdParameterStore
{
public:
    /// From `{"Params":{"name":value}}`. Values of no known type are left out; nothing when it has another form.
    static std::optional<AdParameterValues> Parse(std::string_view json);

    /// Reads the scenario's parameters, and calls back on another thread when the scenario lets them arrive. A file
    /// that can't be used is logged and counts as empty.
    void Download(LibraryScheduler& scheduler, std::function<void()> onArrived);

    template <class Value>
    Value Get(std::string_view key, Value defaultValue) const
    {
        const Value* value = std::get_if<Value>(Find(key));
        return value ? *value : defaultValue;
    }
    /// As JSON: `{"arraydata":["a","b"]}`.
    std::string GetArray(std::string_view key, std::string defaultValue) const;

private:
    const AdParameter* Find(std::string_view key) const;

    AdParameterValues values;
    std::atomic<bool> haveArrived = false;
};
