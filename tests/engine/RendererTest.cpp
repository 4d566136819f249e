#include "engine/Renderer.h"

#include <gtest/gtest.h>

#include "Picture.h"
#include "engine/Image.h"
#include "engine/UIRect.h"

TEST_F(Picture, ShowsAColouredRectangleWhereItLies)
{
    Image& image = AddImage({0, 0, 10, 20});
    image.SetColor({1, 0, 0, 1});
    Draw();
    EXPECT_EQ(ColorAt(5, 10), "ff0000");
    EXPECT_EQ(ColorAt(15, 10), "000000");
    EXPECT_EQ(ColorAt(5, 25), "000000");
}

TEST_F(Picture, IsDrawnAgainOnlyWhenSomethingChanged)
{
    Image& image = AddImage({0, 0, 10, 20});
    EXPECT_TRUE(Draw());
    EXPECT_FALSE(Draw());
    image.object().SetLocalPosition({3, 0, 0});
    EXPECT_TRUE(Draw());
}
