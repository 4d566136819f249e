#pragma once

#include <optional>

#include "analytics/providers/KVNIAnalyticsProvider.h"
#include "analytics/providers/KVNTreasureDataSessions.h"
#include "core/values/KVNDynamicKeyValuePair.h"
#include "device/services/TreasureData.h"

/// Makes one record of each event and has them uploaded in batches. Remembers its sessions from run to run.
class KVNTreasureDataAnalyticsProvider : public KVNIAnalyticsProvider
{
public:
    /// Read anew for every record; without a value the column is left out.
    using AlwaysAddParameter = KVNDynamicKeyValuePair<std::string, std::optional<ColumnValue>>;

    KVNTreasureDataAnalyticsProvider(const std::string& apiKey, TreasureData::Destination destination,
        float sendQueueDelay, bool appendModelInformation, std::vector<AlwaysAddParameter> alwaysAddParameters);

    // The id of this installation. It may be asked for before there is a provider.
    /// Empty until it is known, and when the service is off.
    static const std::string& GetTreasureDataUdid();
    /// Calls back once: with the id, or with no text when there won't be one.
    static void GetTreasureDataUdidAsync(std::function<void(const std::string& id)> callback);
    static void AnalyticsDisabled();

    void LogEventIfSupported(const KVNAnalyticsEventPtr& event) override;
    void DoUpdate(KVNTimeVals timeVals) override;
    void RegisterUserIdentifiers(TextParameters& identifiers) const override;

    // Sessions
    void StartSession();
    void EndSession();
    void SerializeTreasureDataToPrefs() { sessions.Save(); }
    const std::string& GetCurentTreasureDataSession() const { return sessions.currentSessionID(); }
    const std::string& previousTDSessionId() const { return sessions.previousSessionID(); }
    KVNDateTime previousTDSessionDate() const { return sessions.previousSessionDate(); }
    KVNDateTime firstTDSessionDate() const { return sessions.firstSessionDate(); }

private:
    std::vector<AlwaysAddParameter> alwaysAddParameters;
    /// May be null.
    std::unique_ptr<TreasureData> treasureDataInst;
    TreasureData::Destination destination;

    KVNTreasureDataSessions sessions;

    /// Real seconds from the first record of a batch to its upload.
    float sendQueueDelay;
    /// What is left of them; empty while no record waits.
    std::optional<float> currQueueTime;
};
