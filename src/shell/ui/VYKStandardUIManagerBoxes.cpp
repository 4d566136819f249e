// VYKStandardUIManager's chapter on message boxes.

#include "core/flow/KVNLogger.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "shell/ui/VYKStandardUIManager.h"

void VYKStandardUIManager::ShowMessageBox(const KVNMessageBoxConfig& config)
{
    KVNLogger::LogErrorFormat(
        "There is no message box to show \"{0}: {1}\"", config.headerText.Say(), config.bodyText.Say());
    // Both actions run before this returns, in the order a real box would run them, so a caller
    // who waits for either one goes on although nothing was shown.
    if (config.dismissAction)
        config.dismissAction();
    if (config.dismissCompleteAction)
        config.dismissCompleteAction();
}

void VYKStandardUIManager::ShowInternetConnectionRequired(Callback onDismissed)
{
    // ShowMessageBox is virtual, so an override decides when the callback runs; the version above
    // runs it at once.
    ShowMessageBox({.headerText = "No internet connection", .dismissCompleteAction = std::move(onDismissed)});
}

void VYKStandardUIManager::ShowAdNotAvailableMessage(Callback onConfirm)
{
    ShowMessageBox({.headerText = "No advertisement available", .dismissCompleteAction = std::move(onConfirm)});
}

void VYKStandardUIManager::ShowNoSkippingAdMessage(Callback onConfirm)
{
    ShowMessageBox({.headerText = "The advertisement was skipped", .dismissCompleteAction = std::move(onConfirm)});
}
