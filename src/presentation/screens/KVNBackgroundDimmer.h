#pragma once

#include <functional>
#include <memory>

#include "engine/controls/Pointer.h"
#include "engine/interface/Graphic.h"
#include "presentation/tweens/TweenEasing.h"

class KVNUIGraphicColorTweener;

/// Darkens everything behind a popup with the graphic that it lies on, and tells of taps beside the popup.
///
/// A fade that is interrupted goes on from the colour it has reached.
class KVNBackgroundDimmer : public Component, public PointerClickHandler
{
public:
    using Callback = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    /// Of what lies behind it: 0 for none, 1 for black.
    float darkness() const;
    bool isVisible() const { return darkness() > 0.01f; }
    void Dim(bool instant = false, Callback onComplete = {});
    void Clear(bool instant = false, Callback onComplete = {});

    /// Opaque and slower: for the margins around a screen that keeps to the safe area.
    void SetupSafeAreaDim();
    void ResetToDefaultDarkening();

    std::function<void(KVNBackgroundDimmer&)> onClicked;

    void DoCreate() override;
    void DoDisable() override;
    void DoPointerClick(const PointerEvent& event) override;

protected:
    Ref<Graphic> target;

private:
    static constexpr float DEFAULT_DURATION = 0.2f;

    /// At once: ends the fade under way, whose completion doesn't come any more.
    void SetColor(Color color);
    void Show(Color color, bool instant, TweenEasing easing, Callback onComplete);

    Color endColor{0, 0, 0, 0.75f};
    float tweenDuration = DEFAULT_DURATION;
    TweenEasing tweenEasingTypeIn = TweenEasing::IOSEaseOut, tweenEasingTypeOut = TweenEasing::IOSEaseOut;
    std::shared_ptr<KVNUIGraphicColorTweener> fade;
};
