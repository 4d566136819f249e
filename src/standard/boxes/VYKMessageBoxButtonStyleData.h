#pragma once

#include <vector>

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"
#include "engine/pictures/Sprite.h"

class FieldList;

/// What a button of a message box means, told as a colour. How each one looks is the designer's.
enum class ButtonColor
{
    Blue = 0,
    Green = 1,
    Red = 2,
    Grey = 3,
    Gold = 4
};

constexpr auto NamesOf(ButtonColor)
{
    using enum ButtonColor;
    return std::to_array<EnumName<ButtonColor>>(
        {{Blue, "Blue"}, {Green, "Green"}, {Red, "Red"}, {Grey, "Grey"}, {Gold, "Gold"}});
}

struct VYKMessageBoxButtonStyle
{
    static void DeclareFields(FieldList& fields);

    SpritePtr sprite;
    Color textColor = Color::white;
    Color outlineColor = Color::clear;
};

/// One style for each `ButtonColor`, in the order of their values.
struct VYKMessageBoxButtonStyleData
{
    static void DeclareFields(FieldList& fields);

    const VYKMessageBoxButtonStyle& styleForColor(ButtonColor color, bool isTablet) const;

    VYKMessageBoxButtonStyle fallbackStyle;
    /// Without styles of their own, tablets have those of the phones.
    std::vector<VYKMessageBoxButtonStyle> phoneStyles, tabletStyles;
};
