#pragma once

#include <vector>

#include "engine/basics/Values.h"
#include "engine/data/Fields.h"

struct KVNAspectRatioValue
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("aspectRatio", &KVNAspectRatioValue::aspectRatio);
        fields.Add("value", &KVNAspectRatioValue::value);
    }

    /// The long side by the short one.
    float aspectRatio = 0;
    float value = 0;
};

/// A number that depends on how long the screen is, such as the zoom of a camera. Between two entries it changes
/// evenly.
struct KVNAspectRatioLerpedValue
{
    static void DeclareFields(FieldList& fields) { fields.Add("entries", &KVNAspectRatioLerpedValue::entries); }

    float GetValue(const Rect& cameraRect) const;
    float GetValue(float aspectRatio) const;

    /// In any order.
    std::vector<KVNAspectRatioValue> entries{1};
};
