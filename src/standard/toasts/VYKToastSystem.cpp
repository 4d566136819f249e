/*
 * Runs a queue of toasts through the states Done, AnimateIn, Showing and AnimateOut, one toast at
 * a time. DoUpdate starts the next toast and counts its time on show, while timers end both
 * slides. Init and AddToastSupport must come first, since enqueuing asks the game and looks up the
 * toast's kind. Views are made once for each file and then reused.
 */
#include "standard/toasts/VYKToastSystem.h"

#include "presentation/timers/KVNTimerManager.h"
#include "standard/toasts/VYKToastController.h"

REGISTER_COMPONENT(VYKToastSystem);

bool VYKToastSystem::EnqueueToast(std::unique_ptr<VYKToastBaseConfig> config)
{
    const VYKToastBaseConfig* toast = config.get();
    // The exact class must be registered; support for its base class doesn't count. A refused
    // config is destroyed on return, and its icon is unloaded with it.
    if (!toast || toastGameProvider->CanEnqueueToast(*toast) || !viewPaths.contains(typeid(*toast)))
        return false;
    toastQueue.push_back(std::move(config));
    return true;
}

void VYKToastSystem::DequeueNextToast()
{
    if (!toastQueue.empty())
        toastQueue.pop_front();
}

void VYKToastSystem::DismissCurrentToast(bool forceEarlyDismissal)
{
    // Force overrides only the toast's own wish to stay, not the state.
    if (_currentState == ToastState::Showing && (forceEarlyDismissal || currentToastConfig->canBeDismissedEarly))
        DismissToastView();
}

void VYKToastSystem::DismissToastsOfType(const std::type_info& kind)
{
    // The null check matters for currentToastConfig, which is empty while no toast is up.
    const auto isOfKind = [&](const auto& config) { return config && typeid(*config) == kind; };
    // Waiting toasts vanish without their dismissedCallback.
    std::erase_if(toastQueue, isOfKind);
    if (isOfKind(currentToastConfig))
        DismissCurrentToast(/*forceEarlyDismissal*/ false);
}

void VYKToastSystem::DoUpdate(KVNTimeVals timeVals)
{
    // Each frame counts for a fifth: after 1/60 s, one slow frame of 0.1 s gives about 0.033, and
    // so a bufferTime of 0.1 s.
    smoothedFrameTime = glm::mix(smoothedFrameTime, timeVals.deltaGameTime, 0.2f);
    // An outdated toast leaves the state at Done, so the loop tries the next one in the same
    // frame.
    while (_currentState == ToastState::Done && !toastQueue.empty() && CanShowToast())
        ShowNextToast();

    if (_currentState != ToastState::Showing || !toastGameProvider->PerUpdateCanDismissToast())
        return;
    currentToastShowDuration += timeVals.deltaGameTime;
    if (currentToastShowDuration >= currentToastConfig->showDuration)
        DismissToastView();
}

void VYKToastSystem::ShowNextToast()
{
    std::unique_ptr<VYKToastBaseConfig> config = std::move(toastQueue.front());
    toastQueue.pop_front();
    if (!config->IsStillValid())
        return;

    // Must come before the move, which empties config.
    currentToastInstance = GetViewFor(*config);
    currentToastConfig = std::move(config);
    currentToastShowDuration = 0;
    _currentState = ToastState::AnimateIn;
    // First of all: one whose view fails must go too, or the others would never come.
    AfterSlide(&VYKToastSystem::OnToastArrived);

    object().SetAsLastSibling();
    currentToastInstance->object().SetActive(true);
    currentToastInstance->object().SetAsLastSibling();
    currentToastInstance->ConfigToast(*currentToastConfig);
    currentToastInstance->AnimateIn();
    if (currentToastConfig->showingCallback)
        currentToastConfig->showingCallback();
}

VYKToastController& VYKToastSystem::GetViewFor(const VYKToastBaseConfig& config)
{
    const TemplatePath& file = viewPaths.at(typeid(config));
    // A reference into the map, so filling it below also stores the view. Kinds with the same file
    // share one.
    Ref<VYKToastController>& view = toastInstanceLibrary[file.path];
    if (!view)
    {
        view = KVNUIManager::instance()->InstantiateMultiLayoutUI<VYKToastController>(file);
        view->object().SetParent(object(), KeepPlacement::Local);
        view->DoFirstUpdate();
    }
    return *view;
}

void VYKToastSystem::DismissToastView()
{
    _currentState = ToastState::AnimateOut;
    AfterSlide(&VYKToastSystem::OnToastGone);
    currentToastInstance->AnimateOut();
}

/// By the clock, not by the tweeners: a view may come and go in any way it likes.
void VYKToastSystem::AfterSlide(void (VYKToastSystem::*goOn)())
{
    KVNTimerManager::instance()->StartCountdownTimer(
        currentToastInstance->tweenDuration() + bufferTime(), WhileAlive(this, goOn));
}

void VYKToastSystem::OnToastArrived()
{
    _currentState = ToastState::Showing;
    currentToastInstance->OnToastViewShown();
}

void VYKToastSystem::OnToastGone()
{
    currentToastInstance->object().SetActive(false);
    std::exchange(currentToastInstance, nullptr)->OnToastViewDismissed();
    _currentState = ToastState::Done;
    // Moved to a local so that the system is back at Done, with no current toast, when the
    // callback runs, while the config that owns the callback lives until it returns.
    const std::unique_ptr<VYKToastBaseConfig> config = std::move(currentToastConfig);
    if (config->dismissedCallback)
        config->dismissedCallback();
}
