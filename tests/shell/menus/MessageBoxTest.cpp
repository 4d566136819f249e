/*
 * Opens message boxes over the menus and checks how they close, which callbacks they run and in
 * what order, and how they lay out texts, links and pictures. Boxes come either from one prepared
 * configuration, which a test alters before asking, or from a controller that is set up by chained
 * calls and then shown. The callbacks write into the diary, so a single comparison proves both the
 * order and that nothing ran twice.
 */
#include "ConsoleWatch.h"
#include "Links.h"
#include "MenuPlayer.h"
#include "content/LocKey.h"
#include "content/loading/KVNResourcesAssetLoader.h"
#include "content/texts/KVNLocalization.h"
#include "content/texts/LocStringExtentions.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "standard/boxes/VYKMessageBoxController.h"

using testing::ElementsAre;

namespace
{
struct MessageBoxes : MenuTest
{
    // Every callback writes a different word, so the diary tells which of them ran. Tests change
    // single fields before calling Ask.
    KVNMessageBoxConfig question{.headerText = LocKey::VYK_RESET,
        .bodyText = LocKey::VYK_RESET_WARNING,
        .iconResourceName = "img_messagebox_warning",
        .button1Text = LocKey::VYK_YES,
        .button1Action = Note("yes"),
        .button2Text = LocKey::VYK_NO,
        .button2Action = Note("no"),
        .cancelAction = Note("cancel"),
        .dismissAction = Note("leaves"),
        .dismissCompleteAction = Note("gone")};

    void Ask() { screens().ShowMessageBox(question), Settle(); }
    void Show(VYKMessageBoxController& box) { screens().ShowView(box), Settle(); }
};
}  // namespace

TEST_F(MessageBoxes, LeaveThenActOnceAndKeepNothing)
{
    // Counted before the box opens, so that an icon still held after it has gone would show as a
    // difference.
    const int assetsBefore = KVNResourcesAssetLoader::numAssets();
    Ask();
    // The reference turns empty when the object is destroyed, which is how the test sees that the
    // box was not merely hidden.
    const Ref<SceneObject> box = Find("messageBox");
    const Vector2 no = PlaceOf("button2");
    // Three inputs without a pause: only the first may count. The place was looked up beforehand,
    // so the second tap does not depend on the button still being there.
    Tap(no), Tap(no), PressBack(), Settle();
    EXPECT_THAT(diary, ElementsAre("leaves", "no", "gone"));
    EXPECT_FALSE(box);
    EXPECT_EQ(KVNResourcesAssetLoader::numAssets(), assetsBefore);
}

TEST_F(MessageBoxes, YieldToTheBackKeyButNotToATapBesideThem)
{
    Ask();
    TapBeside();
    EXPECT_THAT(diary, ElementsAre());
    GoBack();
    // Cancelling is told before the box leaves, whereas the action of a button runs after "leaves"
    // and before "gone".
    EXPECT_THAT(diary, ElementsAre("cancel", "leaves", "gone"));
}

TEST_F(MessageBoxes, AlwaysHaveAWayOut)
{
    question.canBeCanceled = false;
    // With neither a button text nor permission to cancel, nothing could close the box, so it gets
    // an OK button. The action of the first button is dropped along with its text, and "yes" is
    // not noted.
    question.button1Text = question.button2Text = {};
    Ask();
    GoBack();
    EXPECT_FALSE(Sees("button2"));
    EXPECT_EQ(Reads("button1/label"), "OK");
    Choose("button1");
    EXPECT_THAT(diary, ElementsAre("leaves", "gone"));
}

TEST_F(MessageBoxes, StayTheSameWhenTurnedAndFollowTheLanguage)
{
    auto& box = screens().CreateMessageBox().SetCheckBox("Never again", /*isChecked*/ false);
    // The second call replaces the text and the action of the first, so "old" must not turn up in
    // the diary.
    box.SetButton2("Old", Note("old"), ButtonColor::Red).SetButton2(LocKey::VYK_YES, Note("new"), ButtonColor::Green);
    Show(box.SetDismissOnButton2Click(false));
    // No title was set, so this is the one that a box has by itself.
    EXPECT_EQ(Reads("messageBox/title"), "Bed Full of Cats");
    Choose("checkBox");
    TurnSideways();
    EXPECT_TRUE(box.IsChecked());

    // The box is open during the change, and its label has to follow because it was given as a key
    // and not as finished text.
    KVNLocalization::SetLanguage("DE");
    EXPECT_EQ(Reads("button2/label"), "Ja");
    Choose("button2");
    EXPECT_THAT(diary, ElementsAre("new"));
    EXPECT_TRUE(Sees("messageBox"));
}

