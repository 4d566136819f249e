#pragma once

#include <algorithm>
#include <stdexcept>
#include <string>

#include "engine/data/Fields.h"
#include "puzzle/CatDefinition.h"

/// A record of a data file that holds one value for each of the 12 base types. Turned variants share their base's.
template <class Value>
class PerBaseType
{
protected:
    /// The file names each value after its type, with this ending: "squareBlockSkins".
    static void DeclareValues(FieldList& fields, const std::string& ending)
    {
        for (const Entry& entry : ENTRIES)
            fields.Add(entry.name + ending, entry.value);
    }

    /// Throws `std::invalid_argument` for a number that is no cat type.
    const Value& ValueFor(CatDefinition::CatType type) const
    {
        if (std::ranges::find(CatDefinition::allCatTypeList, type) == CatDefinition::allCatTypeList.end())
            throw std::invalid_argument("Cat type does not have a definition!");
        return this->*ENTRIES[static_cast<std::size_t>(CatDefinition::GetBaseCatType(type))].value;
    }

private:
    Value smallVertical, t, horizontal, square, largeT, thinReverseL, thinL, s, reverseS, largeL, reverseLargeL, largeU;

    struct Entry
    {
        const char* name;
        Value PerBaseType::*value;
    };
    /// By the number of the base type.
    static constexpr Entry ENTRIES[] = {
        {"smallVerticalBlock", &PerBaseType::smallVertical},
        {"tBlockBlock", &PerBaseType::t},
        {"horizontalBlock", &PerBaseType::horizontal},
        {"squareBlock", &PerBaseType::square},
        {"largeUpsideDownTBlock", &PerBaseType::largeT},
        {"thinReverseLBlock", &PerBaseType::thinReverseL},
        {"thinLBlock", &PerBaseType::thinL},
        {"sBlockBlock", &PerBaseType::s},
        {"reverseSBlockBlock", &PerBaseType::reverseS},
        {"largeLBlock", &PerBaseType::largeL},
        {"reverseLargeLBlock", &PerBaseType::reverseLargeL},
        {"largeUpsideDownUBlock", &PerBaseType::largeU},
    };
    static_assert(std::size(ENTRIES) == std::tuple_size_v<decltype(CatDefinition::uniqueCatTypeList)>);
};
