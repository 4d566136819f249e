/*
 * Converts points between world, viewport and screen. World and viewport meet in the object's own
 * space, scaled by orthographicSize and the aspect; the screen conversions build on these two and
 * add the part of the screen that the camera fills.
 */
#include "engine/Camera.h"

#include "engine/Engine.h"
#include "engine/Fields.h"

REGISTER_COMPONENT(Camera);

void Camera::DeclareFields(FieldList& fields)
{
    fields.Add("orthographicSize", &Camera::orthographicSize);
    fields.Add("nearPlane", &Camera::nearPlane);
    fields.Add("farPlane", &Camera::farPlane);
    fields.Add("viewport", &Camera::viewport);
}

Camera* Camera::main()
{
    const auto cameras = Engine::instance().world().root().GetComponentsInChildren<Camera>();
    for (Camera* camera : cameras)
        if (camera->isRunning())
            return camera;
    return nullptr;
}

int Camera::pixelWidth() const
{
    return static_cast<int>(std::nearbyint(viewport.width * static_cast<float>(Engine::instance().screen().width())));
}

int Camera::pixelHeight() const
{
    return static_cast<int>(std::nearbyint(viewport.height * static_cast<float>(Engine::instance().screen().height())));
}

Vector3 Camera::WorldToViewport(Vector3 world) const
{
    const Vector3 local = object().InverseTransformPoint(world);
    const float aspect = static_cast<float>(pixelWidth()) / static_cast<float>(pixelHeight());
    // With orthographicSize 5 and aspect 2 the view is 20 units wide, so a local x of 5 gives 0.5
    // + 5 / 20 = 0.75.
    return {0.5f + local.x / (2 * orthographicSize * aspect), 0.5f + local.y / (2 * orthographicSize), local.z};
}

Vector3 Camera::ViewportToWorld(Vector3 viewportPoint) const
{
    const float aspect = static_cast<float>(pixelWidth()) / static_cast<float>(pixelHeight());
    return object().TransformPoint({(viewportPoint.x - 0.5f) * 2 * orthographicSize * aspect,
        (viewportPoint.y - 0.5f) * 2 * orthographicSize, viewportPoint.z});
}

Vector3 Camera::WorldToScreen(Vector3 world) const
{
    const Vector3 point = WorldToViewport(world);
    const Screen& screen = Engine::instance().screen();
    // With viewport x and width both 0.5 on 1000 pixels, the middle 0.5 lands at (0.5 + 0.25) *
    // 1000 = 750.
    return {(viewport.x + point.x * viewport.width) * static_cast<float>(screen.width()),
        (viewport.y + point.y * viewport.height) * static_cast<float>(screen.height()), point.z};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const
{
    const Screen& screen = Engine::instance().screen();
    // Takes off the viewport's corner before dividing by its size, which therefore must not be
    // zero.
    return ViewportToWorld({(point.x / static_cast<float>(screen.width()) - viewport.x) / viewport.width,
        (point.y / static_cast<float>(screen.height()) - viewport.y) / viewport.height, point.z});
}

Ray Camera::RayThrough(Vector2 screen) const
{
    // Depth 0 starts the ray in the camera's own plane, not at nearPlane. The direction depends on
    // the rotation alone, so rays run parallel.
    return {ScreenToWorld({screen, 0}), object().rotation() * Vector3(0, 0, 1)};
}
