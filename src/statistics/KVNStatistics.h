#pragma once

#include <memory>
#include <span>
#include <stdexcept>
#include <string_view>
#include <vector>

#include "core/save/KVNICloudSaveable.h"
#include "statistics/KVNRecords.h"

/// A fixed set of records under their keys. A game derives from it and adds its own.
class KVNStatistics : public KVNISaveable, public KVNICloudSaveable
{
public:
    using Keys = std::span<const std::string>;

    /// Null when there is none of that key.
    KVNRecord* GetRecord(std::string_view key) const;
    /// Null when it is of another kind. A key that was never added is a mistake in the program and throws.
    template <class Record>
    Record* GetRecord(std::string_view key) const
    {
        return dynamic_cast<Record*>(&Find(key));
    }

    // One value goes to the records of several keys: that of all games, say, and that of one mode. A record of another
    // kind stays as it is. There is an answer for each key: the new value, or whether it is a new record.
    std::vector<int> UpdateCumulativeRecord(int value, Keys keys);
    std::vector<bool> UpdateMinMaxRecord(int value, Keys keys);
    std::vector<double> UpdateAverageRecord(int value, Keys keys);
    std::vector<int> UpdateRecentValuesRecord(int value, Keys keys);
    void UpdateIntRecord(int value, Keys keys);

    void IncrementAllRecentValuesRecord(int delta, Keys keys);
    void RemoveLastRecentValuesRecord(Keys keys);

    /// One whose key is unknown is logged.
    virtual void CopyRecord(std::string_view from, std::string_view to);
    void ResetAllRecords();

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
    /// Adds what the player has done elsewhere since the last merge; after a reset there, takes over what is left.
    void MergeNewDataFromCloud(KVNIStorageReader& newDataFromCloud, KVNIStorageReader& prevDataFromCloud) override;

protected:
    /// Two records with one key are a mistake in the program and throw.
    template <class Record, class... Arguments>
    void AddRecord(std::string key, Arguments&&... arguments)
    {
        if (GetRecord(key))
            throw std::invalid_argument("There are two statistics records \"" + key + "\"");
        records.push_back(std::make_unique<Record>(std::move(key), std::forward<Arguments>(arguments)...));
    }

private:
    KVNRecord& Find(std::string_view key) const;
    template <class Record, class Result>
    std::vector<Result> Update(int value, Keys keys);
    bool TakeOverReset(KVNIStorageReader& newDataFromCloud);

    std::vector<std::unique_ptr<KVNRecord>> records;
    /// Resets that were asked for elsewhere, and the last of them that was carried out here.
    int latestResetRequestCounter = 0, lastResetRequestHandled = 0;
};
