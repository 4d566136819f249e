#pragma once

#include "standard/toasts/VYKToastElements.h"

/// A toast for a device that is held sideways: it stands at the lower end of the toolbar, on whichever side that is,
/// and so hides nothing of the board.
class ToolbarCornerToast : public VYKToastElements
{
public:
    float GetDesiredXPos() const override;
};
