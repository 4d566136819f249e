#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/world/Mesh.h"

/// Shows a stitched ribbon along a way, from its beginning up to any part of it.
class RoadRenderer : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// In the object's own space, at even distances.
    void SetWay(std::vector<Vector2> points);
    bool HasWay() const { return way.size() > 1; }
    Color color() const { return _color; }
    void SetColor(Color color);
    /// 1 for the whole way.
    void SetShownPart(float part);

    void DoDraw(Painter& painter) override;

private:
    /// A place on the way, and the direction across it.
    struct Spot
    {
        Vector2 place, across;
    };
    struct Column
    {
        float offset;
        Color color;
    };

    Spot SpotAt(float part) const;
    void Build();
    void AddStrip(float from, float to, int steps, const std::vector<Column>& columns);

    Color _color = Color::white;
    /// In the object's units.
    float width = 0.5f, edgeWidth = 0.05f;
    float stitchLength = 0.12f, stitchWidth = 0.035f;

    std::vector<Vector2> way;
    float length = 0;
    float shownPart = 1;
    /// About a pixel, over which every edge fades out.
    float softness = 0.01f;
    Mesh mesh;
    Material material;
    bool isBuilt = false;
};