TEST_F(MessageBoxes, StayOpenForLinksInTheirText)
{
    auto& box = screens().CreateMessageBox().SetMainText("<link=\"TOS\">the terms of service</link>");
    // The id inside the link tag is the key by which the callback is found. The separate text link
    // below has its own callback.
    box.SetTextLink("More", Note("more")).EnableTouchOnTextLinks({{"TOS", Note("terms")}});
    Show(box);
    // Nothing happens on the title. The link in the text leaves the box open, so the text link can
    // still be chosen afterwards, and that one closes it.
    Tap(PlaceOf("messageBox/title"));
    Tap(PlaceOf("messageBox/text"));
    Choose("messageBox/link");
    EXPECT_THAT(diary, ElementsAre("terms", "more"));
    EXPECT_FALSE(Sees("messageBox"));
}

TEST_F(MessageBoxes, KeepTheirButtonsOnTheScreenUnderALongText)
{
    question.bodyText = Get(LocKey::VYK_RESET_ALSO_LEVEL_AND_XP) + Get(LocKey::VYK_TURN_OFF_DONT_KEEP_ACTIVITIES) +
                        Get(LocKey::VYK_RESET_ALSO_LEVEL_AND_XP);
    question.iconResourceName.clear();
    Ask();
    TurnSideways();
    // Screen y grows upwards: the button must not sink below the lower edge, nor the heads rise
    // above the upper one.
    EXPECT_GT(PlaceOf("button1").y, 100);
    EXPECT_LT(PlaceOf("messageBox/heads").y, engine.screen().height());
}

TEST_F(MessageBoxes, ScrollAVeryLongTextToItsLink)
{
    std::string terms;
    // Thirty sentences of 35 characters make 1050, too many for the box when it is sideways.
    for (int clause = 0; clause < 30; ++clause)
        terms += "Cats may sleep wherever they like. ";
    VYKMessageBoxController& box = screens().CreateMessageBox().SetMainText(terms + "<link=more>Read more</link>");
    box.EnableTouchOnTextLinks({{"more", Note("more")}});
    Show(box);
    TurnSideways();
    const UIRect& view = *Find("messageBox/body")->uiRect();
    // The link begins outside the visible part of the text, while the button does not scroll with
    // it and stays in reach.
    EXPECT_FALSE(view.ContainsScreenPoint(PlaceOfLink(*Find("messageBox/text"), "more")));
    EXPECT_TRUE(CanTouch("button1"));

    // Dragging upwards brings up the end of the text. The drag is quick, so the list may run on,
    // and the wait lets it come to rest before the link's new place is looked up.
    Drag(PlaceOf("messageBox/body"), PlaceOf("messageBox/body") + Vector2(0, 600), 0.1f);
    Wait(2);
    Tap(PlaceOfLink(*Find("messageBox/text"), "more"));
    EXPECT_THAT(diary, ElementsAre("more"));
}

TEST_F(MessageBoxes, HaveOnePeepingCatUnlessTheyHaveAPicture)
{
    question.iconResourceName.clear();
    Ask();
    EXPECT_TRUE(Sees("messageBox/heads/middle"));
    EXPECT_FALSE(Sees("messageBox/heads/left"));
    Choose("button1");

    // The same question again, now with a picture: it takes the place of the heads and the paws.
    question.iconResourceName = "img_messagebox_warning";
    Ask();
    EXPECT_FALSE(Sees("messageBox/heads"));
    EXPECT_FALSE(Sees("messageBox/paws"));
}

TEST_F(MessageBoxes, TakePicturesOnlyFromTheirOwnFolder)
{
    // A path that climbs out of the folder, an absolute one, and a plain name that does not exist.
    // In each case the error names it and the box opens without a picture.
    for (const std::string name : {"../ui/crown.svg", "/etc/passwd", "img_of_nothing"})
    {
        ConsoleWatch::ExpectError(name);
        question.iconResourceName = name;
        Ask();
        EXPECT_FALSE(Sees("messageBox/picture")) << name;
        GoBack();
    }
}

TEST(MessageBoxColors, AreKnownOnlyExactly)
{
    // Colours are compared without tolerance: an alpha of 0.999 already turns blue into grey. Gold
    // is 235/255 green and 4/255 blue, written out as floats.
    const std::pair<Color, ButtonColor> cases[] = {{{0, 0, 1, 1}, ButtonColor::Blue},
        {{0, 1, 0, 1}, ButtonColor::Green}, {{1, 0, 0, 1}, ButtonColor::Red},
        {{1, 0.92156863f, 0.015686275f, 1}, ButtonColor::Gold}, {{0, 0, 1, 0.999f}, ButtonColor::Grey},
        {Color::clear, ButtonColor::Grey}};
    for (const auto& [color, expected] : cases)
        EXPECT_EQ(VYKMessageBoxController::ConvertSystemColorToButtonColor(color), expected);
}
