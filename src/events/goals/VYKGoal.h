#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "content/texts/LocStringExtentions.h"
#include "core/flow/KVNEvent.h"
#include "core/save/KVNISaveable.h"
#include "engine/data/DataObject.h"
#include "events/goals/VYKGoalStatBase.h"

class VYKDealDescription;
class VYKGoalTrigger;

enum class GoalState
{
    New,
    InProgress,
    Achieved,
    /// The player has the experience points for it.
    Awarded,
    AwardedAndSeen
};

constexpr auto NamesOf(GoalState)
{
    using enum GoalState;
    return std::to_array<EnumName<GoalState>>({{New, "New"}, {InProgress, "InProgress"}, {Achieved, "Achieved"},
        {Awarded, "Awarded"}, {AwardedAndSeen, "AwardedAndSeen"}});
}

enum class GoalDifficulty
{
    Easy,
    Medium,
    Hard,
    Any = 10
};

constexpr auto NamesOf(GoalDifficulty)
{
    using enum GoalDifficulty;
    return std::to_array<EnumName<GoalDifficulty>>({{Easy, "Easy"}, {Medium, "Medium"}, {Hard, "Hard"}, {Any, "Any"}});
}

/// A small task for the player, such as three wins, or a win with at most two undos.
///
/// Designers write templates, which never change. Players get copies of them from `VYKGoalLibrary`.
class VYKGoal : public DataObject, public KVNISaveable
{
public:
    static void DeclareFields(FieldList& fields);

    /// All must be achieved at the same moment. They are looked at in this order.
    std::vector<std::shared_ptr<VYKGoalStatBase>> stats;
    /// Above 0, and no other template has it.
    int goalID = 0;
    /// Its places take what the stats say of themselves.
    LocKey displayFormatString{};
    GoalDifficulty difficulty = GoalDifficulty::Easy;
    /// How many games a player must have won to get it.
    int gamesUntilAvailable = 0;
    /// The experience points between which players get it.
    int minExpRequired = 0, maxExpRequired = 0;
    /// How often it comes up beside the others.
    int weight = 100;
    int xpAwarded = 0;
    /// Also for goals that hold from the start, such as "at most two undos".
    bool onlyEvaluateOnGameOver = false;
    bool showProgressBar = false;

    /// An easier one than the slot is meant for, since the player skipped others.
    bool isEased = false;
    int numGamesStartedWhileInProgress = 1;
    bool runtimeInstance = false;

    GoalState currentGoalState() const { return _currentGoalState; }
    void SetCurrentGoalState(GoalState state);
    KVNEvent<VYKGoal&> onGoalStateChanged;

    /// For a newly dealt game.
    void ProcessGameDealt();
    /// Looks whether it is achieved. The trigger may be missing.
    void Evaluate(const VYKGoalTrigger* trigger);
    virtual void ResetGoalStats();
    /// Once for every new goal of a player.
    void DetermineDynamicStatContent();

    bool isProgressive() const;
    /// A goal that is reached shows its whole way, unless the true value is asked for.
    int GetProgressCurValue(bool alwaysReturnCurValue) const;
    int GetProgressMaxValue() const;
    bool HasActiveProgress() const;
    bool AreAnyStatsFailed() const;
    template <class Stat>
    std::shared_ptr<Stat> GetGoalStatOfType() const
    {
        for (const auto& stat : stats)
            if (auto found = std::dynamic_pointer_cast<Stat>(stat))
                return found;
        return nullptr;
    }

    Phrase GetGoalDisplayDescription() const;
    /// Null when any deal will do.
    std::shared_ptr<const VYKDealDescription> GetRequiredDealDescription() const;
    virtual bool IsGoalValidForSettings() const { return true; }

    bool HasImage() const;
    TexturePtr GetImage() const;
    void CleanUpImageData();

    /// For the tools of designers.
    std::string GetDisplayFormatForExporting() const;
    void GetInspectorStringParameters(std::vector<std::string>& parameters) const;
    virtual std::string ToString() const;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    const VYKGoalStatBase* FindProgressStat() const;

    GoalState _currentGoalState = GoalState::New;
};
