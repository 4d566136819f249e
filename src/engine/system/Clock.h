#pragma once

#include <chrono>

/// Where time comes from. The engine owns one and hands it in; nothing else asks the system.
class Clock
{
public:
    virtual ~Clock() = default;

    /// Seconds since the program started; never goes back.
    virtual double Now() const = 0;
    /// The calendar's time, as the player's device has it.
    std::chrono::system_clock::time_point CalendarNow() const { return SystemCalendar() + calendarShift; }
    /// As when the player sets the device's clock ahead, or back with a negative span.
    void ShiftCalendar(std::chrono::system_clock::duration span) { calendarShift += span; }
    virtual void Sleep(double seconds) = 0;

private:
    virtual std::chrono::system_clock::time_point SystemCalendar() const = 0;

    std::chrono::system_clock::duration calendarShift{};
};

class SystemClock : public Clock
{
public:
    double Now() const override;
    void Sleep(double seconds) override;

private:
    std::chrono::system_clock::time_point SystemCalendar() const override { return std::chrono::system_clock::now(); }

    std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
};

/// Stands still until it is told to go on, so that a test plays ten seconds in no time.
class ManualClock : public Clock
{
public:
    explicit ManualClock(
        std::chrono::system_clock::time_point calendarStart = std::chrono::sys_days{std::chrono::year{2026} / 3 / 14} +
                                                              std::chrono::hours{9})
        : calendarStart(calendarStart)
    {
    }

    double Now() const override { return now; }
    void Sleep(double seconds) override { Advance(seconds); }
    void Advance(double seconds) { now += seconds; }

private:
    std::chrono::system_clock::time_point SystemCalendar() const override;

    std::chrono::system_clock::time_point calendarStart;
    double now = 0;
};
