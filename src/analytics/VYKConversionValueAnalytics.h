#pragma once

#include <array>
#include <memory>
#include <set>
#include <string>

#include "core/save/KVNISaveable.h"
#include "engine/scene/Ref.h"

enum class VYKConversionEventType
{
    InterstitialImpression,
    PaidInterstitialAndRVImpression,
    BonusCompleted,
    GoalCompleted,
    DailyChallengeCompleted,
    GamesDealt
};

/// Reports how far a new player gets in the first two weeks: the tenth game, the twelfth. Each milestone once.
class VYKConversionValueAnalytics : public KVNISaveable, public Referable
{
public:
    VYKConversionValueAnalytics();

    /// Takes the count of the player's whole life, milestone or not.
    void LogEvent(VYKConversionEventType type, int count);
    /// Further milestones. The two kinds of impressions have theirs in common.
    void AddValuesToEvent(VYKConversionEventType type, const std::set<int>& values);

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    struct ConversionEvent
    {
        std::string StorageKey() const { return "CVA_" + storagePrefix + "_LoggedValues"; }

        std::string storagePrefix, eventNameFormatString;
        std::shared_ptr<std::set<int>> values;
        /// Those that a service has taken, and those that were logged in this run, arrived or not.
        std::set<int> loggedValues, valuesOfThisRun;
    };

    ConversionEvent& EventOf(VYKConversionEventType type) { return events.at(static_cast<std::size_t>(type)); }

    /// By type.
    std::array<ConversionEvent, 6> events;
};

/// The same through the analytics manager; does nothing in a scene without one.
void LogConversion(VYKConversionEventType type, int count);
