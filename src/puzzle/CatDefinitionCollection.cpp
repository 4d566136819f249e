/*
 * Turns a file of drawings into the full set of cat definitions and finds them again by type or by
 * shape. Load makes a definition from each drawing and passes it to Add, which refuses a second
 * one of the same type or shape. After loading the set is const, so references and pointers into
 * it stay good for as long as somebody holds the collection.
 */
#include "puzzle/CatDefinitionCollection.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "core/values/KVNNumberText.h"
#include "core/values/KVNTextFormat.h"
#include "engine/files/Assets.h"
#include "puzzle/Drawing.h"

namespace
{
CatDefinition DefinitionFrom(const Drawing& drawing)
{
    if (drawing.heading.size() != 2 && drawing.heading.size() != 3)
        throw std::invalid_argument("a cat's heading is its type, the text id of its name and perhaps its drag offset");
    const auto type = EnumFromName<CatDefinition::CatType>(drawing.heading[0]);
    if (!type)
        throw std::invalid_argument("there is no cat type " + drawing.heading[0]);
    // Two words give the offset 1, so "thinLBlock CAT_THIN_L_BLOCK_NAME" is a whole heading.
    const std::optional<float> dragVerticalOffset = drawing.heading.size() == 3 ? ParseFloat(drawing.heading[2]) : 1.0f;
    if (!dragVerticalOffset)
        throw std::invalid_argument(drawing.heading[2] + " is no drag offset");
    return CatDefinition(*type, drawing.heading[1], drawing.Cells(), *dragVerticalOffset);
}
}  // namespace

std::shared_ptr<const CatDefinitionCollection> CatDefinitionCollection::Load(const std::string& path)
{
    // Weak pointers let a collection die with its last user; the next Load then reads the file
    // again.
    static std::map<std::filesystem::path, std::weak_ptr<const CatDefinitionCollection>> loaded;
    auto& known = loaded[Assets::Path(path)];
    if (auto shared = known.lock())
        return shared;

    auto collection = std::make_shared<CatDefinitionCollection>();
    for (const Drawing& drawing : Drawing::ReadFile(Assets::Path(path)))
    {
        try
        {
            collection->Add(DefinitionFrom(drawing));
        }
        catch (const std::exception& problem)
        {
            // Puts the path and the heading's line before the message, which the helpers can't
            // know.
            throw std::runtime_error(FormatText("{0}, line {1}: {2}", path, drawing.line, problem.what()));
        }
    }
    // Add lets no type in twice, so the count alone shows that none is missing.
    if (collection->definitions.size() != CatDefinition::allCatTypeList.size())
        throw std::runtime_error(path + " doesn't define every cat type");
    // Remembered only when complete: after a failed load the entry stays empty and the next call
    // tries afresh.
    known = collection;
    return collection;
}

void CatDefinitionCollection::Add(CatDefinition definition)
{
    if (FindDefinitionForType(definition.type()))
        throw std::invalid_argument("the type is defined twice");
    if (FindDefinitionForShape(definition.shape()))
        throw std::invalid_argument("another type has the same shape");
    definitions.push_back(std::move(definition));
}

const CatDefinition& CatDefinitionCollection::GetDefinitionForType(CatDefinition::CatType type) const
{
    if (const CatDefinition* definition = FindDefinitionForType(type))
        return *definition;
    throw std::invalid_argument(FormatText("Cat type {0} does not have a definition! ", static_cast<int>(type)));
}

const CatDefinition* CatDefinitionCollection::FindDefinitionForType(CatDefinition::CatType type) const
{
    const auto found = std::find_if(definitions.begin(), definitions.end(),
        [&](const CatDefinition& definition) { return definition.type() == type; });
    // The pointer leads into the vector, so a later Add could make it dangle.
    return found == definitions.end() ? nullptr : &*found;
}

const CatDefinition* CatDefinitionCollection::FindDefinitionForShape(const KVN2DBoolArray& shape) const
{
    const auto found = std::find_if(definitions.begin(), definitions.end(),
        [&](const CatDefinition& definition) { return definition.shape() == shape; });
    return found == definitions.end() ? nullptr : &*found;
}
