#include "presentation/controls/PressMotion.h"

#include <algorithm>
#include <utility>

#include "engine/interface/UIRect.h"
#include "presentation/tweens/KVNTweenManager.h"
#include "presentation/tweens/KVNValueTweeners.h"

void PressMotion::Show(SceneObject& control, bool pressed, bool instant)
{
    if (isPressed == pressed && !instant)
        return;
    isPressed = pressed;
    Stop();
    if (instant || !KVNTweenManager::instance())
        return SetDepth(control, pressed ? 1 : 0);

    // The finger is answered in the same frame; letting go may take its time.
    if (pressed)
        SetDepth(control, std::max(depth, 0.5f));
    const auto move = [this, &control](float newDepth) { SetDepth(control, newDepth); };
    tweener =
        pressed
            ? KVNFloatValueTweener::GetPooledTween(depth, 1, move, {.duration = 0.06f, .easing = TweenEasing::QuadOut})
            : KVNFloatValueTweener::GetPooledTween(depth, 0, move, {.duration = 0.25f, .easing = TweenEasing::BackOut});
    tweener->Start();
}

void PressMotion::Stop()
{
    if (const auto stopped = std::exchange(tweener, nullptr))
        stopped->Remove(/*tweenValueToEnd*/ false);
}

void PressMotion::SetDepth(SceneObject& control, float newDepth)
{
    depth = newDepth;
    // Large and small ones give way by the same few units, and mostly in height, like a cushion.
    constexpr Vector2 UNITS{10, 26};
    constexpr float LARGEST_SHARE = 0.12f;
    const Vector2 size = control.uiRect() ? control.uiRect()->size() : Vector2(0);
    const Vector2 share = glm::min(UNITS / glm::max(size, 1.0f), LARGEST_SHARE);
    control.SetLocalScale(
        scale.From(control.localScale(), [&](Vector3 rest) { return rest * Vector3(1.0f - share * depth, 1); }));
}
