/*
 * Plays a native ad from setup through counting, display, clicks and dismissal to its replacement.
 * The view is mostly asked through static methods, and the board count runs on between steps, so
 * each step relies on those before it. Callbacks add words to one story, which shows what was
 * reported and in which order. The last test only compares the JSON built from house ad settings.
 */
#include "Matchers.h"
#include "ads/WithAds.h"
#include "ads/native/KVNInternalAdsConfigs.h"
#include "ads/native/KVNNativeAdsView.h"
#include "engine/data/Template.h"
#include "engine/text/Label.h"

using NativeAds = WithAds;

namespace
{
// Counts boards for real and leaves the count advanced. The limit of 99 ends the loop when no ad
// ever becomes due.
int BoardsUntilDue()
{
    int boards = 0;
    for (; !KVNNativeAdsView::shouldDisplay() && boards < 99; ++boards)
        KVNNativeAdsView::IncrementGamesCount();
    return boards;
}
}  // namespace

TEST_F(NativeAds, AreShownCountedOnceClickedAndReplaced)
{
    scenario.parameters["NativeAdsStartOnDeal"] = 3;
    Start();
    ads().onLogNativeAdImpression.AddListener(Note("seen"));
    ads().onLogNativeAdClick.AddListener(Note("clicked"));
    auto& view = Template::Load("screens/parts/native_ad.xml")->Instantiate(*Find("canvas")).Need<KVNNativeAdsView>();
    KVNNativeAdsView::SetupNativeAd();
    KVNNativeAdsView::SetupNativeAd();
    // With a start on deal 3, two counted boards are enough, and the repeated setup changes
    // nothing.
    EXPECT_EQ(BoardsUntilDue(), 2);
    view.Display();
    EXPECT_FALSE(Sees("nativeAd")) << "none was asked for yet";

    Wait(4);
    EXPECT_THAT(Told(), ElementsAre("requestNativeAd"));
    view.Display();
    // A second display of the same ad must not add another "seen".
    view.Display();
    const std::string firstTitle = Find("nativeAd/title")->Need<Label>().text();
    Tap("nativeAd/privacy");
    Tap("nativeAd/action");
    EXPECT_EQ(story, "seen clicked ");
    EXPECT_THAT(opened, ElementsAre(EndsWith("privacy"), StartsWith("https://shop.example/")));
    EXPECT_TRUE(KVNNativeAdsView::nativeAdWasClicked());
    EXPECT_EQ(BoardsUntilDue(), 4);

    KVNNativeAdsView::DismissNativeAd();
    EXPECT_FALSE(KVNNativeAdsView::displaying() || KVNNativeAdsView::nativeAdWasClicked());
    Wait(1);
    view.Display();
    EXPECT_NE(Find("nativeAd/title")->Need<Label>().text(), firstTitle);
    EXPECT_EQ(story, "seen clicked seen ");
}

TEST_F(NativeAds, AreNeverDueInAGameWithoutAds)
{
    KVNNativeAdsView::SetupNativeAd();
    EXPECT_EQ(BoardsUntilDue(), 99);
}

TEST(HouseAds, BecomeTheLibrarysJson)
{
    KVNInternalAdsConfigs configs;
    EXPECT_EQ(configs.ToImageAdsJSONString(), "");
    // The entry without an ad is left out of the list, and the quote in the address is escaped.
    configs.ads = {{"app", KVNInternalAd{.creative = "a.png", .clickurl = "c"}, "k?q=\"", "i"}, {"without an ad"}};
    EXPECT_EQ(configs.ToImageAdsJSONString(),
        R"({ "ads":[{"creative":"a.png","lcreative":"","lcreativeTablet":"","clickurl":"c","altclickurl":"",)"
        R"("kochavaurl":"k?q=\"","impurl":"i"}] })");
    configs.videoAds.assign(2, {"app", KVNInternalRewardedVideoAd{"v", "c"}, "k", "i"});
    const std::string video = R"({"creative":"v","clickurl":"c","kochavaurl":"k","impurl":"i"})";
    EXPECT_EQ(configs.ToVideoAdsJSONString(), R"({ "videos":[)" + video + ", " + video + "] }");
}
