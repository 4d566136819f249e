#pragma once

#include <string>

/// A moment of the game at which goals look whether they are reached.
class VYKGoalTrigger
{
public:
    virtual ~VYKGoalTrigger() = default;

    virtual std::string GetDebugDescription() const = 0;

    /// Whether it is of that kind, or of one derived from it. No trigger is of no kind.
    template <class Kind>
    static bool Is(const VYKGoalTrigger* trigger)
    {
        return dynamic_cast<const Kind*>(trigger) != nullptr;
    }
};

class VYKGoalTriggerGameDealt : public VYKGoalTrigger
{
public:
    std::string GetDebugDescription() const override { return "Game Dealt"; }
};

class VYKGoalTriggerGameOver : public VYKGoalTrigger
{
};

class VYKGoalTriggerGameWon : public VYKGoalTriggerGameOver
{
public:
    std::string GetDebugDescription() const override { return "Game Won"; }
};

class VYKGoalTriggerGameLost : public VYKGoalTriggerGameOver
{
public:
    std::string GetDebugDescription() const override { return "Game Lost"; }
};
