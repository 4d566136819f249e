#pragma once

#include "engine/data/Fields.h"

// Records (see Fields.h) as JSON text: compact, members in the order of declaration.
//
// Reading takes text from outside as it comes: members that the record doesn't know are ignored, missing or unfitting
// ones keep their value.

/// Whether text from outside may be read. A lying server could overflow the stack, since copying and printing go down
/// by recursion, or stop the game, since each member of an object is compared with all before it. (The parser's
/// callback is no way to find out: with one it needs time by the square of a list's length.)
[[nodiscard]] bool IsHarmlessJson(std::string_view text);

std::string ToJsonText(const ValueType& type, const void* value);
[[nodiscard]] bool ReadJsonText(const ValueType& type, void* value, std::string_view text);

/// Any members, for who needs no record. Refuses what `ReadJsonText` refuses.
std::optional<Json> ParseJsonObject(std::string_view text);

template <class Record>
std::string ToJsonText(const Record& record)
{
    return ToJsonText(ValueTypeOf<Record>(), &record);
}

/// False, and nothing is changed, when the text is no JSON object.
template <class Record>
[[nodiscard]] bool ReadJsonText(Record& record, std::string_view text)
{
    return ReadJsonText(ValueTypeOf<Record>(), &record, text);
}
