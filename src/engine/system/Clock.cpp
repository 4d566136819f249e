#include "engine/system/Clock.h"

#include <thread>

#include <time.h>

namespace
{
using SteadyClock = std::chrono::steady_clock;

/// The steady clock stands still while the device sleeps, and the time that a server has told would fall behind.
SteadyClock::time_point SteadyNowWithSleep()
{
    timespec now;
    clock_gettime(CLOCK_BOOTTIME, &now);
    const SteadyClock::time_point sinceBoot(std::chrono::seconds(now.tv_sec) + std::chrono::nanoseconds(now.tv_nsec));
    static const SteadyClock::duration sleptBeforeStart = sinceBoot - SteadyClock::now();
    return sinceBoot - sleptBeforeStart;
}
}  // namespace

double SystemClock::Now() const
{
    return std::chrono::duration<double>(SteadyNowWithSleep() - start).count();
}

void SystemClock::Sleep(double seconds)
{
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

std::chrono::system_clock::time_point ManualClock::SystemCalendar() const
{
    return calendarStart +
           std::chrono::duration_cast<std::chrono::system_clock::duration>(std::chrono::duration<double>(now));
}
