/*
 * Plays the scene with the book of cats by touch and reads the outcome from its labels. Reader
 * opens the scene and lets it settle for half a second before each test begins.
 */
#include "Player.h"
#include "engine/text/Label.h"
#include "gallery/GalleryAssets.h"

namespace
{
/// Leafs through the book of cats.
struct Reader : GalleryAssets, Player
{
    Reader()
    {
        Open("scenes/cat_book.xml");
        Wait(0.5f);
    }
    std::string Portrayed() { return Find("portrait/card/name")->GetComponent<Label>()->text(); }
};
}  // namespace

TEST_F(Reader, TapsACatToSeeItAndHoldsItToHearMore)
{
    EXPECT_EQ(Portrayed(), "Pip");
    Tap("Minty");
    EXPECT_EQ(Portrayed(), "Minty");

    Press(PlaceOf("Marmalade"));
    Wait(1.2f);
    EXPECT_EQ(Find("hint_banner/label")->GetComponent<Label>()->text(), "Marmalade purrs.");
    EXPECT_FALSE(CanTouch("Pip")) << "first the banner is read";
    Lift();
    EXPECT_EQ(Portrayed(), "Minty") << "a long press is no tap";
    Wait(2);
    EXPECT_FALSE(Sees("hint_banner"));
    EXPECT_TRUE(CanTouch("Pip"));
}

TEST_F(Reader, TurnsThePhone)
{
    EXPECT_GT(PlaceOf("portrait").y, PlaceOf("tiles").y);
    Turn(ScreenOrientation::LandscapeLeft);
    Wait(0.1f);
    // Upright, the two differ in height; on its side, the portrait moves to the left of the tiles,
    // level with them to within 50.
    EXPECT_LT(PlaceOf("portrait").x, PlaceOf("tiles").x);
    EXPECT_NEAR(PlaceOf("portrait").y, PlaceOf("tiles").y, 50);
    Tap("Rusty");
    EXPECT_EQ(Portrayed(), "Rusty");
}
