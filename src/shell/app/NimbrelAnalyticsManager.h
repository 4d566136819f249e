#pragma once

#include "analytics/VYKStandardAnalyticsManager.h"
#include "core/time/KVNDateTime.h"
#include "core/values/KVNDynamicKeyValuePair.h"
#include "engine/scene/Event.h"

/// Adds what only this game knows: the columns of every record, what the modules below announce, and once a day the
/// player's settings. Columns whose manager the scene doesn't have are left out.
class NimbrelAnalyticsManager : public VYKStandardAnalyticsManager
{
public:
    static Ref<NimbrelAnalyticsManager> gameInstance();

    /// What lets support find a player's records.
    std::vector<KVNDynamicKeyValuePair<std::string, ColumnValue>> GetCustomerServiceMetaData();

    /// The player's settings, at most once a day. UTC.
    KVNDateTime lastTimeSettingsSent;
    void SendFlurrySettingsIfNeeded();

    void PopulateAllTreasureDataParameters(Columns& columns) override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void RegisterGameSystemAnalytics() override;
    void RegisterCrossPromoAnalytics();
    void RegisterDailyChallengeAnalytics();
    void RegisterAdAnalytics();
    void LogSkinApplied(std::string skinId);
    void LogTitleSet();

    void AddSessionColumns(Columns& columns) const;
    void AddDeviceColumns(Columns& columns) const;
    void AddAudienceColumns(Columns& columns) const;

    std::vector<Subscription> crossPromoSubscriptions;
    std::vector<Subscription> dailyChallengeSubscriptions;
};
