#pragma once

#include "core/time/KVNDateTime.h"
#include "promotion/config/CrossPromoData.h"

/// A burst promotion: a message box that offers one game, once, between two dates.
class VYKCrossPromoGetXData : public CrossPromoData
{
public:
    /// Invalid when a needed field is empty, a date can't be read or the store's address may not be opened.
    VYKCrossPromoGetXData(const std::optional<GetXPromoJsonObject>& json, KVNWebImageCache* imageCache);

    bool isValid() const { return !id.empty(); }
    bool GetIsGetXPromoInstalled() const { return IsInstalled(); }
    /// What the server signs anew with every answer doesn't count.
    bool HasSignificantDifference(const VYKCrossPromoGetXData* other) const;
    std::string ToString() const;

    std::string id, descriptionText;
    /// Local time.
    KVNDateTime dateStart, dateEnd;
    /// Empty for the game's own words.
    std::string getButtonLabel, cancelButtonLabel;
    std::string zqxDismissUrl, specialTags;
};
