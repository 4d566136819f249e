/*
 * Decides whether the player may be invited to the current survey, shows the invitation and
 * handles the answer. AttemptToShowSurveyPrompt reads the address once and hands it to
 * CanShowSurvey and then to ShowInvitation; the answer comes back through OnInAppPromptDismissed.
 * The count and the taken flag belong to one pair of address and version and are cleared when
 * CanShowSurvey meets another. Saved data has to be loaded before the first attempt, or earlier
 * invitations and answers are not taken into account.
 */
#include "services/prompts/KVNSurveyPrompter.h"

#include "core/flow/KVNLogger.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/Engine.h"
#include "services/experiments/KVNABTest.h"

namespace
{
constexpr std::string_view LAST_SURVEY_URL_KEY = "LastSurveyUrl";
constexpr std::string_view LAST_SURVEY_VERSION_KEY = "LastSurveyVersion";
constexpr std::string_view LAST_SURVEY_PROMPT_TIME = "LastSurveyPromptTime";
constexpr std::string_view CURR_SURVEY_TIMES_PROMPTED = "CurrSurveyTimesPrompted";
constexpr std::string_view CURR_SURVEY_TAKEN = "CurrSurveyTaken";

/// A list that is empty or can't be read lets everybody pass.
template <class Value>
bool IsListed(const Value& value, const KVNISurveyDataProvider& data,
    std::vector<Value> (KVNISurveyDataProvider::*getList)() const)
{
    try
    {
        const std::vector<Value> list = (data.*getList)();
        // Values have to match exactly: a listed "1.2" doesn't admit version "1.2.0".
        return list.empty() || std::ranges::count(list, value) > 0;
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogException(problem);
        return true;
    }
}

/// The game would refuse to open any other address.
bool IsHttps(const std::string& surveyUrl)
{
    const bool isGood = surveyUrl.starts_with("https://");
    // An empty address only means that there is no survey, so it is not logged as an error.
    if (!isGood && !surveyUrl.empty())
        KVNLogger::LogErrorFormat("Nobody is invited to the survey, since its address isn't https: {0}", surveyUrl);
    return isGood;
}
}  // namespace

KVNSurveyPrompter::KVNSurveyPrompter(
    std::shared_ptr<KVNISurveyDataProvider> data, std::shared_ptr<KVNISurveyPromptUIProvider> ui)
    : dataProvider(std::move(data)), uiProvider(std::move(ui))
{
    // Tests the members, because the parameters have been moved from by now.
    if (!dataProvider)
        throw std::invalid_argument("Attempted to create an KVNSurveyPrompter with an invalid data provider.");
    if (!uiProvider)
        throw std::invalid_argument("Attempted to create an KVNSurveyPrompter with an invalid UI provider.");
}

// The invitation

bool KVNSurveyPrompter::AttemptToShowSurveyPrompt(std::function<void()> onDismissed)
{
    // The providers are public and can be cleared after construction. A null one gives an empty
    // address, which ends the attempt before dataProvider is used again.
    const std::string url = dataProvider ? dataProvider->GetSurveyUrl() : "";
    // IsHttps comes first so that a missing or unusable address doesn't reach
    // ResetIfSurveyChanged, which would take it for a new survey and forget the counters.
    if (!IsHttps(url) || !CanShowSurvey(url))
        return false;

    ShowInvitation(url, std::move(onDismissed));
    // Counts invitations and not answers, so one that is left unanswered also uses up a try.
    ++currSurveyTimesPrompted;
    lastSurveyPromptTime = dataProvider->GetCurrentTime();
    onShowingCallback.Trigger();
    return true;
}

void KVNSurveyPrompter::DebugForceShowSurveyPrompt()
{
    if (!uiProvider || !dataProvider)
        return KVNLogger::LogError("UI provider or data provider are NULL in survey prompter");
    // Passes over all conditions and leaves count and time untouched, but accepting still marks
    // the survey as taken.
    ShowInvitation(dataProvider->GetSurveyUrl(), {});
}

void KVNSurveyPrompter::ShowInvitation(const std::string& surveyUrl, std::function<void()> onDismissed)
{
    // The address is copied, since the answer comes later and has to open the survey that was
    // offered, even if the configuration names another by then.
    const auto answer = [this, surveyUrl, onDismissed = std::move(onDismissed)](bool surveyTaken)
    {
        OnInAppPromptDismissed(surveyUrl, surveyTaken);
        if (onDismissed)
            onDismissed();
    };
    uiProvider->ShowSurveyPrompt(surveyUrl, WhileAlive(this, answer));
}

void KVNSurveyPrompter::OnInAppPromptDismissed(const std::string& surveyUrl, bool surveyTaken)
{
    if (surveyTaken)
    {
        // Means that the invitation was accepted; whether the survey was completed is not known
        // here.
        currSurveyTaken = true;
        Engine::instance().application().OpenAddress(surveyUrl);
    }
    (surveyTaken ? onSurveyTakenCallback : onSurveyNotTakenCallback).Trigger();
    onDismissedCallback.Trigger();
}

