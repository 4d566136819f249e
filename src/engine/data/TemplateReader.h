#pragma once

#include <vector>

#include "engine/data/DataFile.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"

/// Builds the tree that a template file describes. First all objects and components, then their fields, so that
/// references find whatever they name.
class TemplateReader
{
public:
    explicit TemplateReader(DataFile& file) : file(file) {}
    SceneObject& Read(SceneObject& parent);

    /// Whether the element makes an object: what the top of a template must be.
    static bool IsObject(pugi::xml_node element);

private:
    SceneObject& ReadObject(pugi::xml_node element, SceneObject& parent);
    SceneObject& Include(pugi::xml_node element, SceneObject& parent);
    void ReadAttributes(pugi::xml_node element, SceneObject& object);
    /// Into a fresh object everything is added; in one that was included, components that are there already are
    /// changed.
    void ReadContent(pugi::xml_node element, SceneObject& object, bool isFresh);
    void ReadComponent(pugi::xml_node element, SceneObject& object, bool isFresh);
    void Change(pugi::xml_node element, SceneObject& object);

    struct Filling
    {
        Component& component;
        pugi::xml_node element;
    };

    DataFile& file;
    std::vector<Filling> fillings;
};
