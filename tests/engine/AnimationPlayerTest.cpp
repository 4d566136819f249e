/*
 * Samples small clips on a cat made of scene objects and compares the poses with numbers worked
 * out by hand. A clip names its parts by their path below the object that holds the player, and a
 * sample moves a part relative to the place where it rests. The tests on the cat therefore ask
 * what becomes of that rest after another clip, a move from outside or the loss of a part. Others
 * read clips from JSON, where expected console errors are announced before the load that prints
 * them.
 */
#include "engine/motion/AnimationPlayer.h"

#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "engine/data/Fields.h"
#include "engine/scene/World.h"
#include "engine/world/SpriteRenderer.h"

using enum AnimatedProperty;

namespace
{
AnimationClipPtr MakeClip(std::vector<AnimationTrack> tracks)
{
    auto clip = std::make_shared<AnimationClip>();
    clip->length = 1;
    clip->tracks = std::move(tracks);
    return clip;
}

AnimationCurve Curve(std::vector<AnimationCurve::Key> keys)
{
    return AnimationCurve(std::move(keys));
}
}  // namespace

TEST(AnimationCurve, IsEasedBetweenItsKeysAndStillOutside)
{
    // Keys without slopes are flat: 1.5 lies a quarter of the way from 1 to 3, which gives 3/16 -
    // 2/64 = 0.15625 of the difference of 10, hence 11.5625. Slopes of 1 at both ends make the
    // same curve a straight line.
    const AnimationCurve eased = Curve({{1, 10}, {3, 20}});
    const AnimationCurve straight = Curve({{0, 0, 1, 1}, {2, 2, 1, 1}});
    struct Case
    {
        const AnimationCurve& curve;
        float time, expected;
    };
    const Case cases[] = {{eased, 0, 10}, {eased, 1.5f, 11.5625f}, {eased, 2, 15}, {eased, 9, 20},
        {straight, 0.5f, 0.5f}, {straight, 1.7f, 1.7f}};
    for (const auto& [curve, time, expected] : cases)
        EXPECT_NEAR(curve.Evaluate(time), expected, 1e-5f) << time;
}

/// A cat with a face that can smile, and two paws.
struct CatWithFace : testing::Test
{
    // Must stay the first member, since the references below are initialized from it in the order
    // of their declaration.
    World world;
    SceneObject& cat = world.root().AddChild("cat");
    SceneObject& face = cat.AddChild("face");
    SceneObject& smile = face.AddChild("smile");
    SceneObject& leftPaw = cat.AddChild("paw1");
    SceneObject& rightPaw = cat.AddChild("paw2");
    AnimationPlayer& player = cat.AddComponent<AnimationPlayer>();

    CatWithFace()
    {
        // Away from the origin, so that a move added to the resting place differs from one that
        // replaces it.
        face.SetLocalPosition({5, 5, 1});
        smile.SetActive(false);
    }
};

TEST_F(CatWithFace, MovesFromWhereItsPartsStandAndBack)
{
    // The empty path is the cat itself, "paw*" leads both paws, and "hat" finds nothing, which
    // must not keep the others from moving.
    const auto nod = MakeClip({{"face", Y, Curve({{0, 0}, {1, -2}})}, {"face/smile", Shown, Curve({{0, 0}, {0.5f, 1}})},
        {"paw*", Rotation, Curve({{0, 30}})}, {"", ScaleX, Curve({{0, 2}})}, {"hat", X, Curve({{0, 1}})}});
    // Easing would have brought the curve to about 0.999 by now, yet the smile has to stay hidden
    // until its key at 0.5 is reached.
    player.Sample(nod, 0.49f);
    EXPECT_FALSE(smile.isActive());

    player.Sample(nod, 1);
    EXPECT_EQ(face.localPosition(), Vector3(5, 3, 1));
    EXPECT_TRUE(smile.isActive());
    EXPECT_NEAR(leftPaw.localEulerAngles().z, 30, 1e-3f);
    EXPECT_NEAR(rightPaw.localEulerAngles().z, 30, 1e-3f);
    EXPECT_EQ(cat.localScale(), Vector3(2, 1, 1));

    // What the next clip does not lead stands as it did.
    player.Sample(MakeClip({{"paw1", Rotation, Curve({{0, 10}})}}), 0);
    EXPECT_EQ(face.localPosition(), Vector3(5, 5, 1));
    EXPECT_FALSE(smile.isActive());
    EXPECT_NEAR(leftPaw.localEulerAngles().z, 10, 1e-3f);
    EXPECT_NEAR(rightPaw.localEulerAngles().z, 0, 1e-3f);
    EXPECT_EQ(cat.localScale(), Vector3(1));
}

