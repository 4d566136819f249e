/*
 * Puts one cat through its moods frame by frame and compares the vertices, colors and rotation of
 * its figure with what they were at rest. The fixture fetches the cat and gives the world a tween
 * manager; Pass moves both on by the same steps, so a test sets a status, lets time pass and then
 * looks. Tests that switch the skin call FinishLoading before they look at the cat again.
 */
#include "board/Cats.h"
#include "engine/scene/SceneObject.h"
#include "presentation/tweens/KVNTweenManager.h"

/// One cat of the tray, and time that passes for it.
struct Moods : Cats
{
    Ref<NimbrelSkinController> cat = manager.FetchCat(CatType::horizontalBlock_90);
    KVNTweenManager& tweens = world.root().AddComponent<KVNTweenManager>();

    // Runs whole frames, so time is rounded up: Pass(FRAME_SECONDS) is one frame, as passed then
    // equals seconds and the loop ends.
    void Pass(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += FRAME_SECONDS)
        {
            tweens.DoUpdate({FRAME_SECONDS, FRAME_SECONDS});
            cat->DoUpdate({FRAME_SECONDS, FRAME_SECONDS});
            NextFrame();
        }
    }
    // Asks the cat anew at each call, so that after a switch of skins it yields the new figure.
    // Copy the vertices to compare them later.
    const Mesh& mesh() const { return *cat->skinInterface()->meshRenderer()->mesh; }
};

TEST_F(Moods, LetARestingCatDoSomethingNowAndThen)
{
    cat->SetIdleCatStatus();
    const std::vector<Vector3> rest = mesh().vertices;
    Pass(3);
    EXPECT_EQ(mesh().vertices, rest);

    bool hasMoved = false;
    // Looks after each single frame, since a short move may be over and the cat back at rest by
    // the end.
    for (int frame = 0; frame < 6 * 60; ++frame)
    {
        Pass(FRAME_SECONDS);
        hasMoved |= mesh().vertices[0] != rest[0] || mesh().vertices.back() != rest.back();
    }
    EXPECT_TRUE(hasMoved);
    EXPECT_EQ(cat->activeAnimation(), CatAnimationState::Idle);
}

TEST_F(Moods, LetACatThatLiesWellSleepThroughOtherMoves)
{
    cat->SetNeutralCatStatus();
    const std::vector<Vector3> awake = mesh().vertices;
    Pass(10);
    const std::vector<Vector3> asleep = mesh().vertices;
    EXPECT_NE(asleep, awake);

    // Being told 60 times to be neutral, over 30 seconds, must neither wake the sleeper nor start
    // its falling asleep afresh.
    for (int move = 0; move < 60; ++move)
    {
        cat->SetNeutralCatStatus();
        Pass(0.5f);
        ASSERT_EQ(mesh().vertices, asleep) << "a sleeper must cost no drawing";
    }
}

TEST_F(Moods, GoOnInSkinsThatWereChosenOutOfSight)
{
    // Cats rage with their parts, blocks as a whole.
    const auto placeOf = [](const NimbrelSkinController& controller, std::size_t vertex)
    {
        // Goes from the figure's space through the world into the controller's. Thus moved parts
        // and a moved figure both show, while the places of the two cats cancel out.
        const MeshRenderer& figure = *controller.skinInterface()->meshRenderer();
        return controller.object().InverseTransformPoint(figure.object().TransformPoint(figure.mesh->vertices[vertex]));
    };
    const auto calmCat = manager.FetchCat(cat->catType());
    const auto isRaging = [&]
    {
        // Takes the same index in both cats, which therefore need equally many vertices. The 0.01
        // allows for rounding in the transforms.
        for (std::size_t vertex = 0; vertex < mesh().vertices.size(); ++vertex)
            if (glm::distance(placeOf(*cat, vertex), placeOf(*calmCat, vertex)) > 0.01f)
                return true;
        return false;
    };

    cat->SetAngryCatStatus();
    SceneObject& playfield = *cat->object().parent();
    // The anger was set once, before the loop, and has to outlast both switches.
    for (const SkinType skinType : {SkinType::Block, SkinType::Cat})
    {
        playfield.SetActive(false);
        manager.SwitchToSkinType(skinType);
        FinishLoading();
        playfield.SetActive(true);
        bool hasRaged = false;
        for (int frame = 0; frame < 12; ++frame)
        {
            Pass(FRAME_SECONDS);
            hasRaged |= isRaging();
        }
        EXPECT_EQ(cat->activeAnimation(), CatAnimationState::Angry);
        EXPECT_TRUE(hasRaged) << (skinType == SkinType::Block ? "as a block" : "as a cat");
    }
}

