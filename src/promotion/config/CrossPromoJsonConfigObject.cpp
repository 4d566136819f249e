/*
 * Turns the server's JSON text into records and decides which of them are complete enough to use.
 * Parse limits the size, reads the text, shortens its lists, fills the records through their
 * DeclareFields and empties ids that are too long. It doesn't judge single promotions: ValidConfig
 * does that later, when a burst or spot is made from its record. A bad entry therefore costs only
 * itself and not the whole configuration.
 */
#include "promotion/config/CrossPromoJsonConfigObject.h"

#include <nlohmann/json.hpp>

#include "engine/data/Json.h"

namespace
{
template <class... Texts>
bool AreAllSet(const Texts&... texts)
{
    // Only emptiness counts: a text of one space is set.
    return (!texts.empty() && ...);
}

/// Laying out a text full of tags takes time by the square of its length, and would stop the game at every start. Ids
/// are written with every save.
template <class... Texts>
bool AreShortEnough(const Texts&... texts)
{
    // Counted in bytes, not characters: 2000 bytes pass and 2001 don't, so a text of four-byte
    // characters may have 500 of them.
    constexpr std::size_t MAX_TEXT_BYTES = 2000;
    return ((texts.size() <= MAX_TEXT_BYTES) && ...);
}

void DropIfTooLong(std::string& id)
{
    // An emptied id reads the same as one the server left out, and the rest of the configuration
    // stays usable.
    if (!AreShortEnough(id))
        id.clear();
}

/// Before records are made of them: half a million would stop the game for seconds.
void ShortenLists(Json& object)
{
    constexpr std::size_t MOST = CrossPromoJsonConfigObject::MAX_ENTRIES_IN_A_LIST;
    // Goes down through objects but not into the entries of lists. That reaches "getx" at the top
    // and "promotions" inside "tray" and "resultscreen". Of 70 entries the first 64 stay and the
    // last 6 go, so the server's order decides which are kept.
    for (Json& member : object)
        if (member.is_object())
            ShortenLists(member);
        else if (member.is_array() && member.size() > MOST)
            member.erase(member.begin() + MOST, member.end());
}
}  // namespace

void SKAdNetworkParams::DeclareFields(FieldList& fields)
{
    // The quoted names are the keys in the JSON, both when it is read and when
    // GetSKAdNetworkParamsJson writes it. Renaming one breaks the exchange, while the C++ member
    // may be renamed freely.
    fields.Add("skVersion", &SKAdNetworkParams::skVersion);
    fields.Add("skAdNetworkIdentifier", &SKAdNetworkParams::skAdNetworkIdentifier);
    fields.Add("skAdNetworkCampaignId", &SKAdNetworkParams::skAdNetworkCampaignId);
    fields.Add("skiTunesItemIdentifier", &SKAdNetworkParams::skiTunesItemIdentifier);
    fields.Add("skAdNetworkNonce", &SKAdNetworkParams::skAdNetworkNonce);
    fields.Add("skAdNetworkSourceAppIdentifier", &SKAdNetworkParams::skAdNetworkSourceAppIdentifier);
    fields.Add("skAdNetworkTimestamp", &SKAdNetworkParams::skAdNetworkTimestamp);
    fields.Add("skAdNetworkAttributionSignature", &SKAdNetworkParams::skAdNetworkAttributionSignature);
}

bool SKAdNetworkParams::ValidSKAdNetworkParams() const
{
    // A parameter added to the record has to be added here and in DeclareFields too, or an
    // incomplete set would pass as valid.
    return AreAllSet(skVersion, skAdNetworkIdentifier, skAdNetworkCampaignId, skiTunesItemIdentifier, skAdNetworkNonce,
        skAdNetworkSourceAppIdentifier, skAdNetworkTimestamp, skAdNetworkAttributionSignature);
}

std::string SKAdNetworkParams::GetSKAdNetworkParamsJson() const
{
    // All or nothing: with seven of the eight set the result is empty, not JSON with a gap.
    return ValidSKAdNetworkParams() ? ToJsonText(*this) : "";
}

void PromoJsonObject::DeclareFields(FieldList& fields)
{
    // Each level declares its own fields and calls its base for the rest. Without this call the
    // eight network parameters would stay empty in bursts and spots alike.
    SKAdNetworkParams::DeclareFields(fields);
    fields.Add("titleText", &PromoJsonObject::titleText);
    fields.Add("imageUrl", &PromoJsonObject::imageUrl);
    fields.Add("analyticsAppName", &PromoJsonObject::analyticsAppName);
    fields.Add("androidStoreUrl", &PromoJsonObject::androidStoreUrl);
    fields.Add("iOsStoreId", &PromoJsonObject::iOsStoreId);
    fields.Add("iOsAppUrl", &PromoJsonObject::iOsAppUrl);
    fields.Add("kochavaAttribution", &PromoJsonObject::kochavaAttribution);
    fields.Add("zqxImpressionTracker", &PromoJsonObject::zqxImpressionTracker);
    fields.Add("zqxClickTracker", &PromoJsonObject::zqxClickTracker);
}

