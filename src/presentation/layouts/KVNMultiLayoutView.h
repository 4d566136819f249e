#pragma once

#include "presentation/layouts/KVNMultiLayoutUI.h"

class KVNIClosableView
{
public:
    virtual ~KVNIClosableView() = default;
    /// What the back key does, and a tap beside a popup.
    virtual void Close() = 0;
};

/// A multi-layout screen that goes on the stack of views: what the stack asks, the variant on show answers. The back
/// key closes it. For one that darkens what lies behind it, see `KVNMultiLayoutPopup`.
template <class LayoutType>
class KVNMultiLayoutView : public KVNMultiLayoutUI<LayoutType>,
                           public virtual KVNIPresentableUIView,
                           public KVNIFullScreenCover,
                           public KVNIClosableView
{
public:
    void ViewWillBeShown() override {}
    void ViewWasShown() override {}
    void ViewWillBeDismissed() override {}
    void ViewWasDismissed() override {}
    bool HandleBackButtonPressed() override
    {
        Close();
        return true;
    }
    const KVNPresentationParams* GetPresentationParams() override
    {
        return this->currentlyDisplayedElement()->GetPresentationParams();
    }
    SceneObject* GetPresentationTarget() override { return this->currentlyDisplayedElement()->GetPresentationTarget(); }
    bool IsCovering() override { return this->currentlyDisplayedElement()->isCovering(); }

    void Close() override { KVNUIManager::instance()->DismissView(*this); }
};
