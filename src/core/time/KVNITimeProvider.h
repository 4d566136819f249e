#pragma once

#include "core/time/KVNDateTime.h"

/// Tells the time where the device's own clock won't do, since players can change that one.
class KVNITimeProvider
{
public:
    virtual ~KVNITimeProvider() = default;

    virtual KVNDateTime currentTime() const = 0;
};
