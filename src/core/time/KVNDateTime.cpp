#include "core/time/KVNDateTime.h"

#include <algorithm>
#include <stdexcept>

#include <time.h>

#include "engine/Engine.h"

namespace
{
constexpr auto YEAR_ONE = std::chrono::sys_days(std::chrono::year(1) / 1 / 1);
constexpr KVNTicks LAST_TICK = std::chrono::sys_days(std::chrono::year(10000) / 1 / 1) - YEAR_ONE - KVNTicks(1);
/// From the first day of the year 1 to the system's own first day.
constexpr KVNTicks SYSTEM_START = std::chrono::sys_days() - YEAR_ONE;

constexpr std::uint64_t UTC_FLAG = 1ull << 62, LOCAL_FLAG = 1ull << 63, TICKS_MASK = UTC_FLAG - 1;

bool IsInCalendar(KVNTicks ticks)
{
    return ticks >= KVNTicks(0) && ticks <= LAST_TICK;
}

/// How far the player's clocks are ahead of UTC at that moment.
KVNTicks OffsetAtUtc(KVNTicks utc)
{
    const time_t moment = std::chrono::floor<std::chrono::seconds>(utc - SYSTEM_START).count();
    tm local{};
    tzset();  // the player may have travelled
    localtime_r(&moment, &local);
    return std::chrono::seconds(local.tm_gmtoff);
}

KVNTicks OffsetAtLocal(KVNTicks local)
{
    // The first look may fall on the wrong side of a change of the clocks. A time that the change skips, which in some
    // countries is midnight, counts as after it, so that it stays on its day.
    const KVNTicks first = OffsetAtUtc(local), second = OffsetAtUtc(local - first), third = OffsetAtUtc(local - second);
    return third == second ? second : std::min(second, third);
}

KVNTicks TicksOf(int year, int month, int day)
{
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
        std::chrono::day(static_cast<unsigned>(day))};
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 || day > 31 || !date.ok())
        throw std::out_of_range("The calendar has no such day");
    return std::chrono::sys_days(date) - YEAR_ONE;
}
}  // namespace

KVNDateTime::KVNDateTime(KVNTicks sinceYearOne, Kind kind) : _ticks(sinceYearOne), _kind(kind)
{
    if (!IsInCalendar(sinceYearOne))
        throw std::out_of_range("A date lies outside the calendar");
}

KVNDateTime::KVNDateTime(int year, int month, int day, KVNTicks timeOfDay, Kind kind)
    : KVNDateTime(TicksOf(year, month, day) + timeOfDay, kind)
{
}

KVNDateTime KVNDateTime::Now()
{
    return UtcNow().ToLocalTime();
}

KVNDateTime KVNDateTime::UtcNow()
{
    const auto sinceSystemStart = Engine::instance().clock().CalendarNow().time_since_epoch();
    return KVNDateTime(std::chrono::floor<KVNTicks>(sinceSystemStart) + SYSTEM_START, Kind::Utc);
}

KVNDateTime KVNDateTime::Date() const
{
    return KVNDateTime(_ticks - TimeOfDay(), _kind == Kind::Local ? Kind::Unspecified : _kind);
}

KVNDateTime KVNDateTime::ToLocalTime() const
{
    if (_kind == Kind::Local)
        return *this;
    return KVNDateTime(std::clamp(_ticks + OffsetAtUtc(_ticks), KVNTicks(0), LAST_TICK), Kind::Local);
}

KVNDateTime KVNDateTime::ToUniversalTime() const
{
    if (_kind == Kind::Utc)
        return *this;
    return KVNDateTime(std::clamp(_ticks - OffsetAtLocal(_ticks), KVNTicks(0), LAST_TICK), Kind::Utc);
}

std::int64_t KVNDateTime::ToBinary() const
{
    switch (_kind)
    {
    case Kind::Unspecified:
        return _ticks.count();
    case Kind::Utc:
        return static_cast<std::int64_t>(static_cast<std::uint64_t>(_ticks.count()) | UTC_FLAG);
    case Kind::Local:
        // Near the year 1 the UTC ticks may be negative: they wrap within their 62 bits.
        const auto utc = static_cast<std::uint64_t>((_ticks - OffsetAtLocal(_ticks)).count());
        return static_cast<std::int64_t>((utc & TICKS_MASK) | LOCAL_FLAG);
    }
    return 0;
}

std::optional<KVNDateTime> KVNDateTime::FromBinary(std::int64_t binary)
{
    const auto bits = static_cast<std::uint64_t>(binary);
    KVNTicks ticks(static_cast<std::int64_t>(bits & TICKS_MASK));
    Kind kind = bits & UTC_FLAG ? Kind::Utc : Kind::Unspecified;
    if (bits & LOCAL_FLAG)
    {
        if (ticks > KVNTicks(TICKS_MASK) - std::chrono::days(1))
            ticks -= KVNTicks(UTC_FLAG);
        if (ticks > LAST_TICK + std::chrono::days(1))
            return std::nullopt;
        ticks += OffsetAtUtc(ticks);
        kind = Kind::Local;
    }
    if (!IsInCalendar(ticks))
        return std::nullopt;
    return KVNDateTime(ticks, kind);
}

KVNDateTime KVNDateTime::operator+(KVNTicks span) const
{
    std::int64_t sum;
    if (__builtin_add_overflow(_ticks.count(), span.count(), &sum))
        throw std::out_of_range("A date lies outside the calendar");
    return KVNDateTime(KVNTicks(sum), _kind);
}

std::chrono::sys_days KVNDateTime::SysDays() const
{
    return YEAR_ONE + std::chrono::floor<std::chrono::days>(_ticks);
}
