#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/KVN2DArray.h"
#include "core/time/KVNDateTime.h"
#include "puzzle/CatDefinition.h"

/// A daily board as the server sends it, and as the cache and the save keep it. Whether it can be played is another
/// question: see `NimbrelDailyChallengeBoard`.
struct NimbrelDailyChallengeServerResponse
{
    struct Cat
    {
        int x = 0, y = 0;
        CatDefinition::CatType type{};
        bool isRedHerring = false;
    };

    /// Nothing, and logged, when the text is no JSON object or a member is of another type. Missing members are fine.
    static std::optional<NimbrelDailyChallengeServerResponse> FromJson(std::string_view text);
    std::string ToJson() const;
    /// Shape and cats, which must be there, as JSON with a tab between them.
    std::string ToTabSeparatedValues() const;

    /// The minimal date when there is none that can be read.
    KVNDateTime ParseDate() const;

    int version = 0, id = 0;
    /// "12/17/2026"
    std::optional<std::string> date;
    std::optional<KVN2DIntArray> boardShape;
    std::optional<std::vector<Cat>> cats;
    bool isHardMode = false;
};
