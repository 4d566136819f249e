/*
 * Checks in which order a queue starts, ends, skips and cancels its steps. Each step writes its
 * name to a shared log when it starts and adds :done or :cut when it ends, and the queue's own
 * completion writes end. Steps do not finish by themselves: they leave their callback in
 * completions, in the order they started, and the test calls it.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/flow/KVNSequenceQueue.h"
#include "core/flow/KVNSequenceableAction.h"

namespace
{
struct Show : testing::Test
{
    KVNSequenceQueue queue;
    std::string log;
    /// What the steps that play were given to call when they are done.
    std::vector<std::function<void()>> completions;

    // The returned step copies its name but refers to the fixture for the log and the completions,
    // so it must not outlive the test.
    KVNSequenceQueue::Step Step(const std::string& name, bool canBeSkipped = true, bool canBeAutoSkipped = false)
    {
        return std::make_shared<KVNSequenceableAction>(
            [=, this](std::function<void()> onComplete)
            {
                log += name + " ";
                completions.push_back(std::move(onComplete));
            },
            [=, this](bool wasInterrupted) { log += name + (wasInterrupted ? ":cut " : ":done "); }, canBeSkipped,
            canBeAutoSkipped);
    }
    void Begin()
    {
        queue.BeginSequences([this] { log += "end "; });
    }
};
}  // namespace

TEST_F(Show, PlaysOneStepAfterTheOther)
{
    queue.Enqueue(Step("a"));
    queue.Enqueue(nullptr);
    queue.Enqueue(Step("c"));
    Begin();
    // Goes before c, which is waiting, but does not disturb a, which is playing. The empty step
    // between them is passed over.
    queue.InsertAtFront(Step("b"));
    completions[0]();
    completions[0]();  // twice by mistake
    EXPECT_TRUE(queue.IsSequencePlaying());
    completions[1]();
    // The callback of a comes while c plays. It must not end c, so a completion counts only for
    // its own step.
    completions[0]();  // and late
    completions[2]();
    EXPECT_EQ(log, "a a:done b b:done c c:done end ");
    Begin();
    EXPECT_EQ(log, "a a:done b b:done c c:done end end ") << "nothing to play is done at once";
}

TEST_F(Show, SkipsWhatMayBeSkipped)
{
    queue.Enqueue(Step("a", /*canBeSkipped*/ false));
    queue.Enqueue(Step("b"));
    queue.Enqueue(Step("c", true, /*canBeAutoSkipped*/ true));
    queue.Enqueue(Step("d"));
    Begin();
    // Has no effect, as the step now playing may not be skipped.
    queue.SkipSequence();
    EXPECT_EQ(log, "a ");
    completions[0]();
    // Cuts b, and c along with it, since c may be skipped automatically. The log has no plain c
    // because it never started. The queue stops at d, which has to be skipped by a call of its
    // own.
    queue.SkipSequence();
    EXPECT_EQ(log, "a a:done b b:cut c:cut d ");
    queue.SkipSequence();
    EXPECT_EQ(log, "a a:done b b:cut c:cut d d:cut end ");
}

TEST_F(Show, PlaysOnlyWhatASkippedStepHasBegunAnew)
{
    // Reacts to being cut by queueing b behind a and beginning again, all while the skip is still
    // under way. That new beginning starts a, and the outer skip must then neither cut a nor start
    // b.
    queue.Enqueue(std::make_shared<KVNSequenceableAction>([](std::function<void()>) {},
        [this](bool)
        {
            queue.Enqueue(Step("b"));
            Begin();
        },
        true, false));
    queue.Enqueue(Step("a"));
    Begin();
    queue.SkipSequence();
    EXPECT_EQ(log, "a ") << "b waits";
}

TEST_F(Show, GoesOnWhenAStepThrows)
{
    ConsoleWatch::ExpectError("no banner");
    const auto fail = [](std::function<void()>) { throw std::runtime_error("no banner"); };
    queue.Enqueue(std::make_shared<KVNSequenceableAction>(
        fail, [](bool) {}, true, false));
    queue.Enqueue(Step("b"));
    Begin();
    // The failed step left no callback, so the first one belongs to b, which the queue had started
    // after logging the error.
    completions.at(0)();
    EXPECT_EQ(log, "b b:done end ");
}

TEST_F(Show, EndsSilentlyWhenCancelled)
{
    queue.Enqueue(Step("a"));
    queue.Enqueue(Step("b"));
    Begin();
    // The playing step is still told that it was cut, but b, which never started, leaves no trace
    // and end is not written. The late completion of a then changes nothing.
    queue.CancelAllSequences(/*performComplete*/ false);
    completions[0]();
    EXPECT_EQ(log, "a a:cut ");
    EXPECT_EQ(queue.Length(), 0);
}

TEST(SequenceQueue, GoesOnWhenStepsThrowAsTheyAreSkippedOrCancelled)
{
    // Never completes by itself and throws from both ways of ending it early.
    struct Clumsy : KVNISequence
    {
        bool canBeSkipped() const override { return true; }
        bool canBeAutoSkipped() const override { return true; }
        void StartSequence(std::function<void()>) override {}
        void CancelSequence(bool, bool) override { throw std::runtime_error("tripped"); }
        void SkipSequence() override { throw std::runtime_error("stumbled"); }
    };
    ConsoleWatch::ExpectError("tripped");
    ConsoleWatch::ExpectError("stumbled");
    for (const bool skips : {true, false})
    {
        KVNSequenceQueue queue;
        queue.Enqueue(std::make_shared<Clumsy>());
        queue.Enqueue(std::make_shared<Clumsy>());
        bool isAllDone = false;
        queue.BeginSequences([&] { isAllDone = true; });
        // Skipping reaches the second step too, because it may be skipped automatically. Either
        // way the queue has to report its end although both steps throw.
        skips ? queue.SkipSequence() : queue.CancelAllSequences(/*performComplete*/ true);
        EXPECT_TRUE(isAllDone);
    }
}
