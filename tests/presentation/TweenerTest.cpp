/*
 * Follows single tweeners from Start through the manager's updates to completion and cleanup. Most
 * timing tests use a tweener that writes down each factor it is given, so a whole run can be
 * compared as a list of texts. The tests for concrete tweeners mostly call SampleTween themselves
 * and look at what has changed on the target. Start shows the first value at once unless there is
 * a delay, the first update only starts the clock, and later ones add a quarter of a second each.
 * Callbacks may remove, start or reset tweeners in the middle of an update, and several tests
 * depend on that.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "engine/scene/World.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/tweens/KVNTransformTweeners.h"
#include "presentation/tweens/KVNTweenManager.h"
#include "presentation/tweens/KVNValueTweeners.h"

using testing::ElementsAre;

namespace
{
/// Notes what it is told to show, the last step of all with a "!".
class Notes : public KVNTweenerBase
{
public:
    using KVNTweenerBase::KVNTweenerBase;

    std::vector<std::string> samples;
    bool failsAtTheEnd = false;

private:
    void PerformTween(float factor, bool isFinished) override
    {
        char text[16];
        // Two decimals keep rounding errors out of the comparisons; the mark tells the finishing
        // step from an ordinary one at the same factor.
        std::snprintf(text, sizeof text, "%.2f%s", factor, isFinished ? "!" : "");
        samples.push_back(text);
        // The sample is noted before the throw, so a step that fails can still be counted.
        if (isFinished && failsAtTheEnd)
            throw std::runtime_error("no more");
    }
};
}  // namespace

struct Tweeners : testing::Test
{
    World world;
    SceneObject& cat = world.root().AddChild("cat");
    KVNTweenManager& manager = world.root().AddChild("tweens").AddComponent<KVNTweenManager>();
    int completions = 0;

    std::shared_ptr<Notes> Start(TweenSettings settings)
    {
        // Only a tweener without a callback of its own raises the counter, so tests that bring one
        // must count for themselves.
        if (!settings.onComplete)
            settings.onComplete = [this] { ++completions; };
        auto notes = std::make_shared<Notes>(std::move(settings));
        notes->Start();
        return notes;
    }

    void Update(int times = 1, float seconds = 0.25f)
    {
        for (int time = 0; time < times; ++time)
            manager.DoUpdate({seconds, seconds});
    }
};

TEST_F(Tweeners, RunByTheirSettings)
{
    struct Case
    {
        const char* story;
        TweenSettings settings;
        std::vector<std::string> samples;
        int completions = 1;
    };
    // A tweener that lands exactly on its end shows "1.00" and finishes one update later; one that
    // passes it finishes at once. With a delay of 0.4, the third update stands at 0.5, so 0.1 of
    // 0.5 seconds has run: "0.20". The runtime limits come out as whole rounds: 1.3 seconds are
    // 3.25 loops of 0.4, played as 3, and 1.625 trips there and back of 0.8, played as 2. That is
    // why one ends at 1 and the other at 0.
    const Case cases[] = {
        {"the first update only starts", {}, {"0.00", "0.00", "0.25", "0.50", "0.75", "1.00", "1.00!"}},
        {"no time at all", {.duration = 0}, {"0.00", "1.00!"}},
        {"hardly any time", {.duration = 0.00005f}, {"0.00", "1.00", "1.00!"}},
        {"nothing shows before the delay is over", {.duration = 0.5f, .delay = 0.4f}, {"0.20", "0.70", "1.00!"}},
        {"eased", {.duration = 0.5f, .easing = TweenEasing::QuadIn}, {"0.00", "0.00", "0.25", "1.00", "1.00!"}},
        {"along a curve", {.duration = 0.5f, .animationCurve = AnimationCurve({{0, 3}, {1, 5}})},
            {"3.00", "3.00", "4.00", "5.00", "5.00!"}},
        {"there and back", {.duration = 0.4f, .style = PlayStyle::PingPongOnce},
            {"0.00", "0.00", "0.62", "0.75", "0.12", "0.00!"}},
        {"round and round", {.duration = 0.4f, .style = PlayStyle::Loop, .runtimeLimit = 1.3f},
            {"0.00", "0.00", "0.62", "0.25", "0.88", "0.50", "1.00!"}},
        {"to and fro", {.duration = 0.4f, .style = PlayStyle::PingPong, .runtimeLimit = 1.3f},
            {"0.00", "0.00", "0.62", "0.75", "0.12", "0.50", "0.88", "0.25", "0.00!"}},
        {"without end", {.duration = 0.5f, .style = PlayStyle::Loop},
            {"0.00", "0.00", "0.50", "1.00", "0.50", "1.00", "0.50", "1.00", "0.50", "1.00", "0.50", "1.00", "0.50"},
            0},
    };
    for (const Case& expected : cases)
    {
        SCOPED_TRACE(expected.story);
        completions = 0;
        const auto notes = Start(expected.settings);
        Update(12);
        EXPECT_EQ(notes->samples, expected.samples);
        EXPECT_EQ(completions, expected.completions);
        // The endless loop is the only case that expects no completion, and so the only one still
        // running.
        EXPECT_EQ(notes->tweenRunning(), expected.completions == 0);
    }
}

TEST_F(Tweeners, BeginAnewWhereTheyCameFrom)
{
    const auto notes = Start({.duration = 0.4f, .style = PlayStyle::PingPong, .runtimeLimit = 1.3f});
    Update(12);
    // The run ended on "0.00!", so a last sample without the mark can only come from the reset.
    notes->Reset();
    EXPECT_EQ(notes->samples.back(), "0.00");
}

TEST_F(Tweeners, PlayBackwardsRoundTheLoop)
{
    const auto notes = Start({.duration = 1, .style = PlayStyle::Loop});
    // The tweener stands at 0, so going backwards carries it round to the far end, and the very
    // next update already moves it to 0.75. On its way it shows the 0 itself before it wraps
    // again.
    notes->Play(/*forwards*/ false);
    notes->samples.clear();
    Update(4);
    EXPECT_THAT(notes->samples, ElementsAre("0.75", "0.50", "0.25", "0.00"));
    Update();
    EXPECT_EQ(notes->samples.back(), "0.75");
}

