#pragma once

/// How a game was dealt.
enum class GameType
{
    Invalid = 0,
    /// From one of the collections.
    Random = 1,
    Daily = 2,
    /// From the starter series.
    FTUE = 3
};
