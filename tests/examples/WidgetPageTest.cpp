/*
 * Works a toggle, a slider and a scrolling list by touch, first upright and then on its side, in
 * one scene that stays open. Each round taps the toggle twice and so leaves it on, as the next
 * round expects to find it.
 */
#include "Player.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "gallery/GalleryAssets.h"

namespace
{
/// Plays with every control there is.
struct Kitten : GalleryAssets, Player
{
    Kitten() { Open("scenes/widgets.xml"); }
};
}  // namespace

TEST_F(Kitten, SwitchesSlidesAndScrollsHoweverThePhoneIsHeld)
{
    for (const ScreenOrientation held : {ScreenOrientation::Portrait, ScreenOrientation::LandscapeLeft})
    {
        SCOPED_TRACE(NameOf(held));
        Turn(held);
        Wait(0.5f);

        // Refers to the live component, so isOn gives the state after each tap.
        const auto& sounds = *Find("sounds")->GetComponent<Toggle>();
        Tap("sounds");
        EXPECT_FALSE(sounds.isOn());
        Tap("sounds");
        EXPECT_TRUE(sounds.isOn());

        Drag("slider/handle", "volume/label");
        EXPECT_EQ(Find("slider")->GetComponent<Slider>()->value(), 0);

        const Vector2 before = PlaceOf("list/Marmalade");
        Drag("list/Marmalade", "list/Pip");
        EXPECT_GT(glm::distance(PlaceOf("list/Marmalade"), before), 100);
    }
}
