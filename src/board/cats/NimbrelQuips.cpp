#include "board/cats/NimbrelQuips.h"

#include <algorithm>
#include <stdexcept>

#include "engine/basics/Random.h"
#include "engine/data/Fields.h"
#include "engine/data/Json.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"

namespace
{
struct Entry
{
    CatDefinition::CatType type;
    const char* name;
    NimbrelQuips::Quips NimbrelQuips::*quips;
};

using enum CatDefinition::CatType;
constexpr Entry ENTRIES[] = {
    {smallVerticalBlock, "smallVerticalBlockQuips", &NimbrelQuips::smallVerticalBlockQuips},
    {tBlock, "tBlockBlockQuips", &NimbrelQuips::tBlockBlockQuips},
    {horizontalBlock, "horizontalBlockQuips", &NimbrelQuips::horizontalBlockQuips},
    {squareBlock, "squareBlockQuips", &NimbrelQuips::squareBlockQuips},
    {largeUpsidedownTBlock, "largeUpsideDownTBlockQuips", &NimbrelQuips::largeUpsideDownTBlockQuips},
    {thinReverseLBlock, "thinReverseLBlockQuips", &NimbrelQuips::thinReverseLBlockQuips},
    {thinLBlock, "thinLBlockQuips", &NimbrelQuips::thinLBlockQuips},
    {sBlock, "sBlockBlockQuips", &NimbrelQuips::sBlockBlockQuips},
    {reverseSBlock, "reverseSBlockBlockQuips", &NimbrelQuips::reverseSBlockBlockQuips},
    {largeLBlock, "largeLBlockQuips", &NimbrelQuips::largeLBlockQuips},
    {reverseLargeLBlock, "reverseLargeLBlockQuips", &NimbrelQuips::reverseLargeLBlockQuips},
    {largeUpsidedownUBlock, "largeUpsideDownUBlockQuips", &NimbrelQuips::largeUpsideDownUBlockQuips},
};
}  // namespace

void NimbrelQuips::DeclareFields(FieldList& fields)
{
    for (const Entry& entry : ENTRIES)
        fields.Add(entry.name, entry.quips);
}

const NimbrelQuips::Quips& NimbrelQuips::GetQuipsForCatType(CatDefinition::CatType type) const
{
    if (std::ranges::find(CatDefinition::allCatTypeList, type) != CatDefinition::allCatTypeList.end())
        for (const Entry& entry : ENTRIES)
            if (entry.type == CatDefinition::GetBaseCatType(type))
                return this->*entry.quips;
    throw std::invalid_argument("Cat type does not have a definition!");
}

std::optional<std::string> NimbrelQuips::GetRandomQuipForCatType(CatDefinition::CatType type) const
{
    const Quips& quips = GetQuipsForCatType(type);
    if (quips.empty())
        return std::nullopt;
    return quips[static_cast<std::size_t>(Random::Int(0, static_cast<int>(quips.size())))];
}

std::shared_ptr<const NimbrelQuips> NimbrelQuips::Load(const std::string& path)
{
    auto fresh = std::make_shared<NimbrelQuips>();
    if (!ReadJsonText(*fresh, Files::Read(Assets::Path(path)).value_or("")))
        throw FieldError(path + " holds no quips");
    return fresh;
}
