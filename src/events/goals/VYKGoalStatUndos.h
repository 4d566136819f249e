#pragma once

#include "events/goals/VYKGoalStatInt.h"

/// Counts how many moves the player has taken back in this game, as the game tells it.
class VYKGoalStatUndos : public VYKGoalStatInt
{
public:
    static void DeclareFields(FieldList& fields);

    /// The goal's text has no place for the number.
    bool ignoreDescriptionFormatParameter = false;

    bool Evaluate(const VYKGoalTrigger* trigger) override;
    std::string GetBackingLogicalOpName() const override { return "Num Undos"; }
    void GetStringEditorDisplayParameters(std::vector<std::string>& parameters) const override;
    void GetDescriptionFormatParams(std::vector<LocArgument>& parameters) const override;

    virtual int GetNumUndos() const = 0;
};
