#pragma once

#include <string>

#include "engine/data/Fields.h"

/// A configured text that may differ from one edition of the game to another. There is only the free one.
struct KVNSchemeStrings
{
    static void DeclareFields(FieldList& fields) { fields.Add("freeValue", &KVNSchemeStrings::freeValue); }

    const std::string& schemeValue() const { return freeValue; }

    std::string freeValue;
};
