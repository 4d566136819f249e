/*
 * Turns the engine's list of touches into events about a single finger. DoUpdate looks for the
 * followed finger, or for one that has just come down if there is none, and reports its start, its
 * movement and then its end or cancellation. When it lifts, a finger that arrived in this frame or
 * the last can take over at once, so one frame may bring both an end and a start.
 */
#include "core/app/KVNInputManager.h"

#include <algorithm>
#include <utility>

#include "core/phone/KVNScreenMetrics.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNInputManager);

namespace
{
bool IsDown(const Touch& finger)
{
    return finger.phase != TouchPhase::Ended && finger.phase != TouchPhase::Cancelled;
}
}  // namespace

void KVNInputManager::DeclareFields(FieldList& fields)
{
    fields.Add("dragTapDistanceThreshold", &KVNInputManager::dragTapDistanceThreshold);
}

void KVNInputManager::DoUpdate(KVNTimeVals)
{
    const std::vector<Touch>& touches = Engine::instance().input().touches();
    const auto newcomer = std::ranges::find(touches, TouchPhase::Began, &Touch::phase);
    // Finger 2 lands in one frame and followed finger 1 lifts in the next: 2 is then the former
    // newcomer and takes over. Had it landed a frame earlier, it would be ignored.
    const std::optional<int> formerNewcomer =
        std::exchange(newestFinger, newcomer == touches.end() ? std::nullopt : std::optional(newcomer->id));

    auto touch = std::ranges::find_if(touches, [this](const Touch& finger)
        { return followedFinger ? finger.id == *followedFinger : finger.phase == TouchPhase::Began; });
    if (touch == touches.end() || touch->phase == TouchPhase::Cancelled)
    {
        // Without a followed finger this is merely a frame with no new touch, and nothing is told.
        if (std::exchange(followedFinger, std::nullopt))
            onTouchCancelled.Trigger();
        return;
    }
    if (touch->phase == TouchPhase::Ended)
    {
        followedFinger.reset();
        onTouchEnded.Trigger(touch->position);
        // The other thumb may have come down in this very frame, or in the last: a lift waits behind a move.
        touch = std::ranges::find_if(touches, [&](const Touch& finger)
            { return finger.phase == TouchPhase::Began || (finger.id == formerNewcomer && IsDown(finger)); });
        if (touch == touches.end())
            return;
    }
    if (!std::exchange(followedFinger, touch->id))
        StartTouch(touch->position);
    ContinueTouch(touch->position);
}

void KVNInputManager::StartTouch(Vector2 position)
{
    currTouchStartPos = position;
    isCurrTouchADrag = false;
    onTouchStarted.Trigger(position);
}

void KVNInputManager::ContinueTouch(Vector2 position)
{
    // Measured from the start, not along the path; once a drag, the touch remains one even if the
    // finger returns.
    if (!isCurrTouchADrag && GetScreenVectorLengthInches(position - currTouchStartPos) > dragTapDistanceThreshold)
    {
        isCurrTouchADrag = true;
        onTouchBecameDrag.Trigger();
    }
    onTouchHappening.Trigger(position);
}
