/*
 * Follows A/B tests over several launches of the game, where a launch saves the old object, loads
 * that save into a new one and initializes it. The first fixture does this with a single
 * KVNABTest, whose delegates write what happens into a text; the second with a KVNABTestManager
 * that holds several tests and takes links. The player's history passes from launch to launch
 * through the save alone, so dropping the old object before a launch makes a new player.
 */
#include "Matchers.h"
#include "core/save/KVNDictionaryStorage.h"
#include "services/ServicesPlayer.h"
#include "services/experiments/KVNABTestManager.h"

using Source = KVNABTest::CollapseSource;

namespace
{
/// One test over many launches of one player.
struct ABTest : testing::Test
{
    // The delegates sit in the configuration, which every new test object shares, so they go on
    // reporting across launches.
    ABTest()
    {
        config->onUserBucketAssignedDelegate = [this](const auto& bucket) { reports += "placed " + bucket.name; };
        config->onTestCollapsedDelegate = [this](const auto& bucket) { reports += "collapsed " + bucket.name; };
    }

    void Load()
    {
        KVNDictionaryStorage save;
        // Without an earlier test the save stays empty, as for somebody who has never played.
        if (test)
            test->SaveMyData(save);
        test = KVNABTest::CreateNew(config);
        test->LoadMyData(save);
        // Cleared last, so the text holds what happened since this load.
        reports.clear();
    }
    void Launch(bool isNewUser = false)
    {
        Load();
        // Names the first bucket, so a player who isn't placed yet lands in A without a draw. One
        // who is placed stays where they are.
        test->Init(isNewUser, &config->buckets[0]);
    }
    std::string Active() const { return test->GetActiveBucket() ? test->GetActiveBucketName() : "none"; }

    RobotPlayer phone;
    // A bucket is an id, a weight and a name. The weights add up to 10, and C, with none, is never
    // drawn.
    std::shared_ptr<KVNABTest::Config> config = std::make_shared<KVNABTest::Config>(
        KVNABTest::Config{"Colours", {{10, 1, "A"}, {20, 3, "B"}, {30, 0, "C"}, {40, 6, "D"}},
            KVNABTest::UserTypes::All, KVNABTest::UserPlatforms::All});
    std::shared_ptr<KVNABTest> test;
    std::string reports;
};
}  // namespace

TEST_F(ABTest, SpreadsTenThousandPlayersByWeightAndKeepsEachWhereTheyAre)
{
    constexpr int PLAYERS = 10'000;
    std::map<std::string, int> players;
    for (int player = 0; player < PLAYERS; ++player)
    {
        test.reset();
        Load();
        // Here no bucket is named, so the weights decide.
        test->Init(/*isNewUser*/ true);
        const std::string bucket = Active();
        ++players[bucket];
        Launch();
        // The second launch must find the same bucket and report nothing, although it names A.
        ASSERT_EQ(Active() + reports, bucket);
    }
    for (const KVNABTest::Bucket& bucket : config->buckets)
    {
        // For weight 3 the share is 0.3: 3000 players are expected with a deviation of about 46,
        // so up to 183 more or fewer pass. For weight 0 the deviation is 0 as well, and a single
        // player would fail.
        const double share = bucket.weight / 10, deviation = std::sqrt(PLAYERS * share * (1 - share));
        EXPECT_NEAR(players[bucket.name], PLAYERS * share, 4 * deviation) << bucket.name;
        RecordProperty(bucket.name, FormatText("weight {0}: {1} players", bucket.weight, players[bucket.name]));
    }
}

