/*
 * Holds the player's records by key, passes new values to those that are named, saves and loads
 * them, and merges data from the cloud. A merge first looks for a pending reset, in which case the
 * cloud's data replaces the records. Otherwise totals and averages take in what the cloud gained
 * since its previous data, and extremes take the better value. The two reset counters are saved
 * beside the records and decide which of these ways is taken.
 */
#include "statistics/KVNStatistics.h"

#include <algorithm>

#include "core/flow/KVNLogger.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"

namespace
{
constexpr const char* LATEST_RESET_REQUEST_COUNTER_KEY = "latestResetRequestCounter";
constexpr const char* LAST_RESET_REQUEST_HANDLED_KEY = "lastResetRequestHandled";

template <class Record>
Record Loaded(const Record& own, KVNIStorageReader& reader)
{
    // A separate record with the same key reads the same storage keys and leaves the own one
    // untouched. If nothing was saved, it stays empty and reads as 0.
    Record record(own.key());
    record.LoadMyData(reader);
    return record;
}

void Merge(KVNCumulativeIntRecord& own, KVNIStorageReader& newData, KVNIStorageReader& previousData)
{
    // In 64 bits, neither the difference nor the sum of two ints can overflow.
    const std::int64_t now = Loaded(own, newData).value(), before = Loaded(own, previousData).value();
    // Adds only what the cloud gained: with 50 here, and 45 now against 40 before in the cloud,
    // the total is 55. A cloud value that fell adds nothing, and the result is at least the
    // cloud's present total.
    const std::int64_t total = std::max(own.value() + std::max<std::int64_t>(now - before, 0), now);
    // Stops one below the highest int, since that one stands for no value and would read as 0.
    own.SetValue(static_cast<int>(std::min<std::int64_t>(total, std::numeric_limits<int>::max() - 1)));
}

void Merge(KVNAverageRecord& own, KVNIStorageReader& newData, KVNIStorageReader& previousData)
{
    const KVNAverageRecord now = Loaded(own, newData), before = Loaded(own, previousData);
    std::int64_t gained;
    // When the cloud's sum has fallen, or the difference doesn't fit, no gain can be worked out
    // and the cloud's average replaces the own one. Otherwise only the gain goes in: from 30 over
    // 5 to 44 over 7 adds 14 over 2. Combine ignores it if the count hasn't grown.
    if (now.sum() < before.sum() || __builtin_sub_overflow(now.sum(), before.sum(), &gained))
        own.Copy(now);
    else
        own.Combine(gained, now.GetCount() - before.GetCount());
}
}  // namespace

KVNRecord* KVNStatistics::GetRecord(std::string_view key) const
{
    // Goes through the records in order, so the first one with the key is found.
    const auto found = std::ranges::find(records, key, [](const auto& record) { return record->key(); });
    return found == records.end() ? nullptr : found->get();
}

KVNRecord& KVNStatistics::Find(std::string_view key) const
{
    if (KVNRecord* record = GetRecord(key))
        return *record;
    throw std::out_of_range("There is no statistics record \"" + std::string(key) + "\"");
}

// Updates

template <class Record, class Result>
std::vector<Result> KVNStatistics::Update(int value, Keys keys)
{
    // One result for each key, in the order of the keys; where no record is found, it stays 0 or
    // false.
    std::vector<Result> results(keys.size());
    for (std::size_t index = 0; index < keys.size(); ++index)
        if (auto* record = GetRecord<Record>(keys[index]))
            results[index] = record->Update(value);
    return results;
}

std::vector<int> KVNStatistics::UpdateCumulativeRecord(int value, Keys keys)
{
    return Update<KVNCumulativeIntRecord, int>(value, keys);
}

std::vector<bool> KVNStatistics::UpdateMinMaxRecord(int value, Keys keys)
{
    return Update<KVNMinMaxIntRecordBase, bool>(value, keys);
}

std::vector<double> KVNStatistics::UpdateAverageRecord(int value, Keys keys)
{
    return Update<KVNAverageRecord, double>(value, keys);
}

std::vector<int> KVNStatistics::UpdateRecentValuesRecord(int value, Keys keys)
{
    return Update<KVNRecentValuesRecord, int>(value, keys);
}

void KVNStatistics::UpdateIntRecord(int value, Keys keys)
{
    for (const std::string& key : keys)
        if (auto* record = GetRecord<KVNIntRecord>(key))
            record->Update(value);
}

