/*
 * Places a player once, in a weighted bucket of a test or outside it, and remembers that between
 * launches by bucket id. A launch runs LoadMyData and then Init, which either places the player or
 * carries out a collapse that was waiting. The bucket pointers lead into the vector of the shared
 * Config, so that vector must not change while the test lives. A collapse that has taken effect
 * wins over the player's own bucket, which is still kept and saved.
 */
#include "services/experiments/KVNABTest.h"

#include <algorithm>
#include <set>

#include "core/flow/KVNLogger.h"
#include "core/phone/KVNScreenMetrics.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/basics/Random.h"

namespace
{
// GetUniqueKey puts the test's name in front of these, so a test called "Shop" saves
// "Shop.UserBucketID". Renaming a key or a test orphans what is saved: the placement flag would
// then load as false and the player would be placed anew.
constexpr std::string_view INITIAL_PLACEMENT_KEY = "InitialTestPlacement";
constexpr std::string_view IS_USER_IN_TEST_KEY = "IsUserInTest";
constexpr std::string_view USER_BUCKET_KEY = "UserBucketID";
constexpr std::string_view IS_COLLAPSED_KEY = "IsCollapsed";
constexpr std::string_view COLLAPSE_SOURCE_KEY = "CollapseSource";
constexpr std::string_view COLLAPSED_BUCKET_KEY = "CollapsedBucket";
constexpr std::string_view FUTURE_USERS_ONLY_KEY = "CollapseForFutureUsersOnly";
constexpr int INVALID_BUCKET_ID = std::numeric_limits<int>::min();

// True if adding the bit changes nothing, so it was there already. With New (1) targeted, Existing
// (2) gives 1 | 2 = 3, which isn't 1, so the player is left out; All holds both bits.
template <KVNABTestFlags Flags>
bool Includes(Flags targeted, Flags one)
{
    return (targeted | one) == targeted;
}

// The set drops repeats: ids 0, 1, 1 leave two entries for three buckets, which gives false.
bool HaveDistinctIds(const std::vector<KVNABTest::Bucket>& buckets)
{
    std::set<int> ids;
    for (const KVNABTest::Bucket& bucket : buckets)
        ids.insert(bucket.id);
    return ids.size() == buckets.size();
}

/// Logs every fault.
bool IsValid(const KVNABTest::Config* config)
{
    // The checks below and their messages all read the configuration, so null has to leave here.
    if (!config)
    {
        KVNLogger::LogError("KVNABTest() initialized with null config");
        return false;
    }
    bool isValid = true;
    const auto demand = [&](bool holds, std::string_view fault)
    {
        if (!holds)
            KVNLogger::LogErrorFormat("KVNABTest() initialized with {0}: {1}", fault, config->testName);
        isValid = isValid && holds;
    };
    demand(!config->testName.empty(), "invalid test name");
    demand(config->buckets.size() >= 2, "invalid number of buckets");
    // Only the id is saved, so a player would change buckets with the next launch.
    demand(HaveDistinctIds(config->buckets), "buckets that share an id");
    // With zero weights the draw would be 0 and below no weight, and each player would land in the
    // first bucket.
    demand(std::ranges::any_of(config->buckets, [](const auto& bucket) { return bucket.weight > 0; }),
        "buckets that all weigh nothing");
    demand(config->targetedUserTypes != KVNABTest::UserTypes::Invalid &&
               config->targetedUserPlatforms != KVNABTest::UserPlatforms::Invalid &&
               config->targetedUserDevices != KVNABTest::UserDevices::Invalid,
        "invalid targeted users");
    return isValid;
}
}  // namespace

// A faulty configuration is dropped here and the null member is what makes the test inert. The
// object is shared and not copied, so delegates that its owner sets later are still seen, but the
// checks are not run again.
KVNABTest::KVNABTest(std::shared_ptr<const Config> config) : config(IsValid(config.get()) ? config : nullptr) {}

std::shared_ptr<KVNABTest> KVNABTest::CreateNew(std::shared_ptr<const Config> config)
{
    return std::make_shared<KVNABTest>(std::move(config));
}

// Placement

