#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/phone/KVNPlatform.h"
#include "core/save/KVNISaveable.h"
#include "engine/data/EnumNames.h"

/// One A/B test: places the player once, outside the test or in one of its buckets, and keeps that for good. It ends by
/// a collapse, which sends players to one bucket, at once or from their next launch on.
///
/// A test whose configuration is faulty is inert: it stores nothing, and the player is not in it.
class KVNABTest : public KVNISaveable
{
public:
    static constexpr int ALL_FLAGS = 0x0FFF'FFFF;
    enum class UserTypes
    {
        Invalid = 0,
        New = 1,
        Existing = 2,
        All = ALL_FLAGS
    };
    enum class UserPlatforms
    {
        Invalid = 0,
        iOS = 1,
        Android = 2,
        All = ALL_FLAGS
    };
    enum class UserDevices
    {
        Invalid = 0,
        Phone = 1,
        Tablet = 2,
        All = ALL_FLAGS
    };
    enum class CollapseSource
    {
        NotCollapsed,
        Debug,
        AdParams,
        LaunchURL
    };

    struct Bucket
    {
        int id = 0;
        /// Its share is this divided by the sum of all weights.
        float weight = 0;
        std::string name;
    };

    struct Config
    {
        std::string testName;
        /// At least two.
        std::vector<Bucket> buckets;
        UserTypes targetedUserTypes = UserTypes::Invalid;
        UserPlatforms targetedUserPlatforms = UserPlatforms::Invalid;
        UserDevices targetedUserDevices = UserDevices::All;
        // Each may be empty, and may be set after the test was made.
        std::function<bool()> targetedUserAdditionalCheck;
        std::function<void(const Bucket&)> onUserBucketAssignedDelegate, onTestCollapsedDelegate;
    };

    explicit KVNABTest(std::shared_ptr<const Config> config);
    static std::shared_ptr<KVNABTest> CreateNew(std::shared_ptr<const Config> config);

    bool IsInert() const { return !config; }
    /// Empty for an inert test.
    std::string testName() const { return config ? config->testName : ""; }

    /// Once a launch, after the load: places a player who has no place yet, and applies a collapse that has waited.
    void Init(bool isNewUser, const Bucket* forcedBucket = nullptr);

    bool HasInitialTestPlacementHappened() const { return initialTestPlacementHappened; }
    bool IsUserInTest() const { return isUserInTest; }
    bool IsCollapsed() const { return isCollapsed; }

    // Buckets belong to the configuration; null stands for none.
    /// The variant that the player gets.
    const Bucket* GetActiveBucket() const;
    std::string GetActiveBucketName() const;
    const Bucket* GetBucketCollapsedTo() const { return isCollapsed ? collapsedBucket : nullptr; }
    const Bucket* GetOriginalBucket() const { return isUserInTest ? userBucket : nullptr; }
    const Bucket* GetBucketWithID(int bucketID) const;
    void SetUserBucket(int bucketID) { userBucket = GetBucketWithID(bucketID); }

    /// A bucket that doesn't exist is logged and changes nothing.
    void CollapseToBucket(int bucketID, bool futureUsersOnly, bool collapseImmediately, CollapseSource source);
    /// Gives way to a collapse by remote configuration.
    void LaunchURLCollapse(int bucketID, bool futureUsersOnly, bool collapseImmediately);

    std::string GetUniqueKey(std::string_view key) const;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void PlaceUser(bool isNewUser, const Bucket* forcedBucket);
    bool ShouldUserBeInTest(bool isNewUser) const;
    const Bucket* PickRandomBucketForUser() const;
    void Collapse();

    std::shared_ptr<const Config> config;
    RuntimePlatform runtimePlatform = GetCompiledPlatform();
    bool dataLoaded = false, initialized = false;

    bool initialTestPlacementHappened = false;
    bool isUserInTest = false;
    const Bucket* userBucket = nullptr;

    bool isCollapsed = false;
    CollapseSource collapseSource = CollapseSource::NotCollapsed;
    /// Also while the collapse waits for the next launch.
    const Bucket* collapsedBucket = nullptr;
    bool collapseForFutureUsersOnly = false;
};

template <class Flags>
concept KVNABTestFlags = std::same_as<Flags, KVNABTest::UserTypes> || std::same_as<Flags, KVNABTest::UserPlatforms> ||
    std::same_as<Flags, KVNABTest::UserDevices>;

template <KVNABTestFlags Flags>
constexpr Flags operator|(Flags left, Flags right)
{
    return static_cast<Flags>(static_cast<int>(left) | static_cast<int>(right));
}

constexpr auto NamesOf(KVNABTest::UserTypes)
{
    using enum KVNABTest::UserTypes;
    return std::to_array<EnumName<KVNABTest::UserTypes>>({{New, "New"}, {Existing, "Existing"}, {All, "All"}});
}

constexpr auto NamesOf(KVNABTest::UserPlatforms)
{
    using enum KVNABTest::UserPlatforms;
    return std::to_array<EnumName<KVNABTest::UserPlatforms>>({{iOS, "iOS"}, {Android, "Android"}, {All, "All"}});
}

constexpr auto NamesOf(KVNABTest::UserDevices)
{
    using Devices = KVNABTest::UserDevices;
    return std::to_array<EnumName<Devices>>(
        {{Devices::Phone, "Phone"}, {Devices::Tablet, "Tablet"}, {Devices::All, "All"}});
}
