#pragma once

#include <functional>
#include <memory>

#include "engine/interface/CanvasGroup.h"
#include "engine/interface/RawImage.h"
#include "engine/text/Label.h"
#include "events/goals/VYKGoal.h"
#include "events/goals/screens/GoalMark.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/widgets/KVNHorizontalFill.h"

/// A goal as a row: what it asks for, how far the player is, what it brings, and buttons to play for it or to skip it.
/// It keeps the goal that it shows, even when the player doesn't have that any more.
class VYKGoalView : public Component
{
public:
    using Callback = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    /// Which of the day's goals it shows, from 0 on.
    int goalIndex() const { return _goalIndex; }
    const std::shared_ptr<VYKGoal>& model() const { return _model; }
    /// Where the experience points come from.
    const Ref<SceneObject>& coinIconTransform() const { return _coinIconTransform; }
    Ref<UIRect> GetCheckmarkRectTransform() const;

    void LoadModelImmediate(std::shared_ptr<VYKGoal> goal);
    void ReloadViewFromModel();
    /// The row turns over and shows that goal; without one, the present one anew.
    void AnimateModelToNew(std::shared_ptr<VYKGoal> goal, Callback onComplete);
    void AnimateGoalCompletion(Callback onComplete);
    void CancelAnimateGoalCompletion(bool performCallback) { mark.FinishAnimation(performCallback); }
    /// As reached or as open.
    void SetViewChecked(bool achieved) { mark.SetChecked(achieved); }
    /// Disabled, it is dimmed.
    void SetViewEnabled(bool enabled, bool animate);

    // While the row turns over, its buttons rest.
    void SetButtonsInteractable(bool interactable);
    void SetPlayButtonInteractable(bool interactable);
    void SetSkipButtonInteractable(bool interactable);
    void SetPlayButtonVisible(bool visible);
    void SetSkipButtonVisible(bool visible);

    bool isMuted() const { return _isMuted; }
    void SetIsMuted(bool state) { _isMuted = state; }
    void CleanUpImageData();

    KVNEvent<VYKGoalView&> onSkipClicked, onPlayClicked;

    void DoCreate() override;

private:
    void ShowPicture(const Ref<RawImage>& image);
    void TurnOver();
    void FinishFlip();
    void UpdateButtons();
    bool IsHeard() const;

    int _goalIndex = 0;
    GoalMark mark;
    Ref<Label> textDescription, textDescriptionComplete;
    // May be missing.
    Ref<RawImage> image, imageComplete;
    Ref<SceneObject> parentProgress;
    Ref<Label> textProgress;
    Ref<KVNHorizontalFill> sliderProgress;
    Ref<SceneObject> _coinIconTransform;
    Ref<Label> textRewardQty, textRewardComplete;
    Ref<KVNButton> buttonSkip;
    Ref<KVNSkribButton> buttonPlay;
    Ref<SceneObject> flipRootTransform;
    float flipAnimationTime = 0.36f;
    Ref<CanvasGroup> disableOverlay;

    std::shared_ptr<VYKGoal> _model;
    bool _isMuted = false;
    bool isPlayAllowed = true, isSkipAllowed = true;
    bool isFlipping = false;
    std::shared_ptr<KVNTweenerBase> flip, overlayFade;
    Callback onFlipped;
};
