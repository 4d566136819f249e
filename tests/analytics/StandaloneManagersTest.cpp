/*
 * Runs the two analytics managers on a bare engine and checks what they pass on to the services. A
 * notebook takes the place of the services: it stores each call, or refuses it when it is set to
 * be full. The clock moves only through Wait, which makes upload times exact. Both tests ask the
 * same question of early or refused events: are they kept, and sent once in their order?
 */
#include "analytics/standalone/FlurryManager.h"

#include <gtest/gtest.h>

#include "analytics/standalone/TreasureDataManager.h"
#include "device/Phone.h"
#include "device/services/RecordSink.h"
#include "engine/Engine.h"
#include "engine/scene/SceneObject.h"

using Names = std::vector<std::string>;

namespace
{
struct Notebook : RecordSink
{
    bool Take(ServiceCall call) override
    {
        if (isFull)
            return false;
        calls.push_back(std::move(call));
        return true;
    }

    bool isFull = false;
    std::vector<ServiceCall> calls;
};

/// A program without the analytics manager, and all that it tells the services.
struct StandaloneManagers : testing::Test
{
    StandaloneManagers() { Phone::instance().recordSink = notebook; }

    // The whole time passes in one jump, followed by a single frame.
    void Wait(double seconds)
    {
        static_cast<ManualClock&>(engine.clock()).Advance(seconds);
        engine.RunFrame();
    }
    // Empties the notebook, so each check sees only the calls since the one before.
    Names TakeCalls()
    {
        Names names;
        for (const ServiceCall& call : std::exchange(notebook->calls, {}))
            names.push_back(std::string(call.call) + (call.name.empty() ? "" : " " + call.name));
        return names;
    }

    Engine engine{std::make_unique<ManualClock>()};
    std::shared_ptr<Notebook> notebook = std::make_shared<Notebook>();
};
}  // namespace

TEST_F(StandaloneManagers, SendRecordsThatCameBeforeTheStart)
{
    auto& manager = engine.world().root().AddComponent<TreasureDataManager>();
    int numTaken = 0, numRefused = 0;
    const TreasureData::Callbacks callbacks{[&] { ++numTaken; }, [&](const std::string&) { ++numRefused; }};
    // Nothing may be sent yet. The title has no value and must be missing from the record later.
    manager.LogEvent({"games", "early"}, {{{"level", 3}, {"title", std::nullopt}}}, callbacks);
    EXPECT_EQ(TakeCalls(), Names());

    manager.Initialize(
        {"games", "events"}, [](auto& columns) { columns.Set("store", "none"); },
        /*appendModelInformation*/ true, /*appendLocaleInformation*/ true);
    // The fourth call is the early event. It is copied before TakeCalls empties the notebook. The
    // store was added by the function given at the start, although the event is older.
    const Columns record = notebook->calls.at(3).values;
    EXPECT_EQ(record.entries, (Columns{{{"level", 3}, {"store", "none"}}}).entries);
    EXPECT_EQ(TakeCalls(), (Names{"Enable", "StartSession games.events", "EnableAppLifecycleTracking",
                               "AddEvent games.early", "UploadEvents"}));
    EXPECT_FALSE(manager.sessions().currentSessionID().empty());

    Wait(2.9);
    EXPECT_EQ(TakeCalls(), Names());
    Wait(0.2);
    EXPECT_EQ(TakeCalls(), Names{"UploadEvents"});
    // The argument isn't a number of seconds: nothing is uploaded within 14, and the next upload
    // has come by 15.1.
    manager.ResetFlushTimeTo(2);
    Wait(14);
    EXPECT_EQ(TakeCalls(), Names());
    Wait(1.1);
    EXPECT_EQ(TakeCalls(), Names{"UploadEvents"});

    notebook->isFull = true;
    manager.LogEvent({"games", "events"}, {}, callbacks);
    EXPECT_EQ(numTaken, 1);
    EXPECT_EQ(numRefused, 1);
}

TEST_F(StandaloneManagers, KeepEventsUntilTheyCanBeCounted)
{
    auto& manager = engine.world().root().AddComponent<FlurryManager>();
    Phone::instance().hasServices = false;
    Wait(0.1);
    // Failed means not recorded yet; the event is sent once the services are back.
    EXPECT_EQ(manager.LogEvent("early"), Flurry::EventRecordStatus::Failed);
    Phone::instance().hasServices = true;
    Wait(0.1);
    EXPECT_EQ(TakeCalls(), (Names{"Build", "LogEvent early"}));

    notebook->isFull = true;
    EXPECT_EQ(manager.LogEvent("first", "level", "3"), Flurry::EventRecordStatus::Failed);
    manager.LogEvent("second");
    // The notebook is still full, so this attempt must keep both events without losing, doubling
    // or reordering them.
    manager.SendQueuedEvents();
    notebook->isFull = false;
    manager.SendQueuedEvents();
    EXPECT_EQ(TakeCalls(), (Names{"LogEvent first", "LogEvent second"}));
}
