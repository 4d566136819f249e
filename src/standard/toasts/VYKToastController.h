#pragma once

#include "presentation/layouts/KVNMultiLayoutUI.h"
#include "presentation/tweens/KVNTweenTracker.h"
#include "standard/toasts/VYKToastElements.h"

/// The view that all toasts of a kind share. It slides up from the lower edge and back.
class VYKToastController : public KVNMultiLayoutUI<VYKToastElements>
{
public:
    enum class AnimationDirection
    {
        In,
        Out
    };
    using TweenerPtr = KVNTweenTracker::TweenerPtr;

    static void DeclareFields(FieldList& fields);

    void ConfigToast(const VYKToastBaseConfig& config);
    /// Of either way; the toast system waits so long.
    virtual float tweenDuration() const { return _tweenDuration; }
    virtual void AnimateIn();
    virtual void AnimateOut();

    // The toast system tells when the time for a way is over.
    void OnToastViewShown();
    virtual void OnToastViewDismissed() { StopTweens(/*callOnAllTweensComplete*/ false); }

    /// In place of those that are running.
    void StartTweens(const std::vector<TweenerPtr>& newTweens, std::function<void()> onAnimationComplete);
    void StartTweens(const TweenerPtr& newTween, std::function<void()> onAnimationComplete);
    /// They jump to their ends.
    void StopTweens(bool callOnAllTweensComplete);

    void HandleLayoutChanged(const KVNLayout& currentLayout) override;

protected:
    virtual void OnAnimatedIn() {}
    virtual void OnAnimatedOut() {}
    std::vector<TweenerPtr> GetSimpleToastAnimationTweens(AnimationDirection direction);

private:
    void SetTakesFingers(bool takesFingers);

    float _tweenDuration = 0.3f;
    /// Shapes both ways if it has keys.
    AnimationCurve tweenCurve;

    std::shared_ptr<KVNTweenTracker> currentTweens;
    AnimationDirection lastDirection = AnimationDirection::Out;
};
