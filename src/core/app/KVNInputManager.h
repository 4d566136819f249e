#pragma once

#include <optional>

#include "core/app/KVNSingletonBehaviour.h"
#include "core/flow/KVNEvent.h"
#include "engine/basics/Values.h"

/// Follows one finger from where it comes down to where it is lifted, and tells a tap from a drag. Others that come
/// down meanwhile never count. Positions are pixels from the bottom left.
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
    /// In place of its end, when the system has taken the finger away.
    KVNEvent<> onTouchCancelled;

    /// Holds until the next touch starts.
    bool IsCurrentTouchADrag() const { return isCurrTouchADrag; }

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void StartTouch(Vector2 position);
    void ContinueTouch(Vector2 position);

    bool isCurrTouchADrag = false;
    std::optional<int> followedFinger;
    /// Came down in the latest frame.
    std::optional<int> newestFinger;
    Vector2 currTouchStartPos{0};
};
