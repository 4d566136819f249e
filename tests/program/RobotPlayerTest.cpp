/*
 * Checks the robot player itself: its simulated clock of 60 frames a second, finding and tapping
 * objects by name, turning the screen, and hearing sounds.
 */
#include "Player.h"
#include "engine/interface/UIRect.h"
#include "engine/sound/AudioSource.h"

TEST_F(Player, PlaysTenSecondsInNoTime)
{
    Wait(10);
    EXPECT_EQ(engine.frameCount(), 600);
    EXPECT_NEAR(engine.clock().Now(), 10, 0.01);
}

TEST_F(Player, FindsWhatIsThereAndWhereItLies)
{
    SceneObject& sheet = world.root().AddChild("sheet");
    sheet.AddComponent<UIRect>().SetSizeDelta({2048, 4096});
    SceneObject& corner = sheet.AddChild("corner");
    corner.AddComponent<UIRect>().SetAnchors({0, 0}, {0.5f, 0.5f});
    corner.uiRect()->SetOffsets({0, 0}, {0, 0});

    // The corner is the lower left quarter, so its middle is at (512, 1024) on the sheet. Scaled
    // by 1080 / 2048, that is (270, 540) on the screen.
    EXPECT_EQ(PlaceOf("sheet/corner"), Vector2(1080 / 4, 2160 / 4));
    corner.SetActive(false);
    EXPECT_FALSE(Sees("corner"));
    EXPECT_THROW(Tap("corner"), std::runtime_error);

    Turn(ScreenOrientation::LandscapeLeft);
    EXPECT_EQ(Look().width, 2160);
}

TEST_F(Player, HearsWhatSounds)
{
    AudioSource& source = world.root().AddComponent<AudioSource>();
    source.SetClip(AudioClip::Load("sound/effects/undoSound.ogg"));
    source.Play();
    Wait(0.1f);
    EXPECT_TRUE(Hears("undoSound"));
    EXPECT_GT(loudness(), 0);
    // Long enough for the clip to run out by itself.
    Wait(3);
    EXPECT_FALSE(Hears("undoSound"));
    EXPECT_EQ(loudness(), 0);
}
