/*
 * Works out on which days of a cycle a rating prompt is due and carries it out.
 * PrepareRaterIfNeeded and Show both close an outworn cycle first and then ask ShouldShowNow; Show
 * goes on to DoShow, which records the prompt and picks the store's flow or the game's own box.
 * The store's path is a routine that shares reviewRequest with the preload, and its failures end
 * in the own box. Prompt days and saved state have to be in place before the first check, since
 * days are counted from startDateTime.
 */
#include "services/prompts/KVNAppRater.h"

#include "ads/KVNAdManager.h"
#include "core/app/KVNAppManager.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "device/AndroidBuild.h"

namespace
{
constexpr std::string_view START_DATE_KEY = "AppRater_StartDate";
constexpr std::string_view NUM_PROMPTS_SHOWN_KEY = "AppRater_NumPromptsShown";
constexpr std::string_view LAST_PROMPT_DATE_KEY = "AppRater_LastPromptShownDate";
constexpr std::string_view DONT_SHOW_AGAIN_KEY = "AppRater_DontShowAgain";
constexpr std::string_view RATED_KEY = "AppRater_Rated";

constexpr int ANDROID_GOOGLE_REVIEW_VERSION = 21;
constexpr std::chrono::seconds TIME_BETWEEN_REVIEW_REQUESTS{30};
constexpr int NO_PROMPT = -1;
// Equals a default-constructed date, which is what lastPromptShownDateTime holds until the first
// prompt.
constexpr KVNDateTime NEVER;

std::int64_t WholeDays(KVNDateTime from, KVNDateTime to)
{
    // Counts full spans of 24 hours and not calendar dates, cutting off the rest: 47 hours give 1.
    return (to - from) / std::chrono::days(1);
}
}  // namespace

KVNAppRater::KVNAppRater(std::string appStoreID, std::shared_ptr<KVNIAppRaterUIProvider> uiProvider)
    : appStoreID(std::move(appStoreID)), uiProvider(std::move(uiProvider))
{
    // The switch arrives later through OnAdParamsReady. Until then, or without a manager,
    // isGoogleReviewsEnabledByAdParams keeps its initial true.
    if (const Ref<KVNAdManager> ads = KVNAdManager::instance())
        ads->RegisterOnAdParamsReadyCB(this, &KVNAppRater::OnAdParamsReady);
}

void KVNAppRater::SetupWithListOfPromptDays(int betweenPrompts, int betweenCycles, std::vector<int> promptDays)
{
    daysBetweenPrompts = betweenPrompts;
    daysBetweenCycles = betweenCycles;
    promptDaysList = std::move(promptDays);
}

void KVNAppRater::OnAdParamsReady()
{
    // The parameter switches the flow off, hence the negation; when it is absent the flow stays
    // on.
    isGoogleReviewsEnabledByAdParams = !KVNAdManager::instance()->GetAdParamBool("DisableGPReviewSDK", false);
}

// When to ask

void KVNAppRater::PrepareRaterIfNeeded()
{
    const KVNDateTime now = KVNDateTime::Now();
    CheckForNewCycle(now);
    if (ShouldShowNow(now))
        PreloadStoreReview();
}

bool KVNAppRater::Show(KVNDateTime currDateTime)
{
    // Has to precede ShouldShowNow: a new cycle clears rated and dontShowAgain, which would
    // otherwise still refuse.
    CheckForNewCycle(currDateTime);
    const bool isDue = ShouldShowNow(currDateTime);
    if (isDue)
        DoShow(currDateTime);
    return isDue;
}

void KVNAppRater::CheckForNewCycle(KVNDateTime currDateTime)
{
    // Without the test for NEVER, an unset date would be measured like a real prompt and could
    // restart the cycle on each check, so that later prompt days would not be reached.
    if (lastPromptShownDateTime != NEVER && WholeDays(lastPromptShownDateTime, currDateTime) >= daysBetweenCycles)
        Reset(currDateTime);
}

void KVNAppRater::Reset(KVNDateTime newStartDateTime)
{
    startDateTime = newStartDateTime;
    numPromptsShown = 0;
    lastPromptShownDateTime = NEVER;
    // Both answers hold for one cycle only, so even a player who rated can be asked again in the
    // next.
    dontShowAgain = rated = false;
}

bool KVNAppRater::ShouldShowNow(KVNDateTime currDateTime) const
{
    if (rated || dontShowAgain)
        return false;
    // Searching from the end finds the latest prompt day already reached, so missed days are not
    // made up for. With {1, -1, 10}, day 4 meets -1 and asks nothing, while day 12 meets 10.
    const auto promptDay = std::find_if(promptDaysList.rbegin(), promptDaysList.rend(),
        [today = WholeDays(startDateTime, currDateTime)](int day) { return today >= day; });
    if (promptDay == promptDaysList.rend() || *promptDay == NO_PROMPT)
        return false;
    if (lastPromptShownDateTime == NEVER)
        return true;

    // A prompt serves each day up to its own. With days {2, 5} and 3 days between prompts, one
    // shown on day 4 leaves day 5 unserved; it becomes due on day 7, and from then on 7 >= 5
    // counts as served.
    const bool wasServed = WholeDays(startDateTime, lastPromptShownDateTime) >= *promptDay;
    return !wasServed && WholeDays(lastPromptShownDateTime, currDateTime) >= daysBetweenPrompts;
}

