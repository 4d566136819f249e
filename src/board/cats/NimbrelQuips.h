#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "board/cats/PerBaseType.h"

/// What each kind of cat has to tell on the results screen, as text ids.
struct NimbrelQuips : PerBaseType<std::vector<std::string>>
{
    using Quips = std::vector<std::string>;

    static void DeclareFields(FieldList& fields) { DeclareValues(fields, "Quips"); }
    /// From the assets folder. Throws a `FieldError` when it can't be read.
    static std::shared_ptr<const NimbrelQuips> Load(const std::string& path);

    /// Throws `std::invalid_argument` for a number that is no cat type.
    const Quips& GetQuipsForCatType(CatDefinition::CatType type) const { return ValueFor(type); }
    /// Nothing when the cat has nothing to tell.
    std::optional<std::string> GetRandomQuipForCatType(CatDefinition::CatType type) const;
};
