#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "content/texts/LocStringExtentions.h"
#include "core/save/KVNISaveable.h"
#include "engine/data/DataObject.h"
#include "engine/pictures/Texture.h"

class VYKDealDescription;
class VYKGoalTrigger;

/// Which values of a weekly event's objective a stat takes for its own.
enum class StatValueSelection
{
    Primary,
    Secondary,
    Both
};

constexpr auto NamesOf(StatValueSelection)
{
    using enum StatValueSelection;
    return std::to_array<EnumName<StatValueSelection>>(
        {{Primary, "Primary"}, {Secondary, "Secondary"}, {Both, "Both"}});
}

/// One thing that a goal watches. What it counts and when that is enough is told by the classes derived from it.
class VYKGoalStatBase : public DataObject, public KVNISaveable
{
public:
    static void DeclareFields(FieldList& fields);

    /// It goes on counting from game to game.
    bool isProgressive = false;
    /// It is the goal's progress even if it isn't progressive.
    bool useStatProgress = false;
    StatValueSelection statValueToUse = StatValueSelection::Both;
    /// Whoever sets it overrides `SaveMyData` and `LoadMyData`.
    bool saveGoalStatData = false;
    /// False for what a designer wrote down, which play never changes.
    bool runtimeInstance = false;

    bool ShouldUseForGoalProgress() const { return isProgressive || useStatProgress; }
    StatValueSelection GetStatValueSelection() const { return statValueToUse; }
    bool HasSaveData() const { return saveGoalStatData || isProgressive; }

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

    virtual int progressMaxVal() const { return 0; }
    virtual int progressCurVal() const { return 0; }
    virtual void ResetProgress() {}

    virtual void EvaluateGameDealt() {}
    /// Whether it is achieved now. The trigger may be missing.
    virtual bool Evaluate(const VYKGoalTrigger* trigger);
    virtual bool IsAchieved() const { return false; }
    virtual bool CanBeAchievedThisDeal() const { return true; }
    virtual bool IsFailed() const { return false; }
    virtual void HandleGameOver() {}

    /// For the tools of designers.
    virtual std::string GetBackingLogicalOpName() const { return "LogicalOp"; }
    virtual void GetStringEditorDisplayParameters(std::vector<std::string>& parameters) const;
    /// Adds what fills the places of the goal's text.
    virtual void GetDescriptionFormatParams(std::vector<LocArgument>&) const {}

    /// Once for every new goal of a player, for what the designer leaves open.
    virtual void DetermineDynamicGoalInfo() {}

    virtual bool HasImage() const { return false; }
    virtual TexturePtr GetImage() const { return nullptr; }
    virtual void CleanUpImageData() {}

    virtual std::string GetGameDealList() const { return {}; }
    /// Null when any deal will do.
    virtual std::shared_ptr<const VYKDealDescription> GetRequiredDealDescription() const { return nullptr; }

    virtual int GetGoalStatCurrentProgress() const { return progressCurVal(); }
    virtual int GetGoalStatMaxProgress() const { return progressMaxVal(); }

    /// False while the player can't have such a goal yet.
    virtual bool RequirementsForAllowingGoalMet() const { return true; }

    virtual void ImportStatValueFromDealObjective(int) {}
    virtual void ImportStatValueFromDealObjective(int value, int /*secondaryValue*/, const std::string& /*solution*/)
    {
        ImportStatValueFromDealObjective(value);
    }
};
