#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/flow/KVNEvent.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "engine/text/Label.h"
#include "events/goals/screens/GoalMark.h"
#include "presentation/layouts/KVNMultiLayoutElement.h"

class KVNTimerBase;
class VYKGoal;
class VYKGoalView;

/// The goals screen in one layout: a row for each goal, a bar that shows how many are reached, and the bonus for all.
class VYKGoalsElements : public KVNMultiLayoutElementBase
{
public:
    using Callback = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    /// Fills it with yesterday's goals if the player hasn't seen them go yet, else with today's.
    virtual void Init();
    void Refresh();

    KVNEvent<> onButtonDoneClicked, onInfoButtonClicked;
    // With the slot of the goal.
    KVNEvent<int> onPlayClicked, onSkipClicked;

    // The rows
    /// Null when there is none at that place.
    VYKGoalView* GetGoalViewAtIndex(int index) const;
    void ForEachGoalView(const std::function<void(VYKGoalView&)>& change);
    /// One that is in view already needs no time, unless it shall always wait.
    void ScrollToGoalAtIndex(int slot, bool animated, Callback onComplete = {}, bool alwaysDelay = false);
    void CancelScrollToGoalAtIndex(bool performCallback);
    bool IsScrolling() const;
    void AnimateFlipToGoal(int slot, std::shared_ptr<VYKGoal> goal, Callback onComplete = {});
    void CleanUpGoalImageData();

    // What is reached
    virtual void AnimateGoalCompletion(int slot, Callback onComplete);
    void CancelAnimateGoalCompletion(int slot, bool performCallback);
    /// In the bar.
    virtual void SetGoalChecked(int slot, bool achieved, bool animated);
    virtual void AnimateBonusAchieved(Callback onComplete = {});
    virtual void CancelAnimateBonusAchieved(bool performCallback);
    virtual void SetBonusAchieved(bool achieved, bool animated, Callback onComplete = {});
    /// Where the bonus's experience points come from.
    const Ref<SceneObject>& bonusCoinIconTransform() const { return _bonusCoinIconTransform; }

    /// The list's scrolling, too.
    void SetAllButtonsInteractable(bool interactable);
    void SetDoneButtonInteractable(bool interactable) { buttonDone->SetInteractable(interactable); }
    bool GetDoneButtonInteractable() const { return buttonDone->isInteractable(); }
    void SetInfoButtonInteractable(bool interactable);
    void SetViewButtonsInteractable(bool interactable);
    void SetViewPlayButtonsInteractable(bool interactable);
    void SetViewSkipButtonsInteractable(bool interactable);
    void SetPlayButtonsVisible(bool visible);
    void SetSkipButtonsVisible(bool visible);

    void SetTimeLeftSB(const std::string& text) { textCountdownTimer->SetText(text); }

    /// What moves, before it was made to fit the screen.
    std::optional<float> originalSizeDeltaY;

private:
    /// A goal's place in the bar, and what glows behind it when all are reached.
    struct Cell
    {
        static void DeclareFields(FieldList& fields);

        GoalMark mark;
        Ref<Image> radialGlow, starGlow;
    };

    Cell* FindCell(int slot);
    VYKGoalView* FindRow(int slot) const;
    void AnimateGlowFX(const Ref<Image>& radialGlow, const Ref<Image>& starGlow, float length, float delay);
    void AnimateGlow(
        const Ref<Image>& glow, Vector3 from, Vector3 to, float growth, float fading, float length, float delay);
    void ShowBonusColors(float achieved);

    std::vector<Ref<VYKGoalView>> goalViews;
    Ref<ScrollView> goalScrollRect;
    std::vector<Cell> cells;
    Ref<Label> textCountdownTimer;
    Ref<Button> buttonDone, infoButton;

    GoalMark bonus;
    Ref<CanvasGroup> bonusIncompleteBackground;
    Ref<Label> bonusIncompleteAmountText, bonusCompleteAmountText;
    Ref<SceneObject> _bonusCoinIconTransform;
    Ref<Image> bonusCompleteRadialGlow, bonusCompleteStarGlow;
    Ref<Image> goalProgressBarBackground;
    Color bonusCompleteTimerTextColor = Color::white, bonusCompleteProgressBarColor = Color::white;
    /// As the designer left them.
    Color bonusIncompleteTimerTextColor = Color::white, goalProgressBarBackgroundColor = Color::white;

    std::shared_ptr<KVNTweenerBase> scrollTweener, bonusColorTweener;
    std::vector<std::shared_ptr<KVNTweenerBase>> bonusGlowTweeners;
    std::shared_ptr<KVNTimerBase> bonusFadeTimer;
};
