#pragma once

#include <memory>

#include "engine/basics/Values.h"
#include "engine/data/DataObject.h"

/// A colour with a file of its own, which several fields share: `<KVNColorSO value="#FF7A59"/>`.
struct KVNColorSO : DataObject
{
    static void DeclareFields(FieldList& fields)
    {
        DataObject::DeclareFields(fields);
        fields.Add("value", &KVNColorSO::value);
    }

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
    std::shared_ptr<KVNColorSO> colorObject;
};
