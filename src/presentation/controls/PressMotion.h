#pragma once

#include <memory>

#include "engine/motion/AdditiveValue.h"
#include "engine/scene/SceneObject.h"

class KVNTweenerBase;

/// Lets a control give way under the finger and spring back when it is let go.
class PressMotion
{
public:
    PressMotion() = default;
    ~PressMotion() { Stop(); }
    PressMotion(const PressMotion&) = delete;

    void Show(SceneObject& control, bool isPressed, bool instant);

private:
    void Stop();
    void SetDepth(SceneObject& control, float newDepth);

    /// 1 when it is pressed down, 0 at rest.
    float depth = 0;
    bool isPressed = false;
    AdditiveValue<Vector3> scale;
    std::shared_ptr<KVNTweenerBase> tweener;
};
