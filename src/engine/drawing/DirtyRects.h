#pragma once

#include <array>
#include <span>

#include "engine/basics/Values.h"

/// The dirty rectangles, the parts of the screen that must be painted anew: a few rectangles of whole pixels, so that
/// two cats that stir in opposite corners don't cost all that lies between them.
class DirtyRects
{
public:
    explicit DirtyRects(const Rect& screen) : screen(screen) {}

    void Add(const Rect& changed);
    void AddAll() { Add(screen); }
    /// They don't touch each other. None when nothing has changed.
    std::span<const Rect> areas() const { return std::span(_areas).first(count); }

private:
    void Insert(Rect fresh);
    void JoinCheapestPair();

    Rect screen;
    /// Each one costs the driver some calls. One place is always free.
    std::array<Rect, 12> _areas;
    std::size_t count = 0;
};
