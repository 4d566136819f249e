/*
 * Writes values as compact JSON and reads them back through their ValueType. Text to be read
 * passes a scan of its nesting and members, then the parser, and only an object gets as far as the
 * value.
 */
#include "engine/data/Json.h"

#include <nlohmann/json.hpp>

std::string ToJsonText(const ValueType& type, const void* value)
{
    Json json;
    type.WriteJson(value, json);
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

bool IsHarmlessJson(std::string_view text)
{
    constexpr std::size_t MOST_DEPTH = 64;
    constexpr int MOST_MEMBERS = 1000;
    std::vector<int> numMembers;  // of each object or list that is open
    bool isInString = false;
    for (std::size_t at = 0; at < text.size(); ++at)
    {
        // Signs inside a string don't count. A backslash there skips the sign after it, so an
        // escaped quote doesn't end the string.
        const char sign = text[at];
        if (sign == '"')
            isInString = !isInString;
        else if (isInString)
            at += sign == '\\';
        else if (sign == '{' || sign == '[')
            numMembers.push_back(0);
        else if ((sign == '}' || sign == ']') && !numMembers.empty())
            numMembers.pop_back();
        else if (sign == ':' && !numMembers.empty())
            ++numMembers.back();
        // 64 open levels pass and the 65th fails, as does the 1001st colon of one object. Items of
        // a list aren't counted.
        if (numMembers.size() > MOST_DEPTH || (!numMembers.empty() && numMembers.back() > MOST_MEMBERS))
            return false;
    }
    return true;
}

std::optional<Json> ParseJsonObject(std::string_view text)
{
    if (!IsHarmlessJson(text))
        return std::nullopt;
    // Malformed text gives a discarded value, which is no object either, so the check below covers
    // both cases.
    Json json = Json::parse(text, nullptr, /*allow_exceptions*/ false);
    if (!json.is_object())
        return std::nullopt;
    return json;
}

bool ReadJsonText(const ValueType& type, void* value, std::string_view text)
{
    const std::optional<Json> json = ParseJsonObject(text);
    if (json)
        type.ReadJson(value, *json);
    return json.has_value();
}
