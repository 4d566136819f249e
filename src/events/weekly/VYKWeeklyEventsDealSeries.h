#pragma once

#include <memory>

#include "core/save/KVNISaveable.h"
#include "events/data/VYKDealObjective.h"
#include "events/objectives/VYKObjectiveGoal.h"

/// Which deal the player is at and which one follows, both with their live goals. The weekly events manager chooses
/// them.
class VYKWeeklyEventsDealSeries : public KVNISaveable
{
public:
    using ObjectivePtr = std::shared_ptr<VYKDealObjective>;

    // Null when there is none
    const ObjectivePtr& current() const { return _current; }
    const ObjectivePtr& next() const { return _next; }
    VYKObjectiveGoal* currentGoal() const { return _current ? _current->backingGoal().get() : nullptr; }
    bool IsCurrentGoal(GoalState state) const { return currentGoal() && currentGoal()->currentGoalState() == state; }
    /// How often the player has failed at the current deal and got it again.
    int numReplays = 0;

    /// From now on it is played. A goal that nobody knows is logged; such a deal asks for nothing.
    void Play(ObjectivePtr objective);
    /// The same objective from its beginning.
    void Restart();
    void SetNext(ObjectivePtr objective);
    ObjectivePtr TakeNext() { return std::exchange(_next, nullptr); }
    void Forget() { _current = _next = nullptr; }

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    ObjectivePtr _current, _next;
};
