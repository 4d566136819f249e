#pragma once

#include "ads/KVNAdManager.h"
#include "shell/app/VYKStandardAdManagerAppDelegate.h"

/// This game takes the framework's ad manager as it is.
class NimbrelAdManager : public KVNAdManager
{
};

class NimbrelAdManagerAppDelegate : public VYKStandardAdManagerAppDelegate
{
public:
    bool IsRunningOnTablet() const override;
    bool IsAudioEnabled() const override;
};
