/*
 * Checks the loading indicator together with the stack of views that shows and dismisses it.
 * StartLoading puts up the blocker at once and the loading card after a delay, and returns a
 * number for StopLoading; cancelling ends all waiting operations together. The indicator must stay
 * as long as one operation is left, also when that one begins during a callback or while the view
 * is leaving.
 */
#include "presentation/screens/KVNLoadingIndicator.h"

#include "ConsoleWatch.h"
#include "engine/controls/Button.h"
#include "presentation/Stage.h"

namespace
{
/// The indicator of the game, brought and taken away by the stack of views. It leaves in 0.2 seconds.
struct Loading : Stage
{
    KVNLoadingIndicator& indicator =
        *Template::Load("screens/loading_indicator.xml")->Instantiate(canvas).GetComponent<KVNLoadingIndicator>();
    SceneObject& blocker = *canvas.Find("blocker");
    SceneObject& cancelButton = *canvas.Find("loading/safe/card/cancel");
    std::string ended;

    Loading()
    {
        // The result of DismissView is cast away because both branches have to be void.
        indicator.setVisibilityDelegate = [this](bool visible)
        { visible ? ui.ShowView(indicator) : void(ui.DismissView(indicator)); };
    }

    // Notes the name when the operation ends, so the order in ended is the order of ending.
    unsigned Start(const char* name, bool isCancelable = true)
    {
        return indicator.StartLoading(
            [this, name] { ended += name; }, KVNLoadingIndicator::DEFAULT_DISPLAY_DELAY, isCancelable);
    }
};
}  // namespace

TEST_F(Loading, BlocksAtOnceAndShowsLater)
{
    const unsigned first = Start("a");
    EXPECT_EQ(first, 1u);
    EXPECT_EQ(Seen(), "blocker ");
    Wait(0.4f);
    // Begins at 0.4 seconds, before the first one stops, so the wait goes on unbroken. The card
    // appears by 0.52 seconds and not half a second after this call.
    const unsigned second = Start("b");
    indicator.StopLoading(first);
    EXPECT_EQ(ended, "a");
    EXPECT_EQ(Seen(), "blocker ");
    Wait(0.12f);
    EXPECT_EQ(Seen(), "blocker loading ") << "half a second after the first one began";

    // Numbers that have ended or were never given out are ignored; they must not count against the
    // second operation.
    indicator.StopLoading(first);
    indicator.StopLoading(77);
    EXPECT_TRUE(blocker.isActive()) << "only those who wait can stop waiting";
    indicator.StopLoading(second);
    EXPECT_EQ(ended, "ab");
    EXPECT_FALSE(blocker.isActive());
    // The blocker is gone at once, but the view needs its 0.2 seconds to leave.
    Wait(0.3f);
    EXPECT_EQ(Seen(), "");
}

TEST_F(Loading, BlocksWhatCameSinceTheFirstOperation)
{
    Start("a");
    MakeRect(canvas, "popup");
    // Each new operation brings the blocker, and the card if shown, in front of what has been
    // added meanwhile.
    Start("b");
    EXPECT_EQ(Seen(), "popup blocker ");
    Wait(0.6f);
    MakeRect(canvas, "message");
    Start("c");
    EXPECT_EQ(Seen(), "popup message blocker loading ") << "and the player can still cancel it";
}

TEST_F(Loading, IsCancelledUnlessSomebodyForbidsIt)
{
    // A single operation that can't be cancelled hides the button for all. The back button is
    // still used up, so it doesn't reach what lies behind.
    const unsigned important = Start("a", /*isCancelable*/ false);
    unsigned next = 0;
    indicator.StartLoading([] { throw std::runtime_error("no way on"); });
    // Begins a new operation while the cancelled ones are being told. It gets number 4, after the
    // three above, and must not be swept away with them.
    indicator.StartLoading([&] { next = Start("c"); });
    EXPECT_FALSE(cancelButton.isActiveSelf());
    EXPECT_TRUE(indicator.HandleBackButtonPressed());
    EXPECT_EQ(ended, "");

    indicator.StopLoading(important);
    EXPECT_TRUE(cancelButton.isActiveSelf());
    ConsoleWatch::ExpectError("no way on");
    // The first callback throws. That is logged, and the second one is called nevertheless.
    cancelButton.GetComponent<Button>()->onClick.Trigger();
    EXPECT_EQ(next, 4u) << "the others are told too";
    EXPECT_TRUE(indicator.IsLoading()) << "what a cancelled one begins isn't cancelled with it";
    EXPECT_TRUE(blocker.isActive());
}

TEST_F(Loading, ComesBackForThoseWhoBeganWhileItLeft)
{
    const unsigned first = Start("a");
    Wait(0.8f);
    indicator.StopLoading(first);
    // Begins during the 0.2 seconds of leaving, with a delay that ends before them. An empty
    // callback is allowed. The view has to finish leaving and then be shown again.
    indicator.StartLoading({}, /*showDelay*/ 0.04f);
    Wait(0.1f);
    EXPECT_TRUE(blocker.isActive());
    Wait(0.4f);
    EXPECT_EQ(Seen(), "blocker loading ");
    EXPECT_TRUE(ui.IsViewDisplayed(indicator));
}
