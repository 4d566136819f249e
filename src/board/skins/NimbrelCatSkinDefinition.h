#pragma once

#include <array>
#include <string>

#include "engine/basics/Values.h"
#include "engine/data/EnumNames.h"
#include "puzzle/CatDefinition.h"

class FieldList;

/// One look of a kind of cat.
struct NimbrelCatSkinDefinition
{
    enum class SkinType
    {
        Cat = 0,
        Block = 1,
        Total = 2  // how many there are; also says that an id is unknown
    };

    static constexpr const char* INVALID_SKIN_ID = "INVALID_ID";
    // What every skin's bundle holds.
    static constexpr const char* SKIN_MODEL = "skin_model";
    static constexpr const char* SKIN_PREVIEW = "skin_preview";

    /// Where the model sits inside the cat, in cells. A turned model needs another place to cover the same cells.
    struct CatSkinModelRotationOffsets
    {
        Vector3 defaultOffset{0}, rotation90Offset{0}, rotation180Offset{0}, rotation270Offset{0};

        static void DeclareFields(FieldList& fields);
        Vector3 GetOffsetForCatRotation(CatDefinition::CatRotation rotation) const;
    };

    static void DeclareFields(FieldList& fields);

    bool isDefaultSkin = false;
    /// No other skin of any cat has it.
    std::string id;
    std::string assetBundlePath;
    CatSkinModelRotationOffsets modelRotationOffset;
};

constexpr auto NamesOf(NimbrelCatSkinDefinition::SkinType)
{
    using enum NimbrelCatSkinDefinition::SkinType;
    return std::to_array<EnumName<NimbrelCatSkinDefinition::SkinType>>({{Cat, "Cat"}, {Block, "Block"}});
}
