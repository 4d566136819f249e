#pragma once

#include <optional>

#include "core/app/KVNTimeVals.h"
#include "engine/motion/AnimationCurve.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "progression/levels/VYKProgressionDelta.h"

class AnimationPlayer;
class Button;
class CanvasGroup;
class KVNHorizontalFill;
class Label;
class VYKIProgressionElementsDataSource;
class VYKProgressionParticles;
class VYKTitleScrollList;

/// What is to be seen of the XP bar, and how it fills.
class VYKProgressionElements : public Component, public KVNIMultiLayoutElement
{
public:
    static void DeclareFields(FieldList& fields);
    const KVNLayout& layoutType() const override { return _layoutType; }

    /// From 0, out of sight, to 1.
    void SetShown(float amount);
    void SetTitleListShown(float amount);
    void Init(Ref<VYKIProgressionElementsDataSource> source) { dataSource = source; }
    void ReloadViewData();
    void ReloadTitle();
    /// Also tells of new titles while it is.
    void SetInteractable(bool isInteractable);
    SceneObject* GetPresentationTarget() const;
    float GetHeight() const;

    /// Sparks fly from the origin, and the bar goes the way of the grant as they arrive.
    void StartProgressAnimation(Ref<SceneObject> origin, const VYKProgressionDelta& grant);
    void AnimationUpdate(KVNTimeVals timeVals);
    void CancelAnimations() { EndAnimations(/*cancelledEarly*/ true); }
    bool isAnimating() const { return fill.has_value(); }

    Ref<Button> barButton, titlesDarkeningBG;
    Ref<VYKTitleScrollList> titleList;

private:
    struct Fill
    {
        VYKProgressionDelta grant;
        /// What the bar says now, and how much of the grant went into the levels before it.
        unsigned level;
        std::int64_t expUsedUp = 0;
        /// Empty until the bar has reached a level.
        std::optional<float> secondsSinceLevelUp;
        float stripeAlphaTime = 0;
        bool isAllAwarded = false;
    };

    void AnimateAward(float share);
    void AnimateEffects(float seconds, float share);
    void EndAnimations(bool cancelledEarly);
    void ShowLevel(unsigned level);
    void ShowExp(unsigned level, unsigned exp);

    Ref<VYKIProgressionElementsDataSource> dataSource;
    KVNLayout _layoutType;
    Ref<CanvasGroup> showHideCanvasGroup, titlesCanvasGroup;
    Ref<UIRect> presentationTarget, barContainer;
    float showHideYOffset = 0;
    Ref<Label> textCurrentTitle, barLvlLabel, barXPLabel;
    Ref<SceneObject> titleBadge;
    Ref<KVNHorizontalFill> sliderXP;
    Ref<VYKProgressionParticles> experienceParticles;
    /// The coin's clip goes with the sparks' arrival, whatever its length.
    Ref<AnimationPlayer> levelUpAnim, xpCoinAnimation;
    /// They lie on the gauge while it fills.
    Ref<CanvasGroup> stripes;
    float progressBarFadeDurationSeconds = 0.2f;
    /// How they fade in, by the share of that time; evenly without keys.
    AnimationCurve progressBarFadeAnimation;

    std::optional<Fill> fill;
};
