/*
 * Binds the fields of a written-down A/B test, its buckets and its collapse entries to the names
 * used in the data. Buckets and collapse entries are lists of structures that declare their own
 * fields, and an entry points to its bucket by id, which FindBucket resolves.
 */
#include "services/experiments/KVNABTestDatafold.h"

#include "engine/data/Fields.h"

// These names are the link to stored data, so renaming a member is harmless while changing its
// string is not.
void KVNABTestDatafold::Bucket::DeclareFields(FieldList& fields)
{
    fields.Add("id", &Bucket::id);
    fields.Add("weight", &Bucket::weight);
    fields.Add("name", &Bucket::name);
    fields.Add("nameForAnalytics", &Bucket::nameForAnalytics);
}

void KVNABTestDatafold::CollapseConfig::DeclareFields(FieldList& fields)
{
    // KVNABTestManager takes a remote value of 0 as no collapse, so an entry with 0 here is not
    // reached that way.
    fields.Add("adParamValue", &CollapseConfig::adParamValue);
    fields.Add("bucketToCollapseTo", &CollapseConfig::bucketToCollapseTo);
    fields.Add("futureUsersOnly", &CollapseConfig::futureUsersOnly);
    fields.Add("collapseImmediately", &CollapseConfig::collapseImmediately);
}

void KVNABTestDatafold::DeclareFields(FieldList& fields)
{
    using Self = KVNABTestDatafold;
    fields.Add("testName", &Self::testName);
    fields.Add("targetedUserTypes", &Self::targetedUserTypes);
    fields.Add("targetedUserPlatforms", &Self::targetedUserPlatforms);
    fields.Add("targetedUserDevices", &Self::targetedUserDevices);
    fields.Add("buckets", &Self::buckets);
    fields.Add("shouldCollapseViaAdParams", &Self::shouldCollapseViaAdParams);
    fields.Add("shouldCollapseViaLaunchUrl", &Self::shouldCollapseViaLaunchUrl);
    fields.Add("adParamToCollapse", &Self::adParamToCollapse);
    fields.Add("testCollapseConfig", &Self::testCollapseConfig);
    fields.Add("selectedAnalyticsServices", &Self::selectedAnalyticsServices);
    fields.Add("bucketSelectedAnalyticEvent", &Self::bucketSelectedAnalyticEvent);
    fields.Add("testCollapsedAnalyticEvent", &Self::testCollapsedAnalyticEvent);
    fields.Add("addDebugOptions", &Self::addDebugOptions);
}

// Gives the first match. The pointer leads into the vector and is void once buckets is changed.
const KVNABTestDatafold::Bucket* KVNABTestDatafold::FindBucket(int id) const
{
    const auto found = std::ranges::find(buckets, id, &Bucket::id);
    return found == buckets.end() ? nullptr : &*found;
}
