#include "statistics/KVNStatistics.h"

#include <stdexcept>

KVNRecord& KVNStatistics::Find(std::string_view key) const
{
    for (const auto& record : records)
        if (record->key() == key)
            return *record;
    throw std::out_of_range("There is no statistics record \"" + std::string(key) + "\"");
}

void KVNStatistics::ResetAllRecords()
{
    for (const auto& record : records)
        record->Reset();
}

void KVNStatistics::SaveMyData(KVNIStorageWriter& writer)
{
    for (const auto& record : records)
        record->SaveMyData(writer);
}

void KVNStatistics::LoadMyData(KVNIStorageReader& reader)
{
    for (const auto& record : records)
        record->LoadMyData(reader);
}