// The rules

bool KVNSurveyPrompter::CanShowSurvey(const std::string& surveyUrl)
{
    if (!uiProvider || !dataProvider || !dataProvider->IsInternetAccessible())
        return false;
    // Must run before the counters are read below, or a new survey would be refused for the old
    // one's answers. The reset remains even if a later condition fails.
    ResetIfSurveyChanged(surveyUrl);

    const KVNISurveyDataProvider& data = *dataProvider;
    if (currSurveyTaken || data.GetCurrentLanguage() != "English")
        return false;
    // With a maximum of 2, the third attempt finds 2 >= 2 and is refused; a maximum of 0 invites
    // nobody.
    if (currSurveyTimesPrompted >= data.GetMaxSurveyPrompts() || !HasWaitedLongEnough())
        return false;
    return IsListed(data.GetCurrentAppVersion(), data, &KVNISurveyDataProvider::GetValidAppVersions) &&
           (!data.IsSurveyForExistingUsersOnly() || data.IsExistingUser()) && IsInRequiredABTest() &&
           IsListed(data.GetCurrentPlatform(), data, &KVNISurveyDataProvider::GetValidPlatforms);
}

void KVNSurveyPrompter::ResetIfSurveyChanged(const std::string& surveyUrl)
{
    const int version = dataProvider->GetSurveyVersion();
    // Only the last survey is remembered, so going from version 3 to 4 and back to 3 starts
    // counting anew both times.
    if (surveyUrl == lastSurveyUrl && version == lastSurveyVersion)
        return;
    lastSurveyUrl = surveyUrl;
    lastSurveyVersion = version;
    // lastSurveyPromptTime is kept, so a new survey still has to wait out the days since the
    // previous invitation.
    currSurveyTimesPrompted = 0;
    currSurveyTaken = false;
}

bool KVNSurveyPrompter::HasWaitedLongEnough() const
{
    // The later date counts, so an update starts the wait again. With 3 days required, a prompt on
    // day 8 and an install on day 10, the next is possible from day 13.
    const KVNDateTime since = std::max(dataProvider->GetCurrentVersionInstallTime(), lastSurveyPromptTime);
    // Keeps fractions of a day: 2.9 days are not enough for 3.
    const std::chrono::duration<double, std::chrono::days::period> waited = dataProvider->GetCurrentTime() - since;
    return waited.count() >= dataProvider->GetMinDaysBetweenPrompts();
}

bool KVNSurveyPrompter::IsInRequiredABTest() const
{
    const std::string name = dataProvider->GetRequiredABTestName();
    if (name.empty())
        return true;
    const std::vector<std::shared_ptr<KVNABTest>> tests = dataProvider->GetActiveABTests();
    const auto test = std::ranges::find(tests, name, &KVNABTest::testName);
    // Being in the named test is required even when any bucket will do.
    if (test == tests.end() || !(*test)->IsUserInTest())
        return false;

    const int requiredID = dataProvider->GetRequiredABTestBucketId();
    const KVNABTest::Bucket* bucket = (*test)->GetActiveBucket();
    // ANY_BUCKET is the lowest int, which leaves IDs such as 0 and -1 free for real buckets. A
    // player without an active bucket passes only with ANY_BUCKET.
    return requiredID == KVNISurveyDataProvider::ANY_BUCKET || (bucket && bucket->id == requiredID);
}

// Saving

void KVNSurveyPrompter::SaveMyData(KVNIStorageWriter& writer)
{
    // Address and version are saved beside the counters, so that after a restart these are applied
    // only to the survey they were made for.
    writer.SetString(LAST_SURVEY_URL_KEY, lastSurveyUrl);
    writer.SetInt(LAST_SURVEY_VERSION_KEY, lastSurveyVersion);
    writer.SetDateTime(LAST_SURVEY_PROMPT_TIME, lastSurveyPromptTime);
    writer.SetInt(CURR_SURVEY_TIMES_PROMPTED, currSurveyTimesPrompted);
    writer.SetBool(CURR_SURVEY_TAKEN, currSurveyTaken);
}

void KVNSurveyPrompter::LoadMyData(KVNIStorageReader& reader)
{
    lastSurveyUrl = reader.GetString(LAST_SURVEY_URL_KEY, "");
    lastSurveyVersion = reader.GetInt(LAST_SURVEY_VERSION_KEY, 0);
    lastSurveyPromptTime = reader.GetDateTime(LAST_SURVEY_PROMPT_TIME, {});
    currSurveyTimesPrompted = reader.GetInt(CURR_SURVEY_TIMES_PROMPTED, 0);
    currSurveyTaken = reader.GetBool(CURR_SURVEY_TAKEN, false);
}
