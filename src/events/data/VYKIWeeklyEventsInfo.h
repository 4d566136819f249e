#pragma once

#include "core/time/KVNDateTime.h"
#include "engine/scene/Ref.h"
#include "events/data/VYKWeeklyEventsArchives.h"
#include "events/data/VYKWeeklyEventsData.h"

/// What objectives, badges and the map's levels ask of the weekly events manager, which stands above them.
class VYKIWeeklyEventsInfo
{
public:
    virtual ~VYKIWeeklyEventsInfo() = default;

    /// Empty in a scene without weekly events.
    static Ref<VYKIWeeklyEventsInfo> Current() { return _current; }

    virtual const VYKWeeklyEventsData& GetWeeklyEventsData() const = 0;
    virtual KVNDateTime currentEventStartDate() const = 0;
    /// Weeks that ended before it have the badges of the former travels.
    virtual KVNDateTime eventChangedStartDate() const = 0;
    // Null when the data has no such week
    virtual const VYKWeeklyEventDefinition* GetCurrentEventDefinition() const = 0;
    virtual const VYKWeeklyEventDefinition* GetEventDefinitionForWeek(
        const VYKWeeklyEventsWeekArchive& archive) const = 0;

    virtual VYKWeeklyEventBadgeStatus GetBadgeStatusForLevel(int dealsComplete) const = 0;
    /// What a level reveals; null when it reveals nothing.
    virtual TexturePtr GetDecorationTextureByLevel(int level) const = 0;

    // A game may fit an objective's values to its player.
    virtual int UpdateDealObjectiveStatValue(const VYKObjectiveGoal& /*goal*/, int value) { return value; }
    virtual int UpdateDealObjectiveSecondaryStatValue(const VYKObjectiveGoal& /*goal*/, int value) { return value; }
    virtual void UpdateDealObjectiveStringValue(const VYKObjectiveGoal& /*goal*/, const std::string& /*value*/) {}

protected:
    static inline Ref<VYKIWeeklyEventsInfo> _current;
};
