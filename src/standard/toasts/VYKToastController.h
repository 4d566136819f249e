#pragma once

#include "presentation/layouts/KVNMultiLayoutUI.h"
#include "standard/toasts/VYKToastElements.h"

/// The view that all toasts of a kind share. It slides up from the lower edge and back.
class VYKToastController : public KVNMultiLayoutUI<VYKToastElements>
{
public:
    static void DeclareFields(FieldList& fields);

    void ConfigToast(const VYKToastBaseConfig& config);
    void AnimateIn(std::function<void()> onArrived) { Slide(0, 1, std::move(onArrived)); }
    void AnimateOut(std::function<void()> onGone) { Slide(1, 0, std::move(onGone)); }

    void HandleLayoutChanged(const KVNLayout& currentLayout) override;

private:
    void Slide(float from, float to, std::function<void()> onComplete);
    void SetPresence(float newPresence);

    float tweenDuration = 0.3f;
    /// Shapes both ways if it has keys.
    AnimationCurve tweenCurve;

    float presence = 0;
};
