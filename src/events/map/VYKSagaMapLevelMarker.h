#pragma once

#include "core/geometry/KVNBezierPath.h"
#include "engine/pictures/Sprite.h"
#include "engine/world/SpriteRenderer.h"
#include "presentation/tweens/KVNTweenerBase.h"

class VYKSagaMapLevelNode;

/// The player's token on the map. It stands on a level, makes room for the blocker, and hops along the road to the next
/// level.
class VYKSagaMapLevelMarker : public Component
{
public:
    using Callback = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    void Configure(SpritePtr sprite);
    /// Null is ignored.
    void SetSprite(SpritePtr sprite);

    // Each calls back once, whatever comes between. The node is null while its level isn't on the strip.
    void AppearAtNode(const VYKSagaMapLevelNode* node, int blockerLevel, bool animate, Callback onComplete);
    void LeaveNode(bool animate, Callback onComplete);
    /// Along the path, if there is one.
    void MoveToNode(const VYKSagaMapLevelNode* node, int blockerLevel, const std::optional<KVNBezierPath>& path,
        float animationDuration, TweenEasing animationEasing, float animationDelay, Callback onComplete);
    /// Arrives at once.
    void FinishMove();
    /// The strip has moved, or another level carries the marker or the blocker.
    void OnSegmentUpdated(const VYKSagaMapLevelNode* node, int blockerLevel);

private:
    void ScaleTo(float scale, bool animate, Callback onComplete);
    void Hop(float part);

    Ref<SpriteRenderer> markerSprite;
    float scaleTime = 0.5f;
    TweenEasing easingOut = TweenEasing::Linear, easingIn = TweenEasing::Linear;
    float additionalPathTime = 0;
    /// On the way from one level to the next.
    float hopHeight = 0;
    int numHops = 3;
    /// Its level carries the blocker, so it isn't seen.
    bool isBlocked = true;
    bool animationInProgress = false;
    std::shared_ptr<KVNTweenerBase> scaling, walking;
};
