/*
 * Builds small trees of rectangles and checks where the layout groups put the children. A change
 * only marks the layout, and asking for a rectangle brings it up to date, so most tests get their
 * answers without running a frame. Two helper components stand in for real content: Text, whose
 * height follows from its width, and Restless, which disturbs the layout each time it is done.
 */
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "engine/Engine.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/LayoutGroup.h"

namespace
{
/// Like a label: a text of so many units that breaks into lines of 10 units height.
struct Text : Component, HasLayoutSize
{
    LayoutSize MeasureAlong(int axis) override
    {
        ++numMeasured;
        if (axis == 0)
            return {.preferred = length};
        // The height depends on the width that the text was given, so the layout must settle axis
        // 0 before it measures this one. A length of 1000 in a width of 300 makes 4 lines, thus 40
        // units.
        return {.preferred = 10 * std::ceil(length / rect().size().x)};
    }
    void SetLength(float newLength)
    {
        length = newLength;
        // The layout can't see the new length, so without this mark it would keep the old sizes.
        rect().MarkLayoutChanged();
    }
    float length = 0;
    // Shared by all texts, so a test has to set it to zero before it counts.
    static inline int numMeasured = 0;
};

/// Always wants another width than it got.
struct Restless : Component
{
    void DoRectChanged() override
    {
        auto& element = *GetComponent<LayoutElement>();
        // From 40 to 60 and back to 40: each answer changes the rectangle again, which calls this
        // method once more.
        element.SetPreferredWidth(100 - element.preferredWidth());
    }
};

struct Layouts : testing::Test
{
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& page = Add(engine.world().root(), {300, 200});

    static SceneObject& Add(SceneObject& parent, Vector2 size)
    {
        SceneObject& object = parent.AddChild("");
        object.AddComponent<UIRect>().SetSizeDelta(size);
        return object;
    }
    static Text& AddText(SceneObject& parent, float length)
    {
        auto& text = Add(parent, {0, 0}).AddComponent<Text>();
        text.SetLength(length);
        return text;
    }
    /// In the parent, from its upper left corner.
    static Rect PlaceOf(const SceneObject& object)
    {
        const Rect own = object.uiRect()->rect(), outer = object.parent()->uiRect()->rect();
        const Vector2 middle(object.localPosition());
        // Both rectangles are relative to their own pivots, and y grows upwards, so it is turned
        // around here. On the page of 300 x 200, a child of 50 x 40 with its middle at -115, 75
        // gives x = -25 - 115 + 150 = 10 and y = 100 - 20 - 75 = 5.
        return {own.x + middle.x - outer.x, outer.yMax() - own.yMax() - middle.y, own.width, own.height};
    }
};
}  // namespace

TEST_F(Layouts, PlaceChildrenInALineBeforeAnybodyLooks)
{
    auto& line = page.AddComponent<HorizontalLayoutGroup>();
    line.SetPadding({.left = 10, .right = 20, .top = 5, .bottom = 5});
    line.SetSpacing(10);
    SceneObject& first = Add(page, {50, 40});
    SceneObject& second = Add(page, {60, 30});
    EXPECT_EQ(PlaceOf(first), (Rect{10, 5, 50, 40}));
    // The second one starts behind the padding, the first one and the gap: 10 + 50 + 10 = 70.
    EXPECT_EQ(PlaceOf(second), (Rect{70, 5, 60, 30}));

    line.SetChildAlignment(Alignment::BottomRight);
    // Counted from the other side now: 300 - 20 - 60 = 220 and 200 - 5 - 30 = 165.
    EXPECT_EQ(PlaceOf(second), (Rect{220, 165, 60, 30}));

    first.SetActive(false);
    SceneObject& third = Add(page, {10, 10});
    // The new child goes to the front, and the inactive one takes neither room nor a gap, so the
    // second follows at 10 + 10 + 10 = 30.
    third.SetSiblingIndex(0);
    line.SetChildAlignment(Alignment::TopLeft);
    EXPECT_EQ(PlaceOf(third).x, 10);
    EXPECT_EQ(PlaceOf(second).x, 30);

    third.AddComponent<LayoutElement>().SetFlexibleWidth(1);
    // The padding leaves 270 of the 300 units; the gap takes 10 of them and the second child 60.
    EXPECT_EQ(PlaceOf(third).width, 270 - 10 - 60) << "takes what is left over";
    third.GetComponent<LayoutElement>()->SetIgnoresLayout(true);
    EXPECT_EQ(PlaceOf(second).x, 10);
    second.Destroy();
    engine.RunFrame();
    first.SetActive(true);
    EXPECT_EQ(PlaceOf(first).x, 10);

    SceneObject& guest = Add(engine.world().root(), {20, 20});
    guest.SetParent(page);
    // A child that comes from elsewhere is laid out like the others, behind the first: 10 + 50 +
    // 10 = 70.
    EXPECT_EQ(PlaceOf(guest), (Rect{70, 5, 20, 20}));
}

