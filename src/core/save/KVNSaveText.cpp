/*
 * Turns the entries of the store into one text and back. Each entry becomes key, value and type
 * name, and on reading the type name picks the parser for the value. Because keys and texts are
 * escaped, the whole can be split at its separators before anything is unescaped. A piece with the
 * wrong number of parts is only reported, while a value that contradicts its type or a repeated
 * key ends the reading with an exception.
 */
#include "core/save/KVNSaveText.h"

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <vector>

#include "core/flow/KVNLogger.h"
#include "core/values/KVNNumberText.h"
#include "core/values/KVNTextFormat.h"

namespace
{
using Value = KVNDictionaryStorage::Value;

constexpr std::string_view BETWEEN_ENTRIES = " ; ", WITHIN_ENTRY = " : ";

/// In the order in which `Value` holds the types.
constexpr std::string_view TYPE_NAMES[] = {"System.String", "System.Int32", "System.UInt32", "System.Int64",
    "System.UInt64", "System.Boolean", "System.Single", "None"};
// A type added to the variant without a name here stops the build. Two names in the wrong order
// would not, and would label values wrongly.
static_assert(std::size(TYPE_NAMES) == std::variant_size_v<Value>);

/// No blank stands before a separator in an escaped text, so the real separators can't be mistaken.
void AppendEscaped(std::string& text, std::string_view raw)
{
    for (const char letter : raw)
    {
        // The backslash is escaped too, or a raw one would swallow the letter after it on reading.
        // The key "a : b" becomes "a \: b", in which " : " no longer occurs.
        if (letter == '\\' || letter == ';' || letter == ':')
            text += '\\';
        text += letter;
    }
}

std::string Unescaped(std::string_view escaped)
{
    std::string raw;
    for (std::size_t index = 0; index < escaped.size(); ++index)
    {
        // A backslash at the very end has nothing to protect and stands for itself.
        if (escaped[index] == '\\' && index + 1 < escaped.size())
            ++index;
        raw += escaped[index];
    }
    return raw;
}

void AppendValue(std::string& text, const std::string& value)
{
    AppendEscaped(text, value);
}
void AppendValue(std::string&, std::monostate) {}
void AppendValue(std::string& text, bool value)
{
    text += value ? "True" : "False";
}
void AppendValue(std::string& text, float value)
{
    text += FloatToText(value);
}
// Serves the four integer types. A bool is integral as well, but the plain overload above is
// preferred for it.
template <std::integral Number>
void AppendValue(std::string& text, Number value)
{
    text += std::to_string(value);
}

/// The pieces between the separators; what follows the last one counts only if there is something.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator)
{
    std::vector<std::string_view> pieces;
    // Separators side by side give an empty piece, so an empty text value keeps its place as the
    // second of three parts.
    for (std::size_t end; (end = text.find(separator)) != std::string_view::npos;)
    {
        pieces.push_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    if (!text.empty())
        pieces.push_back(text);
    return pieces;
}

std::optional<bool> ParseBool(std::string_view text)
{
    const std::string word = ToLower(Trim(text));
    if (word == "true" || word == "false")
        return word == "true";
    return std::nullopt;
}

// Turns a parser's empty result into an exception, so that a broken number can't pass for a real
// zero.
template <class T>
Value Checked(const std::optional<T>& value, std::string_view text)
{
    if (!value)
        throw std::invalid_argument("A stored value doesn't fit its type: " + std::string(text));
    return *value;
}

Value ParseValue(std::string_view typeName, std::string_view text)
{
    // The position in the table is the case number, so the cases must follow its order. An unknown
    // name gives the table's length, 8, and ends in the default: it is logged, and its key stays
    // without a value.
    switch (std::find(std::begin(TYPE_NAMES), std::end(TYPE_NAMES), typeName) - std::begin(TYPE_NAMES))
    {
    case 0:
        return Unescaped(text);
    case 1:
        return Checked(ParseInteger<std::int32_t>(text), text);
    case 2:
        return Checked(ParseInteger<std::uint32_t>(text), text);
    case 3:
        return Checked(ParseInteger<std::int64_t>(text), text);
    case 4:
        return Checked(ParseInteger<std::uint64_t>(text), text);
    case 5:
        return Checked(ParseBool(text), text);
    case 6:
        return Checked(ParseFloat(text), text);
    default:
        KVNLogger::LogError("Unsupported type: " + std::string(typeName));
        return std::monostate();
    }
}
}  // namespace

std::string Serialize(const KVNDictionaryStorage::Entries& entries, std::string buffer)
{
    std::string text = std::move(buffer);
    text.clear();
    for (const auto& [key, value] : entries)
    {
        if (!text.empty())
            text += BETWEEN_ENTRIES;
        AppendEscaped(text, key);
        text += WITHIN_ENTRY;
        // The overload and the type name below both follow from the type held, so they can't
        // disagree.
        std::visit([&](const auto& known) { AppendValue(text, known); }, value);
        text += WITHIN_ENTRY;
        text += TYPE_NAMES[value.index()];
    }
    return text;
}

KVNDictionaryStorage::Entries Deserialize(std::string_view text, std::vector<std::string>& problems)
{
    KVNDictionaryStorage::Entries entries;
    std::string lastKey;
    int index = -1;
    for (const std::string_view piece : Split(text, BETWEEN_ENTRIES))
    {
        if (piece.empty())
            continue;
        // Counts damaged pieces too, so the index in a report is the place among all pieces that
        // aren't empty.
        ++index;
        const std::vector<std::string_view> parts = Split(piece, WITHIN_ENTRY);
        // "name : Mia" has only two parts, for example. The last good key in the report shows
        // where the damage begins.
        if (parts.size() != 3)
        {
            problems.push_back(FormatText(
                "Prefbook::Deserialize() parameterContent has {0} elements | String: {1} | Index: {2} | LastKey: {3}",
                parts.size(), piece, index, lastKey));
            continue;
        }

        lastKey = Unescaped(parts[0]);
        // Emplacing never overwrites; it reports false when the key is there already.
        if (!entries.emplace(lastKey, ParseValue(parts[2], parts[1])).second)
            throw std::invalid_argument("A key was stored twice: " + lastKey);
    }
    return entries;
}
