/*
 * Keeps the popup's layouts on the same page and turns button presses into page changes or a wish
 * to close. Buttons call back into this class, which moves all layouts and then calls
 * OnPageChanged. The layout on display answers for the current page, the page count and whether
 * closing is allowed.
 */
#include "standard/help/VYKPaginatedPopupController.h"

#include "content/audio/Sounds.h"
#include "engine/controls/Button.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/text/Label.h"
#include "presentation/controls/KVNButton.h"

void VYKPaginatedPopupController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutPopup::DeclareFields(fields);
    fields.Add("rootGroup", &VYKPaginatedPopupController::rootGroup);
}

void VYKPaginatedPopupController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    // The layouts lie below the popup and go with it.
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->Init([this] { OnCloseButtonPressed(); }, [this] { OnNextButtonPressed(); },
            [this] { OnPreviousButtonPressed(); });
        for (const auto& page : layout->GetPages())
            if (page->pageButton)
                page->pageButton->SetClickAction([this] { OnCloseButtonPressed(); });
    }
    // The layouts show their first page already; this call also lets subclasses hear of it through
    // OnPageChanged.
    ShowPage(0);
}

void VYKPaginatedPopupController::SetHeader(const Phrase& text)
{
    for (const auto& layout : GetInstancedLayouts())
        if (layout->header)
            layout->header->SetText(text);
}

int VYKPaginatedPopupController::GetPageCount() const
{
    return static_cast<int>(currentlyDisplayedElement()->GetPages().size());
}

void VYKPaginatedPopupController::ShowPage(int pageIndex)
{
    if (!HasPage(pageIndex))
        return;
    for (const auto& layout : GetInstancedLayouts())
        layout->ShowPage(pageIndex);
    // Comes after the layouts have moved, since overrides ask the displayed one for its page.
    OnPageChanged();
}

// The listener is a copy, so it may replace the stored one while it runs.
void VYKPaginatedPopupController::TurnPage(int step, Action listener)
{
    // A press during a fade is dropped entirely, without listener or sound.
    if (currentlyDisplayedElement()->IsAnimatingNextPage())
        return;
    const int pageIndex = GetCurrentPageIndex() + step;
    if (HasPage(pageIndex))
    {
        for (const auto& layout : GetInstancedLayouts())
            layout->SwapTo(pageIndex);
        OnPageChanged();
    }
    // Also told when there was no page to turn to: a step of 1 from index 2 of three pages changes
    // nothing, but still gets here.
    if (listener)
        listener();
    PlaySound("defaultButtonTapSound");
}

void VYKPaginatedPopupController::SetCloseButtonInteractable(bool interactable)
{
    for (const auto& layout : GetInstancedLayouts())
        if (layout->closeButton)
            layout->closeButton->SetInteractable(interactable);
}

bool VYKPaginatedPopupController::CanBeDismissed() const
{
    const Ref<Button>& closeButton = currentlyDisplayedElement()->closeButton;
    // Without a close button there is nothing to lock, so the popup can be dismissed.
    return !closeButton || closeButton->isInteractable();
}

void VYKPaginatedPopupController::OnCloseButtonPressed()
{
    if (CanBeDismissed())
        onCloseButtonPressed.Trigger();
}
