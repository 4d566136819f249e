/*
 * Adds a fading background to the paged popup and, if asked, keeps it open until the last page was
 * reached. A change of page updates that lock and restarts a countdown, after which the button to
 * tap flashes in all layouts. The base class's Init already leads to OnPageChanged, so the lock
 * must be asked for before Init to hold on the first page.
 */
#include "standard/help/VYKFTUEHelpController.h"

#include "engine/controls/Button.h"
#include "engine/interface/Image.h"
#include "presentation/timers/KVNTimers.h"
#include "presentation/tweens/KVNColorTweeners.h"
#include "presentation/widgets/KVNImageFlasher.h"

REGISTER_COMPONENT(VYKFTUEHelpController);

namespace
{
constexpr float FLASH_COUNTDOWN_DURATION = 4;

void SetFlashing(const Ref<Button>& button, bool isFlashing)
{
    if (auto* flasher = button ? button->GetComponent<KVNImageFlasher>() : nullptr)
        flasher->SetFlashing(isFlashing, /*fullIntensityValue*/ 0.8f);
}
}  // namespace

void VYKFTUEHelpController::DeclareFields(FieldList& fields)
{
    VYKPaginatedPopupController::DeclareFields(fields);
    fields.Need("backgroundImage", &VYKFTUEHelpController::backgroundImage);
}

void VYKFTUEHelpController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    VYKPaginatedPopupController::Init(currentLayout, supportedLayouts);
    // Must be read before the first fade, which overwrites the colour of the image.
    backgroundEndColor = backgroundImage->color();
}

void VYKFTUEHelpController::DoDestroy()
{
    VYKPaginatedPopupController::DoDestroy();
    // The callback of the timer uses this object, so it must not fire later.
    if (flashCountdownTimer)
        flashCountdownTimer->Stop();
}

void VYKFTUEHelpController::OnPageChanged()
{
    // Once set it stays set, so paging back doesn't lock the popup again. A single page is the
    // last one from the start.
    reachedFinalPage |= GetCurrentPageIndex() == GetPageCount() - 1;
    SetCloseButtonInteractable(reachedFinalPage || !keepOpenUntilEnd);
    if (keepOpenUntilEnd)
        StartButtonFlashTimer();
}

void VYKFTUEHelpController::StartButtonFlashTimer()
{
    Flash(/*nextButton*/ false, /*closeButton*/ false);
    if (flashCountdownTimer)
        flashCountdownTimer->Stop();
    // The callback reads the flags when the time is up, not when the countdown starts.
    flashCountdownTimer = std::make_shared<KVNCountdownTimer>(FLASH_COUNTDOWN_DURATION,
        [this] { Flash(keepOpenUntilEnd && !reachedFinalPage, keepOpenUntilEnd && reachedFinalPage); });
    flashCountdownTimer->Start();
}

void VYKFTUEHelpController::Flash(bool nextButton, bool closeButton)
{
    for (const auto& layout : GetInstancedLayouts())
    {
        SetFlashing(layout->nextButton, nextButton);
        SetFlashing(layout->closeButton, closeButton);
    }
}

void VYKFTUEHelpController::FadeBackground(Color from, Color to)
{
    // The former fade must stop, or both would write the colour. The new one begins at its own
    // start colour, not at the one that was reached.
    if (backgroundTweener)
        backgroundTweener->Remove(/*tweenValueToEnd*/ false);
    backgroundImage->SetColor(from);
    backgroundTweener = KVNUIGraphicColorTweener::GetPooledTween(
        from, to, backgroundImage, {.duration = 0.2f, .easing = TweenEasing::IOSEaseOut});
    backgroundTweener->Start();
}
