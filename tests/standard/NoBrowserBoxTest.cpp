/*
 * Checks that a box shows an address and puts it on the clipboard while the scene below can't be
 * touched. The scene must take touches again once the box is closed, by its button or by going
 * back.
 */
#include "standard/boxes/NoBrowserBox.h"

#include <SDL_clipboard.h>
#include <SDL_stdinc.h>

#include "Player.h"
#include "device/Phone.h"
#include "engine/text/Label.h"

TEST_F(Player, ReadsAnAddressThatNoBrowserTakesEvenBeforeTheConsent)
{
    Phone::instance().country = "AT";
    Open("scenes/loading.xml");
    Wait(1);
    ASSERT_TRUE(CanTouch("consent/accept"));

    NoBrowserBox::Show("https://example.org/terms");
    NoBrowserBox::Show("https://example.org/privacy");
    NextFrame();
    EXPECT_FALSE(CanTouch("consent/accept"));
    EXPECT_EQ(Find("noBrowser/address")->GetComponent<Label>()->text(), "https://example.org/privacy");
    const std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), SDL_free);
    EXPECT_STREQ(copied.get(), "https://example.org/privacy");

    Tap("noBrowser/button1");
    NextFrame();
    EXPECT_TRUE(CanTouch("consent/accept")) << "two taps on a link bring one box";

    NoBrowserBox::Show("mailto:help@example.org?subject=Help&body=Level%20%3A%207");
    NextFrame();
    EXPECT_EQ(Find("noBrowser/address")->GetComponent<Label>()->text(), "help@example.org");
    PressBack();
    NextFrame();
    EXPECT_TRUE(CanTouch("consent/accept"));
}
