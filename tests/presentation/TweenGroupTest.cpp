/*
 * Runs sequences and trackers of tweeners and checks when they end, in what order they tell of it
 * and what is left of the values. Each tweener writes into its own place in values, so a test can
 * see how far it came; the listeners add words to story, so the order can be read there. Time
 * moves only through the manager's DoUpdate, a quarter of a second at a time. The first update
 * after a start moves nothing yet, so one second takes five updates to reach and a sixth to
 * finish.
 */
#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "presentation/tweens/KVNTweenManager.h"
#include "presentation/tweens/KVNTweenSequencer.h"
#include "presentation/tweens/KVNTweenTracker.h"
#include "presentation/tweens/KVNValueTweeners.h"

/// Tweeners that note their values, each in its own place.
struct TweenGroups : testing::Test
{
    World world;
    KVNTweenManager& manager = world.root().AddChild("tweens").AddComponent<KVNTweenManager>();
    // -1 lies outside the tweened range from 0 to 1, so it marks a place that was never written.
    std::vector<float> values = std::vector<float>(3, -1);
    std::string story;

    std::shared_ptr<KVNTweenerBase> Tweener(std::size_t place, TweenSettings settings)
    {
        // The settings name no callback for the value, so the lambda is what ties the tweener to
        // its place; it refers to the fixture, not to a copy of it.
        return KVNFloatValueTweener::GetPooledTween(
            0, 1, [this, place](float value) { values[place] = value; }, std::move(settings));
    }

    void Listen(KVNTweenSequencer& group)
    {
        const auto note = [this](std::string word)
        {
            return [this, word](bool isCancelled, bool isUndo)
            { story += word + (isCancelled ? " cancelled" : "") + (isUndo ? " undone" : "") + ", "; };
        };
        group.onSequenceCleanup.AddListener(note("cleaned"));
        group.onSequenceCompleted.AddListener(note("completed"));
    }

    void Update(int times = 1)
    {
        for (int time = 0; time < times; ++time)
            manager.DoUpdate({0.25f, 0.25f});
    }
};

TEST_F(TweenGroups, CompleteWithTheirLastTweener)
{
    KVNTweenSequencer group;
    Listen(group);
    group.AddTweeners({Tweener(0, {.duration = 0.5f}), Tweener(1, {.duration = 0.5f, .delay = 0.5f}),
        Tweener(2, {.duration = 0.5f, .style = PlayStyle::PingPongOnce})});
    // The longest tweener decides: the second takes 0.5 after a delay of 0.5, and the third goes
    // there and back in 0.5 each.
    EXPECT_EQ(group.CalculateTotalDuration(), 1);
    group.StartSequence();
    Update(5);
    EXPECT_EQ(story, "");
    Update(1);
    EXPECT_EQ(story, "cleaned, completed, ");
    EXPECT_FALSE(group.isPlaying());

    group.StartSequence();
    EXPECT_EQ(story, "cleaned, completed, cleaned, completed, ") << "an empty group is through at once";
}

TEST_F(TweenGroups, StandStillOnceTheyAreCancelled)
{
    for (const bool callTweenersOnComplete : {false, true})
    {
        KVNTweenSequenceController group;
        story.clear();
        Listen(group);
        group.AddTweeners({Tweener(0, {}), Tweener(1, {.delay = 0.5f})});
        group.StartSequence();
        Update(3);
        // Three updates have brought the first tweener to 0.5 and the second just to the end of
        // its delay. The cancelling must leave both values there, whichever way the flag is set.
        group.CancelSequence(/*isUndoCancel*/ true, callTweenersOnComplete);
        Update(9);
        EXPECT_EQ(story, "cleaned cancelled undone, completed cancelled undone, ");
        EXPECT_EQ(values, (std::vector<float>{0.5f, 0, -1}));
    }
}

TEST_F(TweenGroups, CanBeHurriedAlong)
{
    KVNTweenSequenceController group;
    Listen(group);
    group.AddTweeners({Tweener(0, {}), Tweener(1, {.delay = 0.5f})});
    group.StartSequence();
    // The first update only starts, so the second alone has to bring 0.25 times 2, which is 0.5.
    group.SetSpeedMultiplier(2);
    Update(2);
    EXPECT_EQ(values[0], 0.5f);
    group.EndTweeners(/*tweenValueToEnd*/ true, /*callOnComplete*/ true);
    EXPECT_EQ(story, "cleaned, completed, ");
    EXPECT_EQ(values, (std::vector<float>{1, 1, -1}));
}

