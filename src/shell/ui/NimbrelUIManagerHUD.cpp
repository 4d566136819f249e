// NimbrelUIManager's chapter on the bars around the board.

#include "content/NimbrelUserSettings.h"
#include "core/app/KVNAppScreenManager.h"
#include "shell/ui/NimbrelUIManager.h"

float NimbrelUIManager::GetTopPanelSize() const
{
    const bool isSideways = KVNAppScreenManager::instance()->isLandscape();
    return (isSideways ? headerHeightSideways : headerHeightUpright) + safeAreaTopOffset();
}

float NimbrelUIManager::GetBottomPanelSize() const
{
    const bool isSideways = KVNAppScreenManager::instance()->isLandscape();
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
    return KVNAppScreenManager::instance()->isLandscape() &&
           NimbrelUserSettings::instance().handednessPreference != side;
}
