#pragma once

#include "engine/basics/Values.h"
#include "engine/scene/Component.h"

/// Scales its object as a whole to the largest size at which it fits into the rectangle above it.
class KVNAspectRatioScaler : public Component
{
public:
    void DoEnable() override;
    void DoFrame(float deltaTime) override;

private:
    void Fit();

    Vector2 ownSize{1}, fittedSize{0};
};
