/*
 * Fills in the standard columns first, then adds those of weekly events and of leagues, each only
 * if its manager exists.
 */
#include "seasons/SeasonsAnalyticsManager.h"

#include "events/weekly/VYKWeeklyEventsManager.h"
#include "leagues/rules/VYKLeaguesManager.h"

REGISTER_COMPONENT(SeasonsAnalyticsManager);

void SeasonsAnalyticsManager::PopulateAllTreasureDataParameters(Columns& columns)
{
    VYKStandardAnalyticsManager::PopulateAllTreasureDataParameters(columns);
    if (const auto events = VYKWeeklyEventsManager::instance())
        events->PopulatePlayerData(columns);
    if (const auto leagues = VYKLeaguesManager::instance())
        leagues->PopulateTreasureDataParameters(columns);
}
