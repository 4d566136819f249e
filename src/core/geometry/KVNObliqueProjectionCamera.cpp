#include "core/geometry/KVNObliqueProjectionCamera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(KVNObliqueProjectionCamera);

void KVNObliqueProjectionCamera::DeclareFields(FieldList& fields)
{
    fields.Add("camObliqueAngle", &KVNObliqueProjectionCamera::camObliqueAngle);
    fields.Add("camObliqueScale", &KVNObliqueProjectionCamera::camObliqueScale);
    fields.Add("camObliqueCenterDistance", &KVNObliqueProjectionCamera::camObliqueCenterDistance);
}

void KVNObliqueProjectionCamera::DoStart()
{
    camera = &Need<Camera>();
    ApplyObliqueProjection();
}

void KVNObliqueProjectionCamera::DoFrame(float)
{
    RecalculateProjectionIfNeeded();
}

void KVNObliqueProjectionCamera::SetObliqueRecedingAngle(float recedingAngleDegrees)
{
    camObliqueAngle = recedingAngleDegrees;
    ApplyObliqueProjection();
}

void KVNObliqueProjectionCamera::SetObliqueScale(float obliqueScale)
{
    camObliqueScale = obliqueScale;
    ApplyObliqueProjection();
}

KVNObliqueProjectionCamera::View KVNObliqueProjectionCamera::PresentView() const
{
    return {camera->orthographicSize, camera->aspect(), camera->nearPlane, camera->farPlane, camera->pixelWidth()};
}

void KVNObliqueProjectionCamera::RecalculateProjectionIfNeeded()
{
    if (camera && lastView != PresentView())
        ApplyObliqueProjection();
}

void KVNObliqueProjectionCamera::ApplyObliqueProjection()
{
    if (!camera)
        return;
    const View view = PresentView();
    const float height = view.orthographicSize, width = height * view.aspect;
    Matrix4 projection = glm::ortho(-width, width, -height, height, view.nearPlane, view.farPlane);

    const float angle = glm::radians(camObliqueAngle + 180);
    projection[2].x = projection[0].x * camObliqueScale * std::cos(angle);
    projection[2].y = projection[1].y * camObliqueScale * std::sin(angle);
    projection[3].x += camObliqueCenterDistance * projection[2].x;
    projection[3].y += camObliqueCenterDistance * projection[2].y;
    camera->projection = projection;
    lastView = view;
}

Vector3 KVNObliqueProjectionCamera::Unproject(Vector3 clipPoint) const
{
    const Vector3 seen(glm::inverse(*camera->projection) * Vector4(clipPoint, 1));
    return object().TransformPoint({seen.x, seen.y, -seen.z});
}

Vector3 KVNObliqueProjectionCamera::ViewportToWorldPoint(Vector3 viewportPosition)
{
    RecalculateProjectionIfNeeded();
    const float depth = (viewportPosition.z - camera->nearPlane) / (camera->farPlane - camera->nearPlane);
    return Unproject((Vector3(Vector2(viewportPosition), depth) - Vector3(0.5f)) * 2.0f);
}

Ray KVNObliqueProjectionCamera::ScreenPointToRay(Vector2 screenPosition)
{
    RecalculateProjectionIfNeeded();
    const Vector2 pixels(camera->pixelWidth(), camera->pixelHeight());
    const Vector2 place = (screenPosition / pixels - Vector2(0.5f)) * 2.0f;
    const Vector3 nearest = Unproject({place, -1});
    return {nearest, Unproject({place, 1}) - nearest};
}
