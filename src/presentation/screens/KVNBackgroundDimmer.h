#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "engine/controls/Pointer.h"
#include "engine/interface/Graphic.h"
#include "engine/scene/Event.h"
#include "presentation/tweens/TweenEasing.h"

class KVNUIGraphicColorTweener;

/// Darkens everything behind a popup with the graphic that it lies on, and tells of taps beside the popup.
///
/// A fade that is interrupted goes on from the colour it has reached.
class KVNBackgroundDimmer : public Component, public PointerClickHandler
{
public:
    using Callback = std::function<void()>;
    using OnBackgroundDimmerClicked = std::function<void(KVNBackgroundDimmer&)>;

    static void DeclareFields(FieldList& fields);

    /// Of what lies behind it: 0 for none, 1 for black.
    float darkness() const;
    bool isVisible() const { return darkness() > 0.01f; }
    void Dim(bool instant = false, Callback onComplete = {});
    void Clear(bool instant = false, Callback onComplete = {});
    /// Also called at the end of the fade that is under way, if there is one.
    void SetOnTweenCompleteCallback(Callback callback);
    // From now on called with each `Dim` and `Clear`.
    void SetOnDimTweenStartedCallback(std::function<void(bool instant)> callback);
    void SetOnClearTweenStartedCallback(std::function<void(bool instant)> callback);

    /// What the next `Dim` leads to, in place of the scene's colour.
    void SetCustomEndColor(Color color) { customEndColor = color; }
    void ResetCustomEndColor() { customEndColor.reset(); }
    Color GetEndColor() const { return customEndColor.value_or(endColor); }

    /// Opaque and slower: for the margins around a screen that keeps to the safe area.
    void SetupSafeAreaDim();
    void ResetToDefaultDarkening();

    OnBackgroundDimmerClicked onClicked;

    void DoCreate() override;
    void DoDisable() override;
    void DoPointerClick(const PointerEvent& event) override;

protected:
    /// The object's own when data names none.
    Ref<Graphic> target;

private:
    static constexpr float DEFAULT_DURATION = 0.2f;

    /// At once: ends the fade under way, whose completion doesn't come any more.
    void SetColor(Color color);
    void Show(Color color, bool instant, TweenEasing easing, Callback onComplete);

    Color endColor{0, 0, 0, 0.75f};
    std::optional<Color> customEndColor;
    float tweenDuration = DEFAULT_DURATION;
    TweenEasing tweenEasingTypeIn = TweenEasing::IOSEaseOut, tweenEasingTypeOut = TweenEasing::IOSEaseOut;
    std::shared_ptr<KVNUIGraphicColorTweener> fade;
    Event<bool> onDimTweenStarted, onClearTweenStarted;
};
