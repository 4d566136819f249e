#pragma once

#include <memory>
#include <vector>

#include "events/data/VYKWeeklyEventDefinition.h"
#include "events/map/VYKSagaMapDefinitions.h"

/// How long the map is, and what it is made of.
struct VYKSagaMapConfigData
{
    VYKSagaMapConfigData(int totalNumLevels, std::vector<int> badgeObtainLevels,
        std::shared_ptr<const VYKSagaMapDefinitions> sagaMapDefinitions)
        : totalNumLevels(totalNumLevels), badgeObtainLevels(std::move(badgeObtainLevels)),
          sagaMapDefinitions(std::move(sagaMapDefinitions))
    {
    }
    virtual ~VYKSagaMapConfigData() = default;

    int totalNumLevels;
    /// Those whose completion earns a badge.
    std::vector<int> badgeObtainLevels;
    std::shared_ptr<const VYKSagaMapDefinitions> sagaMapDefinitions;
};

/// How long a weekly event's map is, what it is made of, and how that week looks.
struct VYKSagaMapWeeklyEventsConfigData : VYKSagaMapConfigData
{
    VYKSagaMapWeeklyEventsConfigData(int totalNumLevels, std::vector<int> badgeObtainLevels,
        std::vector<int> decorationConfigs, std::shared_ptr<const VYKSagaMapDefinitions> sagaMapDefinitions,
        const VYKWeeklyEventDefinition& weeklyEventDefinition,
        std::shared_ptr<const VYKWeeklyEventResources> weeklyEventResources)
        : VYKSagaMapConfigData(totalNumLevels, std::move(badgeObtainLevels), std::move(sagaMapDefinitions)),
          weeklyEventDefinition(weeklyEventDefinition), eventResources(std::move(weeklyEventResources)),
          decorationConfigs(std::move(decorationConfigs))
    {
    }

    VYKWeeklyEventDefinition weeklyEventDefinition;
    /// May be missing.
    std::shared_ptr<const VYKWeeklyEventResources> eventResources;
    /// Levels that reveal a decoration.
    std::vector<int> decorationConfigs;
};
