#pragma once

#include "standard/header/VYKHeaderController.h"

/// Sideways this game's header keeps its buttons over the tray, away from the toolbar.
class NimbrelHeaderController : public VYKHeaderController
{
public:
    void HandleLayoutChanged(const KVNLayout& layout) override;
    void HandleHandednessChanged(KVNHandedness handedness) override;
};
