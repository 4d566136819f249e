#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "statistics/KVNRecords.h"

/// A fixed set of records under their keys. A game derives from it and adds its own.
///
/// Asking for a key that was never added, or for a record of another kind, is a mistake in the program and throws.
class KVNStatistics : public KVNISaveable
{
public:
    template <class Record>
    Record& GetRecord(std::string_view key) const
    {
        return dynamic_cast<Record&>(Find(key));
    }
    void ResetAllRecords();

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    using Keys = std::span<const std::string>;

    template <class Record>
    void AddRecord(std::string key)
    {
        records.push_back(std::make_unique<Record>(std::move(key)));
    }

    // One value goes to the records of several keys: that of all games, say, and that of one mode.
    void UpdateCumulativeRecord(int value, Keys keys) { Update<KVNCumulativeIntRecord>(value, keys); }
    void UpdateMinMaxRecord(int value, Keys keys) { Update<KVNMinMaxIntRecordBase>(value, keys); }
    void UpdateAverageRecord(int value, Keys keys) { Update<KVNAverageRecord>(value, keys); }
    void UpdateIntRecord(int value, Keys keys) { Update<KVNIntRecord>(value, keys); }

private:
    template <class Record>
    void Update(int value, Keys keys)
    {
        for (const std::string& key : keys)
            GetRecord<Record>(key).Update(value);
    }
    KVNRecord& Find(std::string_view key) const;

    std::vector<std::unique_ptr<KVNRecord>> records;
};