void KVNABTest::Init(bool isNewUser, const Bucket* forcedBucket)
{
    if (!config || initialized)
        return;
    // Without the saved state a returning player would look like one who was never placed and
    // would be drawn a second time.
    if (!dataLoaded)
        return KVNLogger::LogError("KVNABTest().Init() called without LoadMyData() being called");

    // A player placed on an earlier launch keeps that place, and only a waiting collapse is
    // applied. One meant for future users is passed over here, as this player was there before it.
    if (!initialTestPlacementHappened)
        PlaceUser(isNewUser, forcedBucket);
    else if (isUserInTest && !isCollapsed && collapsedBucket && !collapseForFutureUsersOnly)
        Collapse();
    initialized = true;
}

void KVNABTest::PlaceUser(bool isNewUser, const Bucket* forcedBucket)
{
    // A collapse known before the placement takes the player straight to its bucket: nothing is
    // drawn, userBucket stays as it was and neither delegate is called. A bucket already set
    // through SetUserBucket is kept too.
    isUserInTest = ShouldUserBeInTest(isNewUser);
    if (isUserInTest && collapsedBucket)
        isCollapsed = true;
    else if (isUserInTest && !userBucket)
    {
        // The forced bucket may be a copy from elsewhere, so it is looked up by id to get a
        // pointer into this configuration. An unknown id leaves the player without a bucket.
        userBucket = forcedBucket ? GetBucketWithID(forcedBucket->id) : PickRandomBucketForUser();
        if (userBucket && config->onUserBucketAssignedDelegate)
            config->onUserBucketAssignedDelegate(*userBucket);
    }
    // Also set for a player who stays outside, so that a later launch doesn't judge them again,
    // for instance as an existing user.
    initialTestPlacementHappened = true;
}

bool KVNABTest::ShouldUserBeInTest(bool isNewUser) const
{
    // An unset check counts as passed; all four conditions must hold. A platform other than
    // Android is treated as iOS.
    const bool passesCheck = !config->targetedUserAdditionalCheck || config->targetedUserAdditionalCheck();
    const bool isAndroid = runtimePlatform == RuntimePlatform::Android;
    return passesCheck && Includes(config->targetedUserTypes, isNewUser ? UserTypes::New : UserTypes::Existing) &&
           Includes(config->targetedUserPlatforms, isAndroid ? UserPlatforms::Android : UserPlatforms::iOS) &&
           Includes(config->targetedUserDevices, IsDeviceTablet() ? UserDevices::Tablet : UserDevices::Phone);
}

// Lays the weights end to end and finds the stretch in which the draw falls. With weights 1 and 3
// a random 0.5 gives 2 of 4; that isn't below 1, so 1 is taken off, and the remaining 1 is below
// 3: the second bucket. The weights needn't add up to 1.
const KVNABTest::Bucket* KVNABTest::PickRandomBucketForUser() const
{
    double total = 0;
    for (const Bucket& bucket : config->buckets)
        total += bucket.weight;

    double rest = total * Random::Float(0, 1);
    for (const Bucket& bucket : config->buckets)
    {
        if (rest < bucket.weight)
            return &bucket;
        rest -= bucket.weight;
    }
    // Reached when the draw equals the total or rounding carries it past the last weight.
    return &config->buckets.front();
}

// Buckets

const KVNABTest::Bucket* KVNABTest::GetActiveBucket() const
{
    const Bucket* collapsedTo = GetBucketCollapsedTo();
    return collapsedTo ? collapsedTo : GetOriginalBucket();
}

// A player without a bucket, such as one outside the test, also causes the error, so ask
// GetActiveBucket first where that is normal.
std::string KVNABTest::GetActiveBucketName() const
{
    if (const Bucket* bucket = GetActiveBucket(); bucket && !bucket->name.empty())
        return bucket->name;
    KVNLogger::LogError("AB Test Bucket is null or has an empty name string");
    return {};
}

const KVNABTest::Bucket* KVNABTest::GetBucketWithID(int bucketID) const
{
    if (!config)
        return nullptr;
    const auto found = std::ranges::find(config->buckets, bucketID, &Bucket::id);
    return found == config->buckets.end() ? nullptr : &*found;
}

// Collapse

