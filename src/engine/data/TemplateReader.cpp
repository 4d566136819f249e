/*
 * Builds objects and components from the elements of a template, going down recursively, and notes
 * for each component which element holds its fields. Only when the whole tree stands are the
 * fields read, in the order noted. Included templates are copied in, and the elements around them
 * then alter the copy by the same methods that fill a fresh object. Problems with an element are
 * reported to the DataFile, and reading goes on with the rest.
 */
#include "engine/data/TemplateReader.h"

#include <algorithm>

#include "engine/controls/Pointer.h"
#include "engine/data/Fields.h"
#include "engine/data/Placement.h"
#include "engine/data/Template.h"
#include "engine/data/TreeCopy.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/scene/Layers.h"

namespace
{
/// One number stands for all three axes when things grow, and for a turn in the picture's plane when they turn.
Vector3 ReadScale(std::string_view text)
{
    // "2" gives (2, 2, 2), while text with a space must hold a whole vector.
    return text.find(' ') == std::string_view::npos ? Vector3(ParseText<float>(text)) : ParseText<Vector3>(text);
}

Vector3 ReadRotation(std::string_view text)
{
    // "30" gives (0, 0, 30).
    return text.find(' ') == std::string_view::npos ? Vector3(0, 0, ParseText<float>(text)) : ParseText<Vector3>(text);
}

/// Rectangles get their room from the one above; only a canvas has the screen's.
bool IsRectangleMissingIn(const SceneObject& object)
{
    // Only direct children are looked at, as ReadObject asks this for each object it makes.
    const auto needsOne = [](const std::unique_ptr<SceneObject>& child)
    { return child->uiRect() && !child->GetComponent<Canvas>(); };
    return !object.uiRect() && std::ranges::any_of(object.children(), needsOne);
}
}  // namespace

bool TemplateReader::IsObject(pugi::xml_node element)
{
    const std::string_view name = element.name();
    return name == "ui" || name == "object" || name == "include";
}

SceneObject& TemplateReader::Read(SceneObject& parent)
{
    SceneObject& top = ReadObject(file.root(), parent);
    // This must come after ReadObject: a reference may name an object that stands further down in
    // the file. The top is passed along for ways that begin with a slash.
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
        // The rectangle must be there before the attributes are read, because its presence decides
        // which of them are allowed. It starts out filling its parent, and that is what remains
        // for a direction the element doesn't mention.
        auto& rect = static_cast<UIRect&>(object.Attach(ComponentClass::Of<UIRect>().Make()));
        rect.SetAnchors({0, 0}, {1, 1});
        rect.SetSizeDelta({0, 0});
    }
    ReadAttributes(element, object);
    ReadContent(element, object, /*isFresh*/ true);
    if (IsRectangleMissingIn(object))
        file.Report(element, "There is a <ui> in it, so this must be a <ui> too");
    return object;
}

SceneObject& TemplateReader::Include(pugi::xml_node element, SceneObject& parent)
{
    // The tree is copied without hooks and without leaving out incomplete components. So an
    // included file may lack a needed field that the including one supplies; the check waits for
    // Instantiate.
    SceneObject& object = CopyTree(Template::Load(element.attribute("file").value())->root(), parent);
    ReadAttributes(element, object);
    ReadContent(element, object, /*isFresh*/ false);
    return object;
}

void TemplateReader::Change(pugi::xml_node element, SceneObject& object)
{
    const char* way = element.attribute("object").value();
    // The search sees just what has been built so far. A <change> must therefore come after the
    // element that makes its object, or stand inside the <include> that brings it.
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
        // Each attribute has its own try, so one that doesn't fit is reported and the others still
        // apply.
        try
        {
            // Attributes with a job elsewhere are passed over: "file" belongs to Include, "object"
            // to Change, and the placement names to PlaceRect. On an object without a rectangle,
            // "width" is an error, and so is "position" on one that has it.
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
            else if (name == "file" || name == "object" || (object.uiRect() && IsPlacement(name)))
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
    try
    {
        // Placement is read once for the whole element, not attribute by attribute, since left
        // means something else when right or width stands beside it.
        PlaceRect(*object.uiRect(), element);
    }
    catch (const FieldError& problem)
    {
        file.Report(element, std::string("placement: ") + problem.what());
    }
}

void TemplateReader::ReadContent(pugi::xml_node element, SceneObject& object, bool isFresh)
{
    for (const pugi::xml_node child : element.children())
    {
        // Comments and loose text are nodes too, but describe nothing to build.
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
    // In a fresh object two elements of the same class make two components. In an included or
    // changed one, the element goes to the first component that its class includes, and a new one
    // is made only if there is none.
    const auto old = std::find_if(present.begin(), present.end(),
        [&](const auto& component) { return !isFresh && componentClass->Includes(*component); });
    if (old != present.end())
        return fillings.push_back({**old, element});

    // The component is made before the checks because they ask the instance what it is. If one
    // refuses, the component is dropped and its element never gets into the fillings, so its
    // fields aren't read.
    std::unique_ptr<Component> made = componentClass->Make();
    if (dynamic_cast<PointerPressHandler*>(made.get()) && object.GetComponent<PointerPressHandler>())
        return file.Report(element, "The object has a control already, which would get every finger");
    if (dynamic_cast<LayoutGroup*>(made.get()) && !object.uiRect())
        return file.Report(element, "Only a <ui> can lay out what is in it");
    // A filling holds a reference to the component and a handle into the file's document. Neither
    // may go away before Read has worked through the list.
    fillings.push_back({object.Attach(std::move(made)), element});
}
