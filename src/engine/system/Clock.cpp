#include "engine/system/Clock.h"

#include <thread>

double SystemClock::Now() const
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void SystemClock::Sleep(double seconds)
{
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

std::chrono::system_clock::time_point ManualClock::CalendarNow() const
{
    return calendarStart +
           std::chrono::duration_cast<std::chrono::system_clock::duration>(std::chrono::duration<double>(now));
}