TEST_F(Tweeners, CompleteOnceHoweverTheyEnd)
{
    struct Case
    {
        const char* story;
        bool tweenValueToEnd, callOnComplete;
        std::string lastSample;
        int completions;
    };
    const Case cases[] = {
        {"finished", true, true, "1.00!", 1},
        {"finished silently", true, false, "1.00!", 0},
        {"stopped", false, true, "0.25", 1},
        {"stopped silently", false, false, "0.25", 0},
    };
    for (const auto& [story, tweenValueToEnd, callOnComplete, lastSample, expectedCompletions] : cases)
    {
        SCOPED_TRACE(story);
        completions = 0;
        const auto notes = Start({});
        Update(2);
        notes->Remove(tweenValueToEnd, callOnComplete);
        // Removing it a second time must not complete it again, nor may the updates that follow.
        notes->Remove();
        Update(8);
        EXPECT_EQ(notes->samples.back(), lastSample);
        EXPECT_EQ(completions, expectedCompletions);
    }
}

TEST_F(Tweeners, CompleteAlthoughTheLastStepFails)
{
    // The error has to be announced before it occurs. Throwing in the last step must neither
    // swallow the completion nor make the tweener try that step again: two samples are the start
    // and the failed end.
    ConsoleWatch::ExpectError("no more");
    const auto notes = Start({.duration = 0});
    notes->failsAtTheEnd = true;
    Update(5);
    EXPECT_EQ(notes->samples.size(), 2u);
    EXPECT_EQ(completions, 1);
}

TEST_F(Tweeners, TellOfTheirLife)
{
    std::string story;
    // The second update stands at 0.25, past the delay of 0.1, so the tween begins. The third
    // stands at 0.4, where delay and duration together are over. The cleanup follows one update
    // after the completion.
    const auto notes = Start({.duration = 0.3f, .delay = 0.1f, .onComplete = [&] { story += "completed "; }});
    notes->onTweenBegan.AddListener([&] { story += "began "; });
    notes->onTweenCompleted.AddListener([&] { story += "truly "; });
    // The listener holds the tweener that holds the listener. Unless the callbacks are dropped
    // after the cleanup, neither would ever be freed, and the count below would not fall to 1.
    notes->onTweenCleanup.AddListener([&, notes](KVNTweenerBase&) { story += "gone "; });
    Update();
    EXPECT_EQ(story, "");
    Update();
    EXPECT_EQ(story, "began ");
    Update();
    EXPECT_EQ(story, "began completed truly ");
    Update();
    EXPECT_EQ(story, "began completed truly gone ");
    EXPECT_EQ(notes.use_count(), 1) << "a callback still holds it";
}

