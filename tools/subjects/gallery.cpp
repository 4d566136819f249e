/*
 * Opens a scene for each subject and taps through its screens, photographing them on the way. The
 * gallery assets are made first and live until the show ends. Taps go by the names of the things
 * on screen, and those that open or close a screen are followed by a wait that lets it settle. The
 * order matters, as a later tap counts on the screen that the earlier ones left.
 */
#include "Subject.h"
#include "gallery/GalleryAssets.h"

namespace
{
const Subject gallery("gallery", "screens of every kind",
    [](Photographer& photographer)
    {
        const GalleryAssets assets;
        RobotPlayer& player = photographer.player;
        player.Open("scenes/gallery.xml");
        player.Wait(0.5f);
        photographer.Take("home");

        // Opens a screen, then taps whatever on it should be changed for the picture. It does not
        // go back; the caller does, before the next visit.
        const auto visit = [&](const char* door, const char* way, std::initializer_list<const char*> taps = {})
        {
            player.Tap(door);
            player.Wait(1);
            for (const char* tap : taps)
                player.Tap(tap);
            player.Wait(0.5f);
            photographer.Take(way);
        };
        visit("home/settings", "popup", {"settingsScreen/music", "settingsScreen/sounds"});
        player.PressBack();
        player.Wait(0.5f);
        visit("home/play", "page");
        player.PressBack();
        player.Wait(0.5f);
        visit("home/cats", "list");
    });

const Subject players("players", "level-up, title, avatar, background and log, as other games open them",
    [](Photographer& photographer)
    {
        const GalleryAssets assets;
        RobotPlayer& player = photographer.player;
        player.Open("scenes/progression.xml");
        player.Wait(0.5f);
        photographer.Take("home");

        // The button's name serves twice: "avatars" is tapped as buttons/avatars and also names
        // the picture. Unlike the visit above, this one leaves the screen by the given way out.
        const auto visit = [&](const char* button, const char* wayOut)
        {
            player.Tap(std::string("buttons/") + button);
            player.Wait(2.5f);
            photographer.Take(button);
            player.Tap(wayOut);
            player.Wait(1);
        };
        player.Tap("buttons/win");
        // The win is caught twice: 1.7 s after the tap for the bonus and 4.5 s later for the
        // level-up, which is then answered by its button.
        player.Wait(1.7f);
        photographer.Take("bonus");
        player.Wait(4.5f);
        photographer.Take("levelUp");
        player.Tap("levelUp/primary");
        player.Wait(1);
        photographer.Take("gender");
        player.Tap("genderPicker/female/button");
        player.Wait(1);
        player.Tap("buttons/titles");
        player.Wait(0.5f);
        player.Tap("xpBar/open");
        player.Wait(0.5f);
        photographer.Take("titles");
        player.PressBack();
        player.Wait(0.5f);
        player.Tap("buttons/titles");
        player.Wait(0.5f);
        visit("avatars", "avatarSelector/done");
        visit("log", "log/done");
        player.Tap("buttons/cheer");
        player.Wait(0.7f);
        photographer.Take("cheer");
        player.Wait(3);
        player.Tap("buttons/backgrounds");
        player.Wait(1);
        photographer.Take("backgrounds");
        player.Tap("picker/item");
        player.Wait(1);
        photographer.Take("preview");
    });

const Subject standard("standard", "standard screens as other games use them",
    [](Photographer& photographer)
    {
        const GalleryAssets assets;
        RobotPlayer& player = photographer.player;
        player.Open("scenes/standard.xml");
        player.Wait(0.5f);
        for (int move = 0; move < 12; ++move)
            player.Tap("buttons/move");
        player.Tap("buttons/name");
        player.Wait(1);
        photographer.Take("question");
        // Answers the question, so that the results button is free to be tapped.
        player.Tap("question/button1");
        player.Wait(1);
        player.Tap("buttons/results");
        player.Wait(2);
        photographer.Take("results");
    });

const Subject widgets("widgets", "every control and every look of text",
    [](Photographer& photographer)
    {
        const GalleryAssets assets;
        photographer.player.Open("scenes/widgets.xml");
        photographer.player.Wait(3);
        // With no name the file is called after subject and shape alone, such as
        // widgets-phone-upright.png.
        photographer.Take();
    });

const Subject catBook("cat_book", "controls and layouts that the game has no use for",
    [](Photographer& photographer)
    {
        const GalleryAssets assets;
        RobotPlayer& player = photographer.player;
        player.Open("scenes/cat_book.xml");
        player.Wait(1);
        // Pressed without being lifted, so the finger is still down in the picture.
        player.Press(player.PlaceOf("Marmalade"));
        player.Wait(1.5f);
        photographer.Take();
    });
}  // namespace
