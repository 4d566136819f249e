/*
 * Checks that an event goes on working, and tells the console, when a listener is added twice,
 * destroyed while subscribed, or empty.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/flow/KVNEvent.h"

namespace
{
struct Ear : Referable
{
    void Hear(int) { ++heard; }
    int heard = 0;
};
}  // namespace

TEST(KVNEvent, TellsDevelopersOfSlips)
{
    KVNEvent<int> event;
    Ear ear;
    event.Subscribe(&ear, &Ear::Hear);
    event.Subscribe(&ear, &Ear::Hear);
    EXPECT_TRUE(ConsoleWatch::HasSeen("Unable to register event as listener was already added"));
    {
        // Dies at the end of this block while still subscribed, so the event has to notice that
        // its target is gone.
        Ear forgetful;
        event.Subscribe(&forgetful, &Ear::Hear);
    }
    event.Trigger(1);
    EXPECT_TRUE(ConsoleWatch::HasSeen("Invoking event with null target, make sure it is unsubscribed"));
    EXPECT_EQ(ear.heard, 1);

    event.AddListener(nullptr);
    event.Trigger(1);
    EXPECT_TRUE(ConsoleWatch::HasSeen("Invoking event with a null delegate [1]"));
}
