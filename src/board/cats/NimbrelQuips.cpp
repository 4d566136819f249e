/*
 * Loads the text ids of the quips from a JSON asset and picks one at random for a cat type.
 */
#include "board/cats/NimbrelQuips.h"

#include "engine/basics/Random.h"
#include "engine/data/Json.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"

std::optional<std::string> NimbrelQuips::GetRandomQuipForCatType(CatDefinition::CatType type) const
{
    const Quips& quips = GetQuipsForCatType(type);
    // Leaves before the draw, as an empty list has no index to pick.
    if (quips.empty())
        return std::nullopt;
    return quips[static_cast<std::size_t>(Random::Int(0, static_cast<int>(quips.size())))];
}

std::shared_ptr<const NimbrelQuips> NimbrelQuips::Load(const std::string& path)
{
    auto fresh = std::make_shared<NimbrelQuips>();
    // A missing file counts as empty text, so it passes through the same check as malformed JSON.
    if (!ReadJsonText(*fresh, Files::Read(Assets::Path(path)).value_or("")))
        throw FieldError(path + " holds no quips");
    return fresh;
}
