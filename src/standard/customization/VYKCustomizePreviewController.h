#pragma once

#include "presentation/layouts/KVNMultiLayoutView.h"
#include "standard/customization/VYKCustomizePreviewElements.h"

/// Shows how chosen options would look. Only Apply puts them in force, and saves that. It destroys itself.
class VYKCustomizePreviewController : public KVNMultiLayoutView<VYKCustomizePreviewElements>
{
public:
    void Configure(std::vector<VYKCustomizationChoice> optionsToPreview);
    void SetAppliedCallback(std::function<void()> callback) { onApplied = std::move(callback); }

    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void ViewWasDismissed() override;

private:
    void OnApplyButtonPressed();
    void Apply();

    std::function<void()> onApplied;
    std::vector<VYKCustomizationChoice> displayedOptions;
    bool isApplying = false;
};
