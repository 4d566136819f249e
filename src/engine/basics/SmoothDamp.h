#pragma once

#include <algorithm>

/// One step of a value on its way to a target, as if a spring without a swing drew it. `velocity` is the caller's to
/// keep between steps; `smoothTime` is about how long the way takes, `maxSpeed` how fast the value may become.
inline float SmoothDamp(float value, float target, float& velocity, float smoothTime, float maxSpeed, float deltaTime)
{
    if (deltaTime <= 0)
        return value;
    smoothTime = std::max(smoothTime, 0.0001f);
    const float omega = 2 / smoothTime, x = omega * deltaTime;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float reach = maxSpeed * smoothTime;
    const float change = std::clamp(value - target, -reach, reach);
    const float goal = value - change;
    const float step = (velocity + omega * change) * deltaTime;
    velocity = (velocity - omega * step) * decay;
    const float next = goal + (change + step) * decay;
    if ((target > value) != (next > target))
        return next;
    velocity = 0;
    return target;
}