TEST_F(Moods, CalmDownInASkinThatInterruptsAHappyHop)
{
    cat->SetHappyCatStatus(/*loop*/ false);
    // No time has passed since the hop began, so it is surely unfinished.
    manager.SwitchToSkinType(SkinType::Block);
    FinishLoading();
    EXPECT_EQ(cat->activeAnimation(), CatAnimationState::Neutral);
}

TEST_F(Moods, EndAtOnceWhereASkinKnowsNone)
{
    manager.SwitchToSkinType(SkinType::Block);
    FinishLoading();
    std::string ended;
    // Changes the status from within the callback. The neutral status must stand afterwards and
    // not be overwritten by the one that has just ended.
    const auto note = [&](const std::string& animation)
    {
        ended += animation + " ";
        cat->SetNeutralCatStatus();
    };
    cat->SetPlacedCatStatus(note);
    cat->SetHappyCatStatus(/*loop*/ false, note);
    EXPECT_EQ(ended, "Placed Happy ");
    EXPECT_EQ(cat->activeAnimation(), CatAnimationState::Neutral);
}

TEST_F(Moods, KeepABlockAskewOnlyWhileItLiesWrong)
{
    manager.SwitchToSkinType(SkinType::Block);
    FinishLoading();
    const SceneObject& block = cat->skinInterface()->object();
    const Quaternion straight = block.localRotation();
    for (const auto& calmDown : {&NimbrelSkinController::SetMovingCatStatus, &NimbrelSkinController::SetIdleCatStatus,
             &NimbrelSkinController::SetNeutralCatStatus, &NimbrelSkinController::StopAllAnimations})
    {
        cat->SetAngryCatStatus();
        Pass(0.6f);
        EXPECT_NE(block.localRotation(), straight) << "also between two trembles";
        EXPECT_FALSE(tweens.AreBlockFrameRateTweenersActive()) << "it may lie there for as long as the player thinks";
        (*cat.*calmDown)();
        // The straightening may take one frame to show.
        Pass(FRAME_SECONDS);
        EXPECT_EQ(block.localRotation(), straight);
    }
}

TEST_F(Moods, FlashWhenACatIsLocked)
{
    // Red of 1 gives 0, no flash; red of 0 gives the full flash of 1.
    const auto flash = [this] { return 1 - mesh().colors[0].r; };
    const ParticleSystem& glimmer = *cat->object().GetComponentsInChildren<ParticleSystem>()[0];
    EXPECT_EQ(flash(), 0);

    cat->PlayLockedVisualFeedback();
    EXPECT_EQ(flash(), 1);
    Pass(0.25f);
    EXPECT_GT(flash(), 0);
    EXPECT_GT(glimmer.particleCount(), 0);
    for (const Vector3& corner : glimmer.shape->vertices)
        EXPECT_LE(corner.x, 1.01f) << "the glimmer lies beside the upright cat";
    Pass(1);
    EXPECT_EQ(flash(), 0);
    EXPECT_EQ(glimmer.particleCount(), 0);
}

TEST_F(Moods, KeepTheBodyOfAHappyCatInItsCells)
{
    // The body is the first part, and has four corners.
    const auto body = [&] { return std::vector(mesh().vertices.begin(), mesh().vertices.begin() + 4); };
    const std::vector<Vector3> wholeAtRest = mesh().vertices, bodyAtRest = body();
    cat->SetHappyCatStatus(/*loop*/ true);
    for (int moment = 0; moment < 12; ++moment)
    {
        // The steps of 0.11 seconds meet the loop at twelve different moments, and at each some
        // part outside the body must be away from rest.
        Pass(0.11f);
        ASSERT_EQ(body(), bodyAtRest) << "a solved board must show no gaps";
        ASSERT_NE(mesh().vertices, wholeAtRest);
    }
}
