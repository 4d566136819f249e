#pragma once

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "engine/basics/Values.h"

/// Follows one finger, the first, and tells a tap from a drag. Positions are pixels from the bottom left.
class KVNInputManager : public KVNSingletonManagerBehaviour<KVNInputManager>
{
public:
    static void DeclareFields(FieldList& fields);

    /// Inches beyond which a touch becomes a drag: the same finger's width on every screen.
    float dragTapDistanceThreshold = 0.09202454f;

    KVNEvent<Vector2> onTouchStarted;
    /// Every frame while the finger is down, the first included.
    KVNEvent<Vector2> onTouchHappening;
    /// At most once a touch.
    KVNEvent<> onTouchBecameDrag;
    KVNEvent<Vector2> onTouchEnded;

    /// Holds until the next touch starts.
    bool IsCurrentTouchADrag() const { return isCurrTouchADrag; }

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void StartTouch(Vector2 position);
    void ContinueTouch(Vector2 position);

    bool isCurrTouchADrag = false;
    bool wasTouchDownLastFrame = false;
    Vector2 currTouchStartPos{0};
    Vector2 lastPosition{0};
};
