/*
 * Puts toasts into the queue and follows them as they come, stay and go, checking when they may
 * show, where they stand and whether they can be touched. A toast is made with two callbacks that
 * note its coming and going, and its ownership passes to the toast system when it is enqueued, so
 * a test has to change its fields before that. Time matters throughout: a toast takes a moment to
 * arrive, and the waits choose whether a test looks at it on its way or in its place.
 */
#include "ConsoleWatch.h"
#include "MenuPlayer.h"
#include "content/NimbrelUserSettings.h"
#include "content/loading/KVNResourcesAssetLoader.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/UIRect.h"
#include "game/daily/NimbrelDailyChallengeToastConfig.h"
#include "standard/toasts/VYKToastSystem.h"

using testing::ElementsAre;

namespace
{
struct StaleToast : VYKToastBaseConfig
{
    using VYKToastBaseConfig::VYKToastBaseConfig;
    // Out of date from the start: such a toast is accepted into the queue but is not shown when
    // its turn comes.
    bool IsStillValid() const override { return false; }
};

struct Toasts : MenuTest
{
    VYKToastSystem& toasts = screens().GetToastSystem();

    template <class Config = NimbrelDailyChallengeToastConfig>
    std::unique_ptr<Config> Toast(const std::string& text)
    {
        auto config = std::make_unique<Config>(text, KVNResourcesAssetLoader::LoadAsset<Texture>("ui/crown.svg"), 1);
        config->showingCallback = Note(text + " comes");
        config->dismissedCallback = Note(text + " is gone");
        return config;
    }
};
}  // namespace

TEST_F(Toasts, WaitForScreensAndForEachOther)
{
    screens().ShowMoreGamesMessageBox();
    toasts.EnqueueToast(Toast("one"));
    toasts.EnqueueToast(Toast("two"));
    // Long enough for a toast to have come, but the open message box holds both back.
    Wait(3);
    EXPECT_FALSE(Sees("toast"));
    GoBack();
    // The first toast arrives while the screen turns, and it must end up in the layout now in use.
    TurnSideways();
    EXPECT_EQ(Reads("toast/label"), "one");
    EXPECT_GT(PlaceOf("toast/body").y, 0);
    Wait(4);
    EXPECT_THAT(diary, ElementsAre("one comes", "one is gone", "two comes", "two is gone"));
    EXPECT_FALSE(Sees("toast"));
}

TEST_F(Toasts, ComeWithoutAPictureThatIsMissingAndAfterOneThatFails)
{
    ConsoleWatch::ExpectError("nothing to say");
    auto failing = Toast("failing");
    // The text is composed only when it is needed, so the error arises when the toast is about to
    // show and not here.
    failing->text = Phrase([]() -> std::string { throw std::runtime_error("nothing to say"); });
    toasts.EnqueueToast(std::move(failing));
    auto plain = Toast("plain");
    // An asset without a texture: the toast comes all the same, with its icon hidden.
    plain->icon = std::make_shared<KVNRuntimeAsset<Texture>>(nullptr);
    toasts.EnqueueToast(std::move(plain));
    Wait(2.5f);
    EXPECT_EQ(Reads("toast/label"), "plain");
    EXPECT_FALSE(Sees("toast/icon"));
    // The failed toast tells that it is gone without ever having come, so whoever waits for its
    // end is not left waiting, and the next one follows.
    EXPECT_THAT(diary, ElementsAre("failing is gone", "plain comes"));
}

TEST_F(Toasts, TakeFingersOnlyWhenTheyHaveAUseForThem)
{
    toasts.EnqueueToast(Toast("plain"));
    Settle();
    // Without a tapped callback, touches go through to what lies beneath.
    EXPECT_FALSE(CanTouch("toast/body"));
    Wait(1.5f);

    auto tappable = Toast("tap");
    tappable->tappedCallback = Note("tapped");
    toasts.EnqueueToast(std::move(tappable));
    // It can be seen by now but has not arrived, and until then it takes no touches.
    Wait(0.15f);
    EXPECT_TRUE(Sees("toast/body"));
    EXPECT_FALSE(CanTouch("toast/body")) << "on its way over the toolbar";
    Settle();
    Tap("toast/body");
    EXPECT_EQ(diary.back(), "tapped");
    // The underline is added by the toast system for a toast that can be tapped; the text given
    // was just "tap".
    EXPECT_EQ(Reads("toast/label"), "<u>tap</u>");
}

