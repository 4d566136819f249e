#pragma once

#include "engine/world/Camera.h"

/// Puts an object of the world at a certain place of the screen, once, when it is switched on.
class KVNAnchorWorldObjectToScreen : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// The main camera unless the scene names another one.
    Ref<Camera> cameraReference;
    /// Its own object unless the scene names another one.
    Ref<SceneObject> objectTransform;
    /// As shares of the screen, from the lower left.
    float xPosition = 0, yPosition = 0;
    /// In pixels from there.
    float xOffset = 0, yOffset = 0;

    void PositionElement();

    void DoCreate() override;
    void DoEnable() override { PositionElement(); }
};
