#pragma once

#include "engine/world/Camera.h"

/// Lets the camera beside it look at the world aslant: what lies farther away is drawn shifted, but not smaller.
class KVNObliqueProjectionCamera : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// The way in which the depth recedes, in degrees, and how much of it is seen, from 0 to 1.
    void SetObliqueRecedingAngle(float recedingAngleDegrees);
    void SetObliqueScale(float obliqueScale);

    /// The depth goes from the near plane to the far one, in world units.
    Vector3 ViewportToWorldPoint(Vector3 viewportPosition);
    Ray ScreenPointToRay(Vector2 screenPosition);

    void DoStart() override;
    void DoFrame(float deltaTime) override;

private:
    /// What the projection was made from.
    struct View
    {
        float orthographicSize, aspect, nearPlane, farPlane;
        int pixelWidth;

        bool operator==(const View&) const = default;
    };

    View PresentView() const;
    void RecalculateProjectionIfNeeded();
    void ApplyObliqueProjection();
    Vector3 Unproject(Vector3 clipPoint) const;

    float camObliqueAngle = 45, camObliqueScale = 0.4f;
    /// What is so far from the camera stays where it is.
    float camObliqueCenterDistance = 0;
    Ref<Camera> camera;
    std::optional<View> lastView;
};
