#pragma once

#include <optional>
#include <vector>

#include "engine/basics/Values.h"
#include "engine/scene/ComponentClass.h"

class Camera;

/// The sheet that a tree of the interface lies on. It always fills the screen; its component stands on the topmost
/// object, whose rectangle it sizes.
class Canvas : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// All that run, those on top last: by their order, then by their place in the tree.
    static std::vector<Canvas*> InDrawingOrder();

    /// The canvas is as wide (match 0) or as high (match 1) as this, in units, or something between. Without a match
    /// its shorter side counts.
    Vector2 referenceResolution{2048, 2048};
    std::optional<float> match;
    /// A canvas with a higher order lies over the others.
    int order = 0;
    /// Sees the canvas as large as the screen, so that its conversions hold for the interface. May be missing.
    Ref<Camera> camera;

    /// Pixels a unit.
    float scaleFactor() const { return _scaleFactor; }
    /// Sizes the canvas anew. Needed after changing any of the above; happens by itself when the screen changes.
    void ForceUpdate();

    void DoCreate() override;
    void DoEnable() override;
    void DoDisable() override;

private:
    float _scaleFactor = 1;
};
