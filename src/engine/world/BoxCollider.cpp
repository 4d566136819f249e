#include "engine/world/BoxCollider.h"

#include "engine/data/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(BoxCollider);

namespace
{
std::vector<BoxCollider*> runningBoxes;
}

void BoxCollider::DeclareFields(FieldList& fields)
{
    fields.Add("center", &BoxCollider::center);
    fields.Add("size", &BoxCollider::size);
}

BoxCollider::~BoxCollider()
{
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

std::size_t BoxCollider::CastRay(const Ray& ray, std::uint32_t layers, std::span<BoxCollider*> hits)
{
    std::size_t count = 0;
    for (BoxCollider* box : runningBoxes)
        if (count < hits.size() && Layers::Contains(layers, box->object().layer) && box->IsHitBy(ray))
            hits[count++] = box;
    return count;
}

bool BoxCollider::IsHitBy(const Ray& ray) const
{
    const Matrix4& toWorld = object().localToWorld();
    if (glm::determinant(toWorld) == 0)
        return false;  // scaled to nothing
    const Matrix4 toLocal = glm::inverse(toWorld);
    const Vector3 origin(toLocal * Vector4(ray.origin, 1)), direction(toLocal * Vector4(ray.direction, 0));

    // The part of the ray between both sides of the box, on each axis.
    float from = 0, to = INFINITY;
    for (int axis = 0; axis < 3; ++axis)
    {
        const float low = center[axis] - size[axis] / 2 - origin[axis];
        const float high = center[axis] + size[axis] / 2 - origin[axis];
        if (direction[axis] == 0)
        {
            if (low > 0 || high < 0)
                return false;
            continue;
        }
        from = std::max(from, std::min(low / direction[axis], high / direction[axis]));
        to = std::min(to, std::max(low / direction[axis], high / direction[axis]));
    }
    return from <= to;
}
