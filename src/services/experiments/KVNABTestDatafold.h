#pragma once

#include "services/experiments/KVNABTest.h"

class FieldList;

/// An A/B test as a designer writes it down: its buckets, whom it is for, how it is ended and what analytics are told.
struct KVNABTestDatafold
{
    struct Bucket
    {
        static void DeclareFields(FieldList& fields);

        int id = 0;
        float weight = 0;
        std::string name, nameForAnalytics;
    };

    /// What one value of the remote parameter means.
    struct CollapseConfig
    {
        static void DeclareFields(FieldList& fields);

        int adParamValue = 0;
        /// A bucket's id.
        int bucketToCollapseTo = 0;
        bool futureUsersOnly = false;
        /// Otherwise at the next launch.
        bool collapseImmediately = false;
    };

    enum class AnalyticsServices
    {
        Flurry,
        TreasureData,
        FlurryAndTD
    };

    static void DeclareFields(FieldList& fields);
    /// Null when there is none.
    const Bucket* FindBucket(int id) const;

    std::string testName = "New AB Test";
    KVNABTest::UserTypes targetedUserTypes = KVNABTest::UserTypes::All;
    KVNABTest::UserPlatforms targetedUserPlatforms = KVNABTest::UserPlatforms::All;
    KVNABTest::UserDevices targetedUserDevices = KVNABTest::UserDevices::All;
    std::vector<Bucket> buckets = {{0, 0.5f, "A Bucket"}, {1, 0.5f, "B Bucket"}};

    bool shouldCollapseViaAdParams = true, shouldCollapseViaLaunchUrl = true;
    std::string adParamToCollapse = "ABTestState";
    std::vector<CollapseConfig> testCollapseConfig = {{1, 0}, {2, 1}};

    AnalyticsServices selectedAnalyticsServices = AnalyticsServices::TreasureData;
    std::string bucketSelectedAnalyticEvent = "ab_TestName", testCollapsedAnalyticEvent = "ab_TestNameCollapse";
    /// For a debug menu; the game doesn't read it.
    bool addDebugOptions = true;
};

constexpr auto NamesOf(KVNABTestDatafold::AnalyticsServices)
{
    using Services = KVNABTestDatafold::AnalyticsServices;
    return std::to_array<EnumName<Services>>({{Services::Flurry, "Flurry"}, {Services::TreasureData, "TreasureData"},
        {Services::FlurryAndTD, "FlurryAndTD"}});
}