TEST_F(Layouts, GiveTextsTheHeightOfTheirLines)
{
    auto& column = page.AddComponent<VerticalLayoutGroup>();
    column.SetSpacing(2);
    SceneObject& box = Add(page, {0, 0});
    box.AddComponent<VerticalLayoutGroup>();
    Text& text = AddText(box, 1000);
    SceneObject& next = Add(page, {20, 20});
    // The text lies in a group within a group, so its height has to pass through the box before
    // the next child finds its place at 40 + 2.
    EXPECT_EQ(PlaceOf(text.object()), (Rect{0, 0, 300, 40}));
    EXPECT_EQ(PlaceOf(next).y, 42);

    page.uiRect()->SetWidth(100);
    EXPECT_EQ(PlaceOf(next).y, 102) << "a narrower page needs more lines";
    text.SetLength(50);
    // One line of 10 units and the gap of 2. The change starts at the text and has to reach the
    // page, two levels up.
    EXPECT_EQ(PlaceOf(next).y, 12);
    EXPECT_EQ(text.rect().size().x, 50);
}

TEST_F(Layouts, FillGridsRowByRow)
{
    auto& grid = page.AddComponent<GridLayoutGroup>();
    grid.SetCellSize({90, 50});
    grid.SetSpacing({10, 5});
    for (int index = 0; index < 7; ++index)
        Add(page, {1, 1});
    // Three cells and two gaps take 290 of 300 units. The fourth child starts the next row at 50 +
    // 5, and the children's own size of 1 x 1 gives way to that of the cell.
    EXPECT_EQ(PlaceOf(*page.children()[2]), (Rect{200, 0, 90, 50})) << "three fit";
    EXPECT_EQ(PlaceOf(*page.children()[3]), (Rect{0, 55, 90, 50}));
    grid.SetColumnCount(2);
    EXPECT_EQ(PlaceOf(*page.children()[3]), (Rect{100, 55, 90, 50}));
}

TEST_F(Layouts, TouchOnlyWhatChanged)
{
    page.AddComponent<VerticalLayoutGroup>();
    std::vector<Text*> texts;
    for (int row = 0; row < 100; ++row)
    {
        SceneObject& line = Add(page, {0, 0});
        line.AddComponent<HorizontalLayoutGroup>();
        for (int column = 0; column < 10; ++column)
            texts.push_back(&AddText(line, 20));
    }
    // The first layout measures all 1000 texts. It has to be over before the count starts, so that
    // the count covers just the one change.
    engine.RunFrame();
    Text::numMeasured = 0;
    texts[500]->SetLength(25);
    // Text 500 is the first of its row, so its neighbour moves along with its new width.
    EXPECT_EQ(PlaceOf(texts[501]->object()).x, 25);
    EXPECT_LE(Text::numMeasured, 4);
}

TEST_F(Layouts, EndEvenWhenSomebodyIsNeverContent)
{
    page.AddComponent<HorizontalLayoutGroup>();
    SceneObject& object = Add(page, {0, 0});
    object.AddComponent<LayoutElement>().SetPreferredWidth(40);
    object.AddComponent<Restless>();
    // The test passes only if this call returns, although Restless leaves the layout changed after
    // each round.
    Layout::Update();
    EXPECT_TRUE(ConsoleWatch::HasSeen("The layout finds no end"));
}

TEST_F(Layouts, GoOnWithoutAGroupThatHasNoRectangle)
{
    ConsoleWatch::ExpectError("no interface rectangle: bare");
    page.AddChild("bare").AddComponent<VerticalLayoutGroup>();
    page.AddComponent<HorizontalLayoutGroup>().SetSpacing(10);
    Add(page, {50, 40});
    // The bare object takes no room and no gap, so the second child lies at 50 + 10.
    EXPECT_EQ(PlaceOf(Add(page, {60, 30})), (Rect{60, 0, 60, 30}));
}
