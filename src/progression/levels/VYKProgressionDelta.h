#pragma once

/// One grant of XP, so that the bar can play it again later. The XP are those within their level.
struct VYKProgressionDelta
{
    unsigned expAdded = 0;
    unsigned startingLevel = 1, startingExp = 0;
    unsigned endingLevel = 1, endingExp = 0;
    /// What the player was called before.
    int startingTitleId = 0;

    bool WillLevel() const { return endingLevel != startingLevel; }
    bool operator==(const VYKProgressionDelta&) const = default;
};
