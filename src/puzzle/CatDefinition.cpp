#include "puzzle/CatDefinition.h"

#include <algorithm>
#include <stdexcept>

#include "core/flow/KVNLogger.h"

using enum CatDefinition::CatType;

const std::array<CatDefinition::CatType, 12> CatDefinition::uniqueCatTypeList = {smallVerticalBlock, tBlock,
    horizontalBlock, squareBlock, largeUpsidedownTBlock, thinReverseLBlock, thinLBlock, sBlock, reverseSBlock,
    largeLBlock, reverseLargeLBlock, largeUpsidedownUBlock};

const std::array<CatDefinition::CatType, 33> CatDefinition::allCatTypeList = []
{
    const auto names = NamesOf(CatType{});
    std::array<CatType, names.size()> types;
    std::transform(names.begin(), names.end(), types.begin(), [](const auto& entry) { return entry.value; });
    return types;
}();

CatDefinition::CatType CatDefinition::GetBaseCatType(CatType type)
{
    // A turned variant is named after its base type: tBlock_90.
    const std::string_view name = NameOf(type);
    if (const auto base = EnumFromName<CatType>(name.substr(0, name.find('_'))))
        return *base;

    KVNLogger::LogErrorFormat("Unknown Cat Type found: returning argCatType {0}.", static_cast<int>(type));
    return type;
}

bool CatDefinition::IsCatTypeUniqueType(CatType type)
{
    return std::find(uniqueCatTypeList.begin(), uniqueCatTypeList.end(), type) != uniqueCatTypeList.end();
}

CatDefinition::CatPosteriorDirection CatDefinition::GetCatPosteriorDirection(CatType type)
{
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
    using enum CatDefinition::CatRotation;
    const std::string_view name = NameOf(type);
    if (name.ends_with("_90"))
        return rotation_90;
    if (name.ends_with("_180"))
        return rotation_180;
    if (name.ends_with("_270"))
        return rotation_270;
    return rotation_0;
}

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

CatDefinition::CatDefinition(CatType type, std::string nameTextId, KVN2DBoolArray shape)
    : _type(type), _rotation(RotationOf(type)), _catName(std::move(nameTextId)), _shape(std::move(shape))
{
    if (!IsTight(_shape))
        throw std::invalid_argument("The shape of " + std::string(NameOf(type)) + " has an empty border");
}
