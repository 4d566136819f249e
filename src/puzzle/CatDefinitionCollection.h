#pragma once

#include <memory>
#include <string>
#include <vector>

#include "puzzle/CatDefinition.h"

/// The definitions of all cats that there are.
class CatDefinitionCollection
{
public:
    /// Reads a file of drawings from the assets folder, such as "cats/shapes.txt". Throws when a type is missing, comes
    /// twice, or looks like another: without its cats there is no game. All who load one file share it.
    static std::shared_ptr<const CatDefinitionCollection> Load(const std::string& path);

    /// Throws `std::invalid_argument` for a number that is no type.
    const CatDefinition& GetDefinitionForType(CatDefinition::CatType type) const;
    /// Null for a number that is no type.
    const CatDefinition* FindDefinitionForType(CatDefinition::CatType type) const;
    /// The one type that covers exactly these cells, null when none does.
    const CatDefinition* FindDefinitionForShape(const KVN2DBoolArray& shape) const;

private:
    void Add(CatDefinition definition);

    std::vector<CatDefinition> definitions;
};
