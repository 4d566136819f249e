/*
 * Turns the placement attributes of an element into anchors and offsets of a rectangle. Each
 * direction is worked out alone by the same code: the attributes become distances, these become a
 * span, and the span is written to one axis while the other keeps its values. The pivot is set
 * before both.
 */
#include "engine/data/Placement.h"

#include <algorithm>

#include "engine/data/ValueTypes.h"
#include "engine/interface/UIRect.h"

namespace
{
/// The attributes for one direction.
struct Names
{
    const char *near, *far, *middle, *size;
};
constexpr Names ACROSS{"left", "right", "x", "width"}, UPWARDS{"bottom", "top", "y", "height"};

/// How far something is from a side of its parent: "40", "25%" of the parent's size, or "50%-20".
struct Distance
{
    float fraction = 0, units = 0;
};

std::optional<Distance> ReadDistance(pugi::xml_attribute attribute)
{
    // A missing attribute must differ from a distance of 0, because FindSpan chooses its case by
    // which sides are given.
    if (!attribute)
        return std::nullopt;
    std::string_view text = attribute.value();
    Distance distance;
    // "50%-20" gives the fraction 0.5 and -20 units. The minus stays with the number, while a plus
    // is dropped before parsing. "25%" leaves no text, so its units stay 0.
    if (const std::size_t percent = text.find('%'); percent != std::string_view::npos)
    {
        distance.fraction = ParseText<float>(text.substr(0, percent)) / 100;
        text.remove_prefix(percent + 1);
        if (text.starts_with('+'))
            text.remove_prefix(1);
    }
    if (!text.empty())
        distance.units = ParseText<float>(text);
    return distance;
}

/// Both ends along one direction: their anchors, and how far they are from them.
struct Span
{
    float anchorMin, anchorMax, offsetMin, offsetMax;
};

// Offsets count from the anchors towards right or top, so distances from the far side change their
// sign. Sides win over the middle, and with both sides given the size has no effect.
Span FindSpan(std::optional<Distance> near, std::optional<Distance> far, Distance middle, float size)
{
    // left="10" right="20" gives anchors 0 and 1 with offsets 10 and -20, so the rectangle grows
    // with its parent.
    if (near && far)
        return {near->fraction, 1 - far->fraction, near->units, -far->units};
    if (near)
        return {near->fraction, near->fraction, near->units, near->units + size};
    // right="25%" with width 100 puts both anchors at 0.75, with offsets -100 and 0.
    if (far)
        return {1 - far->fraction, 1 - far->fraction, -far->units - size, -far->units};
    // The middle counts from the parent's centre: x="10" with width 100 gives the anchor 0.5 and
    // offsets -40 and 60.
    const float anchor = 0.5f + middle.fraction;
    return {anchor, anchor, middle.units - size / 2, middle.units + size / 2};
}

void PlaceAlong(int axis, const Names& names, UIRect& rect, pugi::xml_node element)
{
    const auto near = ReadDistance(element.attribute(names.near)), far = ReadDistance(element.attribute(names.far));
    const auto middle = ReadDistance(element.attribute(names.middle));
    const pugi::xml_attribute sizeAttribute = element.attribute(names.size);
    const bool isStretched = rect.anchorMin()[axis] != rect.anchorMax()[axis];
    const bool hasPlace = near || far || middle;
    if (!hasPlace && !sizeAttribute)
        return;
    // The size delta of a stretched rectangle is no width to fall back on: a fresh <ui> has 0
    // there while it fills its parent.
    if (!sizeAttribute && isStretched && !(near && far))
        throw FieldError(std::string("One side needs a ") + names.size + " too");

    // All parsing is done before the first setter is called, so a text that doesn't fit leaves
    // this direction as it was.
    const float size = sizeAttribute ? ParseText<float>(sizeAttribute.value()) : rect.sizeDelta()[axis];
    // With nothing but a size, a rectangle that isn't stretched keeps its anchors. A stretched one
    // goes on below and ends up centred with that size.
    if (!hasPlace && !isStretched)
    {
        Vector2 sizeDelta = rect.sizeDelta();
        sizeDelta[axis] = size;
        return rect.SetSizeDelta(sizeDelta);
    }

    const Span span = FindSpan(near, far, middle.value_or(Distance{}), size);
    Vector2 anchorMin = rect.anchorMin(), anchorMax = rect.anchorMax();
    Vector2 offsetMin = rect.offsetMin(), offsetMax = rect.offsetMax();
    anchorMin[axis] = span.anchorMin, anchorMax[axis] = span.anchorMax;
    offsetMin[axis] = span.offsetMin, offsetMax[axis] = span.offsetMax;
    rect.SetAnchors(anchorMin, anchorMax);
    rect.SetOffsets(offsetMin, offsetMax);
}
}  // namespace

bool IsPlacement(std::string_view attribute)
{
    for (const Names& names : {ACROSS, UPWARDS})
        for (const char* name : {names.near, names.far, names.middle, names.size})
            if (attribute == name)
                return true;
    return attribute == "pivot";
}

void PlaceRect(UIRect& rect, pugi::xml_node element)
{
    if (const pugi::xml_attribute pivot = element.attribute("pivot"))
    {
        // The offsets are put back after the pivot has changed, so that a pivot alone doesn't
        // alter them.
        const Vector2 offsetMin = rect.offsetMin(), offsetMax = rect.offsetMax();
        rect.SetPivot(ParseText<Vector2>(pivot.value()));
        rect.SetOffsets(offsetMin, offsetMax);
    }
    PlaceAlong(0, ACROSS, rect, element);
    PlaceAlong(1, UPWARDS, rect, element);
}
