/*
 * Checks whom a KVNSurveyPrompter invites to a survey, how often, and what follows from the
 * answer. Each question to the fixture restarts the game at a given time after installation with
 * its own remote parameters, and a new prompter loads what the one before has saved. Conditions
 * can thus be tested one by one from a clean state, or a player's history followed over several
 * starts.
 */
#include "ConsoleWatch.h"
#include "Matchers.h"
#include "ads/KVNAdManager.h"
#include "core/save/KVNDictionaryStorage.h"
#include "services/ServicesPlayer.h"
#include "services/experiments/KVNABTestManager.h"
#include "services/prompts/KVNAdParamsSurveyDataProvider.h"
#include "services/prompts/KVNSurveyPrompter.h"

using namespace std::chrono_literals;
using Texts = std::vector<std::string>;

namespace
{
constexpr const char* ADDRESS = "https://surveys.example/cats";

struct Invitation : KVNISurveyPromptUIProvider
{
    void ShowSurveyPrompt(const std::string&, std::function<void(bool)> newAnswer) override { answer = newAnswer; }

    std::function<void(bool)> answer;
};

struct Survey : ServicesPlayer
{
    /// Starts the game so much later than it was installed, and answers whether the player is invited.
    bool IsInvited(std::chrono::hours later, AdParameterValues parameters = {}, Network network = Network::Local)
    {
        // The very first start marks the installation, from which the later times count.
        if (!robot)
            Start();
        // Adds the address only if the case brings none, so that a case can test one of its own.
        parameters.try_emplace("surveyUrl", ADDRESS);
        phone.ads.parameters = parameters;
        Start(later);
        // Belongs to the application, which every start builds anew, so it can't be set earlier.
        robot->engine.application().simulatedNetwork = network;
        KVNABTestManager::instance()->SetUserBucketForTest("Baseline", 1);

        KVNDictionaryStorage save;
        if (prompter)
            prompter->SaveMyData(save);
        prompter.emplace(std::make_shared<KVNAdParamsSurveyDataProvider>(KVNAdManager::instance()), invitation);
        prompter->LoadMyData(save);
        return prompter->AttemptToShowSurveyPrompt([this] { ++numDismissed; });
    }

    std::shared_ptr<Invitation> invitation = std::make_shared<Invitation>();
    std::optional<KVNSurveyPrompter> prompter;
    int numDismissed = 0;
};
}  // namespace

TEST_F(Survey, InvitesOnlyThoseItIsMeantFor)
{
    struct Case
    {
        const char* story;
        AdParameterValues parameters;
        bool isInvited;
        const char* language = "en_GB";
        Network network = Network::Carrier;
    };
    // All cases ask four days after installation, so a minimum of five is too many. Versions must
    // match as a whole: "1.2" doesn't cover 1.2.0. Test names depend on upper and lower case,
    // platforms don't, and a list with only unknown platforms excludes nobody.
    const Case cases[] = {
        {"no conditions", {}, true},
        {"no survey", {{"surveyUrl", ""}}, false},
        {"an address that the game would refuse to open", {{"surveyUrl", "http://surveys.example/cats"}}, false},
        {"offline", {}, false, "en", Network::None},
        {"a language that the game shows in English", {}, false, "nl"},
        {"not here for long enough", {{"surveyMinDays", 5}}, false},
        {"no prompts allowed", {{"surveyMaxPrompts", 0}}, false},
        {"this version", {{"surveyAppVersions", Texts{"1.1.0", "1.2.0"}}}, true},
        {"other versions", {{"surveyAppVersions", Texts{"1.2"}}}, false},
        {"those who have seen an update", {{"surveyExistingUsersOnly", true}}, false},
        {"any bucket", {{"surveyABTestName", "Baseline"}}, true},
        {"the player's bucket", {{"surveyABTestName", "Baseline"}, {"surveyABTestBucketId", 1}}, true},
        {"another bucket", {{"surveyABTestName", "Baseline"}, {"surveyABTestBucketId", 0}}, false},
        {"an unknown test", {{"surveyABTestName", "baseline"}}, false},
        {"this platform", {{"surveyPlatforms", Texts{"iOS", "ANDROID"}}}, true},
        {"the other platform", {{"surveyPlatforms", Texts{"iOS"}}}, false},
        {"only unknown platforms", {{"surveyPlatforms", Texts{"toaster"}}}, true},
    };
    ConsoleWatch::ExpectError("its address isn't https: http://surveys.example/cats");
    for (const auto& [story, parameters, isInvited, language, network] : cases)
    {
        phone.language = language;
        // Otherwise the invitations of earlier cases would count against this one.
        prompter.reset();
        EXPECT_EQ(IsInvited(4 * 24h, parameters, network), isInvited) << story;
    }
}

TEST_F(Survey, AsksTwiceThreeDaysApartAndNotOnceItIsTaken)
{
    // The limit is 72 hours, both after installation and between invitations: 71 is too early and
    // 73 is enough. After the invitation at 73 the next is possible from 145 on, so 144 fails and
    // 146 succeeds. At 300 the two invitations are used up.
    EXPECT_FALSE(IsInvited(71h));
    EXPECT_TRUE(IsInvited(73h));
    invitation->answer(false);
    EXPECT_FALSE(IsInvited(144h));
    EXPECT_TRUE(IsInvited(146h));
    EXPECT_FALSE(IsInvited(300h));
    EXPECT_THAT(opened, IsEmpty());

    // A new survey version starts the count again, at the same hour that has just been refused.
    EXPECT_TRUE(IsInvited(300h, {{"surveyVersion", 2}}));
    invitation->answer(true);
    EXPECT_THAT(opened, ElementsAre(ADDRESS));
    // 100 hours after the last invitation and with only one used for this version, so it is the
    // taken survey that prevents another.
    EXPECT_FALSE(IsInvited(400h, {{"surveyVersion", 2}}));
    // The invitation at 146 hours was never answered, which leaves the two answers above.
    EXPECT_EQ(numDismissed, 2);
}
