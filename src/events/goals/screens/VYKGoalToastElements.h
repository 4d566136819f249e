#pragma once

#include <memory>
#include <vector>

#include "engine/interface/Image.h"
#include "engine/text/Label.h"
#include "presentation/tweens/KVNTweenTracker.h"
#include "standard/toasts/VYKToastElements.h"

/// What tells the goals of a day apart, by their numbers.
struct VYKGoalColors
{
    static void DeclareFields(FieldList& fields);
    /// There are four; numbers beyond get the nearest.
    Color Get(int goalNumber) const;

    Color goal1Color = Color::white, goal2Color = Color::white, goal3Color = Color::white, goal4Color = Color::white;
};

/// A toast that lies just above the toolbar and is as wide.
class ToolbarToastElements : public VYKToastElements
{
public:
    static void DeclareFields(FieldList& fields);

    /// Where the toolbar is now. One that stands upright at the side has no width for it.
    void PlaceAboveToolbar();
    void SetDesiredWidth(float width);
    void SetYPos(float y) { yPos = y; }
    void SetXPos(float x) { xPos = x; }
    float GetDesiredYPos() const override { return yPos + yOffsetFromToolbar; }
    float GetDesiredXPos() const override { return xPos + xOffsetFromToolbar; }

    void DoEnable() override { PlaceAboveToolbar(); }

private:
    float yOffsetFromToolbar = 40, xOffsetFromToolbar = 0;
    float yPos = 0, xPos = 0;
};

/// Tells which of the day's goals is reached, in that goal's colour.
class VYKGoalProgressToastElement : public ToolbarToastElements
{
public:
    static void DeclareFields(FieldList& fields);

    using VYKToastElements::ConfigToast;
    void ConfigToast(const VYKToastBaseConfig& config) override;

private:
    void SetGoalNumber(int goalNumber);

    Ref<Label> goalNumberLabel;
    std::vector<Ref<Image>> colorImages;
    VYKGoalColors goalColors;
};

/// Tells that there are new goals. Its text then folds into the checkmark, which flies to that of the goals button and
/// leaves the badge there.
class VYKNewGoalToastElement : public ToolbarToastElements
{
public:
    static void DeclareFields(FieldList& fields);

    using VYKToastElements::ConfigToast;
    void ConfigToast(const VYKToastBaseConfig& config) override;

    /// After a while, and unless something opens meanwhile.
    void StartBadgeAnimation();
    void CleanUpAnimation();

protected:
    virtual void UpdateCheckMarkStatus() {}

private:
    using TweenerPtr = KVNTweenTracker::TweenerPtr;

    void Fold();
    void BounceCheck();
    void FlyToGoalsButton();
    void BounceGoalsButton();
    void BadgeGoalsButton();

    bool ContinuesAnimation();
    void Play(const std::vector<TweenerPtr>& tweeners, void (VYKNewGoalToastElement::*next)());
    void Bounce(SceneObject& target, void (VYKNewGoalToastElement::*next)());

    // The bar lies in the mask, the circle on the left end of the bar, and the checkmark in the circle.
    Ref<UIRect> maskContainer, textBar, checkCircle, checkImageTransform;

    struct Places
    {
        Vector3 maskContainer, textBar, checkCircle;
        /// Of what slides.
        Vector3 area;
    };
    std::optional<Places> startingPlaces;
    Ref<UIRect> goalCheckmark;
    bool animating = false;
    std::shared_ptr<KVNTweenTracker> currentTweens;
};