TEST_F(Tweeners, ForgetWhoHearsTheirValues)
{
    const auto listener = std::make_shared<int>();
    std::shared_ptr<KVNTweenerBase> ended;  // by the one who hears it, while it starts
    // Each copy of this lambda holds listener, which makes the copies countable. It takes ended by
    // reference, so it removes whichever tweener is being started, in the middle of that tweener's
    // first sample.
    const auto hear = [&ended, listener](auto...) { ended->Remove(/*tweenValueToEnd*/ false); };
    const auto grow = KVNScaleTweener::GetPooledTween(Vector3(1), Vector3(2), cat);
    grow->onTween = hear;
    const std::shared_ptr<KVNTweenerBase> tweeners[] = {grow, KVNVector3Tweener::GetPooledTween({}, {}, hear),
        KVNFloatValueTweener::GetPooledTween(0, 1, hear), KVNStepTweener::GetPooledTween(0, 1, hear),
        std::make_shared<KVNGenericTweener>(KVNGenericTweener::PerformTweenFunction(hear))};
    for (const auto& tweener : tweeners)
    {
        ended = tweener;
        tweener->Start();
    }
    Update(3);
    // The tweeners are still alive in the array, so the count can only be 2 if each has let go of
    // its callback by itself.
    EXPECT_EQ(listener.use_count(), 2) << "ours and that of the one who hears";
}

TEST_F(Tweeners, MayBeStartedAndRemovedByEachOther)
{
    std::shared_ptr<Notes> second, third;
    const auto victim = Start({.style = PlayStyle::Loop});
    // Nobody here keeps the returned pointer; the tweener has to live on until it has completed.
    Start({.duration = 0,
        .onComplete = [&]
        {
            // The victim was started first and has had its turn in this update, hence its two
            // samples, from Start and from the first update. It is removed silently and adds no
            // completion.
            victim->Remove(/*tweenValueToEnd*/ false, /*callOnComplete*/ false);
            // Started in the middle of an update, this one must still run its full course,
            // beginning with an update that moves nothing.
            second = Start({.duration = 0.25f});
            third = Start({});
            // Gone before any update, the third shows only its first sample but still counts as
            // completed. With the second that makes two.
            third->Remove(/*tweenValueToEnd*/ false);
        }});
    Update(6);
    EXPECT_THAT(victim->samples, ElementsAre("0.00", "0.00"));
    EXPECT_THAT(second->samples, ElementsAre("0.00", "0.00", "1.00", "1.00!"));
    EXPECT_THAT(third->samples, ElementsAre("0.00"));
    EXPECT_EQ(completions, 2);
}

TEST_F(Tweeners, RunAgainWhenTheyAreResetAtTheirEnd)
{
    // Declared beforehand because the callback reads it later, once Start has returned and the
    // pointer is set.
    std::shared_ptr<Notes> notes;
    notes = Start({.duration = 0,
        .onComplete = [&]
        {
            if (++completions < 3)
                notes->Reset();
        }});
    Update(9);
    EXPECT_EQ(completions, 3);
}

TEST_F(Tweeners, OutliveTheirTarget)
{
    KVNScaleTweener::GetPooledTween(Vector3(1), Vector3(2), cat, {.onComplete = [&] { ++completions; }})->Start();
    Update(2);
    cat.Destroy();
    // From here on the target is gone while its tweener still has most of its second to run. It
    // must not touch the target, yet must complete once.
    world.DestroyDoomed();
    Update(9);
    EXPECT_EQ(completions, 1);
}

TEST_F(Tweeners, AreFoundByWhatTheyMove)
{
    auto& rect = cat.AddComponent<UIRect>();
    SceneObject& dog = world.root().AddChild("dog");
    // This one moves a component of cat, not cat itself, and has to be found under cat all the
    // same.
    const auto move = KVNAnchoredPositionTweener::GetPooledTween({0, 0}, {8, 0}, rect);
    const auto grow = KVNScaleTweener::GetPooledTween(Vector3(1), Vector3(2), cat);
    const auto other = KVNScaleTweener::GetPooledTween(Vector3(1), Vector3(2), dog);
    move->Start();
    Update();
    other->Start();
    grow->Start();
    // Those just started count before their first update, and the order is that of starting.
    EXPECT_THAT(manager.GetTweenersForTarget(cat), ElementsAre(move, grow));

    // Removing them takes their values to the end, so nothing is left halfway: 8 for the position
    // and 2 for the scale.
    manager.RemoveTweenersForTarget(cat);
    Update();
    EXPECT_FALSE(manager.HasTweenersForTarget(cat));
    EXPECT_TRUE(manager.HasTweenersForTarget(dog));
    EXPECT_EQ(rect.anchoredPosition(), Vector2(8, 0));
    EXPECT_EQ(cat.localScale(), Vector3(2));
}