TEST_F(CatWithFace, IsMovedBySomebodyElseMeanwhile)
{
    const auto nod = MakeClip({{"face", Y, Curve({{0, -2}})}});
    player.Sample(nod, 0);
    face.SetLocalPosition({9, 9, 1});
    // The player has to tell its own moves from those of others: 9 is a new resting place and
    // gives 7, but the second sample must not take that 7 for another one and arrive at 5.
    player.Sample(nod, 0);
    player.Sample(nod, 0);
    EXPECT_EQ(face.localPosition(), Vector3(9, 7, 1));

    // Writes back the y of 7 that the player itself has set, so y still rests at 9 while x gets a
    // new place.
    face.SetLocalPosition({3, face.localPosition().y, 1});
    player.Sample(nod, 0);
    EXPECT_EQ(face.localPosition(), Vector3(3, 7, 1)) << "only along the other axis";
}

TEST_F(CatWithFace, ChangesItsMotionWithoutAJump)
{
    player.Sample(MakeClip({{"face", Y, Curve({{0, 4}})}}), 0);
    const auto turn = MakeClip({{"face", X, Curve({{0, 8}})}});
    // A blend of 0 keeps the pose of the former clip whole. At 0.25 x has gone a quarter of the
    // way from 5 to 13 and y a quarter of the way back from 9 to 5.
    player.Sample(turn, 0, /*blend*/ 0);
    EXPECT_EQ(face.localPosition(), Vector3(5, 9, 1));
    player.Sample(turn, 0, /*blend*/ 0.25f);
    EXPECT_EQ(face.localPosition(), Vector3(7, 8, 1));
    player.Sample(turn, 0);
    EXPECT_EQ(face.localPosition(), Vector3(13, 5, 1));
}

TEST_F(CatWithFace, TakesThePoseThatAPartAsksForWhenItIsSwitchedOn)
{
    struct Surprise : Component
    {
        static void DeclareFields(FieldList&) {}
        // Runs in the middle of the outer sample, which has just switched the smile on, and so
        // samples the same player a second time.
        void DoEnable() override { GetComponentInParents<AnimationPlayer>()->Sample(startle, 0); }
        AnimationClipPtr startle;
    };
    // The smile is still inactive here, so there is time to set the clip before the component is
    // enabled.
    smile.AddComponent<Surprise>().startle =
        MakeClip({{"paw*", Y, Curve({{0, 3}})}, {"face", Y, Curve({{0, 1}})}, {"", ScaleX, Curve({{0, 2}})}});
    player.Sample(MakeClip({{"face/smile", Shown, Curve({{0, 1}})}, {"paw1", X, Curve({{0, 7}})}}), 0);

    // The inner pose wins as a whole: the 7 along x from the outer clip must not be left on the
    // paw.
    EXPECT_EQ(leftPaw.localPosition(), Vector3(0, 3, 0));
    EXPECT_EQ(face.localPosition(), Vector3(5, 6, 1));
    EXPECT_EQ(cat.localScale(), Vector3(2, 1, 1));
    EXPECT_FALSE(smile.isActive()) << "only the first pose shows it";
}

