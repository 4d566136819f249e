#pragma once

#include "presentation/layouts/KVNMultiLayoutPopup.h"

/// A screen of the data-rights flows: made for one showing, and left only by its own buttons.
template <class LayoutType>
class VYKUserDataRightsScreen : public KVNMultiLayoutPopup<LayoutType>
{
public:
    void Dismiss() { this->Close(); }

    bool clickingDimmerDismissesView() const override { return false; }
    void ViewDismissedByClickingDimmer() override {}
    bool HandleBackButtonPressed() override { return true; }
    void ViewWasDismissed() override { this->object().Destroy(); }
};
