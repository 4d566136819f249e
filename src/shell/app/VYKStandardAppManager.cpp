#include "shell/app/VYKStandardAppManager.h"

#include "core/app/KVNAppScreenManager.h"
#include "core/app/KVNInputManager.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/timers/KVNTimerManager.h"
#include "presentation/tweens/KVNTweenManager.h"
#include "shell/loading/VYKLoadingScreenController.h"

namespace
{
struct NoParameters : KVNIRemoteParameters
{
    bool GetAdParamBool(std::string_view, bool defaultValue) const override { return defaultValue; }
    int GetAdParamInt(std::string_view, int defaultValue) const override { return defaultValue; }
    std::string GetAdParamString(std::string_view, std::string_view defaultValue) const override
    {
        return std::string(defaultValue);
    }
};
}  // namespace

Ref<VYKStandardAppManager> VYKStandardAppManager::vykInstance()
{
    return dynamic_cast<VYKStandardAppManager*>(instance().get());
}

const KVNIRemoteParameters& VYKStandardAppManager::adParams() const
{
    static const NoParameters none;
    return _adParams ? *_adParams : none;
}

void VYKStandardAppManager::HandleAdParamsReady(std::shared_ptr<const KVNIRemoteParameters> parameters)
{
    _adParams = std::move(parameters);
    frameRateLimiter().HandleAdParamsReady(adParams());
    termsOfServicePrompt.OnAdParamsReady();
}

bool VYKStandardAppManager::ShowStartupPrompts()
{
    return !sessionInfo().isFreshInstall && termsOfServicePrompt.AttemptToShow();
}

std::array<KVNIManager*, 5> VYKStandardAppManager::FrameworkManagers() const
{
    return {&*KVNTimerManager::instance(), &*KVNAppScreenManager::instance(), &*KVNInputManager::instance(),
        &*KVNTweenManager::instance(), &*KVNUIManager::instance()};
}

bool VYKStandardAppManager::NeedsFullFrameRate() const
{
    return VYKLoadingScreenController::instance() || KVNTweenManager::instance()->AreBlockFrameRateTweenersActive();
}

bool VYKStandardAppManager::OnAndroidBackButtonPressed()
{
    // The key must not close what the player has not seen yet.
    if (VYKLoadingScreenController::isLoadingScreenVisible())
        return false;
    KVNUIManager& ui = *KVNUIManager::instance();
    return ui.IsViewAnimating() || ui.OnAndroidBackButtonPressed();
}

void VYKStandardAppManager::SaveMyData(KVNIStorageWriter& writer)
{
    KVNAppManager::SaveMyData(writer);
    SaveObject(&termsOfServicePrompt);
}

void VYKStandardAppManager::LoadMyData(KVNIStorageReader& reader)
{
    KVNAppManager::LoadMyData(reader);
    LoadObject(&termsOfServicePrompt);
    if (sessionInfo().isFreshInstall)
        termsOfServicePrompt.OnFreshInstall();
}
