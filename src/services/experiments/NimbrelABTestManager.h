#pragma once

#include "services/experiments/VYKABTestManager.h"

/// This game sends no event when a player is placed: every record names the buckets anyway.
class NimbrelABTestManager final : public VYKABTestManager
{
public:
    static Ref<NimbrelABTestManager> gameInstance() { return dynamic_cast<NimbrelABTestManager*>(instance().get()); }

protected:
    void HandleUserBucketSelected(const KVNABTest&, const KVNABTest::Bucket&) override {}
};
