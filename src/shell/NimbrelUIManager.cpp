/*
 * Works out how much room the panels take at each edge of the screen, and answers requests for
 * message boxes without drawing one. Upright, the toolbar lies at the bottom; sideways, it moves
 * to the left or right edge according to the player's handedness. ShowMessageBox logs the text and
 * runs the dismissal callbacks at once, and the three notices for connection and ads go through
 * it.
 */
#include "shell/NimbrelUIManager.h"

#include "content/NimbrelUserSettings.h"
#include "core/app/KVNAppScreenManager.h"
#include "core/flow/KVNLogger.h"
#include "engine/data/Fields.h"
#include "presentation/screens/KVNMessageBoxConfig.h"

REGISTER_COMPONENT(NimbrelUIManager);

void NimbrelUIManager::DeclareFields(FieldList& fields)
{
    KVNUIManager::DeclareFields(fields);
    fields.Add("headerHeightUpright", &NimbrelUIManager::headerHeightUpright);
    fields.Add("headerHeightSideways", &NimbrelUIManager::headerHeightSideways);
    fields.Add("toolbarSize", &NimbrelUIManager::toolbarSize);
}

float NimbrelUIManager::GetTopPanelSize() const
{
    const bool isSideways = KVNAppScreenManager::instance()->isLandscape();
    // The safe area is added in both orientations, as on the other three edges.
    return (isSideways ? headerHeightSideways : headerHeightUpright) + safeAreaTopOffset();
}

float NimbrelUIManager::GetBottomPanelSize() const
{
    const bool isSideways = KVNAppScreenManager::instance()->isLandscape();
    // With a toolbar of 100 and a safe area of 20, this is 120 upright and 20 sideways, where the
    // toolbar is counted at a side instead.
    return (isSideways ? 0 : toolbarSize) + safeAreaBottomOffset();
}

float NimbrelUIManager::GetLeftPanelSize() const
{
    return (IsToolbarAt(KVNHandedness::Left) ? toolbarSize : 0) + safeAreaLeftOffset();
}

float NimbrelUIManager::GetRightPanelSize() const
{
    return (IsToolbarAt(KVNHandedness::Right) ? toolbarSize : 0) + safeAreaRightOffset();
}

bool NimbrelUIManager::IsToolbarAt(KVNHandedness side) const
{
    // The toolbar lies opposite the preferred hand: with Right preferred, it is the left edge that
    // gives it room. Upright this is false for both sides.
    return KVNAppScreenManager::instance()->isLandscape() &&
           NimbrelUserSettings::instance().handednessPreference != side;
}

void NimbrelUIManager::ShowMessageBox(const KVNMessageBoxConfig& config)
{
    KVNLogger::LogErrorFormat("There is no message box to show \"{0}: {1}\"", config.headerText, config.bodyText);
    // The callbacks still run, in the order of a real dismissal, so that a caller waiting for the
    // box to close can go on. Button actions are not run.
    if (config.dismissAction)
        config.dismissAction();
    if (config.dismissCompleteAction)
        config.dismissCompleteAction();
}

void NimbrelUIManager::ShowInternetConnectionRequired(Callback onDismissed)
{
    // The callback is handed over as the action after dismissal, which ShowMessageBox runs before
    // it returns. Callers must be ready for it to come during this call.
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
