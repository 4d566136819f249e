#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class FieldList;

// The promotions as the server writes them. Nothing in them is checked yet, and any part may be missing or null.

/// Lets another platform's store tell which ad led to an installation.
struct SKAdNetworkParams
{
    static void DeclareFields(FieldList& fields);

    /// All eight are there.
    bool ValidSKAdNetworkParams() const;
    /// Empty unless they are valid.
    std::string GetSKAdNetworkParamsJson() const;

    std::string skVersion, skAdNetworkIdentifier, skAdNetworkCampaignId, skiTunesItemIdentifier, skAdNetworkNonce,
        skAdNetworkSourceAppIdentifier, skAdNetworkTimestamp, skAdNetworkAttributionSignature;
};

/// What bursts and spots have in common.
struct PromoJsonObject : SKAdNetworkParams
{
    static void DeclareFields(FieldList& fields);

    std::string titleText, imageUrl, analyticsAppName;
    std::string androidStoreUrl, iOsStoreId, iOsAppUrl;
    std::string kochavaAttribution, zqxImpressionTracker, zqxClickTracker;
};

struct GetXPromoJsonObject : PromoJsonObject
{
    static void DeclareFields(FieldList& fields);
    bool ValidConfig() const;

    std::string getXId, descriptionText, startDate, endDate, getButtonLabel, cancelButtonLabel;
    std::string bundleId, zqxDismissTracker, specialTags;
};

struct SpotPromoJsonObject : PromoJsonObject
{
    static void DeclareFields(FieldList& fields);
    bool ValidConfig() const;

    std::string androidBundleId, androidAppUrl;
    bool clientSortWhenInstalled = false;
};

using SpotPromoJsonObjects = std::vector<std::optional<SpotPromoJsonObject>>;

struct CrossPromoTrayJsonConfigObject
{
    static void DeclareFields(FieldList& fields);

    /// A new one puts a badge on the More Games button.
    std::string badgeId;
    std::string zqxTrayOpenTracker;
    std::optional<SpotPromoJsonObjects> promotions;
};

struct CrossPromoResultsJsonConfigObject
{
    static void DeclareFields(FieldList& fields);

    /// A new one lets the rotation begin anew.
    std::string resetIndexId;
    std::optional<SpotPromoJsonObjects> promotions;
};

struct CrossPromoJsonConfigObject
{
    /// Each entry costs a download, so those beyond are dropped.
    static constexpr std::size_t MAX_ENTRIES_IN_A_LIST = 64;
    static constexpr std::size_t MAX_BYTES = 1 << 20;

    static void DeclareFields(FieldList& fields);
    /// Nothing for what is no JSON object, or too long.
    static std::optional<CrossPromoJsonConfigObject> Parse(std::string_view text);

    /// Sent back with the next request, so that the server can answer "unchanged".
    std::string validationId;
    std::vector<std::optional<GetXPromoJsonObject>> getx;
    std::optional<CrossPromoTrayJsonConfigObject> tray;
    std::optional<CrossPromoResultsJsonConfigObject> resultscreen;
};
