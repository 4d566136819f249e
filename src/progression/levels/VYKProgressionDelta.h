#pragma once

/// One grant of XP, so that the bar can play it again later. The XP are those within their level.
struct VYKProgressionDelta
{
    unsigned expAdded = 0;
    unsigned startingLevel = 1, startingExp = 0;
    unsigned endingLevel = 1, endingExp = 0;
    /// What the player was called before, or wants to be called since.
    int startingTitleId = 0;

    bool WillLevel() const { return endingLevel != startingLevel; }
    /// Whether it is the same grant, whatever the player is called.
    bool operator==(const VYKProgressionDelta& other) const
    {
        return expAdded == other.expAdded && startingLevel == other.startingLevel && startingExp == other.startingExp &&
               endingLevel == other.endingLevel && endingExp == other.endingExp;
    }
};
