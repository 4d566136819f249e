#pragma once

#include <vector>

#include "core/geometry/KVNBezierPath.h"
#include "engine/interface/Image.h"
#include "engine/interface/MeshGraphic.h"

/// A dashed way on the screen, of which any stretch can be shown.
class VYKWeeklyEventsPathGenerator : public MeshGraphic
{
public:
    static void DeclareFields(FieldList& fields);

    /// Settings that make no dashes are logged, and the former way stays.
    void SetPathPoints(const KVNBezierPath& bezierPath, float scaleAdjustment);
    /// Shows what lies between these parts of the way, from 0 to 1.
    void ForceMeshRedraw(float startValue, float endValue, bool setMaterialDirty);
    TexturePtr mainTexture() const override { return pathTexture; }

protected:
    void OnPopulateMesh(Mesh& mesh) override;

private:
    struct PathPointVertexInfo
    {
        Vector2 pathPoint;
        /// Where on the whole way it lies.
        float samplePointValue;
    };
    using Dash = std::vector<PathPointVertexInfo>;

    Vector2 OffsetAt(const Dash& dash, std::size_t index) const;

    int numberOfPips = 10, numberOfPointsPerPip = 3;
    float pipWidthScale = 10;
    /// Between two dashes, as a part of a dash's length.
    float pipGapLengthScale = 0.5f;
    TexturePtr pathTexture;

    float scaleAdjustedPipWidth = 0;
    std::vector<Dash> pathPoints;
    float pathStartSamplePoint = 0, pathEndSamplePoint = 1;
};

/// A spot on such a way that fills when it is reached.
class VYKWeeklyEventsMapCheckpoint : public Component
{
public:
    static constexpr Color CHECKPOINT_COLOR_END{1, 1, 1, 1};

    static void DeclareFields(FieldList& fields);

    void Init(Vector2 position, float scaleFactor, Color newDefaultColor, Color newFilledColor);
    void CheckPointAchieved() { checkpointImage->SetColor(filledColor); }
    /// It vanishes.
    void EndCheckPoint();
    const Ref<UIRect>& GetCheckPointRect() const { return checkpointRect; }

    /// Its place on the way, for whoever lays it out.
    float samplePointValue = 0;

private:
    Ref<UIRect> checkpointRect;
    Ref<Image> checkpointImage;
    Color defaultColor = Color::white, filledColor = Color::white;
};
