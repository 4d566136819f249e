#pragma once

#include "core/app/KVNSingletonBehaviour.h"
#include "device/services/Parameters.h"
#include "services/experiments/KVNABTestDatafold.h"

/// Runs the A/B tests that its scene object lists: places the player, collapses a test when the remote configuration or
/// a launch link says so, and tells analytics.
class KVNABTestManager : public KVNSingletonManagerBehaviour<KVNABTestManager>
{
public:
    using TestPtr = std::shared_ptr<KVNABTest>;

    static void DeclareFields(FieldList& fields);
    /// They become tests when the save is loaded.
    std::vector<KVNABTestDatafold> tests;

    /// After the load.
    virtual void InitializeTests(bool isNewUser);
    /// The test goes by its collapse event or its remote parameter, the bucket by either of its names; in any letter
    /// case. A link that comes before the load waits.
    void HandleLaunchUrl(const std::string& abTestName, const std::string& abBucketName);

    /// Null when there is none.
    TestPtr GetTestByName(std::string_view testName) const;
    TestPtr operator[](std::string_view testName) const { return GetTestByName(testName); }
    const KVNABTestDatafold* GetDatafoldConfigForTest(std::string_view testName) const;
    std::vector<TestPtr> GetActiveABTests() const { return activeABTests; }
    bool IsUserInTest(std::string_view testName) const;
    void SetUserBucketForTest(std::string_view testName, int bucketID);

    /// Adds the player's buckets to a record.
    virtual void PopulateTreasureDataParameters(Columns& columns) const;

    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals) override {}
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    virtual void CreateABTests();
    virtual void HandleTestsInitialized() {}
    virtual void OnAdParamsAvailable();
    virtual void HandleAdParams();
    virtual void HandleUserBucketSelected(const KVNABTest& test, const KVNABTest::Bucket& bucket);
    virtual void HandleAbTestCollapsed(const KVNABTest& test, const KVNABTest::Bucket& bucket);
    virtual void SendEventToAnalytics(KVNABTestDatafold::AnalyticsServices services, const std::string& eventName);
    virtual std::string GetBucketNameForAnalytics(const KVNABTest& test, const KVNABTest::Bucket& bucket) const;

private:
    void CreateABTest(const KVNABTestDatafold& asset);

    /// In the order of their creation; none is inert.
    std::vector<TestPtr> activeABTests;
    bool hasLoadedData = false, hasLoadedAdParams = false;
    std::string pendingLinkCollapseTest, pendingLinkCollapseBucket;
};
