/*
 * Puts two components of a singleton type on one object and checks that the first stays the
 * instance until it is destroyed, after which a new one can take its place.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "core/app/KVNSingletonBehaviour.h"
#include "engine/Engine.h"

namespace
{
struct OnlyOne : KVNSingletonBehaviour<OnlyOne>
{
};
}  // namespace

TEST(KVNSingletonBehaviour, KeepsTheFirstUntilItIsGone)
{
    Engine engine;
    SceneObject& object = engine.world().root().AddChild("first");
    OnlyOne& first = object.AddComponent<OnlyOne>();
    ConsoleWatch::ExpectError("Singleton object already exists!");
    object.AddComponent<OnlyOne>();
    EXPECT_EQ(OnlyOne::instance(), &first);

    object.Destroy();
    // The instance is looked at only after a frame has followed the `Destroy`.
    engine.RunFrame();
    EXPECT_FALSE(OnlyOne::instance());
    OnlyOne& next = engine.world().root().AddChild("next").AddComponent<OnlyOne>();
    EXPECT_EQ(OnlyOne::instance(), &next);
}
