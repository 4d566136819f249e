#pragma once

#include "analytics/providers/KVNIAnalyticsProvider.h"
#include "analytics/providers/KVNWaitingEvents.h"
#include "core/app/KVNSingletonBehaviour.h"

/// Where all events go. It collects them until the providers are ready, and from then on hands each to all of them.
/// For a player who doesn't allow that, it is off. Whatever goes wrong here, no caller notices.
class KVNAnalyticsManager : public KVNSingletonManagerBehaviour<KVNAnalyticsManager>
{
public:
    void LogEvent(KVNAnalyticsEventPtr event);

    bool isInitialized() const { return stage == Stage::Initialized; }
    bool isOff() const { return stage == Stage::Off; }
    /// Runs once, as soon as it is initialized or off.
    void RegisterCallbackOnInitialization(std::function<void()> callback);

    /// Adds the ids by which the services know the player.
    void RegisterUserIdentifiers(TextParameters& identifiers) const;
    /// The columns that every record has.
    virtual void PopulateAllTreasureDataParameters(Columns&) {}

    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;

protected:
    /// Once, and only when the player allows it. Fills the list, and sees to it that `OnProvidersInitialized` follows.
    virtual void InitializeProviders() = 0;
    void OnProvidersInitialized();
    /// For the rest of the run.
    virtual void TurnOff();
    bool IsRunning() const { return stage == Stage::Starting || stage == Stage::Initialized; }

    /// In the order in which they get events.
    std::vector<KVNIAnalyticsProvider*> activeProviders;

private:
    enum class Stage
    {
        NotBegun,
        Starting,
        Initialized,
        Off
    };
    static constexpr std::size_t QUEUE_LIMIT = 100;

    void Dispatch(const KVNAnalyticsEventPtr& event);
    void TellThoseWhoWait();

    Stage stage = Stage::NotBegun;
    KVNWaitingEvents<KVNAnalyticsEventPtr, QUEUE_LIMIT - 1> queuedEvents;
    std::vector<std::function<void()>> waitingOnInit;
};