TEST_F(ABTest, TakesOnlyThoseItTargetsAndDecidesOnce)
{
    using Types = KVNABTest::UserTypes;
    using Platforms = KVNABTest::UserPlatforms;
    using Devices = KVNABTest::UserDevices;
    struct Case
    {
        Types types;
        Platforms platforms;
        Devices devices;
        bool passesCheck, isIn;
    };
    // The first two rows match in everything, the second by combined flags. Each of the others
    // fails on one condition alone: user type, platform, device and the additional check.
    const Case newPlayersOnAPhone[] = {
        {Types::New, Platforms::Android, Devices::Phone, true, true},
        {Types::New | Types::Existing, Platforms::All, Devices::Phone | Devices::Tablet, true, true},
        {Types::Existing, Platforms::All, Devices::All, true, false},
        {Types::All, Platforms::iOS, Devices::All, true, false},
        {Types::All, Platforms::All, Devices::Tablet, true, false},
        {Types::All, Platforms::All, Devices::All, false, false},
    };
    for (const Case& row : newPlayersOnAPhone)
    {
        SCOPED_TRACE(&row - newPlayersOnAPhone);
        config->targetedUserTypes = row.types;
        config->targetedUserPlatforms = row.platforms;
        config->targetedUserDevices = row.devices;
        config->targetedUserAdditionalCheck = [&] { return row.passesCheck; };
        test.reset();
        Launch(/*isNewUser*/ true);
        EXPECT_EQ(reports, row.isIn ? "placed A" : "");
        // The player is no longer new, yet the first decision stands: the first row keeps them
        // although it targets new players, and the third leaves them out although it targets
        // existing ones.
        Launch(/*isNewUser*/ false);
        EXPECT_EQ(Active(), row.isIn ? "A" : "none");
    }
}

TEST_F(ABTest, CollapsesNowLaterOrOnlyForFuturePlayers)
{
    struct Case
    {
        int bucket;
        bool futureUsersOnly, immediately;
        const char *now, *nextLaunch;
    };
    // The last two columns are the active bucket, a space and the reports. The rows collapse at
    // once, at the next launch, into the bucket the player is in already, for future players
    // alone, and into a bucket that doesn't exist.
    const Case cases[] = {
        {20, false, true, "B collapsed B", "B "},
        {20, false, false, "A ", "B collapsed B"},
        {10, false, false, "A ", "A "},
        {20, true, false, "A ", "A "},
        {99, false, true, "A ", "A "},
    };
    ConsoleWatch::ExpectError("Colours has no bucket 99");
    for (const auto& [bucket, futureUsersOnly, immediately, now, nextLaunch] : cases)
    {
        test.reset();
        // The first launch places the player in A and the second clears that report, so what
        // follows comes from the collapse.
        Launch(), Launch();
        test->CollapseToBucket(bucket, futureUsersOnly, immediately, Source::AdParams);
        EXPECT_EQ(Active() + " " + reports, now);
        Launch();
        EXPECT_EQ(Active() + " " + reports, nextLaunch);
        // Collapsing into the player's own bucket counts as well, even though it reports nothing.
        EXPECT_EQ(test->IsCollapsed(), bucket != 99 && !futureUsersOnly);
    }

    test.reset();
    Load();
    // This comes before Init, while the player has no bucket yet, so they are a future player and
    // go straight to B.
    test->CollapseToBucket(20, /*futureUsersOnly*/ true, /*collapseImmediately*/ false, Source::AdParams);
    test->Init(/*isNewUser*/ true);
    test->LaunchURLCollapse(40, /*futureUsersOnly*/ false, /*collapseImmediately*/ true);
    EXPECT_EQ(Active() + reports, "B") << "a future player is not drawn, and a link doesn't undo that";
}

TEST_F(ABTest, IsInertWithAFaultyConfiguration)
{
    // The null pointer below accounts for the first message, the empty configuration for the other
    // four.
    for (const char* fault : {"null config", "invalid test name", "invalid number of buckets",
             "buckets that all weigh nothing", "invalid targeted users"})
        ConsoleWatch::ExpectError(std::string("KVNABTest() initialized with ") + fault);
    for (const auto& faulty : {std::make_shared<KVNABTest::Config>(), {}})
    {
        KVNDictionaryStorage save;
        KVNABTest inert(faulty);
        inert.LoadMyData(save);
        inert.Init(/*isNewUser*/ true);
        inert.LaunchURLCollapse(0, /*futureUsersOnly*/ false, /*collapseImmediately*/ true);
        inert.SaveMyData(save);
        EXPECT_FALSE(inert.IsUserInTest() || inert.GetActiveBucket());
        // Nothing is written either, so a faulty test leaves no trace in the save.
        EXPECT_THAT(save.entries(), IsEmpty());
    }
}

namespace
{
/// Two tests that share their remote parameter. Everybody is drawn into the first bucket of each.
struct ABTestManager : testing::Test
{
    // The last text of a bucket is the value that Buckets shows. In the second test a collapse
    // into bucket 1 works at once; in the first it waits for the next launch.
    ABTestManager()
    {
        assets[0].testName = "First";
        assets[0].buckets = {{0, 1, "A Bucket", "a1"}, {1, 0, "B Bucket", "b1"}};
        assets[0].testCollapsedAnalyticEvent = "ab_FirstCollapse";
        assets[1].testName = "Second";
        assets[1].buckets = {{0, 1, "A Bucket", "a2"}, {1, 0, "B Bucket", "b2"}};
        assets[1].testCollapseConfig[1].collapseImmediately = true;
    }