TEST_F(Tweeners, HoldTheFullFrameRateWhileTheyMove)
{
    KVNAudioSourceVolumeTweener::GetPooledTween(0, 1, cat.AddComponent<AudioSource>())->Start();
    Update();
    EXPECT_EQ(cat.GetComponent<AudioSource>()->volume(), 0);
    // A volume tweener does not ask for the full frame rate, while an ordinary one does so from
    // its start, before any update.
    EXPECT_FALSE(manager.AreBlockFrameRateTweenersActive());
    Start({.duration = 0.25f});
    EXPECT_TRUE(manager.AreBlockFrameRateTweenersActive());
    Update(4);
    EXPECT_FALSE(manager.AreBlockFrameRateTweenersActive());
}

TEST_F(Tweeners, WriteWhatTheyAreMadeFor)
{
    // Sampling directly needs neither Start nor the manager, and allows factors past 1.
    const auto show = [](const std::shared_ptr<KVNTweenerBase>& tweener, float factor)
    { tweener->SampleTween(factor, /*isFinished*/ false); };
    SceneObject& kitten = cat.AddChild("kitten");
    // With its parent at 10, the kitten's local and world positions differ, so a mix-up of the two
    // would show.
    cat.SetLocalPosition({10, 0, 0});

    const auto move = KVNPositionTweener::GetPooledTween({0, 0, 0}, {4, 2, 0}, kitten);
    Vector3 heard;
    move->onTween = [&](const Vector3& place) { heard = place; };
    show(move, 1.5f);
    EXPECT_EQ(kitten.localPosition(), Vector3(6, 3, 0)) << "places may swing past their end";
    EXPECT_EQ(heard, Vector3(6, 3, 0));
    move->tweenInWorldSpace = true;
    show(move, 1);
    EXPECT_EQ(kitten.position(), Vector3(4, 2, 0));

    const KVNBezierCurve bow({0, 0, 0}, {4, 8, 0}, {8, 0, 0});
    const auto fly = KVNBezierCurvePositionTweener::GetPooledTween(bow, kitten);
    // Halfway along a quadratic curve the weights are 0.25, 0.5 and 0.25, so x is 0.5 times 4 plus
    // 0.25 times 8, and y is 0.5 times 8.
    show(fly, 0.5f);
    EXPECT_EQ(kitten.localPosition(), Vector3(4, 4, 0));
    show(fly, 1.5f);
    EXPECT_EQ(kitten.localPosition(), Vector3(8, 0, 0)) << "a curve is not left";

    show(KVNBezierCurvePositionTweener::GetPooledTween({0, 0, 0}, {2, 4, 0}, {4, 0, 0}, kitten), 0.5f);
    EXPECT_EQ(kitten.localPosition(), Vector3(2, 2, 0));
    const auto drift = KVNPositionAlongCurveTweener::GetPooledTween({0, 2, 0}, {0, 8, 0}, kitten);
    show(drift, 1);
    EXPECT_LT(glm::distance(kitten.localPosition(), Vector3(-1, 8, 0)), 1e-5f) << "to the left of its way up";

    const auto turn = KVNRotationTweener::GetPooledTween({0, 0, 0}, {0, 0, 720}, kitten);
    // 0.625 of 720 degrees are 450, one full turn and 90. In world space the parent's 30 are taken
    // off again, which leaves 60 locally.
    show(turn, 0.625f);
    EXPECT_NEAR(kitten.localEulerAngles().z, 90, 0.01f);
    cat.SetLocalEulerAngles({0, 0, 30});
    turn->tweenInWorldSpace = true;
    show(turn, 0.625f);
    EXPECT_NEAR(kitten.localEulerAngles().z, 60, 0.01f);

    auto& group = kitten.AddComponent<CanvasGroup>();
    show(KVNCanvasGroupAlphaTweener::GetPooledTween(0, 0.5f, group), 1.5f);
    EXPECT_EQ(group.alpha(), 0.5f) << "colours and amounts stop there";

    auto& label = kitten.AddComponent<Label>();
    show(KVNUIGraphicColorTweener::GetPooledTween(Color::black, Color::white, label), 0.5f);
    EXPECT_EQ(label.color(), (Color{0.5f, 0.5f, 0.5f, 1}));
    show(KVNNumericLabelTweener::GetPooledTween(
             0, 10, label, [](float value) { return std::to_string(static_cast<int>(value)) + " points"; }),
        0.7f);
    EXPECT_EQ(label.text(), "7 points");

    auto& slider = kitten.AddComponent<Slider>();
    show(KVNSliderValueTweener::GetPooledTween(0.2f, 0.6f, slider), 0.5f);
    EXPECT_NEAR(slider.value(), 0.4f, 1e-6f);

    SceneObject& shelf = world.root().AddChild("shelf");
    shelf.AddComponent<UIRect>();
    auto& room = shelf.AddComponent<LayoutElement>();
    // The setter is handed over as a member pointer, so the caller chooses which property of the
    // element is written.
    show(KVNLayoutElementTweener::GetPooledTween(0, 80, room, &LayoutElement::SetPreferredHeight), 0.25f);
    EXPECT_EQ(room.preferredHeight(), 20);

    auto& shelfRect = *shelf.uiRect();
    show(KVNRectTransformSizeTweener::GetPooledTween({0, 0}, {40, 20}, shelfRect), 0.5f);
    EXPECT_EQ(shelfRect.size(), Vector2(20, 10));

    auto& sprite = cat.AddComponent<SpriteRenderer>();
    show(KVNSpriteRendererColorTweener::GetPooledTween(Color::white, Color::clear, sprite), 1);
    EXPECT_EQ(sprite.color, Color::clear);

    Mesh mesh;
    mesh.vertices.resize(3);
    // The mesh has vertices but was given no colours, so the tweener must provide one for each
    // vertex.
    show(KVNVertexColorTweener::GetPooledTween(Color::white, Color::clear, mesh), 1);
    EXPECT_THAT(mesh.colors, ElementsAre(Color::clear, Color::clear, Color::clear));

    Material flash(Look::Bright);
    const auto brighten = KVNMaterialColorNamedTweener::GetPooledTween(Color::clear, Color::white, flash);
    brighten->colorName = "_ColorAdd";
    show(brighten, 1);
    EXPECT_EQ(flash.colorAdd, Color::white);
    EXPECT_EQ(flash.color, Color::white);
}

