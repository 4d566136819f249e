#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// Values by name, in the order in which the names were first set.
template <class Value>
class Parameters
{
public:
    using Entry = std::pair<std::string, Value>;

    /// A name that is there already keeps its place.
    void Set(std::string_view name, Value value)
    {
        for (Entry& entry : entries)
            if (entry.first == name)
            {
                entry.second = std::move(value);
                return;
            }
        entries.emplace_back(name, std::move(value));
    }
    void SetAll(const Parameters& others)
    {
        for (const auto& [name, value] : others.entries)
            Set(name, value);
    }

    std::vector<Entry> entries;
};

using TextParameters = Parameters<std::string>;

/// One row of a table, whose columns have types.
using ColumnValue = std::variant<std::string, bool, std::int32_t, std::int64_t, float>;
using Columns = Parameters<ColumnValue>;
