#pragma once

/// Layout is done when somebody looks, and before each picture: whatever reads a rectangle first brings it up to date.
namespace Layout
{
/// Something waits for it.
inline bool isDue = false;

/// Lays out what has changed and nothing else.
void Update();

inline void BringUpToDate()
{
    if (isDue)
        Update();
}
}  // namespace Layout

/// How much room something would like along one axis, in units. Negative: it has no wish.
struct LayoutSize
{
    float min = -1, preferred = -1;
    /// Its share of the room that is left over.
    float flexible = -1;

    bool operator==(const LayoutSize&) const = default;
};

/// A component that knows how much room its object needs, such as a label. It calls `rect().MarkLayoutChanged()`
/// whenever it would answer differently.
class HasLayoutSize
{
public:
    virtual ~HasLayoutSize() = default;
    /// Axis 0 is the width, 1 the height. When the height is asked for, the rectangle has its width already.
    virtual LayoutSize MeasureAlong(int axis) = 0;
};
