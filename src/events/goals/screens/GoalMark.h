#pragma once

#include <functional>
#include <memory>

#include "engine/scene/Ref.h"

class CanvasGroup;
class FieldList;
class Image;
class KVNTweenerBase;
class SceneObject;

/// Shows whether a goal is reached: by one look or the other, of which the second has a checkmark that can pop.
///
/// Every callback comes exactly once: at the end, or when another animation takes its place.
class GoalMark
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<SceneObject> incomplete;
    Ref<CanvasGroup> complete;
    Ref<SceneObject> checkmark;

    bool IsChecked() const;
    void SetChecked(bool achieved);
    /// The one look fades into the other. When it is that way already, it calls back at once.
    void FadeTo(bool achieved, float seconds, std::function<void()> onComplete);

    /// How a goal is celebrated: the look fades in, then the checkmark pops.
    void AnimateCompletion(std::function<void()> onPopped, std::function<void()> onComplete);
    void PopCheckmark(float delay, std::function<void()> onPopped = {}, std::function<void()> onComplete = {});
    /// Brings what still moves to its end.
    void FinishAnimation(bool performCallback);

private:
    using TweenerPtr = std::shared_ptr<KVNTweenerBase>;

    TweenerPtr fade, growth, shrinking;
};
