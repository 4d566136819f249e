#pragma once

#include <vector>

#include "presentation/layouts/KVNLayout.h"

/// How wide a playfield is, for each way to hold each kind of device.
struct VYKPlayfieldSpacingValues
{
    struct PlayfieldSpacingValue
    {
        static void DeclareFields(FieldList& fields);
        float GetSpacingValue() const;

        KVNLayout targetLayout;
        /// On a screen of 4:3 or narrower, and on one of 16:9 or wider.
        float minValue = 0, maxValue = 0;
    };

    static void DeclareFields(FieldList& fields);

    /// 0 when nothing is told.
    float GetPlayfieldHorizontalSize() const { return GetValueForBestMatch(playfieldHorizontalSize); }

    /// The first that suits counts, or else the last.
    std::vector<PlayfieldSpacingValue> playfieldHorizontalSize;

private:
    static float GetValueForBestMatch(const std::vector<PlayfieldSpacingValue>& entries);
};
