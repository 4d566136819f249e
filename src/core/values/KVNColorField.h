#pragma once

#include <memory>
#include <string>

#include "engine/basics/Values.h"
#include "engine/data/Fields.h"

/// A colour with a file of its own, which several fields share: `{"value": {"r": 1, "g": 0.5, "b": 0.2, "a": 1}}`.
struct KVNColorSO
{
    static std::shared_ptr<const KVNColorSO> Load(const std::string& path);
    static void DeclareFields(FieldList& fields) { fields.Add("value", &KVNColorSO::value); }

    Color value;
};

/// A colour that is given here, or shared.
struct KVNColorField
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("manualColor", &KVNColorField::manualColor);
        fields.Add("colorObject", &KVNColorField::colorObject);
    }

    Color GetColor() const { return colorObject ? colorObject->value : manualColor; }

    Color manualColor = Color::white;
    std::shared_ptr<const KVNColorSO> colorObject;
};
