#pragma once

#include <array>
#include <string>

#include "core/collections/KVN2DArray.h"
#include "engine/data/EnumNames.h"

/// One kind of cat: the cells it covers, its name, and how its picture is turned.
///
/// The player never turns a cat, so a turned variant is a type of its own.
class CatDefinition
{
public:
    enum class CatType
    {
        smallVerticalBlock = 0,
        tBlock = 1,
        horizontalBlock = 2,
        squareBlock = 3,
        largeUpsidedownTBlock = 4,
        thinReverseLBlock = 5,
        thinLBlock = 6,
        sBlock = 7,
        reverseSBlock = 8,
        largeLBlock = 9,
        reverseLargeLBlock = 10,
        largeUpsidedownUBlock = 11,
        smallVerticalBlock_90 = 100,
        tBlock_90 = 101,
        tBlock_180 = 102,
        tBlock_270 = 103,
        horizontalBlock_90 = 104,
        largeUpsidedownTBlock_90 = 105,
        largeUpsidedownTBlock_180 = 106,
        largeUpsidedownTBlock_270 = 107,
        thinReverseLBlock_180 = 108,
        thinLBlock_180 = 109,
        sBlock_90 = 110,
        reverseSBlock_90 = 111,
        largeLBlock_90 = 112,
        largeLBlock_180 = 113,
        largeLBlock_270 = 114,
        reverseLargeLBlock_90 = 115,
        reverseLargeLBlock_180 = 116,
        reverseLargeLBlock_270 = 117,
        largeUpsidedownUBlock_90 = 118,
        largeUpsidedownUBlock_180 = 119,
        largeUpsidedownUBlock_270 = 120
    };

    /// The angle in degrees, counted against the clock, by which the base type's picture is turned.
    enum class CatRotation
    {
        rotation_0 = 0,
        rotation_90 = -90,
        rotation_180 = -180,
        rotation_270 = 90
    };

    enum class CatPosteriorDirection
    {
        Left = 0,
        Right = 1
    };

    /// The types that are no turned variants.
    static const std::array<CatType, 12> uniqueCatTypeList;
    static const std::array<CatType, 33> allCatTypeList;

    /// The type of which this one is a turned variant; a base type is its own.
    static CatType GetBaseCatType(CatType type);
    static bool IsCatTypeUniqueType(CatType type);
    /// The side on which a cat of this type has its tail.
    static CatPosteriorDirection GetCatPosteriorDirection(CatType type);

    /// The shape must be tight: no empty row or column at its border, or a cat could not lie at a board's edge.
    CatDefinition(CatType type, std::string nameTextId, KVN2DBoolArray shape, float dragVerticalOffset = 1);

    CatType type() const { return _type; }
    CatRotation rotation() const { return _rotation; }
    /// The text id of the cat's name.
    const std::string& catName() const { return _catName; }
    /// How many cells above the finger the cat is dragged, so that the finger doesn't hide it.
    float dragVerticalOffset() const { return _dragVerticalOffset; }
    const KVN2DBoolArray& shape() const { return _shape; }

private:
    CatType _type;
    CatRotation _rotation;
    std::string _catName;
    float _dragVerticalOffset;
    KVN2DBoolArray _shape;
};

constexpr auto NamesOf(CatDefinition::CatType)
{
    using enum CatDefinition::CatType;
    return std::to_array<EnumName<CatDefinition::CatType>>({
        {smallVerticalBlock, "smallVerticalBlock"},
        {tBlock, "tBlock"},
        {horizontalBlock, "horizontalBlock"},
        {squareBlock, "squareBlock"},
        {largeUpsidedownTBlock, "largeUpsidedownTBlock"},
        {thinReverseLBlock, "thinReverseLBlock"},
        {thinLBlock, "thinLBlock"},
        {sBlock, "sBlock"},
        {reverseSBlock, "reverseSBlock"},
        {largeLBlock, "largeLBlock"},
        {reverseLargeLBlock, "reverseLargeLBlock"},
        {largeUpsidedownUBlock, "largeUpsidedownUBlock"},
        {smallVerticalBlock_90, "smallVerticalBlock_90"},
        {tBlock_90, "tBlock_90"},
        {tBlock_180, "tBlock_180"},
        {tBlock_270, "tBlock_270"},
        {horizontalBlock_90, "horizontalBlock_90"},
        {largeUpsidedownTBlock_90, "largeUpsidedownTBlock_90"},
        {largeUpsidedownTBlock_180, "largeUpsidedownTBlock_180"},
        {largeUpsidedownTBlock_270, "largeUpsidedownTBlock_270"},
        {thinReverseLBlock_180, "thinReverseLBlock_180"},
        {thinLBlock_180, "thinLBlock_180"},
        {sBlock_90, "sBlock_90"},
        {reverseSBlock_90, "reverseSBlock_90"},
        {largeLBlock_90, "largeLBlock_90"},
        {largeLBlock_180, "largeLBlock_180"},
        {largeLBlock_270, "largeLBlock_270"},
        {reverseLargeLBlock_90, "reverseLargeLBlock_90"},
        {reverseLargeLBlock_180, "reverseLargeLBlock_180"},
        {reverseLargeLBlock_270, "reverseLargeLBlock_270"},
        {largeUpsidedownUBlock_90, "largeUpsidedownUBlock_90"},
        {largeUpsidedownUBlock_180, "largeUpsidedownUBlock_180"},
        {largeUpsidedownUBlock_270, "largeUpsidedownUBlock_270"},
    });
}
