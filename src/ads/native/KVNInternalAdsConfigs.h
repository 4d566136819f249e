#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

// The maker's own full-screen ads, as a designer describes them and as the ad library's JSON has them.

struct KVNInternalAd
{
    static void DeclareFields(FieldList& fields);

    /// Upright, sideways, and sideways on a tablet.
    std::string creative, lcreative, lcreativeTablet;
    std::string clickurl, altclickurl;
};

struct KVNInternalRewardedVideoAd
{
    static void DeclareFields(FieldList& fields);

    std::string creative, clickurl;
};

/// One house ad with the addresses that count its clicks and impressions.
template <class Ad>
struct KVNInternalAdConfig
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("appName", &KVNInternalAdConfig::appName);
        fields.Add("adBaseData", &KVNInternalAdConfig::adBaseData);
        fields.Add("kochavaurl", &KVNInternalAdConfig::kochavaurl);
        fields.Add("impressionUrl", &KVNInternalAdConfig::impressionUrl);
    }

    /// The ad's fields, "kochavaurl" and "impurl" as one object; empty without an ad.
    std::string ToJSONString() const;

    std::string appName;
    std::optional<Ad> adBaseData;
    std::string kochavaurl, impressionUrl;
};
using KVNInternalImageAdsConfig = KVNInternalAdConfig<KVNInternalAd>;
using KVNInternalVideoAdsConfig = KVNInternalAdConfig<KVNInternalRewardedVideoAd>;

struct KVNInternalAdsConfigs
{
    static void DeclareFields(FieldList& fields);

    /// `{ "ads":[...] }` and `{ "videos":[...] }`; empty for an empty list.
    std::string ToImageAdsJSONString() const;
    std::string ToVideoAdsJSONString() const;

    std::string internalAdsImageDirectory, internalAdsVideoDirectory;
    std::vector<KVNInternalImageAdsConfig> ads;
    std::vector<KVNInternalVideoAdsConfig> videoAds;
};
