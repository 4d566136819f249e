/*
 * Turns what is known of advertisements and cross-promotion into analytics events. The main path
 * is LogAdData: from one ad record it builds a table row and a revenue view, adds a click event if
 * the record tells of a click, and hands them to LogAnalytics. The other constructors put their
 * arguments into columns or fields, while BadAd asks the ad manager only when its columns are
 * being filled.
 */
#include "analytics/events/NimbrelAdEvents.h"

#include <charconv>
#include <cmath>

#include "ads/KVNAdManager.h"
#include "analytics/KVNAnalyticsManager.h"
#include "core/values/KVNNumberText.h"

namespace NimbrelAnalyticsEvents
{
namespace
{
constexpr std::string_view EVENT_KIND_KEY = "td_session_event";
constexpr std::string_view APP_NAME_COLUMN = "parameter_appname";

std::string ColumnFor(const std::string& key)
{
    // The whole key is lowered, so keys that differ only in case end in one column: "PlacementId"
    // and "placementid" both give "parameter_placementid".
    return "parameter_" + ToLower(key);
}

std::string LastValueOf(std::string_view wantedKey, const AdData& data)
{
    // When a key is repeated, the last value that is present wins. An absent key and a key without
    // a value both give empty text, so callers can't tell them apart.
    std::string found;
    for (const auto& [key, value] : data)
        if (key == wantedKey && value)
            found = *value;
    return found;
}

std::string AdTypeOf(const AdData& data)
{
    // The tier outranks the kind: "Internal" with the kind "Banner" gives "CP", not "BAN". A kind
    // that matches none of the three names below, or is absent, counts as "INT".
    if (LastValueOf("tier", data) == "Internal")
        return "CP";
    const std::string kind = LastValueOf(EVENT_KIND_KEY, data);
    return kind == "Rewarded" ? "RWD" : kind == "Banner" ? "BAN" : kind == "NativeAd" ? "NAT" : "INT";
}

/// Up to eight decimals: "0.00125", "2.".
std::string MoneyText(double amount)
{
    // An amount as large as the largest float divided by 1000 needs 36 digits, a point and eight
    // decimals, which is 45 characters, so 64 hold it.
    char digits[64];
    std::string text(digits, std::to_chars(digits, std::end(digits), amount, std::chars_format::fixed, 8).ptr);
    // With eight fixed decimals there is always a point, so the trimming stops there at the latest
    // and never eats the zeros of a whole number: 20 becomes "20.00000000" and then "20.".
    text.erase(text.find_last_not_of('0') + 1);
    return text;
}

Columns TrayColumns(const TextParameters& assignments)
{
    Columns columns;
    // The place becomes the column and the app its value: an app in place "Slot1" is reported
    // under "parameter_slot1".
    for (const auto& [place, app] : assignments.entries)
        columns.Set(ColumnFor(place), app);
    return columns;
}

Columns ClickColumns(const std::string& placementTag, const std::string& appName)
{
    return {{{"parameter_placementtag", placementTag}, {std::string(APP_NAME_COLUMN), appName}}};
}
}  // namespace

AdEvent::AdEvent(const std::string& connectionType) : KVNTdDetailsEvent("AdShown")
{
    ownColumns.Set("parameter_connectionType", connectionType);
}

AdShownAfterStart::AdShownAfterStart(const std::string& lastThreeNetworks) : KVNTdDetailsEvent("AdAfterGameStart")
{
    ownColumns.Set("last_3_networks", lastThreeNetworks);
}

AdClicked::AdClicked(const std::string& adSource, const std::string& adNetwork, const std::string& placement)
    : KVNTdDetailsEvent("AdClick")
{
    // These names don't pass through ColumnFor and so keep their capitals.
    ownColumns.Set("parameter_AdSource", adSource);
    ownColumns.Set("parameter_AdNet", adNetwork);
    ownColumns.Set("parameter_Placement", placement);
}

void BadAd::FillTreasureDataParams(Columns& columns) const
{
    KVNFlurryTdEventBase::FillTreasureDataParams(columns);
    // Without an ad manager the column is still set, with empty text.
    columns.Set("CachedAdInfo", KVNAdManager::instance() ? KVNAdManager::instance()->GetCachedAdInfo() : "");
}

// Ad data

void LogAdData(const AdData& data)
{
    // A record without a name belongs in no table.
    if (const auto record = std::make_shared<TreasureDataAdDataLog>(data); !record->tdEventName().empty())
        LogAnalytics(record);
    // The view is logged even when the record has no name or no usable price; its revenue is then
    // 0 and its source "None". A click goes out before the view it belongs to.
    const auto view = std::make_shared<AppsFlyerAdDataLog>(data);
    if (view->wasClicked)
        LogAnalytics<AppsFlyerAdClicked>(view->adType, view->placement);
    LogAnalytics(view);
}

TreasureDataAdDataLog::TreasureDataAdDataLog(const AdData& data) : KVNTdDetailsEvent(LastValueOf(EVENT_KIND_KEY, data))
{
    // The kind has already become the event's name, so it gets no column of its own. Keys are
    // compared here before ColumnFor lowers them, so the two exclusions hold for this exact
    // spelling only.
    for (const auto& [key, value] : data)
        if (value && !key.empty() && key != EVENT_KIND_KEY && key != "zqx_global_id")
            ownColumns.Set(ColumnFor(key), *value);
}

AppsFlyerAdDataLog::AppsFlyerAdDataLog(const AdData& data) : KVNAppsFlyerEventBase("af_ad_view"), adType(AdTypeOf(data))
{
    // Later entries overwrite earlier ones, so of "price" and "pricefloor" the last usable one
    // counts: "2.50" followed by a floor of "1" ends as source "floor" and revenue 0.001. A click,
    // once seen, is not taken back by a later entry.
    for (const auto& [key, value] : data)
    {
        if (!value)
            continue;
        if (key == "price")
            TakePrice("price", *value);
        else if (key == "pricefloor")
            TakePrice("floor", *value);
        else if (key == "placementid")
            placement = *value;
        else if (key == "clicked" && ToLower(*value) == "y")
            wasClicked = true;
    }
}

void AppsFlyerAdDataLog::TakePrice(const char* source, const std::string& pricePerThousand)
{
    // Text that can't be read counts as 0. Such a price, like a negative or infinite one, leaves
    // what an earlier entry has set.
    const float price = ParseFloat(pricePerThousand).value_or(0);
    if (!std::isfinite(price) || price <= 0)
        return;
    revenueSource = source;
    revenueText = pricePerThousand;

    // Once more with all its digits: as a float, 999.99 is 999.98999.
    std::string digits = pricePerThousand;
    // from_chars knows no grouping commas, leading plus or leading spaces. Left as it is,
    // "1,250.5" would be read as 1; without the comma it gives 1250.5.
    std::erase_if(digits, [](char letter) { return letter == ',' || letter == '+' || letter == ' '; });
    // from_chars leaves its target alone when it fails, so the float read above remains as the
    // fallback.
    double exactPrice = price;
    std::from_chars(digits.data(), digits.data() + digits.size(), exactPrice);
    // The price is for a thousand views and the event reports one: 2.5 becomes 0.0025.
    revenue = exactPrice / 1000;
}

void AppsFlyerAdDataLog::FillAppsFlyerParams(TextParameters& parameters) const
{
    parameters.Set("af_adrev_ad_type", adType);
    parameters.Set("placement_id", placement);
    parameters.Set("af_currency", "USD");
    parameters.Set("af_revenue", MoneyText(revenue));
    parameters.Set("revenue_source", revenueSource);
    // This is the price as it came, not divided: for "1,250.5" it stays "1,250.5", while
    // af_revenue is "1.2505".
    parameters.Set("revenue_adwarden2", revenueText);
}

AppsFlyerAdClicked::AppsFlyerAdClicked(std::string adType, std::string placement)
    : KVNAppsFlyerEventBase("af_ad_click"), adType(std::move(adType)), placement(std::move(placement))
{
}

void AppsFlyerAdClicked::FillAppsFlyerParams(TextParameters& parameters) const
{
    parameters.Set("af_adrev_ad_type", adType);
    parameters.Set("placement_id", placement);
}

// The maker's other games

CrossPromoTrayImpression::CrossPromoTrayImpression(const TextParameters& assignments)
    : KVNFlurryTdDetailsEvent("CP_Tray_Impression")
{
    ownColumns = TrayColumns(assignments);
}

CrossPromoResultsTrayImpression::CrossPromoResultsTrayImpression(const TextParameters& assignments)
    : KVNFlurryTdDetailsEvent("CP_ResultsTray_Impression")
{
    ownColumns = TrayColumns(assignments);
}

CrossPromoTrayClick::CrossPromoTrayClick(const std::string& placementTag, const std::string& appName)
    : KVNFlurryTdDetailsEvent("CP_Tray_Click")
{
    ownColumns = ClickColumns(placementTag, appName);
}

CrossPromoResultsTrayClick::CrossPromoResultsTrayClick(const std::string& placementTag, const std::string& appName)
    : KVNFlurryTdDetailsEvent("CP_Results_Tray_Click")
{
    ownColumns = ClickColumns(placementTag, appName);
}

CrossPromoBurstImpression::CrossPromoBurstImpression(const std::string& appName) : KVNFlurryTdDetailsEvent("CP_Prompt")
{
    ownColumns.Set(APP_NAME_COLUMN, appName);
}

CrossPromoBurstTryNow::CrossPromoBurstTryNow(const std::string& appName) : KVNFlurryTdDetailsEvent("CP_Prompt_TryNow")
{
    ownColumns.Set(APP_NAME_COLUMN, appName);
}
}  // namespace NimbrelAnalyticsEvents
