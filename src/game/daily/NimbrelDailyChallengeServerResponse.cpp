/*
 * Turns the JSON text of a daily board into a record and back. `FromJson` has the text checked for
 * size and nesting before it is parsed, then reads member by member; the helpers report trouble by
 * throwing, and `FromJson` catches it, logs it and answers with nothing. `ToJson` leaves out
 * optional members that are absent, so absent and empty remain different things.
 */
#include "game/daily/NimbrelDailyChallengeServerResponse.h"

#include "core/collections/KVN2DArrayJson.h"
#include "core/flow/KVNLogger.h"
#include "core/time/KVNCalendar.h"
#include "engine/data/Json.h"

namespace
{
using Cat = NimbrelDailyChallengeServerResponse::Cat;

// The largest board that is still valid takes a tenth of that.
constexpr std::size_t LONGEST_RECORD = 64 << 10;

nlohmann::json Parse(std::string_view text)
{
    if (text.size() > LONGEST_RECORD)
        throw std::invalid_argument("it is too long");
    // This has to come before `parse`, which would build the whole tree first.
    if (!IsHarmlessJson(text))
        throw std::invalid_argument("it is nested too deeply or has too many members");
    return nlohmann::json::parse(text);
}

/// Null when it is missing.
const nlohmann::json* FindMember(const nlohmann::json& object, const char* name)
{
    if (!object.is_object())
        throw std::invalid_argument("an object is expected");
    const auto member = object.find(name);
    return member == object.end() || member->is_null() ? nullptr : &*member;
}

int ReadInt(const nlohmann::json& object, const char* name)
{
    const nlohmann::json* member = FindMember(object, name);
    // `get<int>` cuts a larger number down silently, and the comparison as doubles reveals it:
    // 4294967297 becomes 1, which differs. A value such as 2.0 is stored as a floating-point
    // number and fails the first test.
    if (member && (!member->is_number_integer() || member->get<double>() != member->get<int>()))
        throw std::invalid_argument(std::string(name) + " is no whole number of 32 bits");
    return member ? member->get<int>() : 0;
}

template <class Value>
std::optional<Value> Read(const nlohmann::json& object, const char* name)
{
    const nlohmann::json* member = FindMember(object, name);
    return member ? std::optional(member->get<Value>()) : std::nullopt;
}

// A missing list gives nothing, an empty one gives an empty vector. A single bad cat throws and so
// costs the whole record.
std::optional<std::vector<Cat>> ReadCats(const nlohmann::json& record)
{
    const auto list = Read<nlohmann::json::array_t>(record, "cats");
    if (!list)
        return std::nullopt;
    std::vector<Cat> cats;
    for (const nlohmann::json& cat : *list)
        cats.push_back({ReadInt(cat, "x"), ReadInt(cat, "y"), CatDefinition::CatType{ReadInt(cat, "type")},
            Read<bool>(cat, "isRedHerring").value_or(false)});
    return cats;
}

nlohmann::ordered_json ToJson(const KVN2DIntArray& grid)
{
    return {{"_width", grid.width()}, {"_height", grid.height()}, {"data", grid.GetData()}};
}

nlohmann::ordered_json ToJson(const std::vector<Cat>& cats)
{
    // Made an array from the start, because a default value is null and an empty list would then
    // be read back as missing.
    nlohmann::ordered_json list = nlohmann::ordered_json::array();
    for (const Cat& cat : cats)
        list.push_back(
            {{"x", cat.x}, {"y", cat.y}, {"type", static_cast<int>(cat.type)}, {"isRedHerring", cat.isRedHerring}});
    return list;
}
}  // namespace

std::optional<NimbrelDailyChallengeServerResponse> NimbrelDailyChallengeServerResponse::FromJson(std::string_view text)
{
    try
    {
        const nlohmann::json record = Parse(text);
        return NimbrelDailyChallengeServerResponse{.version = ReadInt(record, "version"),
            .id = ReadInt(record, "id"),
            .date = Read<std::string>(record, "date"),
            .boardShape = Read<KVN2DIntArray>(record, "boardShape"),
            .cats = ReadCats(record),
            .isHardMode = Read<bool>(record, "isHardMode").value_or(false)};
    }
    catch (const std::exception& problem)
    {
        // The message can quote bytes of the broken input, hence the conversion before it is
        // logged.
        KVNLogger::LogErrorFormat("Unable to deserialize Daily Challenge JSON: {0}", ToValidUtf8(problem.what()));
        return std::nullopt;
    }
}

std::string NimbrelDailyChallengeServerResponse::ToJson() const
{
    nlohmann::ordered_json record{{"version", version}, {"id", id}};
    if (date)
        record["date"] = *date;
    // Without the `::` the name would mean this member function, which takes no arguments.
    if (boardShape)
        record["boardShape"] = ::ToJson(*boardShape);
    if (cats)
        record["cats"] = ::ToJson(*cats);
    record["isHardMode"] = isHardMode;
    return record.dump();
}

// Throws `std::bad_optional_access` when shape or cats are missing. `dump` writes compact text
// without tabs, so the separator is the only one.
std::string NimbrelDailyChallengeServerResponse::ToTabSeparatedValues() const
{
    return ::ToJson(boardShape.value()).dump() + "\t" + ::ToJson(cats.value()).dump();
}

KVNDateTime NimbrelDailyChallengeServerResponse::ParseDate() const
{
    return DateFromMonthDayYearString(date.value_or(""));
}
