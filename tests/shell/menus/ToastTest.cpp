#include "MenuPlayer.h"
#include "content/loading/KVNResourcesAssetLoader.h"
#include "game/daily/NimbrelDailyChallengeToastConfig.h"
#include "standard/toasts/VYKToastSystem.h"

using testing::ElementsAre;

namespace
{
struct StaleToast : VYKToastBaseConfig
{
    using VYKToastBaseConfig::VYKToastBaseConfig;
    bool IsStillValid() const override { return false; }
};

struct Toasts : MenuTest
{
    VYKToastSystem& toasts = screens().GetToastSystem();

    template <class Config = NimbrelDailyChallengeToastConfig>
    std::unique_ptr<Config> Toast(const std::string& text)
    {
        auto config = std::make_unique<Config>(text, KVNResourcesAssetLoader::LoadAsset<Sprite>("ui/crown.svg"), 1);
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
    Wait(3);
    EXPECT_FALSE(Sees("toast"));
    GoBack();
    TurnSideways();
    EXPECT_EQ(Reads("toast/label"), "one");
    EXPECT_GT(PlaceOf("toast/body").y, 0);
    Wait(4);
    EXPECT_THAT(diary, ElementsAre("one comes", "one is gone", "two comes", "two is gone"));
    EXPECT_FALSE(Sees("toast"));
}

TEST_F(Toasts, TakeFingersOnlyWhenTheyHaveAUseForThem)
{
    constexpr float OVER_THE_TOOLBAR = 200;
    auto plain = Toast("plain");
    plain->portraitYPosition = OVER_THE_TOOLBAR;
    toasts.EnqueueToast(std::move(plain));
    Settle();
    EXPECT_TRUE(CanTouch("toolbar/play"));
    Wait(1.5f);

    auto tappable = Toast("tap");
    tappable->tappedCallback = Note("tapped");
    tappable->portraitYPosition = OVER_THE_TOOLBAR;
    toasts.EnqueueToast(std::move(tappable));
    Settle();
    Tap(PlaceOf("toolbar/play"));
    EXPECT_EQ(diary.back(), "tapped");
    EXPECT_EQ(Reads("toast/label"), "<u>tap</u>");
}

TEST_F(Toasts, GoEarlyOnlyWhenTheyHaveArrivedAndMay)
{
    using enum VYKToastSystem::ToastState;
    auto stubborn = Toast("stubborn");
    stubborn->canBeDismissedEarly = false;
    toasts.EnqueueToast(std::move(stubborn));
    NextFrame();
    toasts.DismissCurrentToast(/*forceEarlyDismissal*/ true);
    Settle();
    toasts.DismissCurrentToast(/*forceEarlyDismissal*/ false);
    EXPECT_EQ(toasts.currentState(), Showing);
    toasts.DismissCurrentToast(/*forceEarlyDismissal*/ true);
    EXPECT_EQ(toasts.currentState(), AnimateOut);
}

TEST_F(Toasts, LetGoOfTheirIconsHoweverTheyEnd)
{
    const int assetsBefore = KVNResourcesAssetLoader::numAssets();
    EXPECT_FALSE(toasts.EnqueueToast(Toast<StaleToast>("of an unknown kind")));
    toasts.AddToastSupport<StaleToast>(screens().lazyLoadingDefinitions().basicToastUi);
    toasts.EnqueueToast(Toast("dropped"));
    EXPECT_TRUE(toasts.EnqueueToast(Toast<StaleToast>("stale")));
    toasts.EnqueueToast(Toast("shown"));
    toasts.EnqueueToast(Toast("never shown"));
    toasts.DequeueNextToast();
    Settle();
    toasts.DismissToastsOfType<NimbrelDailyChallengeToastConfig>();
    Wait(0.8f);
    EXPECT_THAT(diary, ElementsAre("shown comes", "shown is gone"));
    EXPECT_EQ(KVNResourcesAssetLoader::numAssets(), assetsBefore);
}