TEST_F(Toasts, ComeToTheirLayoutsPlaceAndTakeTheirOwnAfterATurn)
{
    const auto height = [&] {
        // Dividing by the scale of the canvas gives layout units, in which the expected places
        // below are written.
        return Find("toast/body")->uiRect()->ToScreen({0, 0}).y / screens().GetCanvasScaleFactor();
    };
    auto toast = Toast("high");
    // It has to outlast the arrival and two turns of 0.6 seconds each.
    toast->showDuration = 5;
    toast->portraitYPosition = 1500;
    toasts.EnqueueToast(std::move(toast));
    Settle();
    // The toast brings its own place, 1500, but arrives at that of the layout, 8 above the safe
    // area. Its own counts only after the screen has been turned and is upright again.
    EXPECT_NEAR(height(), 8 + KVNUIManager::safeAreaBottomOffset(), 1);

    TurnSideways();
    EXPECT_NEAR(height(), 20 + KVNUIManager::safeAreaBottomOffset(), 1);
    EXPECT_EQ(Find("toast/body")->Need<CanvasGroup>().alpha(), 1);
    TurnUpright();
    EXPECT_NEAR(height(), 1500, 1);
}

TEST_F(Toasts, KeepToTheToolbarsSideSideways)
{
    TurnSideways();
    for (const KVNHandedness hand : {KVNHandedness::Right, KVNHandedness::Left})
    {
        NimbrelUserSettings::instance().SetHandedness(hand);
        toasts.EnqueueToast(Toast("daily"));
        Settle();
        // The toolbar changes sides with the hand, and the toast has to stay in its column, below
        // the hint button.
        EXPECT_NEAR(PlaceOf("toast/body").x, PlaceOf("toolbar/clear").x, 60);
        EXPECT_LT(PlaceOf("toast/body").y, PlaceOf("toolbar/hint").y);
        // The toast must be gone before the hand changes, or the next one would have to queue
        // behind it.
        Wait(2);
    }
}

TEST_F(Toasts, GoEarlyOnlyWhenTheyHaveArrivedAndMay)
{
    using enum VYKToastSystem::ToastState;
    auto stubborn = Toast("stubborn");
    stubborn->canBeDismissedEarly = false;
    toasts.EnqueueToast(std::move(stubborn));
    NextFrame();
    // After a single frame it is still on its way in, and then even force does not send it off.
    toasts.DismissCurrentToast(/*forceEarlyDismissal*/ true);
    Settle();
    // Now it has arrived, but it forbids an early end, so only the forced call that follows gets
    // it to leave.
    toasts.DismissCurrentToast(/*forceEarlyDismissal*/ false);
    EXPECT_EQ(toasts.currentState(), Showing);
    toasts.DismissCurrentToast(/*forceEarlyDismissal*/ true);
    EXPECT_EQ(toasts.currentState(), AnimateOut);
}

TEST_F(Toasts, LetGoOfTheirIconsHoweverTheyEnd)
{
    const int assetsBefore = KVNResourcesAssetLoader::numAssets();
    // No layout is registered for this type yet, so the toast is refused, and its icon has to be
    // let go at once.
    EXPECT_FALSE(toasts.EnqueueToast(Toast<StaleToast>("of an unknown kind")));
    toasts.AddToastSupport<StaleToast>(screens().lazyLoadingDefinitions().basicToastUi);
    toasts.EnqueueToast(Toast("dropped"));
    EXPECT_TRUE(toasts.EnqueueToast(Toast<StaleToast>("stale")));
    toasts.EnqueueToast(Toast("shown"));
    toasts.EnqueueToast(Toast("never shown"));
    // No time has passed, so this takes "dropped" off the queue unseen. The stale one is then
    // skipped and "shown" comes.
    toasts.DequeueNextToast();
    Settle();
    // This sends off the toast on the screen and also removes "never shown" from the queue. Toasts
    // that never came note nothing.
    toasts.DismissToastsOfType<NimbrelDailyChallengeToastConfig>();
    Wait(0.8f);
    EXPECT_THAT(diary, ElementsAre("shown comes", "shown is gone"));
    EXPECT_EQ(KVNResourcesAssetLoader::numAssets(), assetsBefore);
}
