#pragma once

#include <nlohmann/json.hpp>

#include "core/collections/KVN2DArray.h"

/// Reads `{"_width": 2, "_height": 1, "data": [0, 1]}`, which may come from a server: whatever doesn't fit throws.
template <class Json, class Cell>
void from_json(const Json& json, KVN2DArray<Cell>& grid)
{
    // The library would cut a number that is too large; a cell of another kind throws.
    const auto read = []<class Value>(const Json& value, Value& into)
    {
        if constexpr (std::is_same_v<Value, int>)
            if (!value.is_number_integer() || value.template get<double>() != value.template get<int>())
                throw std::invalid_argument("A grid holds " + value.dump() + " where a whole number belongs");
        value.get_to(into);
    };
    int width = 0, height = 0;
    read(json.at("_width"), width);
    read(json.at("_height"), height);

    std::vector<Cell> cells;
    for (const Json& value : json.at("data"))
    {
        Cell cell{};
        read(value, cell);
        cells.push_back(cell);
    }
    grid = KVN2DArray<Cell>(width, height, std::move(cells));
}