void GetXPromoJsonObject::DeclareFields(FieldList& fields)
{
    PromoJsonObject::DeclareFields(fields);
    fields.Add("getXId", &GetXPromoJsonObject::getXId);
    fields.Add("descriptionText", &GetXPromoJsonObject::descriptionText);
    fields.Add("startDate", &GetXPromoJsonObject::startDate);
    fields.Add("endDate", &GetXPromoJsonObject::endDate);
    fields.Add("getButtonLabel", &GetXPromoJsonObject::getButtonLabel);
    fields.Add("cancelButtonLabel", &GetXPromoJsonObject::cancelButtonLabel);
    fields.Add("bundleId", &GetXPromoJsonObject::bundleId);
    fields.Add("zqxDismissTracker", &GetXPromoJsonObject::zqxDismissTracker);
    fields.Add("specialTags", &GetXPromoJsonObject::specialTags);
}

bool GetXPromoJsonObject::ValidConfig() const
{
    // The button labels are missing from the first list because they may be empty, but they are
    // laid out like the other texts and so share their limit. The store's address isn't asked for
    // here: the burst's constructor refuses an empty one through CanOpenAddress.
    return AreAllSet(getXId, titleText, descriptionText, startDate, endDate, imageUrl, kochavaAttribution,
               analyticsAppName) &&
           AreShortEnough(getXId, titleText, descriptionText, getButtonLabel, cancelButtonLabel);
}

void SpotPromoJsonObject::DeclareFields(FieldList& fields)
{
    PromoJsonObject::DeclareFields(fields);
    fields.Add("androidBundleId", &SpotPromoJsonObject::androidBundleId);
    fields.Add("androidAppUrl", &SpotPromoJsonObject::androidAppUrl);
    fields.Add("clientSortWhenInstalled", &SpotPromoJsonObject::clientSortWhenInstalled);
}

bool SpotPromoJsonObject::ValidConfig() const
{
    // Unlike a burst, a spot needs no analyticsAppName. It does need iOsStoreId, even where that
    // isn't used. The title is the one text here with a limit on its length.
    return AreAllSet(titleText, imageUrl, androidStoreUrl, iOsStoreId, kochavaAttribution) && AreShortEnough(titleText);
}

void CrossPromoTrayJsonConfigObject::DeclareFields(FieldList& fields)
{
    fields.Add("badgeId", &CrossPromoTrayJsonConfigObject::badgeId);
    fields.Add("zqxTrayOpenTracker", &CrossPromoTrayJsonConfigObject::zqxTrayOpenTracker);
    fields.Add("promotions", &CrossPromoTrayJsonConfigObject::promotions);
}

void CrossPromoResultsJsonConfigObject::DeclareFields(FieldList& fields)
{
    fields.Add("resetIndexId", &CrossPromoResultsJsonConfigObject::resetIndexId);
    fields.Add("promotions", &CrossPromoResultsJsonConfigObject::promotions);
}

void CrossPromoJsonConfigObject::DeclareFields(FieldList& fields)
{
    fields.Add("validationId", &CrossPromoJsonConfigObject::validationId);
    fields.Add("getx", &CrossPromoJsonConfigObject::getx);
    fields.Add("tray", &CrossPromoJsonConfigObject::tray);
    fields.Add("resultscreen", &CrossPromoJsonConfigObject::resultscreen);
}

std::optional<CrossPromoJsonConfigObject> CrossPromoJsonConfigObject::Parse(std::string_view text)
{
    // The size is compared before parsing, so an oversized text costs no parsing. Exactly 1048576
    // bytes are still accepted.
    std::optional<Json> json = text.size() <= MAX_BYTES ? ParseJsonObject(text) : std::nullopt;
    if (!json)
        return std::nullopt;

    // Has to come before ReadJson, which would otherwise make a record of every surplus entry.
    ShortenLists(*json);
    CrossPromoJsonConfigObject config;
    ValueTypeOf<CrossPromoJsonConfigObject>().ReadJson(&config, *json);
    DropIfTooLong(config.validationId);
    // Tray and result screen are optional, so each must be there before its id is touched.
    if (config.tray)
        DropIfTooLong(config.tray->badgeId);
    if (config.resultscreen)
        DropIfTooLong(config.resultscreen->resetIndexId);
    return config;
}