    /// The link comes before the load.
    void Launch(const char* linkedTest = "", const char* linkedBucket = "")
    {
        KVNDictionaryStorage save;
        if (manager)
            manager->SaveMyData(save);
        // Replacing the robot destroys the old world and the manager in it, so the save has to be
        // taken first.
        robot.emplace();
        manager = robot->world.root().AddComponent<KVNABTestManager>();
        manager->tests = assets;
        manager->HandleLaunchUrl(linkedTest, linkedBucket);
        manager->LoadMyData(save);
        // An empty save is what marks a new player here.
        manager->InitializeTests(/*isNewUser*/ save.entries().empty());
    }
    std::string Buckets() const
    {
        Columns columns;
        manager->PopulateTreasureDataParameters(columns);
        // The values of all tests the player is in share one column, separated by commas.
        return columns.entries.empty() ? "no column" : std::get<std::string>(columns.entries[0].second);
    }

    std::vector<KVNABTestDatafold> assets{2};
    std::optional<RobotPlayer> robot;
    ::Ref<KVNABTestManager> manager;
};
}  // namespace

TEST_F(ABTestManager, FollowsALinkToTheFirstTestThatHasItsBucket)
{
    struct Case
    {
        const char *test, *bucket, *now, *nextLaunch;
    };
    // A link may name the event of one test or the parameter both share, and a bucket by name or
    // value, all in any case. Both tests have a B Bucket, and the first one takes it. The last two
    // rows do nothing: a test's own name is no address, and no bucket is called c.
    const Case cases[] = {
        {"AB_FIRSTcollapse", "B1", "a1,a2", "b1,a2"},
        {"abteststate", "b bucket", "a1,a2", "b1,a2"},
        {"ABTestState", "b2", "a1,b2", "a1,b2"},
        {"First", "b1", "a1,a2", "a1,a2"},
        {"ABTestState", "c", "a1,a2", "a1,a2"},
    };
    for (const auto& [test, bucket, now, nextLaunch] : cases)
    {
        SCOPED_TRACE(std::string(test) + " " + bucket);
        // Each row starts with a new player, so no collapse carries over.
        manager = nullptr;
        Launch();
        manager->HandleLaunchUrl(test, bucket);
        EXPECT_EQ(Buckets(), now);
        Launch();
        EXPECT_EQ(Buckets(), nextLaunch);
    }
}

TEST_F(ABTestManager, KeepsAnEarlyLinkForThoseWhoAreInTheTest)
{
    Launch("ABTestState", "b1");
    EXPECT_EQ(Buckets(), "a1,a2") << "a new player is in no test yet";
    Launch("ABTestState", "b1");
    // The collapse shows at once although this test waits for the next launch, because the link
    // came before the tests were initialized.
    EXPECT_EQ(Buckets(), "b1,a2");

    // The new player is left out of the first test, and that decision holds at the next launch.
    // The second test has a bucket b2, but the link doesn't get that far.
    assets[0].targetedUserTypes = KVNABTest::UserTypes::Existing;
    manager = nullptr;
    Launch();
    Launch("ABTestState", "b2");
    EXPECT_EQ(Buckets(), "a2") << "a test that the player is not in ends the search";
}

TEST_F(ABTestManager, SkipsTestsThatADesignerGotWrong)
{
    ConsoleWatch::ExpectError("Trying to override existing A/B test: First");
    ConsoleWatch::ExpectError("invalid number of buckets");
    ConsoleWatch::ExpectError("buckets that share an id");
    assets[0].targetedUserDevices = KVNABTest::UserDevices::Tablet;
    assets[1].buckets.pop_back();
    // Both copies are taken after the change of device. The first still bears the name of the
    // original and is turned away; the second gets its own name, but two buckets with id 0.
    assets.push_back(assets[0]);
    assets.push_back(assets[0]);
    assets[3].testName = "Third";
    assets[3].buckets[1].id = 0;
    Launch();
    // The first test is the one that remains. It is for tablets and the player has a phone, so
    // there is no column.
    EXPECT_THAT(manager->GetActiveABTests(), SizeIs(1));
    EXPECT_EQ(Buckets(), "no column");
}
