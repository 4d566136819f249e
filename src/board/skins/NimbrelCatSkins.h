#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "board/cats/PerBaseType.h"
#include "board/skins/NimbrelCatSkinDefinition.h"

/// All skins of one kind of cat.
struct NimbrelCatSkins
{
    using SkinType = NimbrelCatSkinDefinition::SkinType;

    static void DeclareFields(FieldList& fields);

    // The pictures shown for a skin that is still locked.
    std::string catLockedImageFile;
    std::vector<NimbrelCatSkinDefinition> catSkins;
    std::string blockLockedImageFile;
    std::vector<NimbrelCatSkinDefinition> blockSkins;

    // These throw `std::invalid_argument` for a type that is neither Cat nor Block.
    const std::vector<NimbrelCatSkinDefinition>& GetSkinsForSkinType(SkinType type) const;
    const std::string& GetLockedImageFilePath(SkinType type) const;

    // Null when there is none.
    const NimbrelCatSkinDefinition* GetSkinWithIDForSkinType(SkinType type, std::string_view id) const;
    const NimbrelCatSkinDefinition* GetSkinWithID(std::string_view id) const;
    /// The flagged one, else the first.
    const NimbrelCatSkinDefinition* GetDefaultSkinForSkinType(SkinType type) const;

    /// `Total` when no list holds the id.
    SkinType GetSkinTypeForID(std::string_view id) const;
};

/// The skins of every kind of cat. Turned variants share those of their base type.
struct NimbrelCatSkinsCollection : PerBaseType<NimbrelCatSkins>
{
    using CatType = CatDefinition::CatType;
    using SkinType = NimbrelCatSkinDefinition::SkinType;

    static void DeclareFields(FieldList& fields) { DeclareValues(fields, "Skins"); }
    /// From the assets folder. Throws a `FieldError` when it can't be read.
    static std::shared_ptr<const NimbrelCatSkinsCollection> Load(const std::string& path);

    /// Throws `std::invalid_argument` for a number that is no cat type.
    const NimbrelCatSkins& GetSkinsForCatType(CatType type) const { return ValueFor(type); }

    // Null when there is none.
    const NimbrelCatSkinDefinition* GetSkinForID(std::string_view id) const;
    const NimbrelCatSkinDefinition* GetSkinForID(CatType type, std::string_view id) const;
    const NimbrelCatSkinDefinition* GetDefaultSkinForType(CatType type, SkinType skinType) const;

    SkinType GetSkinTypeForID(CatType type, std::string_view id) const;
    /// The first type when none has such a skin: ask `GetSkinForID` whether there is one.
    CatType GetCatTypeForID(std::string_view id) const;
    const std::string& GetLockedImagePathForType(CatType type, SkinType skinType) const;
};
