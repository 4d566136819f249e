/*
 * Shows chosen options in each layout variant of a preview and, once the player presses Apply,
 * puts them in force. Configure keeps the choices and wires both buttons. A press brings up a
 * loading indicator and starts a timer; when that ends, Apply sets the options, saves and closes,
 * then the indicator goes and the applied callback runs last.
 */
#include "standard/customization/VYKCustomizePreviewController.h"

#include "core/app/KVNAppManager.h"
#include "engine/basics/Guard.h"
#include "presentation/timers/KVNTimers.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKCustomizePreviewController);

void VYKCustomizePreviewController::Configure(std::vector<VYKCustomizationChoice> optionsToPreview)
{
    displayedOptions = std::move(optionsToPreview);
    ForEachLayout(
        [this](VYKCustomizePreviewElements& elements)
        {
            elements.SetChoices(displayedOptions);
            elements.SetCancelListener([this] { Close(); });
            elements.SetApplyListener([this] { OnApplyButtonPressed(); });
        });
}

void VYKCustomizePreviewController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    KVNMultiLayoutView::HandleLayoutChanged(currentLayout);
    ForEachLayout([&](VYKCustomizePreviewElements& elements) { elements.HandleLayoutChanged(currentLayout); });
}

void VYKCustomizePreviewController::OnApplyButtonPressed()
{
    // Only the first press gets past this. The flag stays true, so further presses during the wait
    // do nothing.
    if (std::exchange(isApplying, true))
        return;
    // Changing them may take a moment, which the indicator shall be seen for.
    constexpr float SECONDS_SHOWN = 0.5f;
    const Ref<VYKStandardUIManager> screens = VYKStandardUIManager::vykInstance();
    const unsigned waiting = screens->ShowLoadingIndicator({}, /*visualDelay*/ 0, /*canCancel*/ false);
    // The indicator's number and its manager are captured apart from the controller, so the
    // indicator can be dismissed even if self is null by then.
    const auto finish = [self = Ref(this), screens, waiting]
    {
        // Copied out before Apply runs, because Apply ends in Close and the controller may not
        // outlive that.
        const std::function<void()> callback = self ? self->onApplied : nullptr;
        // Whatever fails, the indicator must go: the player can't cancel it.
        Guarded("Applying the preview",
            [&]
            {
                if (self)
                    self->Apply();
            });
        if (screens)
            screens->DismissLoadingIndicator(waiting);
        if (callback)
            callback();
    };
    std::make_shared<KVNCountdownTimer>(SECONDS_SHOWN, finish)->Start();
}

void VYKCustomizePreviewController::Apply()
{
    // Each option has its own guard, so one that fails holds up neither the others nor the save.
    // Options already active are skipped.
    for (const auto& [category, option] : displayedOptions)
        if (category->activeOption() != option)
            Guarded("Putting an option in force", [&] { category->Apply(option); });
    Guarded("Saving what was applied", [] { KVNAppManager::instance()->SaveApplicationState(); });
    Close();
}

void VYKCustomizePreviewController::ViewWasDismissed()
{
    ForEachLayout([](VYKCustomizePreviewElements& elements) { elements.CleanupResources(); });
    object().Destroy();
}