TEST_F(Tweeners, SpinShakeAndBounceFromWhereTheyFindTheirTarget)
{
    cat.SetLocalEulerAngles({10, 20, 30});
    const auto spin = std::make_shared<KVNSpinTween>(2.0f, Ref(&cat));
    // Two turns are 720 degrees: 0.125 of them are 90, and 0.75 are 540, seen as 180. The turning
    // axis counts from 0 and not from the 30 it had, while the other two keep their 10 and 20.
    for (const auto& [factor, angle] : {std::pair(0.125f, 90.0f), {0.75f, 180.0f}, {1.0f, 0.0f}})
    {
        spin->SampleTween(factor, /*isFinished*/ false);
        EXPECT_LT(glm::distance(cat.localEulerAngles(), Vector3(10, 20, angle)), 0.01f) << factor;
    }
    const auto flip = std::make_shared<KVNSpinTween>(1.0f, Ref(&cat));
    flip->rotateX = true;
    flip->rotateZ = false;
    for (const float factor : {0.2f, 0.3f, 0.4f, 0.7f})
    {
        flip->SampleTween(factor, /*isFinished*/ false);
        const Quaternion expected = RotationFromEuler({360 * factor, 20, 0});
        // A quaternion and its negative are the same rotation, so only the size of the dot product
        // counts. Euler angles read back would be ambiguous once x passes 90 degrees.
        EXPECT_NEAR(std::abs(glm::dot(cat.localRotation(), expected)), 1, 1e-4f) << factor;
    }

    cat.SetLocalPosition({5, 0, 0});
    const auto shake = KVNShakeTween::GetPooledTween(3, {1, 0, 0}, cat);
    // Three shakes make each a third of the whole: it begins at 5 - 1, is at 5 + 1 halfway through
    // the shake, and is back at 4 after it. The factor 0.25 is three quarters through the first
    // and crosses 5.
    for (const auto& [factor, place] : {std::pair(0.0f, 4.0f), {1 / 6.0f, 6.0f}, {0.25f, 5.0f}, {1 / 3.0f, 4.0f}})
    {
        shake->SampleTween(factor, /*isFinished*/ false);
        EXPECT_NEAR(cat.localPosition().x, place, 1e-4f) << factor;
    }
    // The finishing step puts the target back exactly where it was found.
    shake->SampleTween(1, /*isFinished*/ true);
    EXPECT_EQ(cat.localPosition().x, 5);

    cat.SetLocalScale({2, 2, 2});
    const auto bounce = std::make_shared<KVNBounceTweener>(Ref(&cat));
    // The widths are multiples of the scale found, 2: it begins at 1.2 times, dips to 0.9 times
    // and settles at 1, also past the end.
    for (const auto& [factor, width] : {std::pair(0.0f, 2.4f), {0.35f, 1.8f}, {1.0f, 2.0f}, {1.2f, 2.0f}})
    {
        bounce->SampleTween(factor, /*isFinished*/ false);
        EXPECT_NEAR(cat.localScale().x, width, 1e-5f) << factor;
    }
}

