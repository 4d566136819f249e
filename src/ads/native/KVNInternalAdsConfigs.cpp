/*
 * Turns house ads into JSON text and declares the names under which their fields are read and
 * written. A config's ToJSONString merges the ad's own fields with two addresses of the config
 * into one flat object. The two list methods join such objects into an array under a key.
 */
#include "ads/native/KVNInternalAdsConfigs.h"

#include "engine/data/Json.h"

namespace
{
// Derives from the ad so that the ad's fields and the two addresses land side by side in one
// object instead of a nested one.
template <class Ad>
struct TrackedAd : Ad
{
    static void DeclareFields(FieldList& fields)
    {
        Ad::DeclareFields(fields);
        fields.Add("kochavaurl", &TrackedAd::kochavaurl);
        fields.Add("impurl", &TrackedAd::impurl);
    }

    std::string kochavaurl, impurl;
};

template <class Config>
std::string ToJsonList(const std::string& key, const std::vector<Config>& configs)
{
    if (configs.empty())
        return {};
    std::string items;
    // A config without an ad gives empty text and is left out together with its comma. If that
    // holds for the whole list, the result is still { "ads":[] } and not empty text.
    for (const Config& config : configs)
        if (const std::string item = config.ToJSONString(); !item.empty())
            items += (items.empty() ? "" : ", ") + item;
    return "{ \"" + key + "\":[" + items + "] }";
}
}  // namespace

void KVNInternalAd::DeclareFields(FieldList& fields)
{
    fields.Add("creative", &KVNInternalAd::creative);
    fields.Add("lcreative", &KVNInternalAd::lcreative);
    fields.Add("lcreativeTablet", &KVNInternalAd::lcreativeTablet);
    fields.Add("clickurl", &KVNInternalAd::clickurl);
    fields.Add("altclickurl", &KVNInternalAd::altclickurl);
}

void KVNInternalRewardedVideoAd::DeclareFields(FieldList& fields)
{
    fields.Add("creative", &KVNInternalRewardedVideoAd::creative);
    fields.Add("clickurl", &KVNInternalRewardedVideoAd::clickurl);
}

template <class Ad>
std::string KVNInternalAdConfig<Ad>::ToJSONString() const
{
    return adBaseData ? ToJsonText(TrackedAd<Ad>{*adBaseData, kochavaurl, impressionUrl}) : "";
}
// The body of ToJSONString is in this file alone, so other files link against these two
// instantiations. A further type of ad needs its own line here.
template struct KVNInternalAdConfig<KVNInternalAd>;
template struct KVNInternalAdConfig<KVNInternalRewardedVideoAd>;

void KVNInternalAdsConfigs::DeclareFields(FieldList& fields)
{
    fields.Add("internalAdsImageDirectory", &KVNInternalAdsConfigs::internalAdsImageDirectory);
    fields.Add("internalAdsVideoDirectory", &KVNInternalAdsConfigs::internalAdsVideoDirectory);
    fields.Add("ads", &KVNInternalAdsConfigs::ads);
    fields.Add("videoAds", &KVNInternalAdsConfigs::videoAds);
}

std::string KVNInternalAdsConfigs::ToImageAdsJSONString() const
{
    return ToJsonList("ads", ads);
}

std::string KVNInternalAdsConfigs::ToVideoAdsJSONString() const
{
    return ToJsonList("videos", videoAds);
}