TEST_F(TweenGroups, ThatAreControlledWaitForLatecomersAndEndBackwards)
{
    KVNTweenSequenceController group;
    // While the cleanup is announced the group must still count as playing; story would read "too
    // late" otherwise.
    group.onSequenceCleanup.AddListener([&](bool, bool) { story += group.isPlaying() ? "cleaned" : "too late"; });
    group.AddTweeners({Tweener(0, {.duration = 0.25f}), Tweener(1, {.onComplete = [&] { story += "early "; }})});
    group.StartSequence();
    const auto late = Tweener(2, {.onComplete = [&] { story += "late "; }});
    group.AddTweener(late);
    // StartSequence has already been called, so the latecomer is started by hand.
    late->Start();
    Update(3);
    // The tweeners are ended from the last added to the first, so "late" comes before "early". The
    // one of 0.25 seconds is through already.
    group.EndTweeners(/*tweenValueToEnd*/ true, /*callOnComplete*/ true);
    EXPECT_EQ(story, "late early cleaned");
    EXPECT_FALSE(group.isPlaying());
}

TEST_F(TweenGroups, PutUpWithWhatIsMissing)
{
    KVNTweenSequenceController group;
    Listen(group);
    // A null tweener, a sequence tweener without a sequence and a value tweener without a callback
    // must neither crash the group nor keep it waiting.
    group.AddTweeners({nullptr, std::make_shared<KVNSequenceTweener>(nullptr),
        KVNFloatValueTweener::GetPooledTween(0, 1, nullptr, {.duration = 0.25f})});
    group.StartSequence();
    Update(3);
    EXPECT_EQ(story, "cleaned, completed, ");
}

TEST_F(TweenGroups, LastAsLongAsTheirClips)
{
    KVNTweenSequencer group;
    const auto clip = std::make_shared<const AnimationClip>(AnimationClip{.length = 2.5f});
    // The settings give only the delay. The length of 2.5 comes from the clip, although there is
    // no player.
    group.AddTweener(std::make_shared<KVNVessaAnimationTweener>(nullptr, clip, TweenSettings{.delay = 1}));
    EXPECT_EQ(group.CalculateTotalDuration(), 3.5f);
}

TEST_F(TweenGroups, MayBeLetGoByWhoeverHearsOfTheirEnd)
{
    auto group = std::make_unique<KVNTweenSequencer>();
    group->AddTweener(Tweener(0, {.duration = 0}));
    // The listener destroys the very object that is calling it, so nothing of the group may be
    // touched after this call.
    group->onSequenceCompleted.AddListener([&](bool, bool) { group.reset(); });
    group->StartSequence();

    auto tracker = std::make_unique<KVNTweenTracker>(std::vector{Tweener(1, {.duration = 0})});
    tracker->onAllTweensComplete.AddListener([&] { tracker.reset(); });
    tracker->StartAllTweens();
    Update();
    EXPECT_EQ(group, nullptr);
    EXPECT_EQ(tracker, nullptr);
}

TEST_F(TweenGroups, StopTheirSoundsUnlessTheyMustBeHeard)
{
    struct Sound : KVNITweenSequenceSound
    {
        explicit Sound(float delay) : delay(delay) {}
        float remainingDelay() const override { return delay; }
        void StopAndComplete() override { isStopped = true; }

        float delay;
        bool isStopped = false;
    };
    const auto interrupted = std::make_shared<Sound>(0), heard = std::make_shared<Sound>(0),
               late = std::make_shared<Sound>(1);
    KVNTweenSequencer group;
    group.onSequenceStarted.AddListener([&] { story += "started "; });
    group.AddTweener(Tweener(0, {.duration = 0}));
    group.AddTweeners({interrupted, nullptr});
    group.StartSequence();
    EXPECT_EQ(story, "started ");
    // When the last tweener ends, the group does not wait for its sounds. Those which may not be
    // interrupted are left alone once they have begun; late has a delay of 1 still to go and is
    // stopped all the same.
    group.AddAudioRequests({heard, late}, /*isInterruptible*/ false);
    Update(2);
    EXPECT_FALSE(group.isPlaying());
    EXPECT_TRUE(interrupted->isStopped && late->isStopped);
    EXPECT_FALSE(heard->isStopped);
}

