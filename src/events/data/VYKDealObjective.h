#pragma once

#include <memory>
#include <string>

#include "core/save/KVNISaveable.h"

class FieldList;
class VYKObjectiveGoal;

/// One deal of a weekly event: which board, and what to achieve on it.
///
/// While it is played it has a live goal. Copies have the values only.
class VYKDealObjective : public KVNISaveable
{
public:
    /// The goal keeps the value of its template.
    static constexpr int NO_VALUE = -1;

    VYKDealObjective() = default;
    VYKDealObjective(const VYKDealObjective& other);
    VYKDealObjective(
        int dealNumber, int goalId, int statValue, int statSecondaryValue = NO_VALUE, std::string statStringValue = {});
    VYKDealObjective& operator=(const VYKDealObjective&) = delete;
    static void DeclareFields(FieldList& fields);

    std::string name;
    /// In the game's own numbering.
    int dealNumber = 0;
    int goalId = 0;
    int statValue = NO_VALUE, statSecondaryValue = NO_VALUE;
    std::string statStringValue;

    /// Null until it is retrieved, and when no goal has that id.
    const std::shared_ptr<VYKObjectiveGoal>& backingGoal() const { return _backingGoal; }
    /// With the update, the game may first change the values to what suits the player.
    void RetrieveBackingGoal(bool updateStatValue);

    std::string ToString() const;
    /// The name and the live goal don't count.
    bool operator==(const VYKDealObjective& other) const;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    std::shared_ptr<VYKObjectiveGoal> _backingGoal;
};
