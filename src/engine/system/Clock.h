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
    virtual std::chrono::system_clock::time_point CalendarNow() const = 0;
    virtual void Sleep(double seconds) = 0;
};

class SystemClock : public Clock
{
public:
    double Now() const override;
    std::chrono::system_clock::time_point CalendarNow() const override { return std::chrono::system_clock::now(); }
    void Sleep(double seconds) override;

private:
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
    std::chrono::system_clock::time_point CalendarNow() const override;
    void Sleep(double seconds) override { Advance(seconds); }
    void Advance(double seconds) { now += seconds; }

private:
    std::chrono::system_clock::time_point calendarStart;
    double now = 0;
};
