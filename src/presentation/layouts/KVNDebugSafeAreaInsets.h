#pragma once

#include <array>

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"

class FieldList;

/// An invented safe area, to try layouts with. The insets are shares of the screen.
struct KVNDebugSafeAreaInsets
{
    /// A note of which device the insets are taken from; they alone count.
    enum class SafeAreaType
    {
        Fullscreen,
        iPhoneX,
        iPadPro11,
        iPadPro13,
        SingleEdge,
        DoubleEdgeAsymmetrical,
        Custom
    };

    static void DeclareFields(FieldList& fields);

    /// In pixels, from the lower left. The whole screen unless it is enabled.
    Rect GetCurrSafeAreaRect() const;

    bool enabled = false;
    SafeAreaType safeAreaType = SafeAreaType::Fullscreen;
    bool inverted = false;
    float portraitLeft = 0, portraitTop = 0, portraitRight = 0, portraitBottom = 0;
    float landscapeLeft = 0, landscapeTop = 0, landscapeRight = 0, landscapeBottom = 0;
};

constexpr auto NamesOf(KVNDebugSafeAreaInsets::SafeAreaType)
{
    using enum KVNDebugSafeAreaInsets::SafeAreaType;
    return std::to_array<EnumName<KVNDebugSafeAreaInsets::SafeAreaType>>(
        {{Fullscreen, "Fullscreen"}, {iPhoneX, "iPhoneX"}, {iPadPro11, "iPadPro11"}, {iPadPro13, "iPadPro13"},
            {SingleEdge, "SingleEdge"}, {DoubleEdgeAsymmetrical, "DoubleEdgeAsymmetrical"}, {Custom, "Custom"}});
}
