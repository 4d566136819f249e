#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>

/// 100 nanoseconds, the finest step of the calendar.
using KVNTicks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

/// A moment of the calendar, from the first day of the year 1 (which means "no date") to the last of the year 9999.
///
/// It may be the player's local time or UTC. Comparing and subtracting look at the written date only, so convert first
/// when two kinds meet. What would leave the calendar throws `std::out_of_range`.
class KVNDateTime
{
public:
    enum class Kind
    {
        Unspecified,
        Utc,
        Local
    };

    constexpr KVNDateTime() = default;
    explicit KVNDateTime(KVNTicks sinceYearOne, Kind kind = Kind::Unspecified);
    /// Throws when the calendar has no such day.
    KVNDateTime(int year, int month, int day, KVNTicks timeOfDay = {}, Kind kind = Kind::Unspecified);

    // The device's clock.
    static KVNDateTime Now();
    static KVNDateTime UtcNow();
    /// The player's present day.
    static KVNDateTime Today() { return Now().Date(); }

    KVNTicks ticks() const { return _ticks; }
    Kind kind() const { return _kind; }
    int year() const { return static_cast<int>(Calendar().year()); }
    int month() const { return static_cast<int>(static_cast<unsigned>(Calendar().month())); }
    int day() const { return static_cast<int>(static_cast<unsigned>(Calendar().day())); }
    std::chrono::weekday weekday() const { return std::chrono::weekday(SysDays()); }
    KVNTicks TimeOfDay() const { return _ticks % std::chrono::days(1); }
    /// The same day at midnight. A local day loses its zone: once stored, it is the same day wherever it is read.
    KVNDateTime Date() const;

    /// A date of unspecified kind counts as UTC.
    KVNDateTime ToLocalTime() const;
    /// A date of unspecified kind counts as local.
    KVNDateTime ToUniversalTime() const;

    /// The form in which dates are stored: the ticks, with the kind in the two highest bits. A local time is stored as
    /// the moment it means, and so reads differently in another time zone.
    std::int64_t ToBinary() const;
    static std::optional<KVNDateTime> FromBinary(std::int64_t binary);

    auto operator<=>(const KVNDateTime& other) const { return _ticks <=> other._ticks; }
    bool operator==(const KVNDateTime& other) const { return _ticks == other._ticks; }
    KVNTicks operator-(const KVNDateTime& other) const { return _ticks - other._ticks; }
    KVNDateTime operator+(KVNTicks span) const;
    KVNDateTime operator-(KVNTicks span) const { return *this + -span; }

private:
    std::chrono::sys_days SysDays() const;
    std::chrono::year_month_day Calendar() const { return SysDays(); }

    KVNTicks _ticks{0};
    Kind _kind = Kind::Unspecified;
};
