#include "statistics/KVNRecords.h"

#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"

namespace
{
constexpr const char* SUM_KEY = "Sum";
constexpr const char* COUNT_KEY = "Count";

/// A damaged save may hold any number, and a signed one must not overflow.
template <class Number>
Number WrappingSum(Number left, int right)
{
    using Unsigned = std::make_unsigned_t<Number>;
    return static_cast<Number>(static_cast<Unsigned>(left) + static_cast<Unsigned>(right));
}
}  // namespace

KVNSingleIntRecordBase::KVNSingleIntRecordBase(std::string key, int emptyValue)
    : KVNRecord(std::move(key)), emptyValue(emptyValue), _value(emptyValue)
{
}

void KVNSingleIntRecordBase::SetValue(int value)
{
    _value = value;
    hasValidData = true;
}

void KVNSingleIntRecordBase::Reset()
{
    _value = emptyValue;
    hasValidData = false;
}

void KVNSingleIntRecordBase::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetInt(GetStorageKey(), _value);
}

void KVNSingleIntRecordBase::LoadMyData(KVNIStorageReader& reader)
{
    _value = reader.GetInt(GetStorageKey(), emptyValue);
    hasValidData = reader.HasKey(GetStorageKey()) && !IsNoValue(_value);
}

void KVNCumulativeIntRecord::Update(int increment)
{
    SetValue(WrappingSum(value(), increment));
}

bool KVNMinMaxIntRecordBase::Update(int newValue)
{
    if (hasValidData && !IsBeatenBy(newValue))
        return false;
    SetValue(newValue);
    return true;
}

void KVNAverageRecord::Update(int newValue)
{
    sum = WrappingSum(sum, newValue);
    count = WrappingSum(count, 1);
    hasValidData = count > 0;
}

void KVNAverageRecord::Reset()
{
    sum = 0;
    count = 0;
    hasValidData = false;
}

void KVNAverageRecord::SaveMyData(KVNIStorageWriter& writer)
{
    if (!hasValidData)
        return;
    writer.SetLong(GetStorageKey() + SUM_KEY, sum);
    writer.SetInt(GetStorageKey() + COUNT_KEY, count);
}

void KVNAverageRecord::LoadMyData(KVNIStorageReader& reader)
{
    sum = reader.GetLong(GetStorageKey() + SUM_KEY, 0);
    count = reader.GetInt(GetStorageKey() + COUNT_KEY, 0);
    hasValidData = count > 0;
    if (!hasValidData)
        Reset();
}
