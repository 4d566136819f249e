#pragma once

#include <array>
#include <functional>
#include <memory>

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class FieldList;
class KVNTweenerBase;

/// A panel that slides between two places, one where it is seen and one where it is not, and fades on the way if it has
/// a canvas group for that. When the screen turns it is at once where it was asked to be.
class KVNToggleableContainer : public Component
{
public:
    enum class ContainerType
    {
        RootCanvas,
        Parent,
        RectTransform
    };
    enum class ConstraintType
    {
        Unconstrained,
        Horizontal,
        Vertical
    };

    /// A place: there the panel's point lies on the container's point. Points go from 0 0 at the lower left corner to
    /// 1 1 at the upper right one.
    struct ContainerConfig
    {
        ContainerType targetContainer = ContainerType::Parent;
        Vector2 localPivot{0.5f}, targetPivot{0.5f};
        /// The only way in which it moves.
        ConstraintType constraint = ConstraintType::Unconstrained;
        Ref<UIRect> targetRectTransform;

        static void DeclareFields(FieldList& fields);
    };

    static void DeclareFields(FieldList& fields);

    /// Whoever waits for an earlier call is told first. With an animation the callback comes when that is over, even if
    /// the panel was in place already.
    void SetVisibility(bool shouldShow, bool animate = true, std::function<void()> onComplete = {});
    /// As it was asked for last.
    bool isShowing() const { return _isShowing; }

private:
    void FinishToggling(bool tellsWaiting);
    void TakePlace();
    void HandleLayoutChanged();
    Vector3 PlaceFor(const ContainerConfig& config) const;
    const UIRect& ContainerOf(const ContainerConfig& config) const;

    ContainerConfig showParameters, hideParameters;
    float toggleAnimationDuration = 0.25f;
    Ref<CanvasGroup> fadeCanvasGroup;
    bool _isShowing = false;
    std::shared_ptr<KVNTweenerBase> toggleAnimation, fade;
    Subscription layoutChanges;
};

constexpr auto NamesOf(KVNToggleableContainer::ContainerType)
{
    using enum KVNToggleableContainer::ContainerType;
    return std::to_array<EnumName<KVNToggleableContainer::ContainerType>>(
        {{RootCanvas, "RootCanvas"}, {Parent, "Parent"}, {RectTransform, "RectTransform"}});
}

constexpr auto NamesOf(KVNToggleableContainer::ConstraintType)
{
    using enum KVNToggleableContainer::ConstraintType;
    return std::to_array<EnumName<KVNToggleableContainer::ConstraintType>>(
        {{Unconstrained, "Unconstrained"}, {Horizontal, "Horizontal"}, {Vertical, "Vertical"}});
}
