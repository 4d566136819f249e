#pragma once

#include <cstdint>
#include <optional>

/// "android.os.VibrationEffect".
struct VibrationEffect
{
    static constexpr int DEFAULT_AMPLITUDE = -1;
    static VibrationEffect createOneShot(std::int64_t milliseconds, int amplitude) { return {milliseconds, amplitude}; }

    bool operator==(const VibrationEffect&) const = default;

    std::int64_t milliseconds = 0;
    /// From 1 to 255.
    int amplitude = DEFAULT_AMPLITUDE;
};

/// The phone's vibrator. A desktop has none, so it only remembers what it was told last.
class Vibrator
{
public:
    static Vibrator& instance()
    {
        static Vibrator vibrator;
        return vibrator;
    }

    bool hasVibrator() const { return isPresent; }
    void vibrate(std::int64_t milliseconds) { last = {milliseconds}; }
    /// From platform level 26 on.
    void vibrate(const VibrationEffect& effect) { last = effect; }

    bool isPresent = true;
    std::optional<VibrationEffect> last;
};
