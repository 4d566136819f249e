#include "engine/motion/RigPlayer.h"

#include <gtest/gtest.h>

#include "engine/scene/World.h"

using enum AnimatedProperty;

namespace
{
/// A square of one unit whose lower left corner is there.
Rig::Part Square(const char* name, Vector2 corner)
{
    const Vector2 half{0, 0.5f}, left = corner + half;
    return {.name = name, .pivot = corner + Vector2(0.5f), .ribs = {{left, half}, {left + Vector2(1, 0), half}}};
}

AnimationClipPtr MakeClip(const char* name, AnimatedProperty property, float value)
{
    auto clip = std::make_shared<AnimationClip>();
    clip->name = name;
    clip->length = 1;
    clip->tracks.push_back({"", property, AnimationCurve({{0, value}})});
    return clip;
}
}  // namespace

/// A body of one cell, and on the cell above it a head that stays upright, with an open and a closed eye.
struct Figure : testing::Test
{
    enum Parts
    {
        BODY,
        HEAD,
        OPEN,
        CLOSED
    };

    World world;
    std::shared_ptr<Rig> rig = std::make_shared<Rig>();
    RigPlayer& player = world.root().AddComponent<RigPlayer>();

    Figure()
    {
        rig->parts = {
            Square("body", {0, 0}), Square("head", {0, 1}), Square("eye", {0, 1}), Square("eye_closed", {0, 1})};
        rig->parts[HEAD].upright = Vector2(0.5f, 1.5f);
        rig->parts[OPEN].group = rig->parts[CLOSED].group = HEAD;
        rig->parts[CLOSED].replaces = OPEN;
        rig->parts[CLOSED].isHiddenAtRest = true;
        rig->uv.resize(16);
        rig->bounds = {0, 0, 1, 2};
    }

    /// The clip's only track leads that part; -1 is the whole figure.
    void Animate(const char* name, AnimatedProperty property, float value, int part)
    {
        const AnimationClipPtr clip = MakeClip(name, property, value);
        rig->animations.push_back({clip, {{&clip->tracks[0], part}}});
    }

    /// Lower left, upper left, lower right, upper right.
    Vector2 CornerOf(Parts part, int corner) const
    {
        return player.mesh()->vertices[static_cast<std::size_t>(part * 4 + corner)];
    }
    bool IsShown(Parts part) const { return glm::distance(CornerOf(part, 0), CornerOf(part, 3)) > 0.1f; }
};

#define EXPECT_PLACE(actual, x, y) EXPECT_LT(glm::distance(actual, Vector2(x, y)), 1e-5f)

TEST_F(Figure, KeepsItsHeadUprightHoweverItIsTurned)
{
    player.SetRig(rig);
    EXPECT_PLACE(CornerOf(HEAD, 0), 0, 1);

    // The whole model is turned a quarter to the left by its object; within it the head turns back.
    player.SetTurn(90);
    EXPECT_PLACE(CornerOf(BODY, 0), 0, 0);
    EXPECT_PLACE(CornerOf(HEAD, 0), 0, 2);
    EXPECT_PLACE(CornerOf(OPEN, 0), 0, 2);
}

TEST_F(Figure, HopsUpwardsHoweverItIsTurned)
{
    Animate("Hop", Y, 0.5f, -1);
    player.SetRig(rig);
    player.SetTurn(90);
    player.Play("Hop", /*isLooping*/ false);
    EXPECT_PLACE(CornerOf(BODY, 0), 0.5f, 0);
}

TEST_F(Figure, LeansOverItsHingeWithoutLeavingIt)
{
    Animate("Lean", Lean, 1, HEAD);
    rig->parts[HEAD].pivot = {0.5f, 1};
    player.SetRig(rig);
    player.Play("Lean", /*isLooping*/ false);
    EXPECT_PLACE(CornerOf(HEAD, 0), 0, 1);
    EXPECT_PLACE(CornerOf(HEAD, 1), 1, 2);
}

TEST_F(Figure, ShowsOneEyeInPlaceOfTheOther)
{
    Animate("Blink", Shown, 1, CLOSED);
    player.SetRig(rig);
    EXPECT_TRUE(IsShown(OPEN) && !IsShown(CLOSED));
    player.Play("Blink", /*isLooping*/ false);
    EXPECT_TRUE(!IsShown(OPEN) && IsShown(CLOSED));
    player.Stop();
    EXPECT_TRUE(IsShown(OPEN) && !IsShown(CLOSED));
}

TEST_F(Figure, TellsOnceWhenAClipHasEnded)
{
    Animate("Clip", Y, 1, BODY);
    rig->pace = 2;
    player.SetRig(rig);
    EXPECT_EQ(player.Play("Unknown", /*isLooping*/ false), nullptr);

    int numCompletions = 0;
    const auto play = [&](bool isLooping)
    {
        const auto playing = player.Play("Clip", isLooping);
        playing->onCompleted = [&] { ++numCompletions; };
        EXPECT_EQ(playing->duration, 0.5f);
    };

    play(/*isLooping*/ false);
    player.DoFrame(0.4f);
    EXPECT_EQ(numCompletions, 0);
    play(/*isLooping*/ true);  // the one before is forgotten
    player.DoFrame(0.4f);
    EXPECT_EQ(numCompletions, 0);
    for (int frame = 0; frame < 5; ++frame)
        player.DoFrame(0.4f);
    EXPECT_EQ(numCompletions, 1);
}

TEST_F(Figure, PlaysSeveralClipsAtOnce)
{
    Animate("Hop", Y, 1, BODY);
    Animate("Sink", Y, -1, BODY);
    Animate("Nod", X, 1, HEAD);
    player.SetRig(rig);
    player.Play("Hop", /*isLooping*/ true);
    player.Play("Nod", /*isLooping*/ false, /*track*/ 1);
    player.DoFrame(0.2f);
    EXPECT_PLACE(CornerOf(BODY, 0), 0, 1);
    EXPECT_PLACE(CornerOf(HEAD, 0), 1, 1);

    // The higher track has its way, and what waits on it begins after the clip and its delay.
    bool hasStarted = false;
    player.Enqueue("Sink", /*isLooping*/ false, /*track*/ 1, /*delay*/ 0.5f)->onStarted = [&] { hasStarted = true; };
    for (const float seconds : {0.7f, 0.4f})
        player.DoFrame(seconds);
    EXPECT_FALSE(hasStarted);
    for (const float seconds : {0.3f, 0.2f})
        player.DoFrame(seconds);
    EXPECT_TRUE(hasStarted);
    EXPECT_PLACE(CornerOf(BODY, 0), 0, -1);
    EXPECT_EQ(player.GetPlaying("Nod"), nullptr);

    player.StopTrack(1);
    EXPECT_PLACE(CornerOf(BODY, 0), 0, 1);
    EXPECT_EQ(player.GetPlaying(1), nullptr);

    // Also on a free track.
    hasStarted = false;
    player.Enqueue("Sink", /*isLooping*/ false, /*track*/ 1, /*delay*/ 0.5f)->onStarted = [&] { hasStarted = true; };
    player.DoFrame(0.4f);
    EXPECT_FALSE(hasStarted);
    EXPECT_PLACE(CornerOf(BODY, 0), 0, 1);
    player.DoFrame(0.2f);
    EXPECT_TRUE(hasStarted);
    player.DoFrame(0.2f);
    EXPECT_PLACE(CornerOf(BODY, 0), 0, -1);
}
