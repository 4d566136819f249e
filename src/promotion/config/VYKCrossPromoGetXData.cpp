/*
 * Makes a burst from its JSON record and tells whether two bursts differ in anything that matters.
 * The constructor checks everything before it copies anything, and a refused burst keeps its empty
 * id, which is what isValid looks at. Dates are turned into local time on the way in.
 */
#include "promotion/config/VYKCrossPromoGetXData.h"

#include <tuple>

#include "core/time/KVNDateText.h"
#include "core/values/KVNTextFormat.h"

namespace
{
/// A date without a zone is meant as UTC.
std::optional<KVNDateTime> ReadDate(std::string_view text)
{
    // A date outside the range that can be held counts as unreadable. The burst then becomes
    // invalid, and no exception leaves the constructor.
    try
    {
        const std::optional<KVNDateTime> date = ParseDateTime(text);
        return date ? std::optional(date->ToLocalTime()) : std::nullopt;
    }
    catch (const std::out_of_range&)
    {
        return std::nullopt;
    }
}

auto SignificantFieldsOf(const VYKCrossPromoGetXData& promo)
{
    // The tuple holds references, so comparing copies no texts, but it must not outlive the
    // promotion. Campaign id, nonce, timestamp, signature and the JSON made from them are left
    // out, or every answer would look like a new burst. A new field counts as a difference only
    // once it is listed here.
    return std::tie(promo.id, promo.analyticsAppName, promo.titleText, promo.descriptionText, promo.dateStart,
        promo.dateEnd, promo.imageUrl, promo.getButtonLabel, promo.cancelButtonLabel, promo.androidBundleId,
        promo.zqxImpressionUrl, promo.zqxDismissUrl, promo.zqxClickUrl, promo.kochavaAttribution, promo.iOsStoreId,
        promo.iOsAppUrl, promo.androidStoreUrl, promo.specialTags, promo.skVersion, promo.skAdNetworkIdentifier,
        promo.skiTunesItemIdentifier, promo.skAdNetworkSourceAppIdentifier);
}

std::string DayOf(KVNDateTime date)
{
    // Padded with zeros: the fifth of March 2024 gives "2024-03-05".
    return FormatText("{0:D4}-{1:D2}-{2:D2}", date.year(), date.month(), date.day());
}
}  // namespace

VYKCrossPromoGetXData::VYKCrossPromoGetXData(
    const std::optional<GetXPromoJsonObject>& json, KVNWebImageCache* imageCache)
{
    if (!json || !json->ValidConfig() || !CanOpenAddress(json->androidStoreUrl))
        return;
    // Both dates are read before CopyFrom, since that starts the download of the picture, which a
    // refused burst shouldn't cost.
    const std::optional<KVNDateTime> start = ReadDate(json->startDate), end = ReadDate(json->endDate);
    if (!start || !end)
        return;

    CopyFrom(*json, imageCache);
    id = json->getXId;
    descriptionText = json->descriptionText;
    dateStart = *start;
    dateEnd = *end;
    getButtonLabel = json->getButtonLabel;
    cancelButtonLabel = json->cancelButtonLabel;
    androidBundleId = json->bundleId;
    zqxDismissUrl = json->zqxDismissTracker;
    specialTags = json->specialTags;
}

bool VYKCrossPromoGetXData::HasSignificantDifference(const VYKCrossPromoGetXData* other) const
{
    // Without another burst to compare with, the answer is that they differ.
    return !other || SignificantFieldsOf(*this) != SignificantFieldsOf(*other);
}

std::string VYKCrossPromoGetXData::ToString() const
{
    return FormatText("GetXData - id: {0}, imageUrl: {1}, title: {2}, description: {3}, dateRange: {4} - {5}", id,
        imageUrl, titleText, descriptionText, DayOf(dateStart), DayOf(dateEnd));
}