TEST_F(Tweeners, CountInWholeSteps)
{
    std::vector<int> told;
    const auto count = [&](int from, int to)
    {
        told.clear();
        // Over two seconds, each update moves the count from 0 to 4 by only half a step, yet each
        // whole number must be told just once. Even a count that goes nowhere tells its number.
        KVNStepTweener::GetPooledTween(from, to, [&](int value) { told.push_back(value); }, {.duration = 2})->Start();
        Update(12);
        return told;
    };
    EXPECT_THAT(count(0, 4), ElementsAre(0, 1, 2, 3, 4));
    EXPECT_THAT(count(4, 0), ElementsAre(4, 3, 2, 1, 0));
    EXPECT_THAT(count(7, 7), ElementsAre(7));
}

TEST_F(Tweeners, AreAsGoodAsNewOnceTheyAreSetUpAgain)
{
    const auto notes = Start({.duration = 0.25f, .animationCurve = AnimationCurve({{0, 3}, {1, 5}})});
    // Playing backwards is one of the things the new set-up must undo.
    notes->Play(/*forwards*/ false);
    Update(5);
    notes->Init({.duration = 0.5f, .onComplete = [&] { completions += 10; }});
    notes->samples.clear();
    notes->Start();
    Update(5);
    EXPECT_THAT(notes->samples, ElementsAre("3.00", "3.00", "4.00", "5.00", "5.00!")) << "only the curve has stayed";
    // The first run raised the counter by 1, the new callback by 10; the old callback must not be
    // called again.
    EXPECT_EQ(completions, 11);
    EXPECT_EQ(notes->tweenAmountPerDelta(), 2);
}

TEST_F(Tweeners, LeadAClipInItsOwnTime)
{
    auto clip = std::make_shared<AnimationClip>();
    clip->length = 0.5f;
    // The track rises from 0 to 2 in half a second, so a quarter of a second after the starting
    // update x stands at 1.
    clip->tracks = {{"", AnimatedProperty::X, AnimationCurve({{0, 0, 4, 4}, {0.5f, 2, 4, 4}})}};
    auto& player = cat.AddComponent<AnimationPlayer>();
    player.defaultClip = clip;
    const auto move = KVNVessaAnimationTweener::GetPooledTween(player);
    move->Start();
    Update(2);
    EXPECT_EQ(cat.localPosition().x, 1);
    // Settings without a duration must fall back to the clip's length, not to the usual one
    // second.
    move->Init({});
    EXPECT_EQ(move->duration, 0.5f) << "in the clip's own time again";

    // A missing clip must not keep anybody waiting.
    ConsoleWatch::ExpectError("Failed to create animation tweener. No clip and no default clip on animation");
    ConsoleWatch::ExpectError("The clip is missing");
    player.defaultClip = nullptr;
    // With neither a clip nor a default, both errors are reported, and the tweener still completes
    // with the first update.
    KVNVessaAnimationTweener::GetPooledTween(player, nullptr, {.onComplete = [&] { ++completions; }})->Start();
    Update();
    EXPECT_EQ(completions, 1);
}

TEST_F(Tweeners, CallLater)
{
    std::make_shared<KVNGenericTweener>(0.4f, [&] { ++completions; })->Start();
    Update(2);
    EXPECT_EQ(completions, 0);
    // The second update stood at 0.25 seconds; this one reaches 0.5 and passes the 0.4.
    Update();
    EXPECT_EQ(completions, 1);
}
