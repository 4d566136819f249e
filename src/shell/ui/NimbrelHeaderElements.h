#pragma once

#include "standard/header/VYKHeaderElements.h"

/// This game's header: both buttons stand together at one end, whose layout group lines them up.
class NimbrelHeaderElements : public VYKHeaderElements
{
protected:
    void UpdateButtonPositions() override;
    /// Not while a win is celebrated.
    void TryToShowBannerAd() override;
};
