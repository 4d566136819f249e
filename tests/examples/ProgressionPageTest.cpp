/*
 * Plays the progression scene as a new player would: she wins, picks titles, an avatar and a
 * background, and searches the log. NewPlayer opens the scene, and its helpers tap a button or a
 * spot on the carousel and then wait for the animations, so the checks see a page at rest. Several
 * tests turn the phone midway, to see that choices and queued progress survive a new layout.
 */
#include "gallery/ProgressionPage.h"

#include "ConsoleWatch.h"
#include "Matchers.h"
#include "Player.h"
#include "engine/interface/Image.h"
#include "engine/interface/RawImage.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"
#include "gallery/GalleryAssets.h"
#include "presentation/widgets/RecyclingList.h"
#include "progression/levels/VYKProgressionManager.h"
#include "standard/customization/VYKCustomizePickerController.h"
#include "standard/customization/VYKCustomizePreviewController.h"

namespace
{
/// Makes herself at home.
struct NewPlayer : GalleryAssets, Player
{
    NewPlayer()
    {
        Open("scenes/progression.xml");
        Wait(0.5f);
    }

    void Visit(const char* button)
    {
        Tap(std::string("buttons/") + button);
        Wait(1);
    }
    /// Across the carousel, by so many of its widths.
    void TapCarousel(float share)
    {
        const UIRect& carousel = Find("avatarSelector/carousel")->Need<UIRect>();
        // A share of 0.5 is the middle and 0.25 lies left of it. The point is in the carousel's
        // own coordinates, so it has to be converted for the tap.
        Tap(carousel.ToScreen({carousel.rect().xMin() + carousel.rect().width * share, 0}));
        Wait(0.5f);
    }
    std::string TextOf(const char* label) { return Find(label)->Need<Label>().text(); }
    std::string ChosenAvatar() { return Find("card/avatar")->Need<Image>().sprite()->name; }
};
}  // namespace

TEST_F(NewPlayer, PicksTheFormOfHerTitles)
{
    // Visit taps the same button again with no wait between, which makes the double tap.
    Tap("buttons/win");
    Visit("win");
    EXPECT_TRUE(Sees("xpBanner/bonus"));
    EXPECT_TRUE(Hears("bonusXPMessageSound"));
    Wait(6);
    EXPECT_FALSE(VYKProgressionManager::instance()->PeekProgressionDeltaQueue()) << "a double tap is one win";
    Tap("levelUp/primary");
    Wait(1);
    PressBack();
    Wait(1);
    EXPECT_TRUE(CanTouch("genderPicker/female/button")) << "there is no way around the question";
    Tap("genderPicker/female/card");
    Wait(1);
    EXPECT_FALSE(Sees("genderPicker"));
    EXPECT_FALSE(Sees("xpBar"));

    Visit("titles");
    EXPECT_EQ(TextOf("xpBar/title"), "Ballroom star");
    Tap("xpBar/open");
    Wait(0.5f);
    Tap("xpBar/tabs/right");
    Wait(0.5f);
    EXPECT_EQ(TextOf("xpBar/title"), "Noble whisker");
    // She picked the female form before; choosing the other tab changes the stored form and not
    // just the text on show.
    EXPECT_EQ(VYKProgressionManager::instance()->titleGender(), KVNGender::Male);
}

TEST_F(NewPlayer, TurnsThePhoneWhileTheBarFills)
{
    for (const ScreenOrientation side : {ScreenOrientation::LandscapeLeft, ScreenOrientation::Portrait})
    {
        Tap("buttons/win");
        // Half a second is too short for the bar to finish, so the turn comes while it is still
        // filling.
        Wait(0.5f);
        Turn(side);
    }
    Wait(8);
    EXPECT_FALSE(VYKProgressionManager::instance()->PeekProgressionDeltaQueue()) << "the bar owes her nothing";
}

TEST_F(NewPlayer, FindsAnAvatarOnACarouselThatGoesRound)
{
    // Each row starts from the avatar chosen in the one before: left of pip is midnight, right of
    // midnight is pip again, and right of pip is minty.
    const std::pair<float, const char*> cases[] = {{0.5f, "pip"}, {0.25f, "midnight"}, {0.8f, "pip"}, {0.8f, "minty"}};
    for (const auto& [share, avatar] : cases)
    {
        Visit("avatars");
        TapCarousel(share);
        Tap("avatarSelector/done");
        Wait(1);
        EXPECT_THAT(ChosenAvatar(), HasSubstr(avatar)) << share;
    }
}

