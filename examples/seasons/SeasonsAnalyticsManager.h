#pragma once

#include "analytics/VYKStandardAnalyticsManager.h"

/// Tells the toy's makers what goals, events and leagues report, and in each record how the player stands there.
class SeasonsAnalyticsManager : public VYKStandardAnalyticsManager
{
public:
    void PopulateAllTreasureDataParameters(Columns& columns) override;

private:
    /// Events and leagues report by themselves.
    void RegisterGameSystemAnalytics() override {}
};
