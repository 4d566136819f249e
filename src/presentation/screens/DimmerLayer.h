#pragma once

#include <memory>

#include "engine/scene/Component.h"

class KVNBackgroundDimmerShared;
class KVNIDimmableView;
class KVNTweenerBase;

/// The darkness right below one view. It draws the share that its dimmer gives it.
class DimmerLayer : public Component
{
public:
    Ref<KVNBackgroundDimmerShared> dimmer;
    /// Empty when the view has begun to leave.
    Ref<KVNIDimmableView> user;

    /// How much of the dimmer's darkness it wants for what lies below it, from 0 to 1.
    float strength() const { return _strength; }
    void FadeTo(float strength);

    void DoDraw(Painter& painter) override;

private:
    float _strength = 0;
    std::shared_ptr<KVNTweenerBase> fade;
};
