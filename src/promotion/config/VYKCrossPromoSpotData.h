#pragma once

#include "promotion/config/CrossPromoData.h"

/// What one button of a tray shows, and where it leads.
class VYKCrossPromoSpotData : public CrossPromoData
{
public:
    /// Invalid when a needed field is empty or the store's address may not be opened.
    VYKCrossPromoSpotData(const std::optional<SpotPromoJsonObject>& json, KVNWebImageCache* imageCache);

    bool isValid() const { return _isValid; }
    bool IsPromoAppInstalled() const { return IsInstalled(); }
    bool IsSortedToBack() const { return sortToBackWhenInstalled && appIsAlreadyInstalledOnClient; }
    /// False when nothing could be opened for lack of a network.
    [[nodiscard]] bool OpenAppOrNavigateToStorePage() const;
    std::string ToString() const;

    std::string androidAppUrl;
    bool sortToBackWhenInstalled = false;
    /// When the record was made.
    bool appIsAlreadyInstalledOnClient = false;

private:
    bool OpenApp() const;

    bool _isValid = false;
};
