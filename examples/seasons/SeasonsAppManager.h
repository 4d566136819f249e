#pragma once

#include "shell/app/VYKStandardAppManager.h"

/// The root of the toy: the framework's, with the managers that this game has.
class SeasonsAppManager : public VYKStandardAppManager
{
public:
    std::string GetAppTitle() const override;
    std::string GetAppStoreID() const override;
    bool IsRightHandedMode() const override { return true; }
    bool ShowStartupPrompts() override;

protected:
    std::vector<KVNIManager*> FurtherManagers() const override;
    void DoFirstUpdate() override;
    void OnFirstUpdateFinished() override;
};
