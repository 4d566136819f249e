/*
 * Builds scene objects from a template's XML in two passes. The first walks the elements, adds or
 * copies objects, sets their attributes and attaches components, noting each component with its
 * element in `fillings`. The second, at the end of Read, fills the fields of the noted components
 * when the whole tree is in place. A bad attribute or placement is reported to the file, and the
 * reading goes on.
 */
#include "engine/TemplateReader.h"

#include <algorithm>

#include "engine/Fields.h"
#include "engine/Layers.h"
#include "engine/Template.h"
#include "engine/TreeCopy.h"

namespace
{
/// How far something is from a side of its parent: "40", "25%" of the parent's size, or "50%-20".
struct Distance
{
    float fraction = 0, units = 0;
};

// A missing attribute gives nothing, which is not the same as a distance of zero: PlaceAlong
// chooses its case by which ones are there.
std::optional<Distance> ReadDistance(pugi::xml_attribute attribute)
{
    if (!attribute)
        return std::nullopt;
    std::string_view text = attribute.value();
    Distance distance;
    // What stands before the percent sign is the fraction, the rest the units: "50%-20" gives 0.5
    // and -20, "25%" gives 0.25 and 0.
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

/// One number stands for all three axes when things grow, and for a turn in the picture's plane when they turn.
Vector3 ReadScale(std::string_view text)
{
    return text.find(' ') == std::string_view::npos ? Vector3(ParseText<float>(text)) : ParseText<Vector3>(text);
}

Vector3 ReadRotation(std::string_view text)
{
    return text.find(' ') == std::string_view::npos ? Vector3(0, 0, ParseText<float>(text)) : ParseText<Vector3>(text);
}

// ReadAttributes passes over these for an object with a rect, since PlaceAlong must read them
// together. Without a rect they are reported as unknown.
constexpr std::string_view RECT_ATTRIBUTES[] = {"left", "right", "width", "x", "bottom", "top", "height", "y", "pivot"};
}  // namespace

bool TemplateReader::IsObject(pugi::xml_node element)
{
    const std::string_view name = element.name();
    return name == "ui" || name == "object" || name == "include";
}

SceneObject& TemplateReader::Read(SceneObject& parent)
{
    SceneObject& top = ReadObject(file.root(), parent);
    // A component that several elements name is noted several times and filled in their order, so
    // the last one is read last.
    for (const auto& [component, element] : fillings)
        ReadFields(component.componentClass().fields(), &component,
            {file, element, element.name(), &component.object(), &top});
    return top;
}

SceneObject& TemplateReader::ReadObject(pugi::xml_node element, SceneObject& parent)
{
    if (std::string_view(element.name()) == "include")
        return Include(element, parent);

    SceneObject& object = parent.AddChild("");
    if (std::string_view(element.name()) == "ui")
    {
        // The rect must be there before the attributes are read, since ReadAttributes places only
        // an object that has one. It starts stretched over the whole parent.
        auto& rect = static_cast<UIRect&>(object.Attach(ComponentClass::Of<UIRect>().Make()));
        rect.SetAnchors({0, 0}, {1, 1});
        rect.SetSizeDelta({0, 0});
    }
    ReadAttributes(element, object);
    ReadContent(element, object, /*isFresh*/ true);
    return object;
}

SceneObject& TemplateReader::Include(pugi::xml_node element, SceneObject& parent)
{
    // The copy comes first, so that this element's own attributes and children are applied on top
    // of what the included template set.
    SceneObject& object = CopyTree(Template::Load(element.attribute("file").value())->root(), parent);
    ReadAttributes(element, object);
    ReadContent(element, object, /*isFresh*/ false);
    return object;
}

void TemplateReader::Change(pugi::xml_node element, SceneObject& object)
{
    const char* way = element.attribute("object").value();
    SceneObject* changed = object.Find(way);
    if (!changed)
        return file.Report(element, "There is no object \"" + std::string(way) + "\" to change");
    ReadAttributes(element, *changed);
    ReadContent(element, *changed, /*isFresh*/ false);
}

void TemplateReader::ReadAttributes(pugi::xml_node element, SceneObject& object)
{
    for (const pugi::xml_attribute attribute : element.attributes())
    {
        const std::string_view name = attribute.name();
        const std::string_view text = attribute.value();
        // Each attribute has its own try, so a bad one doesn't keep the others from being read.
        try
        {
            if (name == "name")
                object.name = text;
            else if (name == "active")
                object.SetActive(ParseText<bool>(text));
            else if (name == "layer")
                object.layer = Layers::IndexOf(text);
            else if (name == "position" && !object.uiRect())
                object.SetLocalPosition(ParseText<Vector3>(text));
            else if (name == "rotation")
                object.SetLocalEulerAngles(ReadRotation(text));
            else if (name == "scale")
                object.SetLocalScale(ReadScale(text));
            else if (name == "file" || name == "object" ||
                     (object.uiRect() && std::ranges::find(RECT_ATTRIBUTES, name) != std::end(RECT_ATTRIBUTES)))
                continue;
            else
                throw FieldError("There is no such attribute");
        }
        catch (const FieldError& problem)
        {
            file.Report(element, std::string(name) + ": " + problem.what());
        }
    }
    if (!object.uiRect())
        return;
    // PlaceAlong sets nothing until it has read everything for its axis, so an axis that fails
    // leaves the rect as it was. A failure across also skips the vertical axis.
    try
    {
        for (const int axis : {0, 1})
            PlaceAlong(axis, element, *object.uiRect());
    }
    catch (const FieldError& problem)
    {
        file.Report(element, std::string("placement: ") + problem.what());
    }
}

void TemplateReader::PlaceAlong(int axis, pugi::xml_node element, UIRect& rect)
{
    const auto low = ReadDistance(element.attribute(axis == 0 ? "left" : "bottom"));
    const auto high = ReadDistance(element.attribute(axis == 0 ? "right" : "top"));
    auto middle = ReadDistance(element.attribute(axis == 0 ? "x" : "y"));
    const pugi::xml_attribute sizeAttribute = element.attribute(axis == 0 ? "width" : "height");

    // Both axes are fetched and written back, but only the entry of this axis changes.
    Vector2 anchorMin = rect.anchorMin(), anchorMax = rect.anchorMax();
    Vector2 offsetMin = rect.offsetMin(), offsetMax = rect.offsetMax();
    const bool isStretched = anchorMin[axis] != anchorMax[axis];

    float size = rect.sizeDelta()[axis];
    // Without a width the present one stays. A stretched rect has none of its own to keep, so a
    // single side or a middle is not enough for it.
    if (sizeAttribute)
        size = ParseText<float>(sizeAttribute.value());
    else if ((low || high || middle) && !(low && high) && isStretched)
        throw FieldError(axis == 0 ? "One side needs a width too" : "One side needs a height too");
    // A width alone ends the stretching and centers the rect, as if x="0" were given: a width of
    // 100 puts both anchors at 0.5 and the offsets at -50 and 50.
    if (sizeAttribute && isStretched && !low && !high && !middle)
        middle = Distance{};

    // Two sides decide the size, and a width given as well has no effect. The far side is measured
    // inwards: left="10" right="25%" gives anchors 0 and 0.75, offsets 10 and 0.
    if (low && high)
    {
        anchorMin[axis] = low->fraction, anchorMax[axis] = 1 - high->fraction;
        offsetMin[axis] = low->units, offsetMax[axis] = -high->units;
    }
    else if (low)
    {
        anchorMin[axis] = anchorMax[axis] = low->fraction;
        offsetMin[axis] = low->units, offsetMax[axis] = low->units + size;
    }
    else if (high)
    {
        // With right="20" and width="100" both anchors are 1 and the offsets -120 and -20.
        anchorMin[axis] = anchorMax[axis] = 1 - high->fraction;
        offsetMin[axis] = -high->units - size, offsetMax[axis] = -high->units;
    }
    else if (middle)
    {
        // Counted from the parent's middle: x="10" with width="100" gives anchors of 0.5 and
        // offsets of -40 and 60.
        anchorMin[axis] = anchorMax[axis] = 0.5f + middle->fraction;
        offsetMin[axis] = middle->units - size / 2, offsetMax[axis] = middle->units + size / 2;
    }
    else if (sizeAttribute)
    {
        // The anchors stay and the rect is resized about its present pivot, which is why a new
        // pivot is set only afterwards.
        offsetMin[axis] = rect.anchoredPosition()[axis] - size * rect.pivot()[axis];
        offsetMax[axis] = offsetMin[axis] + size;
    }

    if (const pugi::xml_attribute pivotAttribute = element.attribute("pivot"))
        rect.SetPivot(ParseText<Vector2>(pivotAttribute.value()));
    // The offsets are set last, so that the edges worked out above are those the rect ends with.
    rect.SetAnchors(anchorMin, anchorMax);
    rect.SetOffsets(offsetMin, offsetMax);
}

void TemplateReader::ReadContent(pugi::xml_node element, SceneObject& object, bool isFresh)
{
    for (const pugi::xml_node child : element.children())
    {
        if (child.type() != pugi::node_element)
            continue;
        if (IsObject(child))
            ReadObject(child, object);
        else if (std::string_view(child.name()) == "change")
            Change(child, object);
        else
            ReadComponent(child, object, isFresh);
    }
}

void TemplateReader::ReadComponent(pugi::xml_node element, SceneObject& object, bool isFresh)
{
    const ComponentClass* componentClass = ComponentClass::Find(element.name());
    if (!componentClass)
        return file.Report(element, "There is no component class " + std::string(element.name()));

    const auto& present = object.components();
    // In a copied or changed object an element means the first component that its class includes,
    // if there is one. In a fresh object each element attaches its own, so two alike give two
    // components.
    const auto old = std::find_if(present.begin(), present.end(),
        [&](const auto& component) { return !isFresh && componentClass->Includes(*component); });
    Component& component = old == present.end() ? object.Attach(componentClass->Make()) : **old;
    fillings.push_back({component, element});
}
