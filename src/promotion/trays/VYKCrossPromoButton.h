#pragma once

#include "core/flow/KVNEvent.h"
#include "engine/scene/Component.h"
#include "presentation/tweens/KVNTweenTracker.h"

class KVNSkribButton;
class KVNTweenSequencer;
class RawImage;

/// Shows the game that the manager has given to its placement. It is hidden while there is none.
class VYKCrossPromoButton : public Component
{
public:
    /// Up, down past its place, up again and back. Canvas units and seconds.
    struct Pulse
    {
        float height1 = 0, height2 = 0, dropHeight = 0;
        float up1Duration = 0, up2Duration = 0, dropDuration = 0;
        TweenEasing easing = TweenEasing::Linear;
    };

    static void DeclareFields(FieldList& fields);

    void Init();
    bool IsCrossPromoButtonReady() const;
    void SetupCrossPromoButton();
    /// For a tray that has no place for it: it stays hidden, whatever its placement gets.
    void Exclude();
    /// Shows it when it is ready and not excluded, and answers whether it is.
    bool UpdateVisibility();

    void ImpressionAction();
    void ClickAction();
    void LoadNewPlacement();

    /// However the sequence ends, the picture is back at its place afterwards.
    void AnimateButtonPulse(KVNTweenSequencer& sequenceController, const Pulse& pulse, float delay);
    void StopAllTweens();

    std::string crossPromoTag;
    /// After every attempt to set it up, ready or not.
    KVNEvent<VYKCrossPromoButton&> buttonReady;

    void DoDestroy() override;

private:
    void HandleCrossPromoAdReady(const std::string& tag);

    Ref<KVNSkribButton> button;
    Ref<RawImage> image;
    Ref<UIRect> buttonImageTransform;
    bool isExcluded = false;
    KVNTweenTracker buttonTweenTracker;
};
