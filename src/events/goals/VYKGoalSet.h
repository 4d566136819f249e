#pragma once

#include <memory>

#include "core/save/KVNISaveable.h"
#include "events/goals/VYKGoal.h"

/// The three goals of a day, for whoever keeps them together. It saves nothing: `VYKGoalsManager` saves its own.
struct VYKGoalSet : KVNISaveable
{
    std::shared_ptr<VYKGoal> slot1, slot2, slot3;

    void TransitionToNewSet(const VYKGoalSet& newSet) { *this = newSet; }
    void ResetToEmpty() { *this = {}; }
    bool HasValues() const { return slot1 && slot2 && slot3; }

    void SaveMyData(KVNIStorageWriter&) override {}
    void LoadMyData(KVNIStorageReader&) override {}
};
