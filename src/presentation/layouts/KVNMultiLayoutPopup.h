#pragma once

#include "core/app/KVNAppScreenManager.h"
#include "presentation/layouts/KVNMultiLayoutView.h"

/// A screen that darkens what lies behind it, and closes when a tap goes beside it.
template <class LayoutType>
class KVNMultiLayoutPopup : public KVNMultiLayoutView<LayoutType>, public virtual KVNIDimmableView
{
public:
    bool onlyDimTablet() const override { return false; }
    bool clickingDimmerDismissesView() const override { return true; }
    void ViewDismissedByClickingDimmer() override { this->Close(); }
    /// Black has to fill the margins that a covering one leaves free.
    bool ShouldDoSafeAreaDim() override
    {
        const LayoutType& element = *this->currentlyDisplayedElement();
        return KVNAppScreenManager::instance()->DeviceHasSafeArea() && element.isCovering() &&
               element.constrainToSafeArea();
    }
};