TEST_F(TweenGroups, CanBePartOfAnotherGroup)
{
    const auto inner = std::make_shared<KVNTweenSequencer>();
    Listen(*inner);
    const auto slow = Tweener(0, {.duration = 0.5f});
    inner->AddTweener(slow);
    const auto outer = std::make_shared<KVNSequenceTweener>(inner, 0.25f);
    outer->Start();
    Update(3);
    // Slowed down after the start, the inner tweener needs longer than could be known then. The
    // outer one must follow what the inner group does, not a length worked out earlier.
    slow->SetSpeedMultiplier(0.5f);
    Update(2);
    EXPECT_TRUE(outer->tweenRunning()) << "it waits for what it plays";
    Update(4);
    EXPECT_FALSE(outer->tweenRunning());
    EXPECT_EQ(story, "cleaned, completed, ");

    // One that is stopped stops its group.
    inner->AddTweener(Tweener(1, {}));
    const auto stopped = std::make_shared<KVNSequenceTweener>(inner);
    stopped->Start();
    Update(3);
    // The inner group was emptied by its first end, so it holds only the new tweener now. Its
    // listeners have stayed, which is why story goes on.
    stopped->Remove();
    EXPECT_FALSE(inner->isPlaying());
    EXPECT_EQ(story, "cleaned, completed, cleaned cancelled, completed cancelled, ");
}

TEST_F(TweenGroups, AreTrackedToTheirEnd)
{
    KVNTweenTracker tracker({Tweener(0, {.duration = 0.25f}), Tweener(1, {.duration = 0.5f})});
    tracker.onAllTweensComplete.AddListener([&] { story += "all "; });
    tracker.StartAllTweens();
    Update(3);
    EXPECT_EQ(story, "");
    Update(3);
    EXPECT_EQ(story, "all ");

    struct Case
    {
        bool callOnAllTweensComplete, tweenValuesToEnd, callTweenersOnComplete;
        std::string story;
        float value;
    };
    // The values tell where the tweener was left: 0 is written by its start, before any update,
    // and 1 only by being moved to the end.
    const Case cases[] = {
        {false, true, false, "", 1},
        {false, false, true, "one ", 0},
        {true, false, true, "one all ", 0},
    };
    for (const Case& expected : cases)
    {
        story.clear();
        KVNTweenTracker stopped({Tweener(0, {.onComplete = [&] { story += "one "; }})});
        stopped.onAllTweensComplete.AddListener([&] { story += "all "; });
        stopped.StartAllTweens();
        stopped.StopAllTweens(
            expected.callOnAllTweensComplete, expected.tweenValuesToEnd, expected.callTweenersOnComplete);
        // Whatever was stopped must stay silent afterwards.
        Update(9);
        EXPECT_EQ(story, expected.story);
        EXPECT_EQ(values[0], expected.value);
    }
}

TEST_F(TweenGroups, TrackThoseOfOthers)
{
    // The caller receives the inner tracker through the reference and can look at it apart from
    // the outer one.
    const auto track = [&](std::shared_ptr<KVNTweenTracker>& inner)
    {
        story.clear();
        inner = std::make_shared<KVNTweenTracker>(std::vector{Tweener(0, {.duration = 0.5f})});
        auto outer = std::make_unique<KVNTweenTracker>(std::vector{Tweener(1, {.duration = 0.25f})});
        outer->TrackOtherTracker(inner);
        outer->TrackOtherTracker(std::make_shared<KVNTweenTracker>());  // it would never end
        outer->onAllTweensComplete.AddListener([&] { story += "all "; });
        outer->StartAllTweens(/*startNestedTrackers*/ true);
        return outer;
    };
    std::shared_ptr<KVNTweenTracker> inner;
    const auto outer = track(inner);
    // After three updates the outer tracker's own 0.25 seconds are over, but the inner 0.5 need a
    // fourth, and the end is announced only then.
    Update(3);
    EXPECT_FALSE(outer->HasActiveTweeners());
    EXPECT_EQ(story, "");
    Update(1);
    EXPECT_EQ(story, "all ");

    // Both tweeners wrote 0 again when they started, so the ones below come from stopping, which
    // reaches the inner tracker too.
    track(inner)->StopAllTweens(/*callOnAllTweensComplete*/ true);
    EXPECT_EQ(story, "all ");
    EXPECT_EQ(values, (std::vector<float>{1, 1, -1}));
    EXPECT_FALSE(inner->HasActiveTweeners());
}
