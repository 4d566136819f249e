/*
 * Turns world points into viewport and screen points and back, and keeps the list of running
 * cameras sorted for drawing. The conversions are built on one pair: WorldToScreen goes through
 * WorldToViewport, ScreenToWorld through ViewportToWorld, and RayThrough through ScreenToWorld.
 * Each of them takes the straight view from orthographicSize and aspect unless a projection is
 * set. worldToScreen packs the same path into one matrix, so a change to the view has to be made
 * there as well.
 */
#include "engine/world/Camera.h"

#include "engine/Engine.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(Camera);

namespace
{
// Filled by DoEnable and emptied by DoDisable; the order is only put right when all() is called.
std::vector<Camera*> runningCameras;
}

void Camera::DeclareFields(FieldList& fields)
{
    fields.Add("orthographicSize", &Camera::orthographicSize);
    fields.Add("nearPlane", &Camera::nearPlane);
    fields.Add("farPlane", &Camera::farPlane);
    fields.Add("viewport", &Camera::viewport);
    fields.Add("order", &Camera::order);
}

Camera::~Camera()
{
    // Takes the camera out of the list before its memory goes; erasing one that has already left
    // does nothing.
    DoDisable();
}

const std::vector<Camera*>& Camera::all()
{
    const auto isBefore = [](const Camera* one, const Camera* other) { return one->order < other->order; };
    // Sorting on demand lets `order` change at any time without telling the list. The sort is
    // stable, so cameras of equal order stay in the order in which they were enabled.
    if (!std::is_sorted(runningCameras.begin(), runningCameras.end(), isBefore))
        std::stable_sort(runningCameras.begin(), runningCameras.end(), isBefore);
    // This is the live list, so a loop over it must not enable or disable cameras.
    return runningCameras;
}

void Camera::DoEnable()
{
    runningCameras.push_back(this);
}

void Camera::DoDisable()
{
    std::erase(runningCameras, this);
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
    // The projection expects z turned round, hence -local.z, and gives -1 to 1, which halving and
    // adding 0.5 brings to 0 to 1. The z handed back is the unturned local one.
    if (projection)
        return {Vector2(0.5f) + Vector2(*projection * Vector4(local.x, local.y, -local.z, 1)) / 2.0f, local.z};
    // With an orthographicSize of 5, a point 5 units above the middle gives 0.5 + 5 / 10 = 1, the
    // top edge.
    return {0.5f + local.x / (2 * orthographicSize * aspect()), 0.5f + local.y / (2 * orthographicSize), local.z};
}

Vector3 Camera::ViewportToWorld(Vector3 viewportPoint) const
{
    if (projection)
    {
        // Undoes the projection for a known depth: first takes away what the shift and the depth
        // add to x and y, then inverts the 2 by 2 part that is left. That part must be invertible.
        const Vector2 fromDepth = Vector2((*projection)[3]) - Vector2((*projection)[2]) * viewportPoint.z;
        const Vector2 fromMiddle = Vector2(viewportPoint) * 2.0f - Vector2(1);
        return object().TransformPoint(
            {glm::inverse(glm::mat2(*projection)) * (fromMiddle - fromDepth), viewportPoint.z});
    }
    return object().TransformPoint({(viewportPoint.x - 0.5f) * 2 * orthographicSize * aspect(),
        (viewportPoint.y - 0.5f) * 2 * orthographicSize, viewportPoint.z});
}

Vector3 Camera::WorldToScreen(Vector3 world) const
{
    const Vector3 point = WorldToViewport(world);
    const Screen& screen = Engine::instance().screen();
    return {(viewport.x + point.x * viewport.width) * static_cast<float>(screen.width()),
        (viewport.y + point.y * viewport.height) * static_cast<float>(screen.height()), point.z};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const
{
    const Screen& screen = Engine::instance().screen();
    return ViewportToWorld({(point.x / static_cast<float>(screen.width()) - viewport.x) / viewport.width,
        (point.y / static_cast<float>(screen.height()) - viewport.y) / viewport.height, point.z});
}

Ray Camera::RayThrough(Vector2 screen) const
{
    const Vector3 origin = ScreenToWorld({screen, 0});
    // A sheared view doesn't look along the object's own z, so the direction comes from the same
    // pixel at two depths.
    if (projection)
        return {origin, glm::normalize(ScreenToWorld({screen, 1}) - origin)};
    return {origin, object().rotation() * Vector3(0, 0, 1)};
}

glm::mat4x2 Camera::worldToScreen() const
{
    const Screen& screen = Engine::instance().screen();
    const Vector2 screenSize(screen.width(), screen.height());
    const Vector2 center = viewport.center() * screenSize;
    // Pixels for one unit: a full viewport 1080 pixels high with an orthographicSize of 5 gives
    // 108.
    const float scale = viewport.height * screenSize.y / (2 * orthographicSize);
    Matrix4 fromWorld = glm::inverse(object().localToWorld());
    Vector2 factor(scale);
    if (projection)
    {
        Matrix4 turned = *projection;
        // The same turning of z as in WorldToViewport, done once in the matrix.
        turned[2] = -turned[2];
        fromWorld = turned * fromWorld;
        factor = viewport.size() * screenSize / 2.0f;
    }
    glm::mat4x2 toScreen;
    for (int column = 0; column < 4; ++column)
        toScreen[column] = Vector2(fromWorld[column]) * factor;
    // Only the last column moves points, so the middle of the viewport is added there alone.
    toScreen[3] += center;
    return toScreen;
}

float Camera::DistanceOf(Vector3 world) const
{
    // Measured along the view in world units, whatever the object's scale; negative behind the
    // camera.
    return glm::dot(world - object().position(), object().rotation() * Vector3(0, 0, 1));
}
