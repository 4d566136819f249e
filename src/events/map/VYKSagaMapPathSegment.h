#pragma once

#include "events/map/RoadRenderer.h"
#include "events/map/VYKSplinePath.h"
#include "presentation/tweens/KVNTweenerBase.h"

/// The road from one level to the next, which fills when the player goes on.
class VYKSagaMapPathSegment : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void Init();
    void SetLockedState(bool isLocked);
    void SetPathColors(Color baseColor, Color filledColor);
    /// In the world, as it lies now.
    std::optional<KVNBezierPath> GetBezierPath() const { return splinePath->GetBezierSplinePath(); }

    /// Not started yet.
    std::shared_ptr<KVNTweenerBase> GetPathFillTween(
        float duration, float delay, TweenEasing easing, std::function<void()> onComplete);
    void HandleCleanupPathFillTween();

private:
    void LayRoads();

    Ref<RoadRenderer> unlockedPath, lockedPath;
    Ref<VYKSplinePath> splinePath;
};
