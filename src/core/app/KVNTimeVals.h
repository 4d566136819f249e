#pragma once

/// How many seconds went by in this frame.
struct KVNTimeVals
{
    /// Capped, so that the game doesn't jump ahead after a hitch.
    float deltaGameTime = 0;
    float deltaRealTime = 0;

    bool operator==(const KVNTimeVals&) const = default;
    KVNTimeVals operator*(const KVNTimeVals& factors) const
    {
        return {deltaGameTime * factors.deltaGameTime, deltaRealTime * factors.deltaRealTime};
    }

    static const KVNTimeVals ZERO, ONE;
};

inline constexpr KVNTimeVals KVNTimeVals::ZERO{0, 0}, KVNTimeVals::ONE{1, 1};
