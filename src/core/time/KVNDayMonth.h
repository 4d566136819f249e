#pragma once

#include "core/time/KVNDateTime.h"
#include "core/time/KVNMonth.h"

/// A day of every year, such as December 24.
struct KVNDayMonth
{
    constexpr KVNDayMonth() = default;
    constexpr KVNDayMonth(int day, int month) : day(day), month(month) {}
    constexpr KVNDayMonth(int day, KVNMonth month) : KVNDayMonth(day, static_cast<int>(month)) {}
    explicit KVNDayMonth(KVNDateTime date) : KVNDayMonth(date.day(), date.month()) {}

    int day = 0, month = 0;
};

/// By their place in the year.
constexpr auto operator<=>(KVNDayMonth one, KVNDayMonth other)
{
    constexpr int MORE_THAN_DAYS = 32;
    return one.day + MORE_THAN_DAYS * one.month <=> other.day + MORE_THAN_DAYS * other.month;
}
