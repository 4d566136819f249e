/*
 * Turns the listed test descriptions into running tests and feeds them the events that can end
 * them. LoadMyData creates the tests and then restores them, and InitializeTests must follow to
 * place the player. Collapses come from a launch link, which is kept if it arrives before the
 * load, or from remote parameters, which need both the load and the ad manager's callback. The
 * tests report back through two delegates, which become analytics events. Descriptions and tests
 * are matched by test name throughout, so names have to be unique.
 */
#include "services/experiments/KVNABTestManager.h"

#include "ads/KVNAdManager.h"
#include "analytics/KVNAnalyticsManager.h"
#include "analytics/events/KVNEventBases.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNABTestManager);

namespace
{
constexpr std::string_view AB_TEST_BUCKET_TREASURE_DATA_COLUMN = "abtest_bucket";

using ABTestFlurryEvent = KVNFlurryEventBase;
using ABTestTreasureDataEvent = KVNTreasureDataEventBase;
using ABTestFlurryTDEvent = KVNFlurryTdEventBase;

// Both sides are lowered, so "b bucket" in a link finds "B Bucket".
bool IsEitherName(std::string_view wanted, std::string_view name, std::string_view otherName)
{
    return ToLower(wanted) == ToLower(name) || ToLower(wanted) == ToLower(otherName);
}

// Goes through the collapse entries and not the buckets, so a link can only reach a bucket that
// has an entry. With the default entries "B Bucket" skips {1, 0}, whose bucket is "A Bucket", and
// returns {2, 1}. The first match wins.
const KVNABTestDatafold::CollapseConfig* FindCollapseToBucket(const KVNABTestDatafold& asset, std::string_view name)
{
    for (const KVNABTestDatafold::CollapseConfig& entry : asset.testCollapseConfig)
        if (const KVNABTestDatafold::Bucket* bucket = asset.FindBucket(entry.bucketToCollapseTo);
            bucket && IsEitherName(name, bucket->nameForAnalytics, bucket->name))
            return &entry;
    return nullptr;
}
}  // namespace

void KVNABTestManager::DeclareFields(FieldList& fields)
{
    fields.Add("tests", &KVNABTestManager::tests);
}

// The start

void KVNABTestManager::LoadMyData(KVNIStorageReader& reader)
{
    // The tests must exist before they can read their state. The flag comes last, as it lets links
    // and remote parameters through to them.
    CreateABTests();
    for (const TestPtr& test : activeABTests)
        test->LoadMyData(reader);
    hasLoadedData = true;
}

void KVNABTestManager::SaveMyData(KVNIStorageWriter& writer)
{
    for (const TestPtr& test : activeABTests)
        test->SaveMyData(writer);
}

void KVNABTestManager::CreateABTests()
{
    for (const KVNABTestDatafold& asset : tests)
        CreateABTest(asset);
}

void KVNABTestManager::CreateABTest(const KVNABTestDatafold& asset)
{
    // The name is also the prefix of the save keys, so two tests of one name would overwrite each
    // other's state. The first one stays.
    if (GetTestByName(asset.testName))
        return KVNLogger::LogError("Trying to override existing A/B test: " + asset.testName);

    const auto config = std::make_shared<KVNABTest::Config>(KVNABTest::Config{.testName = asset.testName,
        .targetedUserTypes = asset.targetedUserTypes,
        .targetedUserPlatforms = asset.targetedUserPlatforms,
        .targetedUserDevices = asset.targetedUserDevices});
    for (const KVNABTestDatafold::Bucket& bucket : asset.buckets)
        config->buckets.push_back({bucket.id, bucket.weight, bucket.name});

    // The order matters: the test needs the configuration, and the delegates need the test. Both
    // share one Config object, so what is set below reaches the test although it sees the object
    // as const.
    const TestPtr test = KVNABTest::CreateNew(config);
    // A faulty test is left out of the list, so GetTestByName gives null for it and nothing is
    // saved.
    if (test->IsInert())
        return;
    // Only the test calls these, so it needn't be kept alive by them.
    config->onTestCollapsedDelegate = WhileAlive(
        this, [this, &test = *test](const KVNABTest::Bucket& bucket) { HandleAbTestCollapsed(test, bucket); });
    config->onUserBucketAssignedDelegate = WhileAlive(
        this, [this, &test = *test](const KVNABTest::Bucket& bucket) { HandleUserBucketSelected(test, bucket); });
    activeABTests.push_back(test);
}

