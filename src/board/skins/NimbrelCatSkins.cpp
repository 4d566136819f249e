/*
 * Reads the catalogue of skins and answers questions about it. The collection finds the entry for
 * a cat type and hands the question on to it, and the entry searches its two lists, cats and
 * blocks, from front to back. Skins are returned as pointers into these lists, so they hold only
 * as long as the catalogue lives and its lists stay unchanged.
 */
#include "board/skins/NimbrelCatSkins.h"

#include <algorithm>
#include <stdexcept>

#include "engine/basics/Guard.h"
#include "engine/data/Fields.h"
#include "engine/data/Json.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"

void NimbrelCatSkins::DeclareFields(FieldList& fields)
{
    fields.Need("catLockedImageFile", &NimbrelCatSkins::catLockedImageFile);
    fields.Need("catSkins", &NimbrelCatSkins::catSkins);
    fields.Need("blockLockedImageFile", &NimbrelCatSkins::blockLockedImageFile);
    fields.Need("blockSkins", &NimbrelCatSkins::blockSkins);
}

const std::vector<NimbrelCatSkinDefinition>& NimbrelCatSkins::GetSkinsForSkinType(SkinType type) const
{
    if (type == SkinType::Cat)
        return catSkins;
    if (type == SkinType::Block)
        return blockSkins;
    throw std::invalid_argument("Skin type does not have a definition!");
}

const std::string& NimbrelCatSkins::GetLockedImageFilePath(SkinType type) const
{
    if (type == SkinType::Cat)
        return catLockedImageFile;
    if (type == SkinType::Block)
        return blockLockedImageFile;
    throw std::invalid_argument("Skin type does not have a locked image!");
}

const NimbrelCatSkinDefinition* NimbrelCatSkins::GetSkinWithIDForSkinType(SkinType type, std::string_view id) const
{
    // The loop must go by reference, because the address of the element itself is returned.
    for (const NimbrelCatSkinDefinition& skin : GetSkinsForSkinType(type))
        if (skin.id == id)
            return &skin;
    return nullptr;
}

const NimbrelCatSkinDefinition* NimbrelCatSkins::GetSkinWithID(std::string_view id) const
{
    // Cats are searched before blocks, in the same order as in GetSkinTypeForID, so both methods
    // agree on an id even if it stood in both lists.
    const NimbrelCatSkinDefinition* cat = GetSkinWithIDForSkinType(SkinType::Cat, id);
    return cat ? cat : GetSkinWithIDForSkinType(SkinType::Block, id);
}

NimbrelCatSkinDefinition::SkinType NimbrelCatSkins::GetSkinTypeForID(std::string_view id) const
{
    for (const SkinType type : {SkinType::Cat, SkinType::Block})
        if (GetSkinWithIDForSkinType(type, id))
            return type;
    // This result must not be passed on to GetSkinsForSkinType or GetLockedImageFilePath, which
    // throw for it.
    return SkinType::Total;
}

const NimbrelCatSkinDefinition* NimbrelCatSkins::GetDefaultSkinForSkinType(SkinType type) const
{
    const auto& skins = GetSkinsForSkinType(type);
    if (skins.empty())
        return nullptr;
    // If several skins carry the flag, the first of them in the list wins.
    const auto flagged = std::find_if(skins.begin(), skins.end(), [](const auto& skin) { return skin.isDefaultSkin; });
    return flagged == skins.end() ? &skins.front() : &*flagged;
}

const NimbrelCatSkinDefinition* NimbrelCatSkinsCollection::GetSkinForID(std::string_view id) const
{
    // An id that no type has is looked up under the fallback type of GetCatTypeForID. It is not
    // found there either, and the result is null.
    return GetSkinForID(GetCatTypeForID(id), id);
}

const NimbrelCatSkinDefinition* NimbrelCatSkinsCollection::GetSkinForID(CatType type, std::string_view id) const
{
    return GetSkinsForCatType(type).GetSkinWithID(id);
}

const NimbrelCatSkinDefinition* NimbrelCatSkinsCollection::GetDefaultSkinForType(CatType type, SkinType skinType) const
{
    return GetSkinsForCatType(type).GetDefaultSkinForSkinType(skinType);
}

NimbrelCatSkinDefinition::SkinType NimbrelCatSkinsCollection::GetSkinTypeForID(CatType type, std::string_view id) const
{
    return GetSkinsForCatType(type).GetSkinTypeForID(id);
}

CatDefinition::CatType NimbrelCatSkinsCollection::GetCatTypeForID(std::string_view id) const
{
    // This needs the GetSkinForID that takes a type: the one with the id alone calls this method
    // and would never come to an end.
    for (const CatType type : CatDefinition::uniqueCatTypeList)
        if (GetSkinForID(type, id))
            return type;
    return CatType::smallVerticalBlock;
}

const std::string& NimbrelCatSkinsCollection::GetLockedImagePathForType(CatType type, SkinType skinType) const
{
    return GetSkinsForCatType(type).GetLockedImageFilePath(skinType);
}

std::shared_ptr<const NimbrelCatSkinsCollection> NimbrelCatSkinsCollection::Load(const std::string& path)
{
    auto collection = std::make_shared<NimbrelCatSkinsCollection>();
    // Text that does not parse ends the loading here, whereas a lack found below is only reported.
    // Callers may therefore get a collection with gaps, and must expect a null default skin where
    // a list is empty.
    if (!ReadJsonText(*collection, Files::Read(Assets::Path(path)).value_or("")))
        throw FieldError(path + " is no catalogue of skins");
    // The others can still be worn, and a cat without any is a plain block.
    if (const std::string lack = FieldsOf<NimbrelCatSkinsCollection>().FindLack(collection.get()); !lack.empty())
        ReportError(path + " lacks " + lack);
    return collection;
}
