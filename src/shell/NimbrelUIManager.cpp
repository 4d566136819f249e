#include "shell/NimbrelUIManager.h"

#include "core/KVNLogger.h"
#include "presentation/KVNMessageBoxConfig.h"

REGISTER_COMPONENT(NimbrelUIManager);

void NimbrelUIManager::ShowMessageBox(const KVNMessageBoxConfig& config)
{
    KVNLogger::LogErrorFormat("There is no message box to show \"{0}: {1}\"", config.headerText, config.bodyText);
    if (config.dismissAction)
        config.dismissAction();
    if (config.dismissCompleteAction)
        config.dismissCompleteAction();
}

void NimbrelUIManager::ShowInternetConnectionRequired(Callback onDismissed)
{
    ShowMessageBox({.headerText = "No internet connection", .dismissCompleteAction = std::move(onDismissed)});
}

void NimbrelUIManager::ShowAdNotAvailableMessage(Callback onConfirm)
{
    ShowMessageBox({.headerText = "No advertisement available", .dismissCompleteAction = std::move(onConfirm)});
}

void NimbrelUIManager::ShowNoSkippingAdMessage(Callback onConfirm)
{
    ShowMessageBox({.headerText = "The advertisement was skipped", .dismissCompleteAction = std::move(onConfirm)});
}
