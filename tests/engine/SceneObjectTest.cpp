/*
 * Checks how scene objects and their components behave over time and in space: the order of the
 * component hooks, reparenting, sibling order and the layout of interface rectangles. The hook
 * test works through one shared string: each hook of Cat appends a word, and the test compares the
 * whole text after a change or a frame. The fixture empties that string for each new test and
 * builds a fresh engine, so nothing carries over.
 */
#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/interface/UIRect.h"

namespace
{
std::string diary;

// Not a Component itself, so finding a Cat through it shows that GetComponent also takes an
// interface from outside that hierarchy.
struct Purring
{
    virtual ~Purring() = default;
};

struct Cat : Component, Purring
{
    void DoCreate() override { diary += "create "; }
    void DoEnable() override { diary += "enable "; }
    void DoDisable() override { diary += "disable "; }
    void DoStart() override { diary += "start "; }
    void DoFrame(float) override { diary += "frame "; }
    void DoDestroy() override { diary += "destroy "; }
};

struct SceneObjects : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& root = engine.world().root();

    SceneObjects() { diary.clear(); }
    std::string Frame()
    {
        diary.clear();
        engine.RunFrame();
        return diary;
    }
};
}  // namespace

TEST_F(SceneObjects, HooksFollowTheLifeOfTheObject)
{
    SceneObject& basket = root.AddChild("basket");
    SceneObject& cat = basket.AddChild("cat");
    basket.SetActive(false);

    cat.AddComponent<Cat>();
    EXPECT_EQ(diary, "create ");
    EXPECT_EQ(Frame(), "");

    diary.clear();
    basket.SetActive(true);
    EXPECT_EQ(diary, "enable ");
    EXPECT_EQ(Frame(), "start frame ");

    // Frame() clears the diary before it runs and not after, so "start frame" still stands in
    // front of what these two calls add.
    cat.GetComponent<Cat>()->SetEnabled(false);
    cat.GetComponent<Cat>()->SetEnabled(true);
    EXPECT_EQ(diary, "start frame disable enable ");
    EXPECT_EQ(Frame(), "frame ") << "starts only once";

    const Ref<Cat> observer = cat.GetComponent<Cat>();
    const Ref<Purring> listener = cat.GetComponent<Purring>();
    EXPECT_TRUE(listener);
    // The object lives through one more frame hook. Disabling and destruction come at the end of
    // that frame, and then both references turn empty by themselves.
    basket.Destroy();
    EXPECT_TRUE(observer) << "until the frame ends";
    EXPECT_EQ(Frame(), "frame disable destroy ");
    EXPECT_FALSE(observer);
    EXPECT_FALSE(listener);
    EXPECT_THAT([&] { observer->DoFrame(0); }, testing::ThrowsMessage<EmptyRefError>(testing::HasSubstr("Cat*")));
}

TEST_F(SceneObjects, ReparentingKeepsTheirPlaceInTheWorld)
{
    SceneObject& from = root.AddChild("from");
    SceneObject& to = root.AddChild("to");
    from.SetLocalPosition({10, 0, 0});
    to.SetLocalPosition({0, 5, 0});
    to.SetLocalEulerAngles({0, 0, 90});
    to.SetLocalScale({2, 2, 2});
    SceneObject& child = from.AddChild("child");

    // The child stays at (10, 0, 0) in the world. Seen from the new parent that is (10, -5, 0),
    // turned back by 90 degrees and halved: (-2.5, -5, 0). Its angle becomes -90, which reads as
    // 270.
    child.SetParent(to);
    EXPECT_NEAR(child.position().x, 10, 1e-4);
    EXPECT_NEAR(child.position().y, 0, 1e-4);
    EXPECT_EQ(child.localEulerAngles(), Vector3(0, 0, 270));

    to.SetLocalPosition({0, 6, 0});
    EXPECT_NEAR(child.position().y, 1, 1e-4) << "follows its new parent";
    // The child is below this object by now, so the call would close a circle.
    EXPECT_THROW(to.SetParent(child), std::logic_error);
}

TEST_F(SceneObjects, SiblingIndexIsTheFinalPosition)
{
    for (const char* name : {"a", "b", "c", "d"})
        root.AddChild(name);
    // The index counts after the object has left its old place: "abcd" becomes "bcad", and then
    // "dbca".
    root.Find("a")->SetSiblingIndex(2);
    root.Find("d")->SetSiblingIndex(0);
    std::string order;
    for (const auto& child : root.children())
        order += child->name;
    EXPECT_EQ(order, "dbca");
}

TEST_F(SceneObjects, InterfaceRectanglesFollowTheirParent)
{
    UIRect& canvas = root.AddChild("canvas").AddComponent<UIRect>();
    canvas.SetSizeDelta({2000, 1000});
    UIRect& bar = canvas.object().AddChild("bar").AddComponent<UIRect>();
    bar.SetAnchors({0, 1}, {1, 1});
    bar.SetPivot({0.5f, 1});
    bar.SetOffsets({10, -100}, {-10, 0});

    // The anchors span the upper edge, 2000 wide. The offsets take 10 from either end and reach
    // 100 down, which leaves 1980 by 100, measured from the pivot in the middle of the bar's top.
    EXPECT_EQ(bar.rect(), (Rect{-990, -100, 1980, 100}));
    EXPECT_EQ(Vector2(bar.object().localPosition()), Vector2(0, 500)) << "the middle of the upper edge";

    canvas.SetSizeDelta({1000, 2000});
    EXPECT_EQ(bar.size(), Vector2(980, 100));
    EXPECT_EQ(Vector2(bar.object().localPosition()), Vector2(0, 1000));

    // The anchor point now lies at (0, 1000), so y = 990 is 10 below it.
    bar.object().SetLocalPosition({5, 990, 0});
    EXPECT_EQ(bar.anchoredPosition(), Vector2(5, -10));
}
