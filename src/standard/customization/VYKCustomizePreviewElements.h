#pragma once

#include "presentation/layouts/KVNMultiLayoutElement.h"
#include "standard/customization/VYKCustomizationCategory.h"

class KVNSkribButton;

/// An option that the player thinks of, and the category that it belongs to.
struct VYKCustomizationChoice
{
    VYKCustomizationCategoryPtr category;
    VYKCustomizationCategory::Option option;
};

/// One variant of the preview. A game derives from it and shows how its options look together.
class VYKCustomizePreviewElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    void SetChoices(const std::vector<VYKCustomizationChoice>& choices);
    void SetCancelListener(std::function<void()> onCancel);
    void SetApplyListener(std::function<void()> onApply);
    virtual void HandleLayoutChanged(const KVNLayout&) {}
    /// Lets go of what `LoadPreviewForChoices` has loaded.
    virtual void CleanupResources() = 0;

    void DoDestroy() override { CleanupResources(); }

protected:
    virtual void LoadPreviewForChoices(const std::vector<VYKCustomizationChoice>& choices) = 0;

private:
    Ref<KVNSkribButton> cancelButton, applyButton;
};
