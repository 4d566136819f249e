/*
 * Keeps the running operations in a map and derives everything else from it. StartLoading,
 * StopLoading and CancelLoading change the map and then call OnOperationsChanged, which sets the
 * blocker, the cancel button, the delay timer and the visibility. The indicator doesn't present
 * itself: it asks through setVisibilityDelegate, and the view hooks then run the spinner.
 */
#include "presentation/screens/KVNLoadingIndicator.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/basics/Guard.h"
#include "engine/controls/Button.h"
#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/timers/KVNTimers.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(KVNLoadingIndicator);

void KVNLoadingIndicator::DeclareFields(FieldList& fields)
{
    fields.Need("inputBlocker", &KVNLoadingIndicator::inputBlocker);
    fields.Need("cancelButton", &KVNLoadingIndicator::cancelButton);
    fields.Need("presentationTarget", &KVNLoadingIndicator::presentationTarget);
    fields.Add("spinner", &KVNLoadingIndicator::spinner);
    fields.Add("visuals", &KVNLoadingIndicator::visuals);
    fields.Add("safeAreaContainer", &KVNLoadingIndicator::safeAreaContainer);
}

void KVNLoadingIndicator::DoCreate()
{
    inputBlocker->SetParent(*object().parent(), KeepPlacement::Local);
    cancelButton->onClick.Subscribe(this, &KVNLoadingIndicator::CancelLoading);
    object().SetActive(false);
    OnOperationsChanged();
}

unsigned KVNLoadingIndicator::StartLoading(OnLoadingCancelled onEnded, float showDelay, bool isCancelable)
{
    // A view may have come since the first operation began.
    inputBlocker->SetAsLastSibling();
    // After the blocker, so that the indicator with its cancel button lies above it and can still
    // be tapped.
    object().SetAsLastSibling();
    // The first operation sets the delay for all that join it. If one starts with 0.5 s and
    // another joins 0.3 s later with 0.1 s, the indicator is still due at 0.5 s.
    if (!IsLoading())
    {
        showDelayTimer =
            std::make_shared<KVNCountdownTimer>(showDelay, WhileAlive(this, &KVNLoadingIndicator::OnShowTimerFinished));
        showDelayTimer->Start();
    }
    operations[nextOperationId] = {std::move(onEnded), isCancelable};
    OnOperationsChanged();
    return nextOperationId++;
}

void KVNLoadingIndicator::OnShowTimerFinished()
{
    // No timer while something is loading means that the delay is over; ViewWasDismissed relies on
    // this.
    showDelayTimer = nullptr;
    if (IsLoading())
        setVisibilityDelegate(true);
}

void KVNLoadingIndicator::StopLoading(unsigned operationId)
{
    // Takes the entry out but keeps it alive here, so its callback runs when the map no longer
    // knows the operation. An unknown id gives an empty handle.
    const auto ended = operations.extract(operationId);
    if (!ended)
        return;
    OnOperationsChanged();
    if (ended.mapped().onEnded)
        ended.mapped().onEnded();
}

void KVNLoadingIndicator::CancelLoading()
{
    if (!IsCancelable())
        return;
    // A callback may start the next operation.
    const auto ended = std::exchange(operations, {});
    OnOperationsChanged();
    for (const auto& [id, operation] : ended)
        if (operation.onEnded)
            Guarded("After loading was cancelled", operation.onEnded);
}

bool KVNLoadingIndicator::IsCancelable() const
{
    // True also when there are no operations.
    return std::all_of(
        operations.begin(), operations.end(), [](const auto& entry) { return entry.second.isCancelable; });
}

void KVNLoadingIndicator::OnOperationsChanged()
{
    SetInputBlockerActive(IsLoading());
    cancelButton->object().SetActive(IsCancelable());
    if (IsLoading())
        return;
    // An operation that ends after 0.3 s of a 0.5 s delay thus shows no spinner.
    if (showDelayTimer)
        std::exchange(showDelayTimer, nullptr)->Stop();
    if (setVisibilityDelegate)
        setVisibilityDelegate(false);
}

void KVNLoadingIndicator::SetVisualsActive(bool active)
{
    if (visuals)
        visuals->SetActive(active);
}

void KVNLoadingIndicator::SetInputBlockerActive(bool active)
{
    inputBlocker->SetActive(active);
}

void KVNLoadingIndicator::ViewWillBeShown()
{
    if (safeAreaContainer)
        KVNUIManager::instance()->UpdateFullscreenRectTransformToSafeAreaSize(*safeAreaContainer);
    SetVisualsActive(true);
    spinning = KVNRotationTweener::GetPooledTween(
        Vector3(0), {0, 0, -360}, spinner, {.duration = 1, .style = PlayStyle::Loop});
    // Rounds down to eighths: 0.3 becomes 2/8, a turn of -90 degrees, so the spinner jumps by 45
    // degrees eight times a second.
    spinning->customEaseMethod = [](float factor) { return std::floor(factor * 8) / 8; };
    spinning->Start();
}

void KVNLoadingIndicator::ViewWasDismissed()
{
    spinning->Remove();
    // Somebody began to wait while it was on its way out, and has waited long enough by now.
    if (IsLoading() && !showDelayTimer)
        setVisibilityDelegate(true);
}

const KVNPresentationParams* KVNLoadingIndicator::GetPresentationParams()
{
    return presentationTarget->GetComponent<KVNPresentationParams>();
}

bool KVNLoadingIndicator::HandleBackButtonPressed()
{
    // The key counts as used even when an operation forbids cancelling.
    CancelLoading();
    return true;
}
