#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "core/save/KVNISaveable.h"

class Culture;

/// One figure about the player's games. It knows how a new value changes it, how it is saved, and how it is shown.
class KVNRecord : public KVNISaveable
{
public:
    explicit KVNRecord(std::string key) : _key(std::move(key)) {}

    const std::string& key() const { return _key; }
    std::string GetStorageKey() const { return "KVNStat." + _key; }
    /// False until something has been recorded.
    bool hasValidData() const { return _hasValidData; }

    virtual void Reset() = 0;
    virtual std::string ValueString(const Culture& culture) const = 0;
    /// Takes over another record's value, but not its key. One of another kind is ignored.
    virtual void Copy(const KVNRecord& source) = 0;

protected:
    bool _hasValidData = false;

private:
    std::string _key;
};

/// Takes in what was recorded elsewhere; a record without data is ignored.
template <class Record>
class KVNICombinableRecord
{
public:
    virtual ~KVNICombinableRecord() = default;
    virtual void Combine(const Record& other) = 0;
};

/// A record of one whole number.
class KVNSingleIntRecordBase : public KVNRecord
{
public:
    /// 0 while there is none.
    int value() const { return IsNoValue(_value) ? 0 : _value; }
    void SetValue(int value);
    /// The same, but the record stays as valid as it was.
    void SetRawValue(int value) { _value = value; }

    void Reset() override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
    std::string ValueString(const Culture& culture) const override;
    void Copy(const KVNRecord& source) override;
    /// For the log.
    std::string ToString() const;

protected:
    // Both stand for "no value", also in the save: any first value beats them.
    static constexpr int HIGHEST = std::numeric_limits<int>::max();
    static constexpr int LOWEST = std::numeric_limits<int>::min();

    KVNSingleIntRecordBase(std::string key, int emptyValue);

private:
    static bool IsNoValue(int value) { return value == HIGHEST || value == LOWEST; }

    int emptyValue;
    int _value;
};

/// A running total.
class KVNCumulativeIntRecord : public KVNSingleIntRecordBase, public KVNICombinableRecord<KVNCumulativeIntRecord>
{
public:
    explicit KVNCumulativeIntRecord(std::string key) : KVNSingleIntRecordBase(std::move(key), 0) {}
    /// Answers the new total.
    int Update(int increment);
    void Combine(const KVNCumulativeIntRecord& other) override;
};

/// A record of the last value that was set.
class KVNIntRecord : public KVNSingleIntRecordBase
{
public:
    explicit KVNIntRecord(std::string key) : KVNSingleIntRecordBase(std::move(key), 0) {}
    void Update(int newValue) { SetValue(newValue); }
};

/// A record of the most extreme value so far.
class KVNMinMaxIntRecordBase : public KVNSingleIntRecordBase
{
public:
    /// Whether the value is a new record.
    bool Update(int newValue);

protected:
    using KVNSingleIntRecordBase::KVNSingleIntRecordBase;
    virtual bool IsBeatenBy(int newValue) const = 0;
};

class KVNMaximumIntRecord : public KVNMinMaxIntRecordBase, public KVNICombinableRecord<KVNMaximumIntRecord>
{
public:
    explicit KVNMaximumIntRecord(std::string key) : KVNMinMaxIntRecordBase(std::move(key), LOWEST) {}
    void Combine(const KVNMaximumIntRecord& other) override;

private:
    bool IsBeatenBy(int newValue) const override { return newValue > value(); }
};

class KVNMinimumIntRecord : public KVNMinMaxIntRecordBase, public KVNICombinableRecord<KVNMinimumIntRecord>
{
public:
    explicit KVNMinimumIntRecord(std::string key) : KVNMinMaxIntRecordBase(std::move(key), HIGHEST) {}
    void Combine(const KVNMinimumIntRecord& other) override;

private:
    bool IsBeatenBy(int newValue) const override { return newValue < value(); }
};

class KVNAverageRecord : public KVNRecord, public KVNICombinableRecord<KVNAverageRecord>
{
public:
    using KVNRecord::KVNRecord;

    /// 0 while there is none.
    float value() const { return _hasValidData ? static_cast<float>(_sum) / static_cast<float>(count) : 0; }
    /// The nearest whole number, and the even one of two that are as near.
    int intValue() const;
    std::int64_t sum() const { return _sum; }
    void SetSum(std::int64_t sum) { _sum = sum; }
    int GetCount() const { return count; }

    /// Answers the new average.
    double Update(int newValue);
    void Combine(std::int64_t otherSum, int otherCount);
    void Combine(const KVNAverageRecord& other) override;

    void Reset() override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
    /// With two decimals.
    std::string ValueString(const Culture& culture) const override;
    /// Without.
    std::string DecimalValueString(const Culture& culture) const;
    void Copy(const KVNRecord& source) override;
    std::string ToString() const;

private:
    int count = 0;
    std::int64_t _sum = 0;
};

/// A record of seconds, which are shown in minutes and seconds.
template <class Record>
class KVNTimeRecord : public Record
{
public:
    using Record::Record;
    std::string ValueString(const Culture& culture) const override;
};

using KVNCumulativeIntTimeRecord = KVNTimeRecord<KVNCumulativeIntRecord>;
using KVNMaximumIntTimeRecord = KVNTimeRecord<KVNMaximumIntRecord>;
using KVNMinimumIntTimeRecord = KVNTimeRecord<KVNMinimumIntRecord>;
using KVNAverageTimeRecord = KVNTimeRecord<KVNAverageRecord>;

/// A window on the latest values.
class KVNRecentValuesRecord : public KVNRecord
{
public:
    KVNRecentValuesRecord(std::string key, int maxValuesAllowed)
        : KVNRecord(std::move(key)), maxValuesAllowed(std::max(maxValuesAllowed, 0))
    {
    }

    /// Must be more than 0.
    void SetMaxValuesAllowed(int number);

    /// All together; 0 while there is none.
    int value();
    float averageValue();
    /// Answers the new sum.
    int Update(int newValue);
    void RemoveLast();
    /// Raises each of them.
    void UpdateAverageByAmount(int delta);

    void Reset() override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;
    /// "3, 5, 8, "
    std::string ValueString(const Culture& culture) const override;
    void Copy(const KVNRecord& source) override;

private:
    void UpdateValuesToLimit();

    std::vector<int> values;  // the oldest first
    int maxValuesAllowed = 0;
};
