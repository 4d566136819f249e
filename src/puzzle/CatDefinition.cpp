/*
 * Relates each cat type to a base type and a rotation, and checks the shape a definition is made
 * with. There are 12 base types and 21 turned ones, which the table TURNED_VARIANTS leads back to
 * their base. The static queries and the constructor both go by these lists, so a new type has to
 * be entered in them as well as in the enum's names.
 */
#include "puzzle/CatDefinition.h"

#include <algorithm>
#include <stdexcept>

#include "core/flow/KVNLogger.h"

using enum CatDefinition::CatType;

const std::array<CatDefinition::CatType, 12> CatDefinition::uniqueCatTypeList = {smallVerticalBlock, tBlock,
    horizontalBlock, squareBlock, largeUpsidedownTBlock, thinReverseLBlock, thinLBlock, sBlock, reverseSBlock,
    largeLBlock, reverseLargeLBlock, largeUpsidedownUBlock};

// Taken from the enum's names, in their order. The 33 has to match their number, or the arrays
// differ in type and this doesn't compile.
const std::array<CatDefinition::CatType, 33> CatDefinition::allCatTypeList = []
{
    const auto names = NamesOf(CatType{});
    std::array<CatType, names.size()> types;
    std::transform(names.begin(), names.end(), types.begin(), [](const auto& entry) { return entry.value; });
    return types;
}();

namespace
{
using enum CatDefinition::CatRotation;

struct TurnedVariant
{
    CatDefinition::CatType type, base;
    CatDefinition::CatRotation rotation;
};

// Each row gives a turned type, its base and its rotation. A type that is neither here nor in
// uniqueCatTypeList is logged as unknown by GetBaseCatType and counts as unturned in RotationOf.
constexpr TurnedVariant TURNED_VARIANTS[] = {
    {smallVerticalBlock_90, smallVerticalBlock, rotation_90},
    {tBlock_90, tBlock, rotation_90},
    {tBlock_180, tBlock, rotation_180},
    {tBlock_270, tBlock, rotation_270},
    {horizontalBlock_90, horizontalBlock, rotation_90},
    {largeUpsidedownTBlock_90, largeUpsidedownTBlock, rotation_90},
    {largeUpsidedownTBlock_180, largeUpsidedownTBlock, rotation_180},
    {largeUpsidedownTBlock_270, largeUpsidedownTBlock, rotation_270},
    {thinReverseLBlock_180, thinReverseLBlock, rotation_180},
    {thinLBlock_180, thinLBlock, rotation_180},
    {sBlock_90, sBlock, rotation_90},
    {reverseSBlock_90, reverseSBlock, rotation_90},
    {largeLBlock_90, largeLBlock, rotation_90},
    {largeLBlock_180, largeLBlock, rotation_180},
    {largeLBlock_270, largeLBlock, rotation_270},
    {reverseLargeLBlock_90, reverseLargeLBlock, rotation_90},
    {reverseLargeLBlock_180, reverseLargeLBlock, rotation_180},
    {reverseLargeLBlock_270, reverseLargeLBlock, rotation_270},
    {largeUpsidedownUBlock_90, largeUpsidedownUBlock, rotation_90},
    {largeUpsidedownUBlock_180, largeUpsidedownUBlock, rotation_180},
    {largeUpsidedownUBlock_270, largeUpsidedownUBlock, rotation_270},
};

/// Null for a base type.
const TurnedVariant* FindTurnedVariant(CatDefinition::CatType type)
{
    const auto found = std::ranges::find(TURNED_VARIANTS, type, &TurnedVariant::type);
    return found == std::end(TURNED_VARIANTS) ? nullptr : found;
}
}  // namespace

CatDefinition::CatType CatDefinition::GetBaseCatType(CatType type)
{
    // Base types have no row in the table, so they are dealt with first. Of the others, tBlock_270
    // gives tBlock, and an unknown type comes back unchanged.
    if (IsCatTypeUniqueType(type))
        return type;
    if (const TurnedVariant* variant = FindTurnedVariant(type))
        return variant->base;

    KVNLogger::LogErrorFormat("Unknown Cat Type found: returning argCatType {0}.", static_cast<int>(type));
    return type;
}

bool CatDefinition::IsCatTypeUniqueType(CatType type)
{
    return std::find(uniqueCatTypeList.begin(), uniqueCatTypeList.end(), type) != uniqueCatTypeList.end();
}

CatDefinition::CatPosteriorDirection CatDefinition::GetCatPosteriorDirection(CatType type)
{
    // Decided by the base type, so all rotations of a cat share one direction: largeLBlock_90
    // gives Right like largeLBlock. What isn't listed gives Left, unknown types included.
    switch (GetBaseCatType(type))
    {
    case thinReverseLBlock:
    case thinLBlock:
    case reverseSBlock:
    case largeLBlock:
        return CatPosteriorDirection::Right;
    default:
        return CatPosteriorDirection::Left;
    }
}

namespace
{
CatDefinition::CatRotation RotationOf(CatDefinition::CatType type)
{
    const TurnedVariant* variant = FindTurnedVariant(type);
    return variant ? variant->rotation : rotation_0;
}

// Whether the filled cells reach all four edges of the grid. In a grid of 3 by 2 with only the
// upper row filled nothing touches the bottom, so it fails; a single filled cell in a grid of its
// own touches all four. A grid without filled cells fails too. CatOnCells in BoardText.cpp looks
// shapes up by their smallest rectangle, and a definition with an empty row or column at its edge
// wouldn't have that form.
bool IsTight(const KVN2DBoolArray& shape)
{
    bool touchesLeft = false, touchesRight = false, touchesTop = false, touchesBottom = false;
    for (int y = 0; y < shape.height(); ++y)
        for (int x = 0; x < shape.width(); ++x)
            if (shape.At(x, y))
            {
                touchesLeft |= x == 0;
                touchesRight |= x == shape.width() - 1;
                touchesTop |= y == 0;
                touchesBottom |= y == shape.height() - 1;
            }
    return touchesLeft && touchesRight && touchesTop && touchesBottom;
}
}  // namespace

CatDefinition::CatDefinition(CatType type, std::string nameTextId, KVN2DBoolArray shape, float dragVerticalOffset)
    : _type(type), _rotation(RotationOf(type)), _catName(std::move(nameTextId)),
      _dragVerticalOffset(dragVerticalOffset), _shape(std::move(shape))
{
    // Tests the member, as the parameter of the same content has been moved from by now. Throwing
    // here means that no definition with such a shape comes into being.
    if (!IsTight(_shape))
        throw std::invalid_argument("The shape of " + std::string(NameOf(type)) + " has an empty border");
}
