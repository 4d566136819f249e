#pragma once

#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "standard/help/VYKPaginatedPopupElements.h"

/// A popup with pages that arrows and swipes turn. Besides its close button, one on a page closes it too. It is made
/// for one showing and destroys itself when it has gone. It only tells that the player wants to close it; whoever
/// opened it dismisses it.
class VYKPaginatedPopupController : public KVNMultiLayoutPopup<VYKPaginatedPopupElements>
{
public:
    using Action = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    void SetHeader(const Phrase& text);
    /// Listeners add up.
    void SetOnCloseButtonPressed(Action onClose) { onCloseButtonPressed.AddListener(std::move(onClose)); }
    void SetOnNextButtonPressed(Action onNext) { onNextButtonPressed = std::move(onNext); }
    void SetOnPreviousButtonPressed(Action onPrevious) { onPrevButtonPressed = std::move(onPrevious); }

    /// At once and in silence; nothing happens for a page that isn't there.
    void ShowPage(int pageIndex);
    int GetCurrentPageIndex() const { return currentlyDisplayedElement()->GetCurrentPageIndex(); }
    int GetPageCount() const;
    /// May be empty.
    const Ref<CanvasGroup>& GetCanvasGroupRoot() const { return rootGroup; }

    /// The back key and a tap beside the popup go by the close button.
    void SetCloseButtonInteractable(bool interactable);
    bool CanBeDismissed() const;

    void OnCloseButtonPressed();
    void OnNextButtonPressed() { TurnPage(1, onNextButtonPressed); }
    void OnPreviousButtonPressed() { TurnPage(-1, onPrevButtonPressed); }

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void ViewWasDismissed() override { object().Destroy(); }
    void Close() override { OnCloseButtonPressed(); }
    bool clickingDimmerDismissesView() const override { return CanBeDismissed(); }

protected:
    virtual void OnPageChanged() {}

private:
    bool HasPage(int pageIndex) const { return pageIndex >= 0 && pageIndex < GetPageCount(); }
    void TurnPage(int step, Action listener);

    Ref<CanvasGroup> rootGroup;
    Event<> onCloseButtonPressed;
    Action onNextButtonPressed, onPrevButtonPressed;
};
