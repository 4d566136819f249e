#pragma once

#include <atomic>
#include <functional>

#include "device/ads/AdScenario.h"
#include "engine/data/ValueTypes.h"

class LibraryScheduler;

/// The remote configuration as the maker's libraries hold it. A getter answers with its default until the parameters
/// have arrived, and for a value of another type, which is logged.
class AdParameterStore
{
public:
    /// From `{"Params":{"name":value}}`; a value may also be `{"setting":"name"}`. One of no known type is logged and
    /// left out. Throws when the text has another form.
    static AdParameterValues Parse(std::string_view json);

    /// Reads the scenario's parameters, and calls back on another thread when the scenario lets them arrive. A file
    /// that can't be used is logged and counts as empty.
    void Download(LibraryScheduler& scheduler, std::function<void()> onArrived);

    template <class Value>
    Value Get(std::string_view key, Value defaultValue) const
    {
        const Value* value = Find<Value>(key);
        return value ? *value : defaultValue;
    }
    /// As JSON: `{"arraydata":["a","b"]}`.
    std::string GetArray(std::string_view key, std::string defaultValue) const;

private:
    template <class Value>
    const Value* Find(std::string_view key) const
    {
        const AdParameter* parameter = Find(key);
        const Value* value = std::get_if<Value>(parameter);
        if (parameter && !value)
            ReportMisfit(key, ValueTypeOf<Value>().Describe());
        return value;
    }
    const AdParameter* Find(std::string_view key) const;
    static void ReportMisfit(std::string_view key, const std::string& expected);

    AdParameterValues values;
    std::atomic<bool> haveArrived = false;
};
