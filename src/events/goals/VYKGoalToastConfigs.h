#pragma once

#include <memory>

#include "engine/scene/Ref.h"
#include "standard/toasts/VYKToastBaseConfig.h"

class UIRect;
class VYKGoal;

/// Tells that there are new goals, and then flies to the button behind which they are.
struct VYKNewGoalsToastConfig : VYKToastBaseConfig
{
    VYKNewGoalsToastConfig(Phrase text, Ref<UIRect> targetGoalsIcon, float showDuration)
        : VYKToastBaseConfig(std::move(text), nullptr, showDuration), targetGoalsIcon(targetGoalsIcon)
    {
    }

    /// The checkmark of the game's goals button; may be missing.
    Ref<UIRect> targetGoalsIcon;
};

/// Tells that one of today's goals is reached.
struct VYKGoalsProgressToastConfig : VYKToastBaseConfig
{
    /// Goals are counted from 1. The goal may be missing.
    VYKGoalsProgressToastConfig(
        Phrase text, int goalNumber, const std::shared_ptr<const VYKGoal>& goal, float showDuration);

    /// Nobody needs to hear of a goal that has been awarded or replaced meanwhile.
    bool IsStillValid() const override;
    bool operator==(const VYKGoalsProgressToastConfig& other) const;

    int goalNumber;
    std::weak_ptr<const VYKGoal> goal;
    bool hadValidGoal;
};
