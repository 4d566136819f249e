#pragma once

#include "core/app/KVNAppManager.h"

/// The root of this game: adds its own managers to those of the framework.
class NimbrelAppManager : public KVNAppManager
{
public:
    std::string GetAppTitle() const override;
    std::string GetAppStoreID() const override;

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

protected:
    std::array<KVNIManager*, 5> FrameworkManagers() const override;
    bool NeedsFullFrameRate() const override;
    bool OnAndroidBackButtonPressed() override;
    void DoFirstUpdate() override;
    void DoUpdate(KVNTimeVals timeVals) override;
    void OnResume() override;

private:
    void KeepScreenAsThePlayerWishes();
};
