#pragma once

#include "engine/text/Phrase.h"

/// What an XP bar tells, and what the player may do with it.
class VYKIProgressionElementsDataSource
{
public:
    virtual ~VYKIProgressionElementsDataSource() = default;

    virtual Phrase GetCurrentTitle() const = 0;
    virtual unsigned GetXpSinceLevel() const = 0;
    virtual unsigned GetXpToNextLevel() const = 0;
    virtual unsigned GetCurrentLevel() const = 0;
    /// From the level below to that one.
    virtual unsigned GetXpForLevel(unsigned playerLevel) const = 0;

    // The list of titles
    virtual bool IsTitlePopupVisible() const = 0;
    virtual bool CanTitleBeChanged() const = 0;
    virtual void SetTitlePopupVisible(bool visible) = 0;
    /// Where it was scrolled to, as a share of its length; below 0 when nobody remembers.
    virtual void SetTitlesScrollPercent(float percent) = 0;
    virtual float GetTitlesScrollPercent() const = 0;
};