void KVNABTestManager::DoFirstUpdate()
{
    // Without an ad manager at this point the callback isn't registered, and no remote collapse is
    // triggered from here.
    if (const Ref<KVNAdManager> ads = KVNAdManager::instance())
        ads->RegisterOnAdParamsReadyCB(this, &KVNABTestManager::OnAdParamsAvailable);
}

void KVNABTestManager::InitializeTests(bool isNewUser)
{
    // A link that waited for the load goes first, so that Init can apply its collapse to an
    // already placed player in this same launch. With no waiting link both names are empty and the
    // call does nothing.
    HandleLaunchUrl(pendingLinkCollapseTest, pendingLinkCollapseBucket);
    for (const TestPtr& test : activeABTests)
        test->Init(isNewUser);
    HandleTestsInitialized();
}

// Finding tests

KVNABTestManager::TestPtr KVNABTestManager::GetTestByName(std::string_view testName) const
{
    const auto found = std::ranges::find(activeABTests, testName, &KVNABTest::testName);
    return found == activeABTests.end() ? nullptr : *found;
}

// The pointer leads into tests and is void once that vector is changed.
const KVNABTestDatafold* KVNABTestManager::GetDatafoldConfigForTest(std::string_view testName) const
{
    const auto found = std::ranges::find(tests, testName, &KVNABTestDatafold::testName);
    return found == tests.end() ? nullptr : &*found;
}

bool KVNABTestManager::IsUserInTest(std::string_view testName) const
{
    const TestPtr test = GetTestByName(testName);
    return test && test->IsUserInTest();
}

// An unknown test is ignored, but an id that a known test lacks sets the player's bucket to null.
void KVNABTestManager::SetUserBucketForTest(std::string_view testName, int bucketID)
{
    if (const TestPtr test = GetTestByName(testName))
        test->SetUserBucket(bucketID);
}

// Collapse

void KVNABTestManager::HandleLaunchUrl(const std::string& abTestName, const std::string& abBucketName)
{
    if (abTestName.empty() || abBucketName.empty())
        return;
    // Only one link is kept: a second one before the load replaces the first.
    if (!hasLoadedData)
    {
        pendingLinkCollapseTest = abTestName;
        pendingLinkCollapseBucket = abBucketName;
        return;
    }

    for (const TestPtr& test : activeABTests)
    {
        const KVNABTestDatafold* asset = GetDatafoldConfigForTest(test->testName());
        if (!asset || !IsEitherName(abTestName, asset->testCollapsedAnalyticEvent, asset->adParamToCollapse))
            continue;
        // The first test that goes by the name settles the matter here, even if the player isn't
        // in it. If only the bucket is unknown, the search goes on, since several tests may share
        // a remote parameter's name.
        if (!test->IsUserInTest() || !asset->shouldCollapseViaLaunchUrl)
            return;
        // The entry's own futureUsersOnly is overridden, because the link is meant for this very
        // player and Init passes over future-only collapses for players already placed.
        if (const KVNABTestDatafold::CollapseConfig* entry = FindCollapseToBucket(*asset, abBucketName))
            return test->LaunchURLCollapse(
                entry->bucketToCollapseTo, /*futureUsersOnly*/ false, entry->collapseImmediately);
    }
}

void KVNABTestManager::OnAdParamsAvailable()
{
    hasLoadedAdParams = true;
    HandleAdParams();
}