TEST_F(CatWithFace, GoesOnWhenAPartIsLost)
{
    const auto nod = MakeClip({{"face", Y, Curve({{0, -2}})}, {"paw1", Y, Curve({{0, 1}})}});
    player.Sample(nod, 0);
    face.Destroy();
    // Only now is the face really gone, while the player has already led it with the same clip.
    world.DestroyDoomed();
    player.Sample(nod, 0);
    EXPECT_EQ(leftPaw.localPosition().y, 1);
}

TEST(AnimationClip, ReadsWhatIsRightInItsFile)
{
    const OwnAssets assets;
    // One track of three is usable. The unknown property and the keys that run from 1 back to 0
    // each cost their own track, not the whole clip.
    assets.Write("wave.json", R"({"length": 0.8, "tracks": {
        "paw1": {"rot": [[0, 0], [0.4, 30, 1, 2]], "colour": [[0, 1]]},
        "paw2": {"y": [[1, 0], [0, 1]]}}})");
    ConsoleWatch::ExpectError("wave.json: paw1, colour: no such property");
    ConsoleWatch::ExpectError("wave.json: paw2, y: the keys are not in the order of their seconds");
    ConsoleWatch::ExpectError("nothing.json");

    const AnimationClipPtr wave = AnimationClip::Load("wave.json");
    EXPECT_EQ(wave->name, "wave");
    EXPECT_EQ(wave->length, 0.8f);
    ASSERT_EQ(wave->tracks.size(), 1u);
    EXPECT_EQ(wave->tracks[0].property, Rotation);
    EXPECT_EQ(wave->tracks[0].curve.Evaluate(0.4f), 30);
    // A second load yields the very same clip, and a missing file yields an empty one rather than
    // null.
    EXPECT_EQ(AnimationClip::Load("wave.json"), wave);
    EXPECT_TRUE(AnimationClip::Load("nothing.json")->tracks.empty());

    assets.Write("short.json", R"({"length": 0, "tracks": {"paw1": {"rot": [[0, 0], [0.4, 30]]}}})");
    ConsoleWatch::ExpectError("short.json: its length must be above 0");
    // The time of the last key stands in for the useless length.
    EXPECT_EQ(AnimationClip::Load("short.json")->length, 0.4f);
}

namespace
{
struct Bell : Component
{
    // The clip calls operations by name, so Ring has to be declared under the name that the JSON
    // uses.
    static void DeclareFields(FieldList& fields) { fields.AddOperation("Ring", &Bell::Ring); }
    void Ring() { ++timesRung; }
    int timesRung = 0;
};
}  // namespace

TEST_F(CatWithFace, IsTintedAndCalled)
{
    const OwnAssets assets;
    assets.Write("blush.json", R"({"length": 1, "tracks": {}, "tints": {"face": [[0, "#FFFFFF"], [1, "#FF0000"]]},
        "calls": [[0, "Ring"], [0.5, "Ring"]]})");
    const AnimationClipPtr blush = AnimationClip::Load("blush.json");
    auto& picture = face.AddComponent<SpriteRenderer>();
    picture.color = {1, 0.5f, 1, 1};
    Bell& bell = cat.AddComponent<Bell>();

    // Half way from white to red is (1, 0.5, 0.5), which multiplies the picture's own color: green
    // becomes 0.5 * 0.5 = 0.25.
    player.Sample(blush, 0.5f);
    EXPECT_EQ(picture.color, Color(1, 0.25f, 0.5f, 1));
    EXPECT_EQ(bell.timesRung, 0) << "a pose by itself calls nothing";
    // Beginning at -1 puts the call at 0 clearly inside the span. The next span starts where this
    // one ended, so the call at 0.5 comes once.
    player.CallBetween(*blush, -1, 0.4f);
    EXPECT_EQ(bell.timesRung, 1);
    player.CallBetween(*blush, 0.4f, 1);
    EXPECT_EQ(bell.timesRung, 2);
    // No clip at all gives the parts back as they were, the color included.
    player.Sample(nullptr, 0);
    EXPECT_EQ(picture.color, Color(1, 0.5f, 1, 1));
}
