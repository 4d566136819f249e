#pragma once

#include <deque>
#include <map>
#include <memory>
#include <typeindex>

#include "core/app/KVNIUpdatable.h"
#include "engine/data/Template.h"
#include "engine/scene/Component.h"
#include "standard/toasts/VYKIGameToastBehavior.h"
#include "standard/toasts/VYKToastBaseConfig.h"

class VYKToastController;

/// Shows short notices that don't stop play: one at a time, in the order in which they came, when the game allows it.
class VYKToastSystem : public Component, public KVNIUpdatable
{
public:
    enum class ToastState
    {
        Done,
        AnimateIn,
        Showing,
        AnimateOut
    };

    void Init(VYKIGameToastBehavior& gameBehavior) { toastGameProvider = gameBehavior; }
    /// The view is made for the first toast that needs it.
    template <std::derived_from<VYKToastBaseConfig> Config>
    void AddToastSupport(const TemplatePath& view)
    {
        viewPaths.emplace(typeid(Config), view);
    }

    /// False for a kind without support, and when the game refuses.
    bool EnqueueToast(std::unique_ptr<VYKToastBaseConfig> config);
    /// Forgets the one that would come next.
    void DequeueNextToast();
    /// One that is still on its way in is left alone.
    void DismissCurrentToast(bool forceEarlyDismissal);
    template <std::derived_from<VYKToastBaseConfig> Config>
    void DismissToastsOfType()
    {
        DismissToastsOfType(typeid(Config));
    }
    ToastState currentState() const { return _currentState; }
    bool CanShowToast() const { return toastGameProvider->CanDisplayToast(); }
    /// What a toast's way in or out gets beyond its own time, so that its last frame is seen.
    float bufferTime() const { return 3 * smoothedFrameTime; }

    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    void DismissToastsOfType(const std::type_info& kind);
    void ShowNextToast();
    VYKToastController& GetViewFor(const VYKToastBaseConfig& config);
    void DismissToastView();
    void AfterSlide(void (VYKToastSystem::*goOn)());
    void OnToastArrived();
    void OnToastGone();

    Ref<VYKIGameToastBehavior> toastGameProvider;
    std::map<std::type_index, TemplatePath> viewPaths;
    /// By their files.
    std::map<std::string, Ref<VYKToastController>> toastInstanceLibrary;
    std::deque<std::unique_ptr<VYKToastBaseConfig>> toastQueue;

    ToastState _currentState = ToastState::Done;
    std::unique_ptr<VYKToastBaseConfig> currentToastConfig;
    Ref<VYKToastController> currentToastInstance;
    float currentToastShowDuration = 0;
    float smoothedFrameTime = 1.0f / 60;
};