TEST_F(NewPlayer, ThrowsTheCarouselAndTurnsThePhone)
{
    Visit("avatars");
    const Vector2 middle = PlaceOf("avatarSelector/carousel");
    Drag(middle, middle - Vector2(250, 0));
    // Touches the carousel right after the throw. It still has to come to rest on a multiple of
    // 620, the distance from one avatar to the next.
    TapCarousel(0.5f);
    Wait(1);
    const auto* carousel = Find("avatarSelector/carousel")->GetComponent<RecyclingList>();
    EXPECT_FALSE(carousel->IsScrolling() || carousel->IsTweening());
    EXPECT_EQ(std::fmod(carousel->scrollPosition(), 620), 0) << "an avatar stands in the middle";
    const float before = carousel->scrollPosition();
    // Even a small turn of 0.3 moves a whole avatar on, never a part of one.
    engine.input().TurnWheel({middle, {0, -0.3f}});
    Wait(1);
    EXPECT_EQ(carousel->scrollPosition(), before + 620) << "the mouse wheel brings the next";
    // Both turns arrive before any time passes, so they cancel out.
    engine.input().TurnWheel({middle, {0, 1}});
    engine.input().TurnWheel({middle, {0, -1}});
    Wait(1);
    EXPECT_EQ(carousel->scrollPosition(), before + 620) << "back and forth at once is nothing";

    Turn(ScreenOrientation::LandscapeLeft);
    Wait(1);
    Turn(ScreenOrientation::Portrait);
    Wait(1);
    Tap("avatarSelector/done");
    Wait(1);
    EXPECT_THAT(ChosenAvatar(), Not(HasSubstr("pip")));
}

TEST_F(NewPlayer, TriesABackgroundBeforeSheTakesIt)
{
    const Ref<RawImage> wall = Find("home/background")->Need<RawImage>();
    Visit("backgrounds");
    Tap("picker/item");
    Wait(1);
    for (const ScreenOrientation side : {ScreenOrientation::LandscapeLeft, ScreenOrientation::Portrait})
    {
        Turn(side);
        Wait(1);
        const RawImage& picture = Find("preview/picture")->Need<RawImage>();
        // The size the whole texture would have on screen: a rect 300 wide that shows half of the
        // texture's width gives 600. Equal values on both axes mean an undistorted picture, as the
        // texture is square.
        const Vector2 scale = picture.rect().size() / picture.uvRect.size();
        EXPECT_NEAR(scale.x, scale.y, 1) << "it isn't stretched";
    }
    Tap("preview/cancel");
    Wait(1);
    EXPECT_EQ(wall->texture(), nullptr);

    Tap("picker/item");
    Wait(1);
    // The callback throws on purpose. The error is reported, but the background must still be
    // applied and the picker must stay usable.
    Find("preview")->GetComponentInParents<VYKCustomizePreviewController>()->SetAppliedCallback(
        [] { throw std::runtime_error("the paint is wet"); });
    ConsoleWatch::ExpectError("the paint is wet");
    Tap("preview/apply");
    Wait(2);
    EXPECT_NE(wall->texture(), nullptr);
    EXPECT_TRUE(CanTouch("picker/done"));

    for (const ScreenOrientation side : {ScreenOrientation::LandscapeLeft, ScreenOrientation::Portrait})
    {
        Turn(side);
        Wait(1);
        EXPECT_LT(glm::distance(PlaceOf("picker/frame"), PlaceOf("picker/item")), 1) << "it frames what she chose";
    }
    Turn(ScreenOrientation::LandscapeLeft);
    PressBack();
    Wait(1);
    EXPECT_NE(Find("home/background")->Need<RawImage>().texture(), nullptr);
}

TEST_F(NewPlayer, IsShownAnOptionThatLiesFurtherDown)
{
    Turn(ScreenOrientation::LandscapeLeft);
    Wait(0.5f);
    // Both lambdas look the object up at each call and hold no pointer to it between the steps.
    const auto scroll = [&] { return Find("picker/options")->Need<UIRect>().anchoredPosition().y; };
    // The return type is spelled out because a lambda would otherwise return the controller by
    // value.
    const auto picker = [&]() -> VYKCustomizePickerController&
    { return *Find("picker")->GetComponentInParents<VYKCustomizePickerController>(); };

    Tap("buttons/backgrounds");
    // Asked for while the page is only just opening: the list hasn't moved after 0.2 seconds, but
    // the request is kept and carried out later.
    picker().AnimateScrollToItemWithId(5);
    Wait(0.2f);
    EXPECT_EQ(scroll(), 0);
    Wait(2);
    EXPECT_GT(scroll(), 100);

    // However it moves, it does so smoothly.
    Wait(12);
    EXPECT_EQ(engine.targetFrameRate, 30);
    Find("picker/options")->Need<UIRect>().SetAnchoredPosition({0, 50});
    Wait(0.05f);
    EXPECT_NE(engine.targetFrameRate, 30);

    // An id that isn't there must do no harm, and the request after it still scrolls back up.
    picker().AnimateScrollToItemWithId(99);
    picker().AnimateScrollToItemWithId(1);
    Wait(2);
    EXPECT_LT(scroll(), 100);
}

TEST_F(NewPlayer, SearchesTheLog)
{
    Visit("log");
    EXPECT_TRUE(Sees("log/line"));
    Tap("log/input");
    Type("KEYBOARD");
    Tap("log/find");
    Wait(0.5f);
    // Counts the labels that remain under the list, so exactly one line may match.
    EXPECT_EQ(Find("log/lines")->GetComponentsInChildren<Label>().size(), 1u);
    Tap("log/clear");
    Wait(0.5f);
    EXPECT_FALSE(Sees("log/line"));
    PressBack();
    Wait(1);
    EXPECT_FALSE(Sees("log/done"));
}
