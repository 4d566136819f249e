/*
 * Lists the banner's picture and its six links under text keys spelled like the members. The
 * compiler can't match a key to its member, and the links share one type, so a mixed-up pair would
 * still compile.
 */
#include "ads/banners/KVNInternalBannerAdDefinition.h"

#include "engine/data/Fields.h"
#include "engine/pictures/Sprite.h"

void KVNInternalBannerAdDefinition::DeclareFields(FieldList& fields)
{
    fields.Add("image", &KVNInternalBannerAdDefinition::image);
    fields.Add("iosClickUrl", &KVNInternalBannerAdDefinition::iosClickUrl);
    fields.Add("iosAttributionLink", &KVNInternalBannerAdDefinition::iosAttributionLink);
    fields.Add("androidClickUrl", &KVNInternalBannerAdDefinition::androidClickUrl);
    fields.Add("androidAttributionLink", &KVNInternalBannerAdDefinition::androidAttributionLink);
    fields.Add("amazonClickUrl", &KVNInternalBannerAdDefinition::amazonClickUrl);
    fields.Add("amazonAttributionLink", &KVNInternalBannerAdDefinition::amazonAttributionLink);
}
