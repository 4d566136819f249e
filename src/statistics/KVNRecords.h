#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "core/save/KVNISaveable.h"

/// One figure about the player's games. It knows how a new value changes it, and how it is saved.
class KVNRecord : public KVNISaveable
{
public:
    explicit KVNRecord(std::string key) : _key(std::move(key)) {}

    const std::string& key() const { return _key; }
    virtual void Reset() = 0;

protected:
    std::string GetStorageKey() const { return "KVNStat." + _key; }

    /// False until something has been recorded.
    bool hasValidData = false;

private:
    std::string _key;
};

/// A record of one whole number.
class KVNSingleIntRecordBase : public KVNRecord
{
public:
    /// 0 while there is none.
    int value() const { return IsNoValue(_value) ? 0 : _value; }

    void Reset() override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    // Both stand for "no value", also in the save: any first value beats them.
    static constexpr int HIGHEST = std::numeric_limits<int>::max();
    static constexpr int LOWEST = std::numeric_limits<int>::min();

    KVNSingleIntRecordBase(std::string key, int emptyValue);
    void SetValue(int value);

private:
    static bool IsNoValue(int value) { return value == HIGHEST || value == LOWEST; }

    int emptyValue;
    int _value;
};

/// A running total.
class KVNCumulativeIntRecord : public KVNSingleIntRecordBase
{
public:
    explicit KVNCumulativeIntRecord(std::string key) : KVNSingleIntRecordBase(std::move(key), 0) {}
    void Update(int increment);
};

/// The last value that was set.
class KVNIntRecord : public KVNSingleIntRecordBase
{
public:
    explicit KVNIntRecord(std::string key) : KVNSingleIntRecordBase(std::move(key), 0) {}
    void Update(int newValue) { SetValue(newValue); }
};

/// The most extreme value so far.
class KVNMinMaxIntRecordBase : public KVNSingleIntRecordBase
{
public:
    /// Whether the value is a new record.
    bool Update(int newValue);

protected:
    using KVNSingleIntRecordBase::KVNSingleIntRecordBase;
    virtual bool IsBeatenBy(int newValue) const = 0;
};

class KVNMaximumIntRecord : public KVNMinMaxIntRecordBase
{
public:
    explicit KVNMaximumIntRecord(std::string key) : KVNMinMaxIntRecordBase(std::move(key), LOWEST) {}

private:
    bool IsBeatenBy(int newValue) const override { return newValue > value(); }
};

class KVNMinimumIntRecord : public KVNMinMaxIntRecordBase
{
public:
    explicit KVNMinimumIntRecord(std::string key) : KVNMinMaxIntRecordBase(std::move(key), HIGHEST) {}

private:
    bool IsBeatenBy(int newValue) const override { return newValue < value(); }
};

class KVNAverageRecord : public KVNRecord
{
public:
    using KVNRecord::KVNRecord;

    /// 0 while there is none.
    float value() const { return hasValidData ? static_cast<float>(sum) / static_cast<float>(count) : 0; }
    void Update(int newValue);

    void Reset() override;
    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    int count = 0;
    std::int64_t sum = 0;
};
