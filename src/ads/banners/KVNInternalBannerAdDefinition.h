#pragma once

#include <memory>
#include <string>

class FieldList;
struct Sprite;

/// A house banner: the maker's own picture, 6.4 times as wide as high, and where a tap on it leads in each store.
struct KVNInternalBannerAdDefinition
{
    static void DeclareFields(FieldList& fields);

    std::shared_ptr<const Sprite> image;
    std::string iosClickUrl, iosAttributionLink;
    std::string androidClickUrl, androidAttributionLink;
    std::string amazonClickUrl, amazonAttributionLink;
};
