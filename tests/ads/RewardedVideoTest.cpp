/*
 * Follows rewarded videos from the request to the reward, the refusal or the failure. The event
 * handler and the callbacks passed to the ad manager write into the same story, so one string
 * shows both what was reported and how the two kinds of calls interleave. Capital words come from
 * the callbacks, the others from the handler. Each test sets a scenario on the simulated phone,
 * asks for a video, lets time pass and compares the story.
 */
#include "Matchers.h"
#include "ads/WithAds.h"
#include "ads/rewarded/KVNIRewardedAdEventHandler.h"
#include "ads/rewarded/KVNRewardedAdEventParams.h"

namespace
{
struct Handler : KVNIRewardedAdEventHandler
{
    using Parameters = const KVNIAdEventParams*;
    explicit Handler(std::string& story) : story(story) {}

    // Gives an empty string when the key is missing. A value that isn't a string makes std::get
    // throw, which fails the test.
    static std::string TextOf(Parameters parameters, std::string_view wanted)
    {
        for (const auto& [key, value] : parameters->ToDictionary().entries)
            if (key == wanted)
                return std::get<std::string>(value);
        return {};
    }
    void OnAdRequested(Parameters) override { story += "requested "; }
    void OnAdStarted(Parameters parameters) override { story += TextOf(parameters, "rv_event_tier") + " "; }
    void OnAdCompleted(Parameters) override { story += "completed "; }
    void OnAdRewarded(Parameters) override { story += "rewarded "; }
    void OnAdSkipped(Parameters) override { story += "skipped "; }
    void OnAdFailed(const std::string& error, Parameters) override { story += error + " "; }
    void OnAdClicked(Parameters parameters) override { story += "clicked " + TextOf(parameters, "AdNet") + " "; }

    std::string& story;
};

struct RewardedVideo : WithAds
{
    RewardedVideo()
    {
        Start();
        // The manager comes with the scene, so the handler can be set only after Start.
        ads().SetAdEventHandler(std::make_shared<Handler>(story));
    }

    // Returns whether the request was accepted. The callback for the start is left empty, as the
    // handler already notes it.
    bool Ask(KVNAdManager::Action onSkipped, KVNAdManager::Action onNoAd)
    {
        const auto parameters = std::make_shared<KVNRewardedAdEventParams>("map", "deals", 3);
        return ads().DisplayRewardedVideo({}, Note("PRIZE"), std::move(onSkipped), std::move(onNoAd), parameters);
    }
    bool Ask() { return Ask(Note("NO-PRIZE"), Note("NO-VIDEO")); }
};
}  // namespace

TEST_F(RewardedVideo, RewardsOnceAndOnlyWhoHasEarnedIt)
{
    constexpr const char* EARNED = "requested TierA PRIZE rewarded completed ";
    constexpr const char* NOT_EARNED = "requested TierA NO-PRIZE skipped completed ";
    // The same scenario "usual" is earned after 5.2 seconds and not after 2.2. The other rows vary
    // when, how often or whether the library reports the reward and the end.
    const struct
    {
        const char* scenarios;
        float secondsWatched;
        const char* expected;
    } cases[] = {
        {"usual", 5.2f, EARNED},
        {"usual", 2.2f, NOT_EARNED},
        {"reward-never", 5.2f, NOT_EARNED},
        {"reward-last", 5.2f, EARNED},
        {"reward-skipped", 5.2f, NOT_EARNED},
        {"twice,running", 9, EARNED},
        {"late", 13.2f, EARNED},
        {"late,running", 13.2f, EARNED},
        {"reward-never,undismissed", 5.2f, NOT_EARNED},
    };
    ads().ActivateRewardedAds();
    for (const auto& [scenarios, secondsWatched, expected] : cases)
    {
        SCOPED_TRACE(scenarios);
        // The scenario belongs to the phone and outlives a case, so choices of the case before
        // must be cleared.
        scenario = {};
        scenario.Choose(scenarios);
        EXPECT_TRUE(Ask());
        WatchAndClose(secondsWatched);
        // Gives late or repeated reports time to arrive; a second reward would then show up in the
        // story.
        Wait(4);
        EXPECT_EQ(std::exchange(story, ""), expected);
        EXPECT_FALSE(ads().isShowingAd());
    }
}

TEST_F(RewardedVideo, KeepsItsRewardWhateverElseIsAskedMeanwhile)
{
    scenario.Choose("running");
    ads().ActivateRewardedAdTier("TierA");
    Ask();
    Wait(0.5f);
    // This refusal adds no word to the story. The request after 8 more seconds is refused too, but
    // with "requested", NO-VIDEO and an error naming the tier.
    EXPECT_FALSE(Ask());
    Wait(8);
    EXPECT_FALSE(ads().DisplayAd({}, Note("finished"), Note("busy")));
    EXPECT_FALSE(Ask());
    Tap("fullScreenAd/action");
    WatchAndClose();
    EXPECT_EQ(story,
        "requested TierA busy requested NO-VIDEO Tiers: TierA failed. clicked LocalNet PRIZE rewarded completed ");
    EXPECT_THAT(opened, SizeIs(1));
}

TEST_F(RewardedVideo, TriesEachTierOnceAndThenTheHouseVideo)
{
    ads().ActivateRewardedAds();
    // Activating again must not double the tiers: below, each is tried once.
    ads().ActivateRewardedAds();
    scenario.tiersWithVideos = {"TierB"};
    Ask();
    WatchAndClose(5.2f);
    scenario.tiersWithVideos = {"InternalVideo"};
    // Throws away the calls of the first video, so that only those of the second request are
    // compared.
    Told();
    Ask();
    EXPECT_THAT(Told(), ElementsAre("displayRewardedAd TierA", "displayRewardedAd TierB", "displayInternalRewardedAd"));
    EXPECT_EQ(ads().currentRewardedAdNetwork(), "InternalVideo");
    WatchAndClose(5.2f);
    EXPECT_EQ(story, "requested TierB PRIZE rewarded completed requested InternalVideo PRIZE rewarded completed ");
    // Two videos were shown, but the house video doesn't count as a paid one.
    EXPECT_EQ(ads().paidInterstitialAndRVAdsShownLifetime(), 1);
}

TEST_F(RewardedVideo, ExplainsItselfWhenTheCallerDoesNot)
{
    Ask({}, {});
    WatchAndClose();
    EXPECT_TRUE(Sees("messageBox")) << "not watched to its end";
    Wait(1);
    // Closes the first message, so that the next check can only see a new one.
    PressBack();
    Wait(1);

    scenario.Choose("none");
    EXPECT_FALSE(Ask({}, {}));
    EXPECT_TRUE(Sees("messageBox"));
    // No tier was activated, so the list of names is empty and two spaces remain.
    EXPECT_THAT(story, EndsWith("requested Tiers:  failed. "));
}

TEST_F(RewardedVideo, ActivatesNoTierFromABrokenList)
{
    ConsoleWatch::ExpectError("No rewarded video tiers were activated. JSON from Adwarden2: ");
    ConsoleWatch::ExpectError("Failed to activate rewarded video tiers for");
    // The fifth text names a good tier next to a number; one wrong entry spoils the whole list,
    // and TierA isn't activated either.
    for (const char* json : {"", "{", "[]", "{}", R"({"arraydata":["TierA",1]})", R"({"arraydata":null})"})
    {
        scenario.rewardTierNames = json;
        ads().ActivateRewardedAds();
    }
    EXPECT_THAT(Told(), IsEmpty());
    EXPECT_FALSE(ads().IsRewardedAdAvailable());
}
