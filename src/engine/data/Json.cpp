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
    const Json json = Json::parse(text, nullptr, /*allow_exceptions*/ false);
    if (!json.is_object())
        return false;
    type.ReadJson(value, json);
    return true;
}
