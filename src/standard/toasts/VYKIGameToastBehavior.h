#pragma once

struct VYKToastBaseConfig;

/// What the game has to say about toasts.
class VYKIGameToastBehavior
{
public:
    virtual ~VYKIGameToastBehavior() = default;
    /// Despite its name, true refuses the toast.
    virtual bool CanEnqueueToast(const VYKToastBaseConfig& config) const = 0;
    virtual bool CanDisplayToast() const = 0;
    /// Whether the time of a shown toast runs in this frame.
    virtual bool PerUpdateCanDismissToast() const = 0;
};