void KVNStatistics::IncrementAllRecentValuesRecord(int delta, Keys keys)
{
    for (const std::string& key : keys)
        if (auto* record = GetRecord<KVNRecentValuesRecord>(key))
            record->UpdateAverageByAmount(delta);
}

void KVNStatistics::RemoveLastRecentValuesRecord(Keys keys)
{
    for (const std::string& key : keys)
        if (auto* record = GetRecord<KVNRecentValuesRecord>(key))
            record->RemoveLast();
}

void KVNStatistics::CopyRecord(std::string_view from, std::string_view to)
{
    const KVNRecord* source = GetRecord(from);
    KVNRecord* target = GetRecord(to);
    // Only a missing record is logged. If the two are of kinds that don't fit, Copy leaves the
    // target as it was.
    if (source && target)
        target->Copy(*source);
    else
        KVNLogger::LogErrorFormat("****** Failed to copy stat from [{0}] to [{1}]", from, to);
}

void KVNStatistics::ResetAllRecords()
{
    // The reset counters stay as they are, so this doesn't count as a reset request in a merge.
    for (const auto& record : records)
        record->Reset();
}

// The save

void KVNStatistics::SaveMyData(KVNIStorageWriter& writer)
{
    for (const auto& record : records)
        record->SaveMyData(writer);
    // Without a request the keys are left out, and loading takes missing ones as 0.
    if (latestResetRequestCounter == 0)
        return;
    writer.SetInt(LATEST_RESET_REQUEST_COUNTER_KEY, latestResetRequestCounter);
    writer.SetInt(LAST_RESET_REQUEST_HANDLED_KEY, lastResetRequestHandled);
}

void KVNStatistics::LoadMyData(KVNIStorageReader& reader)
{
    // A record that finds no data of its own keeps its present value.
    for (const auto& record : records)
        record->LoadMyData(reader);
    latestResetRequestCounter = reader.GetInt(LATEST_RESET_REQUEST_COUNTER_KEY, 0);
    lastResetRequestHandled = reader.GetInt(LAST_RESET_REQUEST_HANDLED_KEY, 0);
}

void KVNStatistics::MergeNewDataFromCloud(KVNIStorageReader& newDataFromCloud, KVNIStorageReader& prevDataFromCloud)
{
    // This must come first: the cloud's data has then been loaded whole, and merging would add its
    // latest gain a second time.
    if (TakeOverReset(newDataFromCloud))
        return;
    for (const auto& record : records)
    {
        // Totals and averages need the previous data to tell what is new. A maximum or minimum
        // doesn't, since combining it twice changes nothing. Recent values and last set values
        // match no branch and stay as they are here.
        if (auto* total = dynamic_cast<KVNCumulativeIntRecord*>(record.get()))
            Merge(*total, newDataFromCloud, prevDataFromCloud);
        else if (auto* maximum = dynamic_cast<KVNMaximumIntRecord*>(record.get()))
            maximum->Combine(Loaded(*maximum, newDataFromCloud));
        else if (auto* minimum = dynamic_cast<KVNMinimumIntRecord*>(record.get()))
            minimum->Combine(Loaded(*minimum, newDataFromCloud));
        else if (auto* average = dynamic_cast<KVNAverageRecord*>(record.get()))
            Merge(*average, newDataFromCloud, prevDataFromCloud);
    }
}

bool KVNStatistics::TakeOverReset(KVNIStorageReader& newDataFromCloud)
{
    // The own counter is the default, so a cloud without the key requests nothing. With 2 here and
    // 3 in the cloud it becomes 3, and the reset is pending if only 2 was handled.
    latestResetRequestCounter = std::max(latestResetRequestCounter,
        newDataFromCloud.GetInt(LATEST_RESET_REQUEST_COUNTER_KEY, latestResetRequestCounter));
    if (latestResetRequestCounter <= lastResetRequestHandled)
        return false;
    for (const auto& record : records)
    {
        // Loading skips a record without saved data, so the old value would survive the reset
        // without this.
        record->Reset();
        record->LoadMyData(newDataFromCloud);
    }
    // From now on the same counter no longer counts as pending, and the next merge follows the
    // usual rules.
    lastResetRequestHandled = latestResetRequestCounter;
    return true;
}
