#include "engine/data/Json.h"

#include <nlohmann/json.hpp>

std::string ToJsonText(const ValueType& type, const void* value)
{
    Json json;
    type.WriteJson(value, json);
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

bool ReadJsonText(const ValueType& type, void* value, std::string_view text)
{
    // Copying and printing go down by recursion, so a lying server could overflow the stack.
    constexpr int MOST_DEPTH = 64;
    bool isTooDeep = false;
    const auto isKept = [&](int depth, Json::parse_event_t, Json&) { return !(isTooDeep |= depth > MOST_DEPTH); };
    const Json json = Json::parse(text, isKept, /*allow_exceptions*/ false);
    if (isTooDeep || !json.is_object())
        return false;
    type.ReadJson(value, json);
    return true;
}
