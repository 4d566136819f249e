/*
 * Keeps single figures about the player's games: totals, extremes, averages and a window on recent
 * values. New values come in through Update, figures of a like record through Combine or Copy, and
 * a flag tells real data from an empty record. Saving and loading use storage keys made from the
 * record's own key. Loading leaves a record as it was when its key is missing, so whoever wants to
 * replace the old value must reset it first.
 */
#include "statistics/KVNRecords.h"

#include <cmath>
#include <numeric>

#include "content/texts/KVNLocalization.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "core/values/KVNTextFormat.h"

namespace
{
constexpr const char* SUM_KEY = "Sum";
constexpr const char* COUNT_KEY = "Count";
constexpr const char* VALUES_KEY = "VALUES";
constexpr const char* NUM_VALUES_SAVED_KEY = "NUM_VALUES_SAVED";

/// A damaged save may hold any number, and a signed one must not overflow.
template <class Number>
Number WrappingSum(Number left, std::type_identity_t<Number> right)
{
    using Unsigned = std::make_unsigned_t<Number>;
    // Unsigned numbers wrap around: for int, 2147483647 + 1 gives -2147483648.
    return static_cast<Number>(static_cast<Unsigned>(left) + static_cast<Unsigned>(right));
}
}  // namespace

// One number

KVNSingleIntRecordBase::KVNSingleIntRecordBase(std::string key, int emptyValue)
    : KVNRecord(std::move(key)), emptyValue(emptyValue), _value(emptyValue)
{
}

void KVNSingleIntRecordBase::SetValue(int value)
{
    _value = value;
    _hasValidData = true;
}

void KVNSingleIntRecordBase::Reset()
{
    // The empty value depends on the kind: 0 for a total, the lowest int for a maximum, the
    // highest for a minimum.
    _value = emptyValue;
    _hasValidData = false;
}

void KVNSingleIntRecordBase::SaveMyData(KVNIStorageWriter& writer)
{
    // Written even without data. An empty minimum saves the highest int, which loading takes as no
    // value.
    writer.SetInt(GetStorageKey(), _value);
}

void KVNSingleIntRecordBase::LoadMyData(KVNIStorageReader& reader)
{
    if (!reader.HasKey(GetStorageKey()))
        return;
    _value = reader.GetInt(GetStorageKey(), emptyValue);
    // Only the two extreme ints mean an empty record, so a saved 0 loads as valid data.
    _hasValidData = !IsNoValue(_value);
}

std::string KVNSingleIntRecordBase::ValueString(const Culture& culture) const
{
    return culture.Number(value());
}

void KVNSingleIntRecordBase::Copy(const KVNRecord& source)
{
    const auto* other = dynamic_cast<const KVNSingleIntRecordBase*>(&source);
    if (!other)
        return;
    // The source may be another kind of single number, with another empty value. So an empty
    // source gives this record its own: a minimum that copies an empty maximum gets the highest
    // int, not the lowest.
    _value = other->_hasValidData ? other->value() : emptyValue;
    _hasValidData = other->_hasValidData;
}

std::string KVNSingleIntRecordBase::ToString() const
{
    return FormatText("StatRecord: {0} = {1}", key(), value());
}

int KVNCumulativeIntRecord::Update(int increment)
{
    SetValue(WrappingSum(value(), increment));
    return value();
}

void KVNCumulativeIntRecord::Combine(const KVNCumulativeIntRecord& other)
{
    if (other.hasValidData())
        Update(other.value());
}

bool KVNMinMaxIntRecordBase::Update(int newValue)
{
    // The flag is asked first because value() gives 0 for an empty record. Otherwise a first value
    // of -3 would not beat that 0 as a maximum and would be lost.
    if (_hasValidData && !IsBeatenBy(newValue))
        return false;
    SetValue(newValue);
    return true;
}

void KVNMaximumIntRecord::Combine(const KVNMaximumIntRecord& other)
{
    // An empty record reads as 0, which would beat a maximum of -5.
    if (other.hasValidData())
        Update(other.value());
}

void KVNMinimumIntRecord::Combine(const KVNMinimumIntRecord& other)
{
    // Here the 0 of an empty record would beat any positive minimum.
    if (other.hasValidData())
        Update(other.value());
}

// An average

int KVNAverageRecord::intValue() const
{
    constexpr float LIMIT = 2147483520;  // the last float that an int can hold
    // The clamp must come before the cast, which is undefined for a float outside the range of
    // int. By default halves go to the even number: 2.5 gives 2 and 3.5 gives 4.
    return static_cast<int>(std::nearbyint(std::clamp(value(), -LIMIT, LIMIT)));
}

double KVNAverageRecord::Update(int newValue)
{
    // One value is a sum with a count of 1: 10 over 2 becomes 17 over 3 after a 7.
    Combine(newValue, 1);
    return value();
}

void KVNAverageRecord::Combine(std::int64_t otherSum, int otherCount)
{
    // The sum is turned away together with a count that adds nothing.
    if (otherCount <= 0)
        return;
    _sum = WrappingSum(_sum, otherSum);
    count = WrappingSum(count, otherCount);
    // A count that has wrapped below zero makes the record invalid, and value() then answers 0.
    _hasValidData = count > 0;
}

void KVNAverageRecord::Combine(const KVNAverageRecord& other)
{
    if (other.hasValidData())
        Combine(other._sum, other.count);
}

void KVNAverageRecord::Reset()
{
    _sum = 0;
    count = 0;
    _hasValidData = false;
}

