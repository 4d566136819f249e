/*
 * Sends rays straight ahead, along z, at a box and counts the colliders they meet. Each test
 * changes the object between two rays without running a frame, so a result has to follow from the
 * object's present place, turn, scale, layer and state.
 */
#include "engine/world/BoxCollider.h"

#include <array>

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/scene/Layers.h"

/// A box of 2 x 1 units around (10, 0), 50 away.
struct Boxes : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& object = engine.world().root().AddChild("box");
    BoxCollider& box = object.AddComponent<BoxCollider>();
    std::array<BoxCollider*, 4> hits{};

    Boxes()
    {
        object.SetLocalPosition({10, 0, 50});
        box.size = {2, 1, 1};
    }

    std::size_t Touch(float x, float y, std::uint32_t layers = Layers::ALL)
    {
        return BoxCollider::CastRay({{x, y, 0}, {0, 0, 1}}, layers, hits);
    }
};

TEST_F(Boxes, AreHitWhereTheyAreJustNow)
{
    EXPECT_EQ(Touch(10.9f, 0.4f), 1u);
    EXPECT_EQ(hits[0], &box);
    EXPECT_EQ(Touch(10, 0.9f), 0u);

    // Turned, the box is 1 wide and 2 high: 0.9 above the center is now inside and 0.9 beside it
    // is not.
    object.SetLocalEulerAngles({0, 0, 90});
    EXPECT_EQ(Touch(10, 0.9f), 1u);
    EXPECT_EQ(Touch(10.9f, 0.4f), 0u);

    object.SetLocalScale({4, 4, 1});
    EXPECT_EQ(Touch(11.9f, 3.9f), 1u);
    // A scale of 0 cannot be inverted, and such a box must simply be missed.
    object.SetLocalScale({0, 0, 0});
    EXPECT_EQ(Touch(10, 0), 0u);
}

TEST_F(Boxes, CountOnceEachWhileTheyRunOnAWantedLayer)
{
    object.AddComponent<BoxCollider>().center = {0, 0.5f, 0};
    EXPECT_EQ(Touch(10, 0.25f), 2u);

    object.layer = Layers::IndexOf("Cats");
    EXPECT_EQ(Touch(10, 0.25f, Layers::MaskOf({"Cats"})), 2u);
    EXPECT_EQ(Touch(10, 0.25f, Layers::MaskOf({"Board"})), 0u);

    box.SetEnabled(false);
    EXPECT_EQ(Touch(10, 0.25f), 1u);
    object.SetActive(false);
    EXPECT_EQ(Touch(10, 0.25f), 0u);
}
