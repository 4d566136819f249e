/*
 * Connects one preview variant's two buttons and swaps the options it shows, leaving the loading
 * itself to the derived class.
 */
#include "standard/customization/VYKCustomizePreviewElements.h"

#include "presentation/controls/KVNButton.h"

void VYKCustomizePreviewElements::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("cancelButton", &VYKCustomizePreviewElements::cancelButton);
    fields.Need("applyButton", &VYKCustomizePreviewElements::applyButton);
}

void VYKCustomizePreviewElements::SetChoices(const std::vector<VYKCustomizationChoice>& choices)
{
    // Frees the previous preview before the next is loaded. This also runs on the first call, so
    // an override must cope with nothing being loaded yet.
    CleanupResources();
    applyButton->object().SetActive(true);
    LoadPreviewForChoices(choices);
}

void VYKCustomizePreviewElements::SetCancelListener(std::function<void()> onCancel)
{
    cancelButton->SetClickAction(std::move(onCancel));
}

void VYKCustomizePreviewElements::SetApplyListener(std::function<void()> onApply)
{
    applyButton->SetClickAction(std::move(onApply));
}
