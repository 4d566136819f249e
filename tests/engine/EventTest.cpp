/*
 * Records what listeners hear as one string, so that order, omissions and repetitions show at
 * once. The later tests turn to listeners that end, throw, subscribe others, trigger again or
 * destroy the event while it is calling them.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "engine/scene/Event.h"

namespace
{
struct Ear : Referable
{
    explicit Ear(std::string& heard, std::string name = "a") : heard(heard), name(std::move(name)) {}
    void Hear(int number) { heard += name + std::to_string(number) + " "; }

    std::string& heard;
    std::string name;
};
}  // namespace

TEST(Event, CallsEverybodyOnceInOrder)
{
    std::string heard;
    Event<int> event;
    Ear a(heard, "a"), b(heard, "b");
    EXPECT_TRUE(event.Subscribe(&a, &Ear::Hear));
    EXPECT_TRUE(event.Subscribe(&b, &Ear::Hear));
    EXPECT_FALSE(event.Subscribe(&a, &Ear::Hear)) << "the same operation of the same object";

    event.Trigger(1);
    event.Unsubscribe(&a, &Ear::Hear);
    event.Trigger(2);
    EXPECT_EQ(heard, "a1 b1 b2 ");
}

TEST(Event, ForgetsWhoIsGone)
{
    std::string heard;
    Event<int> event;
    {
        Ear shortLived(heard);
        event.Subscribe(&shortLived, &Ear::Hear);
        // The token ends with the block, and the lambda with it, just as the ear goes with its
        // object.
        Subscription token = event.Subscribe([&](int) { heard += "lambda "; });
        event.Trigger(1);
    }
    event.Trigger(2);
    EXPECT_EQ(heard, "a1 lambda ");
    EXPECT_FALSE(event.HasListeners());
}

TEST(Event, SurvivesWhateverListenersDo)
{
    std::string heard;
    auto event = std::make_unique<Event<int>>();
    auto last = std::make_unique<Ear>(heard, "last");
    Ear late(heard, "late");

    Subscription nesting = event->Subscribe(
        [&](int number)
        {
            // Runs at each trigger, but the same subscription counts once, so the late ear is not
            // doubled.
            event->Subscribe(&late, &Ear::Hear);
            if (number == 1)
                event->Trigger(2);
        });
    Subscription failing = event->Subscribe([](int) { throw std::runtime_error("sore throat"); });
    event->Subscribe(last.get(), &Ear::Hear);
    ConsoleWatch::ExpectError("sore throat");
    // The inner trigger runs to its end first, hence last2 and late2 before last1. The listener
    // that throws must not keep those after it from being called.
    event->Trigger(1);
    EXPECT_EQ(heard, "last2 late2 last1 ") << "the late one came after the outer trigger began";

    heard.clear();
    // The event goes while it is calling, yet the next listener still has its turn. The
    // subscriptions outlive the event and must cope with that as they end.
    Subscription destroying = event->Subscribe([&](int) { event.reset(); });
    Subscription after = event->Subscribe([&](int) { heard += "after "; });
    event->Trigger(3);
    EXPECT_EQ(heard, "last3 late3 after ");
}

namespace
{
/// Held by a listener, it uses the event once more when it goes.
struct LastWord
{
    Event<int>& event;
    ~LastWord()
    {
        for (int count = 0; count < 20; ++count)
            event.AddListener([](int) {});
        event.Trigger(0);
    }
};
}  // namespace

TEST(Event, SurvivesWhatItsListenersHold)
{
    std::string heard;
    Event<int> event;
    Ear ear(heard);
    const auto subscribeAndEnd = [&]
    {
        // The dropped subscription ends at once. The shared pointer lets the lambda be copied
        // while the last word is spoken only once.
        for (int count = 0; count < 3; ++count)
            (void)event.Subscribe([word = std::make_shared<LastWord>(event)](int) {});
    };
    subscribeAndEnd();
    event.Subscribe(&ear, &Ear::Hear);
    event.Trigger(1);
    subscribeAndEnd();
    event.Trigger(2);
    // The first round ended before the ear came, yet one a0 precedes a1: the last holder is let go
    // only when the event is used again. The second round likewise leaves one for after a2.
    EXPECT_EQ(heard, "a0 a1 a0 a0 a2 a0 ");

    event.AddListener([word = std::make_shared<LastWord>(event)](int) {});
    event.ClearAll();
    // Goes with the event itself, so its listeners and its trigger arrive during the event's
    // destruction.
    event.AddListener([word = std::make_shared<LastWord>(event)](int) {});
}