void KVNAverageRecord::SaveMyData(KVNIStorageWriter& writer)
{
    if (!_hasValidData)
        return;
    writer.SetLong(GetStorageKey() + SUM_KEY, _sum);
    writer.SetInt(GetStorageKey() + COUNT_KEY, count);
}

void KVNAverageRecord::LoadMyData(KVNIStorageReader& reader)
{
    if (!reader.HasKey(GetStorageKey() + SUM_KEY))
        return;
    _sum = reader.GetLong(GetStorageKey() + SUM_KEY, 0);
    count = reader.GetInt(GetStorageKey() + COUNT_KEY, 0);
    _hasValidData = count > 0;
    // A sum without a positive count gives no average, so both are cleared.
    if (!_hasValidData)
        Reset();
}

std::string KVNAverageRecord::ValueString(const Culture& culture) const
{
    return culture.Decimal(value(), 2);
}

std::string KVNAverageRecord::DecimalValueString(const Culture& culture) const
{
    return culture.Number(intValue());
}

void KVNAverageRecord::Copy(const KVNRecord& source)
{
    const auto* other = dynamic_cast<const KVNAverageRecord*>(&source);
    if (!other)
        return;
    _sum = other->_sum;
    count = other->count;
    _hasValidData = other->_hasValidData;
}

std::string KVNAverageRecord::ToString() const
{
    return FormatText("StatRecord: {0} = {1}", key(), value());
}

// Times

template <class Record>
std::string KVNTimeRecord<Record>::ValueString(const Culture&) const
{
    // A damaged save may hold any number.
    const double seconds = std::clamp<double>(Record::value(), 0, std::numeric_limits<int>::max());
    // Fractions are cut off, so an average of 59.9 is shown as 59 seconds; negative times become
    // 0.
    return KVNLocalization::ToTimeString(static_cast<int>(seconds));
}

// The template's method body is in this source file, so each kind used elsewhere must be
// instantiated here, or it won't link.
template class KVNTimeRecord<KVNCumulativeIntRecord>;
template class KVNTimeRecord<KVNMaximumIntRecord>;
template class KVNTimeRecord<KVNMinimumIntRecord>;
template class KVNTimeRecord<KVNAverageRecord>;

// The latest values

void KVNRecentValuesRecord::SetMaxValuesAllowed(int number)
{
    if (number <= 0)
        return;
    maxValuesAllowed = number;
    UpdateValuesToLimit();
}

void KVNRecentValuesRecord::UpdateValuesToLimit()
{
    // The oldest are at the front: with five values and a limit of three, the first two go.
    const auto surplus = std::ssize(values) - maxValuesAllowed;
    if (_hasValidData && surplus > 0)
        values.erase(values.begin(), values.begin() + surplus);
}

int KVNRecentValuesRecord::value()
{
    // Reading trims the window, which is why this method isn't const.
    UpdateValuesToLimit();
    return _hasValidData ? std::accumulate(values.begin(), values.end(), 0, WrappingSum<int>) : 0;
}

float KVNRecentValuesRecord::averageValue()
{
    // value() must run before size() is read, because it may drop values; the sum and the count
    // then cover the same ones.
    const float sum = static_cast<float>(value());
    return values.empty() ? 0 : sum / static_cast<float>(values.size());
}

int KVNRecentValuesRecord::Update(int newValue)
{
    // Set before value() is called, which needs the flag to trim and to add up. With a limit of 3,
    // adding 2 to 3, 5, 8 leaves 5, 8, 2 and answers 15.
    _hasValidData = true;
    values.push_back(newValue);
    return value();
}

void KVNRecentValuesRecord::RemoveLast()
{
    if (!values.empty())
        values.pop_back();
}

void KVNRecentValuesRecord::UpdateAverageByAmount(int delta)
{
    for (int& value : values)
        value = WrappingSum(value, delta);
}

void KVNRecentValuesRecord::Reset()
{
    values.clear();
    _hasValidData = false;
}

void KVNRecentValuesRecord::SaveMyData(KVNIStorageWriter& writer)
{
    // RemoveLast can empty the list while the flag stays set, so both are checked.
    if (!_hasValidData || values.empty())
        return;
    writer.SetInt(GetStorageKey() + NUM_VALUES_SAVED_KEY, static_cast<int>(values.size()));
    for (std::size_t index = 0; index < values.size(); ++index)
        writer.SetInt(GetStorageKey() + VALUES_KEY + std::to_string(index), values[index]);
}

void KVNRecentValuesRecord::LoadMyData(KVNIStorageReader& reader)
{
    if (!reader.HasKey(GetStorageKey() + NUM_VALUES_SAVED_KEY))
        return;
    values.clear();
    const int count = reader.GetInt(GetStorageKey() + NUM_VALUES_SAVED_KEY, 0);
    for (int index = 0; index < count; ++index)
    {
        const std::string key = GetStorageKey() + VALUES_KEY + std::to_string(index);
        // Stops at the first gap, so a count that is too high doesn't fill the window with zeros.
        if (!reader.HasKey(key))
            break;
        values.push_back(reader.GetInt(key, 0));
    }
    _hasValidData = !values.empty();
}

std::string KVNRecentValuesRecord::ValueString(const Culture&) const
{
    std::string text;
    for (const int value : values)
        text += std::to_string(value) + ", ";
    return text;
}

void KVNRecentValuesRecord::Copy(const KVNRecord& source)
{
    const auto* other = dynamic_cast<const KVNRecentValuesRecord*>(&source);
    if (!other)
        return;
    values = other->values;
    // The limit comes along, or the next read might trim the copied values to the old one.
    maxValuesAllowed = other->maxValuesAllowed;
    _hasValidData = other->_hasValidData;
}