void KVNABTest::CollapseToBucket(int bucketID, bool futureUsersOnly, bool collapseImmediately, CollapseSource source)
{
    if (!config)
        return;
    const Bucket* bucket = GetBucketWithID(bucketID);
    if (!bucket)
        return KVNLogger::LogErrorFormat("The A/B test {0} has no bucket {1} to collapse to", testName(), bucketID);

    // Stored even if nothing happens now, since SaveMyData writes it and Init on a later launch
    // reads it. If the test has already collapsed, this switches the active bucket without calling
    // the delegate again.
    collapsedBucket = bucket;
    collapseSource = source;
    collapseForFutureUsersOnly = futureUsersOnly;
    if (collapseImmediately && !isCollapsed)
        Collapse();
}

void KVNABTest::LaunchURLCollapse(int bucketID, bool futureUsersOnly, bool collapseImmediately)
{
    // Only a remote collapse that has taken effect blocks the link; one that still waits is
    // replaced.
    if (isCollapsed && collapseSource == CollapseSource::AdParams)
        return;
    // Before that, `Init` applies it.
    CollapseToBucket(bucketID, futureUsersOnly, collapseImmediately && initialized, CollapseSource::LaunchURL);
}

// Needs collapsedBucket to be set, which both callers see to. The delegate is called only if the
// player's bucket really changes, so someone already in the winning bucket causes no event.
void KVNABTest::Collapse()
{
    isCollapsed = true;
    if (collapsedBucket != userBucket && config->onTestCollapsedDelegate)
        config->onTestCollapsedDelegate(*collapsedBucket);
}

// Saving

std::string KVNABTest::GetUniqueKey(std::string_view key) const
{
    return FormatText("{0}.{1}", testName(), key);
}

void KVNABTest::SaveMyData(KVNIStorageWriter& writer)
{
    if (!config)
        return;
    writer.SetBool(GetUniqueKey(INITIAL_PLACEMENT_KEY), initialTestPlacementHappened);
    writer.SetBool(GetUniqueKey(IS_USER_IN_TEST_KEY), isUserInTest);
    // Ids are saved because pointers mean nothing in the next launch. No bucket means no key,
    // which LoadMyData tells apart with HasKey.
    if (const Bucket* bucket = GetOriginalBucket())
        writer.SetInt(GetUniqueKey(USER_BUCKET_KEY), bucket->id);
    writer.SetBool(GetUniqueKey(IS_COLLAPSED_KEY), isCollapsed);
    // Saved as a number, so reordering CollapseSource would change the meaning of existing saves.
    writer.SetInt(GetUniqueKey(COLLAPSE_SOURCE_KEY), static_cast<int>(collapseSource));
    if (collapsedBucket)
    {
        writer.SetInt(GetUniqueKey(COLLAPSED_BUCKET_KEY), collapsedBucket->id);
        writer.SetBool(GetUniqueKey(FUTURE_USERS_ONLY_KEY), collapseForFutureUsersOnly);
    }
}

void KVNABTest::LoadMyData(KVNIStorageReader& reader)
{
    if (!config)
        return;
    initialTestPlacementHappened = reader.GetBool(GetUniqueKey(INITIAL_PLACEMENT_KEY), false);
    isUserInTest = reader.GetBool(GetUniqueKey(IS_USER_IN_TEST_KEY), false);
    // An id that the configuration no longer has gives null. The player still counts as placed, so
    // Init draws no new bucket.
    if (const std::string key = GetUniqueKey(USER_BUCKET_KEY); reader.HasKey(key))
        userBucket = GetBucketWithID(reader.GetInt(key, INVALID_BUCKET_ID));
    isCollapsed = reader.GetBool(GetUniqueKey(IS_COLLAPSED_KEY), false);
    collapseSource = static_cast<CollapseSource>(reader.GetInt(GetUniqueKey(COLLAPSE_SOURCE_KEY), 0));
    if (const std::string key = GetUniqueKey(COLLAPSED_BUCKET_KEY); reader.HasKey(key))
    {
        collapsedBucket = GetBucketWithID(reader.GetInt(key, INVALID_BUCKET_ID));
        collapseForFutureUsersOnly = reader.GetBool(GetUniqueKey(FUTURE_USERS_ONLY_KEY), false);
    }
    dataLoaded = true;
    // A start that is tried again loads again, which has just undone the placement.
    initialized = false;
}
