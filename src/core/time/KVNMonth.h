/*
 * Numbers the months and pairs each with its English name.
 */
#pragma once

#include "engine/data/EnumNames.h"

/// Numbered as `KVNDateTime::month` is.
enum class KVNMonth
{
    // The others count on from here, so December is 12.
    January = 1,
    February,
    March,
    April,
    May,
    June,
    July,
    August,
    September,
    October,
    November,
    December
};

// The argument only picks this overload by its type; its value is not used.
constexpr auto NamesOf(KVNMonth)
{
    using enum KVNMonth;
    return std::to_array<EnumName<KVNMonth>>({{January, "January"}, {February, "February"}, {March, "March"},
        {April, "April"}, {May, "May"}, {June, "June"}, {July, "July"}, {August, "August"}, {September, "September"},
        {October, "October"}, {November, "November"}, {December, "December"}});
}