// Does nothing until the save and the remote parameters are both there, as either may come first.
void KVNABTestManager::HandleAdParams()
{
    const Ref<KVNAdManager> ads = KVNAdManager::instance();
    if (!hasLoadedData || !hasLoadedAdParams || !ads)
        return;
    for (const TestPtr& test : activeABTests)
    {
        const KVNABTestDatafold* asset = GetDatafoldConfigForTest(test->testName());
        // 0 stands for no collapse: it covers a missing description, a test closed to remote
        // collapse and a parameter that isn't set. Past the check below, asset is therefore not
        // null.
        const int value =
            asset && asset->shouldCollapseViaAdParams ? ads->GetAdParamInt(asset->adParamToCollapse, 0) : 0;
        if (value == 0)
            continue;
        // With the default entries a value of 2 finds {2, 1} and collapses to bucket 1, while 3
        // finds nothing and leaves the test running.
        const auto entry =
            std::ranges::find(asset->testCollapseConfig, value, &KVNABTestDatafold::CollapseConfig::adParamValue);
        if (entry != asset->testCollapseConfig.end())
            test->CollapseToBucket(entry->bucketToCollapseTo, entry->futureUsersOnly, entry->collapseImmediately,
                KVNABTest::CollapseSource::AdParams);
    }
}

// Analytics

void KVNABTestManager::HandleUserBucketSelected(const KVNABTest& test, const KVNABTest::Bucket&)
{
    if (const KVNABTestDatafold* asset = GetDatafoldConfigForTest(test.testName()))
        SendEventToAnalytics(asset->selectedAnalyticsServices, asset->bucketSelectedAnalyticEvent);
}

void KVNABTestManager::HandleAbTestCollapsed(const KVNABTest& test, const KVNABTest::Bucket&)
{
    if (const KVNABTestDatafold* asset = GetDatafoldConfigForTest(test.testName()))
        SendEventToAnalytics(asset->selectedAnalyticsServices, asset->testCollapsedAnalyticEvent);
}

void KVNABTestManager::SendEventToAnalytics(KVNABTestDatafold::AnalyticsServices services, const std::string& eventName)
{
    // Without an analytics manager the event is dropped and not kept for later.
    const Ref<KVNAnalyticsManager> analytics = KVNAnalyticsManager::instance();
    if (!analytics)
        return;
    switch (services)
    {
    case KVNABTestDatafold::AnalyticsServices::Flurry:
        return analytics->LogEvent(std::make_shared<ABTestFlurryEvent>(eventName));
    case KVNABTestDatafold::AnalyticsServices::TreasureData:
        return analytics->LogEvent(std::make_shared<ABTestTreasureDataEvent>(eventName));
    case KVNABTestDatafold::AnalyticsServices::FlurryAndTD:
        return analytics->LogEvent(std::make_shared<ABTestFlurryTDEvent>(eventName));
    }
}

// The test's own buckets don't carry the analytics name, so it is looked up in the description by
// test name and bucket id. The result is empty if either is missing.
std::string KVNABTestManager::GetBucketNameForAnalytics(const KVNABTest& test, const KVNABTest::Bucket& bucket) const
{
    const KVNABTestDatafold* asset = GetDatafoldConfigForTest(test.testName());
    const KVNABTestDatafold::Bucket* written = asset ? asset->FindBucket(bucket.id) : nullptr;
    return written ? written->nameForAnalytics : "";
}

void KVNABTestManager::PopulateTreasureDataParameters(Columns& columns) const
{
    // The optional tells no bucket at all, where the column isn't set, from a bucket whose name is
    // empty. Active buckets "a" and "b" give "a,b". Tests without an active bucket leave no gap,
    // so a position in the list doesn't tell which test it belongs to.
    std::optional<std::string> names;
    for (const TestPtr& test : activeABTests)
        if (const KVNABTest::Bucket* bucket = test->GetActiveBucket())
            names = (names ? *names + "," : "") + GetBucketNameForAnalytics(*test, *bucket);
    if (names)
        columns.Set(AB_TEST_BUCKET_TREASURE_DATA_COLUMN, *names);
}
