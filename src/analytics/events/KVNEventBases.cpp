/*
 * Passes events to the analytics manager and fills their Treasure Data columns in an order that
 * decides which value stays.
 */
#include "analytics/events/KVNEventBases.h"

#include "analytics/KVNAnalyticsManager.h"

void LogAnalytics(KVNAnalyticsEventPtr event)
{
    if (const Ref<KVNAnalyticsManager> manager = KVNAnalyticsManager::instance())
        manager->LogEvent(std::move(event));
}

void KVNTreasureDataEventBase::FillTreasureDataParams(Columns& columns) const
{
    KVNAnalyticsManager::instance()->PopulateAllTreasureDataParameters(columns);
}

void KVNTdDetailsEvent::FillTreasureDataParams(Columns& columns) const
{
    KVNTreasureDataEventBase::FillTreasureDataParams(columns);
    columns.SetAll(ownColumns);
}

void KVNFlurryTdDetailsEvent::FillTreasureDataParams(Columns& columns) const
{
    // A common column replaces a leading one of the same name, and an own column replaces either.
    columns.SetAll(leadingColumns);
    KVNFlurryTdEventBase::FillTreasureDataParams(columns);
    columns.SetAll(ownColumns);
}
