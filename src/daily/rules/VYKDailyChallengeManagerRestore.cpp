// VYKDailyChallengeManager's chapter on the links by which support gives lost crowns back.

#include <algorithm>

#include "core/phone/KVNLaunchLink.h"
#include "core/time/KVNCalendar.h"
#include "core/values/ForLog.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "network/KVNServerTimeManager.h"

namespace
{
KVNDateTime CrownRestoreMinDate()
{
    return KVNDateTime(2014, 7, 1);
}

/// From 32 bits of the code: 16 for the year, 8 for the month, 8 for the day.
std::optional<KVNDateTime> DateAt(std::int64_t code, int shift)
{
    const auto field = [&](int lowestBit, int bitCount)
    { return VYKDailyChallengeManager::RightShiftAndMaskBits(code, shift + lowestBit, bitCount); };
    try
    {
        return KVNDateTime(field(16, 16), field(8, 8), field(0, 8));
    }
    catch (const std::out_of_range&)
    {
        return std::nullopt;
    }
}
}  // namespace

void VYKDailyChallengeManager::AttemptRestoreFromUrl(const std::string& url)
{
    const RestoreRequest request{
        GetUrlParamByName("dccr", url).value_or(""), GetUrlParamByName("dccrh", url).value_or("")};
    if (!instance() || request.code.empty() || request.hash.empty())
        return;
    if (IsInitialized())
        instance()->RestoreWhenTimeIsKnown(request);
    else
        instance()->parkedRestore = request;
}

/// Days that have not come are not restored, and a device whose clock lags would miss the last ones.
void VYKDailyChallengeManager::RestoreWhenTimeIsKnown(const RestoreRequest& request)
{
    const Ref<KVNServerTimeManager> serverTime = KVNServerTimeManager::instance();
    if (!serverTime)
        return AttemptCrownRestore(request.code, request.hash);
    serverTime->PerformTimeDependentAction(
        WhileAlive(this, [this, request](KVNDateTime, bool) { AttemptCrownRestore(request.code, request.hash); }));
}

void VYKDailyChallengeManager::AttemptCrownRestore(const std::string& code, const std::string& hash)
{
    // The hash stays out of the log: it may be a good one for other days.
    if (!IsSignedBySupport(code, hash, "crownRestoreSalt"))
        return KVNLogger::LogErrorFormat("Crown restore hash code does not match. Restore code = {0}.", ForLog(code));
    const std::optional<std::int64_t> bits = ParseInteger<std::int64_t>(code);
    if (!bits)
        return KVNLogger::LogErrorFormat(
            "The crown restore code could not be parsed as type `long` and therefore is invalid. Code: {0}", code);
    const std::optional<KVNDateTime> start = DateAt(*bits, 32), end = DateAt(*bits, 0);
    if (!start || !end)
        return KVNLogger::LogErrorFormat("The crown restore code names a day that does not exist. Code: {0}", code);
    if (*start > *end)
        return KVNLogger::LogErrorFormat("Attempted to restore crowns for an invalid date range ({0} - {1}).",
            ToMonthDayYearString(*start), ToMonthDayYearString(*end));

    RestoreCrownsBetweenDates(archives(), *start, std::min(*end, Today()));
    SaveSoon();
}

void VYKDailyChallengeManager::RestoreCrownsBetweenDates(
    VYKDailyChallengeArchives& archives, KVNDateTime start, KVNDateTime end)
{
    for (KVNDateTime day = std::max(start.Date(), CrownRestoreMinDate()); day <= end; day = day + std::chrono::days(1))
        archives.SetStatusForDay(day, Status::CompletedOnTime);
}

int VYKDailyChallengeManager::RightShiftAndMaskBits(std::int64_t value, int shift, int bitCount)
{
    return static_cast<int>(static_cast<std::uint64_t>(value) >> shift & ((std::uint64_t{1} << bitCount) - 1));
}