// Asking

void KVNAppRater::DoShow(KVNDateTime currDateTime)
{
    // Recorded before anything appears, so another Show during the store's flow finds this day
    // served.
    lastPromptShownDateTime = currDateTime;
    ++numPromptsShown;
    onShowingCallback.Trigger();
    if (IsGoogleReviewsSupported())
        KVNAppManager::instance()->StartRoutine(RunStoreReview());
    else
        ShowOwnPrompt();
}

bool KVNAppRater::IsGoogleReviewsSupported() const
{
    return isGoogleReviewsEnabledByAdParams && AndroidBuild::SDK_INT() >= ANDROID_GOOGLE_REVIEW_VERSION;
}

void KVNAppRater::PreloadStoreReview()
{
    // UTC doesn't jump with the time zone or summer time. A jump back would make the difference
    // below negative and hold requests back.
    const KVNDateTime now = KVNDateTime::UtcNow();
    if (!IsGoogleReviewsSupported() || reviewRequest || now - lastReviewRequestTime <= TIME_BETWEEN_REVIEW_REQUESTS)
        return;
    lastReviewRequestTime = now;
    reviewRequest = StoreReview::RequestReviewFlow();
}

Routine KVNAppRater::RunStoreReview()
{
    // Keeps a request that was loaded in advance, or starts one now. If the last one was made less
    // than 30 seconds ago and is used up, reviewRequest stays null and the own prompt follows.
    PreloadStoreReview();
    while (reviewRequest && !reviewRequest->isDone)
        co_await NextFrame();

    // Takes the request out even if it failed, since PreloadStoreReview starts no other while one
    // is held.
    const StoreReview::OperationPtr request = std::exchange(reviewRequest, nullptr);
    if (!request)
        co_return FallBack("Google In-App rater request missing!");
    if (!request->error.empty())
        co_return FallBack("Error requesting Google In-App Rater: " + request->error);

    const StoreReview::OperationPtr flow = StoreReview::LaunchReviewFlow(*request);
    while (!flow->isDone)
        co_await NextFrame();
    // Leaves rated as it is, so a later prompt day of this cycle can ask again.
    if (flow->error.empty())
        onStoreReviewFinished.Trigger();
    else
        FallBack("Unable to Launch Google In-App Rater: " + flow->error);
}

void KVNAppRater::FallBack(const std::string& reason)
{
    KVNLogger::LogError(reason + ". Running fallback.");
    ShowOwnPrompt();
}

void KVNAppRater::ShowOwnPrompt()
{
    if (uiProvider)
        uiProvider->ShowInGameAppRaterPrompt(WhileAlive(this, &KVNAppRater::OnInAppPromptDismissed));
}

void KVNAppRater::OnInAppPromptDismissed(bool wasRated, bool shallNotShowAgain)
{
    // Set before the events, so that their handlers already see the answer.
    rated = wasRated;
    dontShowAgain = shallNotShowAgain;
    onDismissedCallback.Trigger();
    if (!wasRated)
        return (shallNotShowAgain ? onNoRateCallback : onRemindCallback).Trigger();

    onRatedCallback.Trigger();
    // Without a store ID the player still counts as having rated, but no page opens.
    if (!appStoreID.empty())
        LaunchAppStorePage(appStoreID);
}

// Saving

void KVNAppRater::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetDateTime(START_DATE_KEY, startDateTime);
    writer.SetInt(NUM_PROMPTS_SHOWN_KEY, numPromptsShown);
    writer.SetDateTime(LAST_PROMPT_DATE_KEY, lastPromptShownDateTime);
    writer.SetBool(DONT_SHOW_AGAIN_KEY, dontShowAgain);
    writer.SetBool(RATED_KEY, rated);
}

void KVNAppRater::LoadMyData(KVNIStorageReader& reader)
{
    // With no saved start, the cycle begins at this load, which makes today day 0.
    startDateTime = reader.GetDateTime(START_DATE_KEY, KVNDateTime::Now());
    numPromptsShown = reader.GetInt(NUM_PROMPTS_SHOWN_KEY, 0);
    lastPromptShownDateTime = reader.GetDateTime(LAST_PROMPT_DATE_KEY, NEVER);
    dontShowAgain = reader.GetBool(DONT_SHOW_AGAIN_KEY, false);
    rated = reader.GetBool(RATED_KEY, false);
}
