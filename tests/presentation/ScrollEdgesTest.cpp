/*
 * Checks the fades, the bar and the thumb that show where a scrolling list stands. The designers'
 * template for these parts is included beside a plain list, and the tests set the list's height,
 * position or speed, run whole engine frames on a simulated clock and then read the parts.
 */
#include <gtest/gtest.h>

#include "DesignersPage.h"

#include "engine/controls/ScrollView.h"
#include "engine/interface/Image.h"

/// A list that shows 1000 units of its rows.
struct ScrollEdges : DesignersPage
{
    SceneObject& view = Add(R"(
        <ui width="800" height="1000">
            <ScrollView content="rows" horizontal="false"/>
            <ui name="rows" top="0" height="4000" pivot="0.5 1"/>
            <include file="screens/parts/scroll_edges.xml"/>
        </ui>)");
    ScrollView& list = view.Need<ScrollView>();

    SceneObject& Part(const std::string& path) { return *view.Find("edges/" + path); }
    void RunFrames(float seconds)
    {
        for (float time = 0; time < seconds; time += 0.05f)
        {
            engine.clock().Sleep(0.05);
            engine.RunFrame();
        }
    }
};

TEST_F(ScrollEdges, TellWhatIsHiddenAndWhere)
{
    struct Case
    {
        const char* story;
        float rowsHeight, position;
        bool hasBar;
        float thumbBottom, thumbTop, upperFade, lowerFade;
    };
    // The thumb is as long as the visible share, 1000 / 4000 = 0.25, and its bottom is at position
    // * (1 - 0.25): halfway that is 0.375. Rows of 100000 would give 0.01, so a least length of
    // about 0.126 takes over.
    const Case cases[] = {
        {"at the top", 4000, 1, true, 0.75f, 1, 0, 1},
        {"halfway", 4000, 0.5f, true, 0.375f, 0.625f, 1, 1},
        {"at the end", 4000, 0, true, 0, 0.25f, 1, 0},
        {"so long that the thumb would be a dot", 100000, 0, true, 0, 0.126f, 1, 0},
        {"all fits", 900, 1, false, 0, 0, 0, 0},
    };
    for (const Case& expected : cases)
    {
        SCOPED_TRACE(expected.story);
        // The height comes first, since the normalized position is a share of what it leaves to
        // scroll.
        list.content->SetHeight(expected.rowsHeight);
        list.SetVerticalNormalizedPosition(expected.position);
        RunFrames(0.1f);
        EXPECT_NEAR(Part("upperFade").Need<Image>().tint().a, expected.upperFade, 0.01f);
        EXPECT_NEAR(Part("lowerFade").Need<Image>().tint().a, expected.lowerFade, 0.01f);
        ASSERT_EQ(Part("bar").isActive(), expected.hasBar);
        if (!expected.hasBar)
            continue;
        EXPECT_NEAR(Part("bar/thumb").uiRect()->anchorMin().y, expected.thumbBottom, 0.01f);
        EXPECT_NEAR(Part("bar/thumb").uiRect()->anchorMax().y, expected.thumbTop, 0.01f);
    }
}

TEST_F(ScrollEdges, LightUpOnlyWhileTheListRolls)
{
    const Image& light = Part("bar/thumb/moving").Need<Image>();
    list.SetVerticalNormalizedPosition(0.8f);
    RunFrames(0.5f);
    EXPECT_EQ(light.color().a, 0) << "a jump is no rolling";

    // At 0.8 there are 600 units to one end and 2400 to the other, so about 500 units of rolling
    // don't reach either.
    list.velocity = {0, 1000};
    RunFrames(0.5f);
    list.StopMovement();
    RunFrames(0.3f);
    EXPECT_EQ(light.color().a, 1);
    RunFrames(1.4f);
    EXPECT_EQ(light.color().a, 0);
}
