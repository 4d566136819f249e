#include "core/app/KVNInputManager.h"

#include <utility>

#include "core/phone/KVNScreenMetrics.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNInputManager);

void KVNInputManager::DeclareFields(FieldList& fields)
{
    fields.Add("dragTapDistanceThreshold", &KVNInputManager::dragTapDistanceThreshold);
}

void KVNInputManager::DoUpdate(KVNTimeVals)
{
    const std::vector<Touch>& touches = Engine::instance().input().touches();
    const bool isDown =
        !touches.empty() && touches[0].phase != TouchPhase::Ended && touches[0].phase != TouchPhase::Cancelled;
    if (!touches.empty())
        lastPosition = touches[0].position;

    const bool wasDown = std::exchange(wasTouchDownLastFrame, isDown);
    if (isDown && !wasDown)
        StartTouch(lastPosition);
    if (isDown)
        ContinueTouch(lastPosition);
    else if (wasDown)
        onTouchEnded.Trigger(lastPosition);
}

void KVNInputManager::StartTouch(Vector2 position)
{
    currTouchStartPos = position;
    isCurrTouchADrag = false;
    onTouchStarted.Trigger(position);
}

void KVNInputManager::ContinueTouch(Vector2 position)
{
    if (!isCurrTouchADrag && GetScreenVectorLengthInches(position - currTouchStartPos) > dragTapDistanceThreshold)
    {
        isCurrTouchADrag = true;
        onTouchBecameDrag.Trigger();
    }
    onTouchHappening.Trigger(position);
}
