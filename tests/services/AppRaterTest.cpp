/*
 * Checks on which days a KVNAppRater asks for a rating, and whether the store or the game's own
 * prompt does the asking. The fixture builds a new rater for each visit and hands it what the one
 * before has saved, so the day counts must survive saving and loading. The own prompt only keeps
 * its callback: a callback that is set is the sign that the prompt was shown, and calling it plays
 * the player's answer.
 */
#include "Matchers.h"
#include "core/save/KVNDictionaryStorage.h"
#include "services/ServicesPlayer.h"
#include "services/prompts/KVNAppRater.h"

using namespace std::chrono_literals;

namespace
{
struct OwnPrompt : KVNIAppRaterUIProvider
{
    void ShowInGameAppRaterPrompt(OnPromptDismissed onPromptDismissed) override { answer = onPromptDismissed; }

    OnPromptDismissed answer;
};

struct AppRater : ServicesPlayer
{
    /// With what the rater before it has saved.
    void MakeRater(std::vector<int> promptDays = {3, 7, 14})
    {
        KVNDictionaryStorage save;
        if (rater)
            rater->SaveMyData(save);
        rater.emplace("our.game", prompt);
        rater->SetupWithListOfPromptDays(3, 365, std::move(promptDays));
        rater->LoadMyData(save);
        // A callback left from an earlier rater would look like a prompt that has just been shown.
        prompt->answer = {};
    }
    void StartWithAPromptDue()
    {
        Start();
        MakeRater();
        // Three days is the first entry of the default list, so the next Show has a prompt to
        // give.
        rater->Reset(KVNDateTime::Now() - std::chrono::days(3));
    }

    std::shared_ptr<OwnPrompt> prompt = std::make_shared<OwnPrompt>();
    std::optional<KVNAppRater> rater;
};
}  // namespace

TEST_F(AppRater, AsksOnceForEachDayOfACycle)
{
    enum Answer
    {
        Later,
        Never,
        Rates
    };
    struct Case
    {
        const char* story;
        std::vector<int> promptDays;
        Answer answer;
        std::vector<double> daysPlayed, daysAsked;
    };
    // Three days must lie between prompts: 6.5 + 3 = 9.5, so 9.4 is too early. A cycle ends 365
    // days after its last prompt and the next one counts from there: 14 + 365 = 379, then 379 + 3
    // = 382. Missed days aren't made up for: the prompt on day 9 stands for 3 and 7.
    const Case cases[] = {
        {"a regular", {3, 7, 14}, Later, {0, 2, 2.99, 3, 5, 7, 8, 14, 40}, {3, 7, 14}},
        {"first back on day 9", {3, 7, 14}, Later, {9, 11, 14}, {9, 14}},
        {"three days between prompts", {3, 7, 14}, Later, {6.5, 7, 9.4, 9.5}, {6.5, 9.5}},
        {"a year after the last prompt", {3, 7, 14}, Later, {14, 378.9, 379, 381.9, 382}, {14, 382}},
        {"no new cycle before the first prompt", {3, 7, 14}, Later, {400, 410}, {400}},
        {"not again in this cycle", {3, 7, 14}, Never, {3, 7, 14, 368, 371}, {3, 371}},
        {"has rated", {3, 7, 14}, Rates, {3, 7, 14, 368, 371}, {3, 371}},
        {"the clock was set back", {3, 7, 14}, Later, {-30, 7, 3}, {7}},
        {"-1 at the end", {3, 7, -1}, Later, {3, 7, 14}, {}},
        {"-1 in the middle", {3, -1, 14}, Later, {3, 7, 14}, {14}},
    };
    // Below level 21 the store isn't called, so the prompts are the fixture's own and can be
    // answered here.
    phone.platformLevel = 20;
    Start();
    const KVNDateTime firstStart = KVNDateTime::Now();
    for (const auto& [story, promptDays, answer, daysPlayed, expected] : cases)
    {
        // Without this the new rater would load what the previous case has saved.
        rater.reset();
        MakeRater();
        std::vector<double> daysAsked;
        for (const double day : daysPlayed)
        {
            MakeRater(promptDays);
            // Whole hours, rounded down: day 2.99 becomes hour 71, one short of the 72 that make
            // day 3.
            if (!rater->Show(firstStart + std::chrono::hours(static_cast<int>(std::floor(day * 24)))))
                continue;
            daysAsked.push_back(day);
            prompt->answer(answer == Rates, answer == Never);
        }
        EXPECT_EQ(daysAsked, expected) << story;
    }
    EXPECT_THAT(opened, ElementsAre(EndsWith("details?id=our.game"), _));
}

TEST_F(AppRater, FallsBackToItsOwnPromptWhenTheStoreCannotAsk)
{
    using enum SimulatedStoreReview;
    struct Case
    {
        int level;
        bool isSwitchedOff;
        SimulatedStoreReview store;
        std::size_t numStoreCalls;
        bool showsOwnPrompt;
        const char* error;
    };
    const Case cases[] = {
        {21, false, Succeeds, 2, false, nullptr},
        {20, false, Succeeds, 0, true, nullptr},
        {34, true, Succeeds, 0, true, nullptr},
        {34, false, Fails, 2, true, "Unable to Launch Google In-App Rater: ErrorLaunchingFlow. Running fallback."},
        {34, false, Absent, 1, true, "Error requesting Google In-App Rater: StoreNotFound. Running fallback."},
    };
    for (const auto& [level, isSwitchedOff, store, numStoreCalls, showsOwnPrompt, error] : cases)
    {
        SCOPED_TRACE(FormatText("{0} {1} {2}", level, isSwitchedOff, store));
        if (error)
            ConsoleWatch::ExpectError(error);
        phone.platformLevel = level;
        phone.ads.parameters["DisableGPReviewSDK"] = isSwitchedOff;
        phone.storeReview = store;
        StartWithAPromptDue();
        bool storeHasAsked = false;
        rater->onStoreReviewFinished.AddListener([&] { storeHasAsked = true; });

        rater->PrepareRaterIfNeeded();
        // A repeated preparation must not ask the store again, or the count of calls would exceed
        // the expected 2.
        rater->PrepareRaterIfNeeded();
        EXPECT_TRUE(rater->Show());
        robot->Wait(0.1f);
        EXPECT_THAT(calls->TakeFrom("StoreReview"), SizeIs(numStoreCalls));
        EXPECT_EQ(prompt->answer != nullptr, showsOwnPrompt);
        EXPECT_NE(storeHasAsked, showsOwnPrompt);
    }
}

TEST_F(AppRater, AsksTheStoreAtMostEveryThirtySeconds)
{
    StartWithAPromptDue();
    rater->Show();
    robot->Wait(0.1f);
    calls->TakeFrom("StoreReview");

    ConsoleWatch::ExpectError("Google In-App rater request missing!. Running fallback.");
    // The date handed over is day 7 of the cycle, so a prompt is due, while the clock has moved on
    // by only a tenth of a second since the store was asked.
    EXPECT_TRUE(rater->Show(KVNDateTime::Now() + std::chrono::days(4)));
    EXPECT_THAT(calls->TakeFrom("StoreReview"), IsEmpty());
    EXPECT_TRUE(prompt->answer);
}
