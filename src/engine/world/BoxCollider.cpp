/*
 * Finds the boxes that a ray or a pointer hits. Enabled boxes enter themselves in one shared list,
 * which CastRay and FindTouched walk through, leaving the geometry to IsHitBy.
 */
#include "engine/world/BoxCollider.h"

#include "engine/data/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Camera.h"

REGISTER_COMPONENT(BoxCollider);

namespace
{
std::vector<BoxCollider*> runningBoxes;
}

void BoxCollider::DeclareFields(FieldList& fields)
{
    fields.Add("center", &BoxCollider::center);
    fields.Add("size", &BoxCollider::size);
    fields.Add("receivesPointer", &BoxCollider::receivesPointer);
}

BoxCollider::~BoxCollider()
{
    // Otherwise the list could keep a pointer to a dead box. Erasing one that isn't listed does
    // nothing.
    DoDisable();
}

void BoxCollider::DoEnable()
{
    runningBoxes.push_back(this);
}

void BoxCollider::DoDisable()
{
    std::erase(runningBoxes, this);
}

// Hits come in the order in which the boxes were enabled, not by distance, and those that don't
// fit into `hits` are left out.
std::size_t BoxCollider::CastRay(const Ray& ray, std::uint32_t layers, std::span<BoxCollider*> hits)
{
    std::size_t count = 0;
    for (BoxCollider* box : runningBoxes)
        if (count < hits.size() && Layers::Contains(layers, box->object().layer) && box->IsHitBy(ray))
            hits[count++] = box;
    return count;
}

BoxCollider* BoxCollider::FindTouched(Vector2 pixel)
{
    const auto canReceive = [](const BoxCollider* box) { return box->receivesPointer; };
    if (std::ranges::none_of(runningBoxes, canReceive))
        return nullptr;
    const auto& cameras = Camera::all();
    // From the last camera to the first: a hit through a later one wins, however near a box is to
    // an earlier one.
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera)
    {
        const Ray ray = (*camera)->RayThrough(pixel);
        BoxCollider* nearest = nullptr;
        float nearestDistance = (*camera)->farPlane;
        for (BoxCollider* box : runningBoxes)
        {
            // Measured to the object's position, not to the point that is hit. At equal distance
            // the box enabled later wins.
            const float distance = (*camera)->DistanceOf(box->object().position());
            if (box->receivesPointer && distance <= nearestDistance && distance >= (*camera)->nearPlane &&
                Layers::Contains((*camera)->layers, box->object().layer) && box->IsHitBy(ray))
                nearest = box, nearestDistance = distance;
        }
        if (nearest)
            return nearest;
    }
    return nullptr;
}

Bounds BoxCollider::worldBounds() const
{
    Bounds bounds;
    // The three bits of the number choose the sides: 5 is 101 in binary, so x and z lie at +0.5 of
    // the size and y at -0.5.
    for (int corner = 0; corner < 8; ++corner)
        bounds.Enclose(object().TransformPoint(
            center + size * (Vector3(corner & 1, corner >> 1 & 1, corner >> 2) - Vector3(0.5f))));
    return bounds;
}

bool BoxCollider::IsHitBy(const Ray& ray) const
{
    const Matrix4& toWorld = object().localToWorld();
    if (glm::determinant(toWorld) == 0)
        return false;  // scaled to nothing
    const Matrix4 toLocal = glm::inverse(toWorld);
    // The 1 lets the origin be moved by the matrix, and the 0 keeps the direction from being
    // moved.
    const Vector3 origin(toLocal * Vector4(ray.origin, 1)), direction(toLocal * Vector4(ray.direction, 0));

    // The part of the ray between both sides of the box, on each axis.
    float from = 0, to = INFINITY;
    for (int axis = 0; axis < 3; ++axis)
    {
        const float low = center[axis] - size[axis] / 2 - origin[axis];
        const float high = center[axis] + size[axis] / 2 - origin[axis];
        // The ray runs parallel to these sides, and a division by zero would follow. It hits only
        // if it starts between them.
        if (direction[axis] == 0)
        {
            if (low > 0 || high < 0)
                return false;
            continue;
        }
        // With a negative direction the far side comes first, hence min and max. From x = -3 along
        // +1, a box from -1 to 1 gives 2 to 4; if y then gives 5 to 6, `from` is 5 and `to` is 4,
        // a miss.
        from = std::max(from, std::min(low / direction[axis], high / direction[axis]));
        to = std::min(to, std::max(low / direction[axis], high / direction[axis]));
    }
    // As `from` starts at 0, a box wholly behind the origin leaves `to` negative and is missed,
    // while a ray that starts inside hits.
    return from <= to;
}
