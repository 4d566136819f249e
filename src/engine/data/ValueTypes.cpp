/*
 * Turns text, XML elements and JSON into C++ values and back into JSON, working on untyped
 * pointers whose real type the caller must match. Simple values are parsed here directly; lists,
 * optionals and records pass each part on to the ValueType of that part, so nested data is handled
 * by recursion. Misfits travel up as a FieldError: a list read from text still reads its other
 * parts before it throws, and a record read from JSON turns the error into a warning. References
 * and other scene-only values refuse JSON and are redirected through the map of copied objects
 * when a tree is copied.
 */
#include "engine/data/ValueTypes.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <concepts>
#include <numeric>

#include <nlohmann/json.hpp>

#include "engine/basics/Console.h"
#include "engine/basics/Text.h"
#include "engine/data/DataFile.h"
#include "engine/data/Fields.h"

namespace
{
// Starts with a blank because it is appended to a sentence that says what was expected.
std::string Quoted(std::string_view text)
{
    return " instead of \"" + std::string(text) + "\"";
}

std::string Quoted(const Json& json)
{
    // With the replace handler, broken UTF-8 doesn't make dump throw an error of its own in place
    // of the FieldError. The cut keeps a large object from flooding the message.
    return " instead of " + json.dump(-1, ' ', false, Json::error_handler_t::replace).substr(0, 40);
}

/// Of numbers in data files. No screen is that large, and nobody waits that long.
constexpr double LARGEST_NUMBER = 1'000'000;

// Blanks around the number are fine, but the rest must be used up: "12px" fails, and so does "1.5"
// for a whole number, where reading stops at the point.
template <class T>
T ParseNumber(std::string_view text)
{
    T number{};
    const std::string_view digits = Trim(text);
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error != std::errc() || end != digits.data() + digits.size())
        throw FieldError((std::integral<T> ? "Expected a whole number" : "Expected a number") + Quoted(text));
    // The comparison is negated so that NaN fails as well: from_chars accepts "nan" and "inf", and
    // any comparison with NaN is false. Whole numbers are bounded only by their type.
    if constexpr (std::floating_point<T>)
        if (!(std::abs(number) <= LARGEST_NUMBER))
            throw FieldError("Expected a smaller number" + Quoted(text));
    return number;
}

template <class T>
T ParseNumber(const Json& json)
{
    if constexpr (std::floating_point<T>)
    {
        // Tested after the conversion, so that a number like 1e300, too large for a float, is
        // refused and doesn't become infinity.
        if (json.is_number())
            if (const T number = json.get<T>(); std::isfinite(number))
                return number;
        throw FieldError("Expected a number" + Quoted(json));
    }
    else
    {
        // The JSON library keeps unsigned and signed numbers apart, and `is_number_integer` is
        // true for both. Each is fetched in its own widest type and then checked against T, so
        // 70000 is refused for a short and -1 for an unsigned. A number written as 3.0 is no whole
        // number here.
        if (json.is_number_unsigned())
            if (const auto number = json.get<std::uint64_t>(); std::in_range<T>(number))
                return static_cast<T>(number);
        if (json.is_number_integer() && !json.is_number_unsigned())
            if (const auto number = json.get<std::int64_t>(); std::in_range<T>(number))
                return static_cast<T>(number);
        throw FieldError("Expected a whole number" + Quoted(json));
    }
}

/// A float as short as it can be told from its neighbours: 0.1 and not 0.100000001.
double ShortNumber(float number)
{
    // JSON numbers are doubles, and widening a float directly would show its rounding error. The
    // shortest text that still gives the same float is read again as a double instead; 32
    // characters are enough for it.
    char buffer[32];
    const auto end = std::to_chars(buffer, buffer + sizeof buffer, number).ptr;
    double shortNumber = 0;
    std::from_chars(buffer, end, shortNumber);
    return shortNumber;
}

/// Types that are a few floats in a row, with the names that JSON gives them.
template <class T>
constexpr std::string_view PARTS;
// The names must stand in the order of the members in memory: ReadJson and WriteJson step through
// this list and through the value side by side.
template <>
constexpr std::string_view PARTS<Vector2> = "x y";
template <>
constexpr std::string_view PARTS<Vector3> = "x y z";
template <>
constexpr std::string_view PARTS<Vector4> = "x y z w";
template <>
constexpr std::string_view PARTS<Vector2Int> = "x y";
template <>
constexpr std::string_view PARTS<Rect> = "x y width height";
template <>
constexpr std::string_view PARTS<Color> = "r g b a";
template <>
constexpr std::string_view PARTS<Quaternion> = "x y z w";

// The type through which a value is seen as a row of numbers. A new type with parts that aren't
// floats has to be added here.
template <class T>
using PartOf = std::conditional_t<std::is_same_v<T, Vector2Int>, int, float>;

template <class T>
T FromParts(std::string_view text)
{
    T value{};
    const auto parts = SplitText(text, BLANKS);
    // Counted from the size, so T must consist of its parts alone, without padding or other
    // members: a Vector3 of 12 bytes has 3 floats.
    constexpr std::size_t count = sizeof(T) / sizeof(PartOf<T>);
    if (parts.size() != count)
        throw FieldError("Expected " + std::to_string(count) + " numbers" + Quoted(text));
    for (std::size_t index = 0; index < count; ++index)
        reinterpret_cast<PartOf<T>*>(&value)[index] = ParseNumber<PartOf<T>>(parts[index]);
    return value;
}

Color ParseColor(std::string_view text)
{
    const std::string_view digits = Trim(text);
    std::uint32_t bits = 0;
    // Six or eight digits after the #. Reaching the end proves that all of them were hexadecimal,
    // and eight digits just fill the 32 bits, so nothing can overflow.
    const bool isHex = digits.starts_with('#') && (digits.size() == 7 || digits.size() == 9) &&
                       std::from_chars(digits.data() + 1, digits.data() + digits.size(), bits, 16).ptr ==
                           digits.data() + digits.size();
    if (!isHex)
        throw FieldError("Expected a colour such as #FF7A59" + Quoted(text));
    // Without alpha the colour is opaque: #FF7A59 becomes FF7A59FF. The parts are then 255, 122,
    // 89 and 255, each divided by 255, which makes about 1, 0.48, 0.35 and 1.
    if (digits.size() == 7)
        bits = bits << 8 | 0xFF;
    const auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
    return {part(24), part(16), part(8), part(0)};
}
/// How many letters must be changed, added or left out to make one word of the other.
std::size_t Difference(std::string_view one, std::string_view other)
{
    // One row of the usual edit distance table is enough. `row[j]` is the distance from the
    // letters of `one` used so far to the first j letters of `other`; at the start none are used,
    // so it is j.
    std::vector<std::size_t> row(other.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (std::size_t i = 0; i < one.size(); ++i)
    {
        // `diagonal` keeps the value up and to the left, which the row itself has already
        // overwritten. Each exchange below stores the new value and hands the old one on as the
        // next diagonal. "Left" and "Let" end at 1.
        std::size_t diagonal = std::exchange(row[0], i + 1);
        for (std::size_t j = 0; j < other.size(); ++j)
            diagonal =
                std::exchange(row[j + 1], std::min({diagonal + (one[i] != other[j]), row[j] + 1, row[j + 1] + 1}));
    }
    return row.back();
}

/// All of them, or those nearest to that word when there are too many to read.
std::string ListNames(std::vector<std::pair<std::string_view, std::int64_t>> names, std::string_view word)
{
    constexpr std::size_t MOST = 30, FEW = 5;
    std::string list;
    if (names.size() > MOST)
    {
        list = std::to_string(names.size()) + " names, such as ";
        // Stable, so names equally near stay in their declared order. With an empty word the
        // distance is the length of the name, so Describe shows the shortest ones.
        std::ranges::stable_sort(names, {}, [&](const auto& entry) { return Difference(entry.first, word); });
        names.resize(FEW);
    }
    for (const auto& entry : names)
        list.append(entry.first).append(&entry == &names.back() ? "" : ", ");
    return list;
}
}  // namespace

void ValueType::ReadElement(void* value, const SourceLocation& location) const
{
    // An element without text reads as an empty text.
    ReadText(value, location.element.text().get(), location);
}

namespace ValueTypes
{
// Text is taken as it is, blanks included, while the other types ignore blanks around their words
// and numbers. A Quaternion is written as three angles here, but has four parts in JSON. Each
// value is assigned only after parsing succeeded, so a failure leaves the old one.
template <class T>
void Simple<T>::Parse(std::string_view text, T& value)
{
    if constexpr (std::is_same_v<T, std::string>)
        value = text;
    else if constexpr (std::is_same_v<T, bool>)
    {
        const std::string_view word = Trim(text);
        if (word != "true" && word != "false")
            throw FieldError("Expected true or false" + Quoted(text));
        value = word == "true";
    }
    else if constexpr (std::is_arithmetic_v<T>)
        value = ParseNumber<T>(text);
    else if constexpr (std::is_same_v<T, Color>)
        value = ParseColor(text);
    else if constexpr (std::is_same_v<T, Quaternion>)
        value = RotationFromEuler(FromParts<Vector3>(text));
    else
        value = FromParts<T>(text);
}

template <class T>
void Simple<T>::ReadText(void* value, std::string_view text, const SourceLocation&) const
{
    Parse(text, *static_cast<T*>(value));
}

template <class T>
void Simple<T>::ReadJson(void* target, const Json& json) const
{
    T& value = *static_cast<T*>(target);
    if constexpr (std::is_same_v<T, std::string>)
    {
        if (!json.is_string())
            throw FieldError("Expected a text" + Quoted(json));
        value = json.get_ref<const std::string&>();
    }
    else if constexpr (std::is_same_v<T, bool>)
    {
        if (!json.is_boolean())
            throw FieldError("Expected true or false" + Quoted(json));
        value = json.get<bool>();
    }
    else if constexpr (std::is_arithmetic_v<T>)
        value = ParseNumber<T>(json);
    else
    {
        if (!json.is_object())
            throw FieldError("Expected an object with " + std::string(PARTS<T>) + Quoted(json));
        // Work on a copy: absent members keep their present value, and a bad one leaves the whole
        // value untouched. {"y": 2} turns 1 5 3 into 1 2 3.
        T fresh = value;
        auto* part = reinterpret_cast<PartOf<T>*>(&fresh);
        for (const std::string_view name : SplitText(PARTS<T>, BLANKS))
        {
            if (const auto member = json.find(std::string(name)); member != json.end())
                *part = ParseNumber<PartOf<T>>(*member);
            // Also moves on when the member was absent, or the next name would fill the wrong
            // part.
            ++part;
        }
        value = fresh;
    }
}

template <class T>
void Simple<T>::WriteJson(const void* source, Json& json) const
{
    const T& value = *static_cast<const T*>(source);
    // JSON has no NaN or infinity; the library would write null, which ReadJson refuses for a
    // number. So they become 0.
    if constexpr (std::is_same_v<T, float>)
        json = std::isfinite(value) ? ShortNumber(value) : 0.0;
    else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>)
        json = value;
    else
    {
        json = Json::object();
        // Each part goes through its own ValueType, so that floats inside a vector are shortened
        // like single ones.
        const auto* part = reinterpret_cast<const PartOf<T>*>(&value);
        for (const std::string_view name : SplitText(PARTS<T>, BLANKS))
            ValueTypeOf<PartOf<T>>().WriteJson(part++, json[std::string(name)]);
    }
}

template <class T>
void Simple<T>::Copy(void* to, const void* from, const CopiedObjects&) const
{
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

// Describes the form used in data files, which is why a Quaternion speaks of degrees.
template <class T>
std::string Simple<T>::Describe() const
{
    if constexpr (std::is_same_v<T, std::string>)
        return "a text";
    else if constexpr (std::is_same_v<T, bool>)
        return "true or false";
    else if constexpr (std::is_arithmetic_v<T>)
        return std::integral<T> ? "a whole number" : "a number";
    else if constexpr (std::is_same_v<T, Color>)
        return "a colour";
    else if constexpr (std::is_same_v<T, Quaternion>)
        return "degrees about x y z";
    else
        return std::string(PARTS<T>);
}

// Only a text can be empty. Zero and false count as given.
template <class T>
bool Simple<T>::IsEmpty([[maybe_unused]] const void* value) const
{
    if constexpr (std::is_same_v<T, std::string>)
        return static_cast<const std::string*>(value)->empty();
    else
        return false;
}

// The bodies above are visible only in this file, so every type that falls through to Simple in
// Choose needs a line here, or linking fails. The integer types are listed by their basic names
// because aliases such as `std::int64_t` stand for different ones on different platforms.
template class Simple<bool>;
template class Simple<short>;
template class Simple<unsigned short>;
template class Simple<int>;
template class Simple<unsigned>;
template class Simple<long>;
template class Simple<unsigned long>;
template class Simple<long long>;
template class Simple<unsigned long long>;
template class Simple<signed char>;
template class Simple<unsigned char>;
template class Simple<float>;
template class Simple<double>;
template class Simple<std::string>;
template class Simple<Vector2>;
template class Simple<Vector3>;
template class Simple<Vector4>;
template class Simple<Vector2Int>;
template class Simple<Rect>;
template class Simple<Color>;
template class Simple<Quaternion>;

void AnyEnumeration::ReadText(void* value, std::string_view text, const SourceLocation&) const
{
    const auto words = SplitText(text, BLANKS);
    std::int64_t number = 0;
    // Flags may be several words, joined bit by bit: names for 1 and 4 together give 5. Other
    // enumerations need exactly one word.
    bool isGood = isFlags || words.size() == 1;
    for (const std::string_view word : words)
    {
        const auto found = std::find_if(names.begin(), names.end(), [&](auto& entry) { return entry.first == word; });
        if (found == names.end())
            isGood = false;
        else
            number |= found->second;
    }
    if (!isGood)
        throw FieldError(
            "Expected " + std::string(isFlags ? "some of " : "one of ") + ListNames(names, text) + Quoted(text));
    // Reached only when all words were known, so a misspelt one leaves the old value.
    Set(value, number);
}

std::string AnyEnumeration::Describe() const
{
    return std::string(isFlags ? "some of " : "one of ") + ListNames(names, "");
}

void AnyEnumeration::ReadJson(void* value, const Json& json) const
{
    const int number = ParseNumber<int>(json);
    // A combination of flags has no name of its own, so any int passes for flags. Otherwise the
    // number must belong to a name.
    const bool isKnown =
        isFlags || std::any_of(names.begin(), names.end(), [&](const auto& entry) { return entry.second == number; });
    if (!isKnown)
        throw FieldError("Expected a number that stands for something" + Quoted(json));
    Set(value, number);
}

void AnyEnumeration::WriteJson(const void* value, Json& json) const
{
    json = Get(value);
}

void AnyList::ReadText(void* value, std::string_view text, const SourceLocation& location) const
{
    // What could not be loaded is left out: nobody expects a gap in a list. The first problem is told.
    std::exception_ptr problem;
    // Fills the list from the parts and returns those worth keeping. It may run twice, so it
    // starts by renewing the list.
    const auto read = [&](const auto& parts)
    {
        // Copied and cleared only to get an empty container of the same type.
        auto loaded = parts;
        loaded.clear();
        Renew(value, parts.size());
        for (std::size_t index = 0; index < parts.size(); ++index)
        {
            try
            {
                item().ReadText(At(value, index), parts[index], location);
            }
            catch (const std::exception&)
            {
                // Keeps the first problem, also through the second run.
                problem = problem ? problem : std::current_exception();
                // A failed item that still holds something stays, such as an asset for which a
                // placeholder was loaded. Only an empty one is left out.
                if (item().IsEmpty(At(value, index)))
                    continue;
            }
            loaded.push_back(parts[index]);
        }
        return loaded;
    };
    // If something was left out, the list is built again from the good parts alone. Of three parts
    // with a missing second one, the first run makes three items and the second run two, without a
    // gap.
    if (const auto loaded = read(SplitText(text, ",")); loaded.size() < Size(value))
        read(loaded);
    // Thrown last, when the list is already filled, so the caller gets both the usable items and
    // the message.
    if (problem)
        std::rethrow_exception(problem);
}

void AnyList::ReadElement(void* value, const SourceLocation& location) const
{
    // Children are collected first because the list needs its size before items are read. Comments
    // and loose text between the elements don't count as items.
    std::vector<pugi::xml_node> elements;
    for (const pugi::xml_node element : location.element.children())
        if (element.type() == pugi::node_element)
            elements.push_back(element);
    Renew(value, elements.size());
    // Unlike ReadText, the first failure ends the loop, and the items after it stay fresh. The
    // index in the name tells which one it was, as in "items[2]".
    for (std::size_t index = 0; index < elements.size(); ++index)
        item().ReadElement(
            At(value, index), {location.file, elements[index], location.name + "[" + std::to_string(index) + "]",
                                  location.object, location.top});
}

void AnyList::ReadJson(void* value, const Json& json) const
{
    if (!json.is_array())
        throw FieldError("Expected a list" + Quoted(json));
    // Replaces the whole list; nothing is merged with the old items. If an item throws, those
    // after it stay fresh.
    Renew(value, json.size());
    for (std::size_t index = 0; index < json.size(); ++index)
        item().ReadJson(At(value, index), json[index]);
}

void AnyList::WriteJson(const void* value, Json& json) const
{
    json = Json::array();
    // Each item gets a null to write into. One that writes nothing, such as an empty optional,
    // leaves it there, so the others keep their index and ReadJson finds the same length.
    for (std::size_t index = 0; index < Size(value); ++index)
        item().WriteJson(At(const_cast<void*>(value), index), json.emplace_back());
}

void AnyList::Copy(void* to, const void* from, const CopiedObjects& copies) const
{
    // `to` must be another list than `from`, since its items are dropped before copying.
    Renew(to, Size(from));
    for (std::size_t index = 0; index < Size(from); ++index)
        item().Copy(At(to, index), At(const_cast<void*>(from), index), copies);
}

std::string AnyList::Describe() const
{
    return "a list, each " + item().Describe();
}

// One empty item is enough: a list of three references with one null counts as empty, just like a
// list without items.
bool AnyList::IsEmpty(const void* value) const
{
    for (std::size_t index = 0; index < Size(value); ++index)
        if (item().IsEmpty(At(const_cast<void*>(value), index)))
            return true;
    return Size(value) == 0;
}

std::string AnyList::FindLack(const void* value) const
{
    // The index leads the path to the lack: a needed field "icon" missing in the third item gives
    // "2.icon".
    for (std::size_t index = 0; index < Size(value); ++index)
        if (std::string lack = item().FindLack(At(const_cast<void*>(value), index)); !lack.empty())
            return std::to_string(index) + "." + lack;
    return {};
}

void AnyOptional::ReadText(void* value, std::string_view text, const SourceLocation& location) const
{
    // Fill puts a fresh content in place first, so nothing of the old one shines through. If
    // reading then fails, the optional stays filled.
    content().ReadText(Fill(value), text, location);
}

void AnyOptional::ReadElement(void* value, const SourceLocation& location) const
{
    content().ReadElement(Fill(value), location);
}

void AnyOptional::ReadJson(void* value, const Json& json) const
{
    // Null is the way to say empty in JSON.
    if (json.is_null())
        Clear(value);
    else
        content().ReadJson(Fill(value), json);
}

void AnyOptional::WriteJson(const void* value, Json& json) const
{
    // When empty, `json` stays as it was handed over. Lists and records hand over a null.
    if (const void* full = Get(const_cast<void*>(value)))
        content().WriteJson(full, json);
}

void AnyOptional::Copy(void* to, const void* from, const CopiedObjects& copies) const
{
    if (const void* full = Get(const_cast<void*>(from)))
        content().Copy(Fill(to), full, copies);
    else
        Clear(to);
}

std::string AnyOptional::Describe() const
{
    return content().Describe();
}

bool AnyOptional::IsEmpty(const void* value) const
{
    // Asks only whether there is a content; an optional holding an empty text isn't empty.
    return !Get(const_cast<void*>(value));
}

std::string AnyOptional::FindLack(const void* value) const
{
    const void* full = Get(const_cast<void*>(value));
    // Needed fields inside count only once there is a content, so an empty optional lacks nothing.
    return full ? content().FindLack(full) : "";
}

void AnyRecord::ReadText(void*, std::string_view text, const SourceLocation&) const
{
    throw FieldError("Expected an element with fields of its own" + Quoted(text));
}

void AnyRecord::ReadElement(void* value, const SourceLocation& location) const
{
    ReadFields(fields(), value, location);
}

void AnyRecord::ReadJson(void* value, const Json& json) const
{
    if (!json.is_object())
        throw FieldError("Expected an object" + Quoted(json));
    // Goes by the declared fields: members with other names are ignored, and fields without a
    // member keep their value.
    for (const FieldList::Field& field : fields().fields())
    {
        const auto member = json.find(field.name);
        if (member == json.end())
            continue;
        // Each member is tried on its own, so a bad one costs only its field. Nested records do
        // the same at their level. Only a FieldError is caught; other exceptions end the reading.
        try
        {
            field.type.ReadJson(field.valueIn(value), *member);
        }
        catch (const FieldError& problem)
        {
            // Whoever wrote this knows another version of the record: what fits is still worth having.
            Console::Warning("JSON member " + field.name + ": " + problem.what());
        }
    }
}

void AnyRecord::WriteJson(const void* value, Json& json) const
{
    json = Json::object();
    for (const FieldList::Field& field : fields().fields())
    {
        Json member;
        field.type.WriteJson(field.valueIn(const_cast<void*>(value)), member);
        // A null means that the field had nothing to write, like an empty optional or a reference.
        // It is left out, and ReadJson then leaves that field alone.
        if (!member.is_null())
            json[field.name] = std::move(member);
    }
}

void AnyRecord::Copy(void* to, const void* from, const CopiedObjects& copies) const
{
    // Copies declared fields only; other members of `to` keep what they have.
    for (const FieldList::Field& field : fields().fields())
        field.type.Copy(field.valueIn(to), field.valueIn(const_cast<void*>(from)), copies);
}

std::string AnyRecord::Describe() const
{
    std::string names;
    for (const FieldList::Field& field : fields().fields())
        names += (names.empty() ? "" : ", ") + field.name;
    return "an element with " + names;
}

std::string AnyRecord::FindLack(const void* value) const
{
    return fields().FindLack(const_cast<void*>(value));
}

void SceneOnly::ReadJson(void*, const Json&) const
{
    // Inside a record this ends as a warning, and the field keeps its value.
    throw FieldError("Only data files can say this");
}

// Writes nothing on purpose: the null that a record hands over stays null, and the member is
// dropped.
void SceneOnly::WriteJson(const void*, Json&) const {}

void AnyReference::ReadText(void* value, std::string_view text, const SourceLocation& location) const
{
    // An empty text clears the reference and is no error.
    if (text.empty())
        return Set(value, nullptr);
    SceneObject* object = FindObject(text, location);
    if (!object)
        throw FieldError("There is no object \"" + std::string(text) + "\"");
    // On failure the reference has already been set to null by SetFrom.
    if (!SetFrom(value, *object))
        throw FieldError("The object \"" + std::string(text) + "\" has no such component");
}

void AnyReference::Copy(void* to, const void* from, const CopiedObjects& copies) const
{
    Referable* target = Get(from);
    // A target inside the copied tree is swapped for its copy; one outside isn't in the map, so
    // original and copy point to the same object.
    const auto copy = copies.find(target);
    Set(to, copy == copies.end() ? target : copy->second);
}

std::string AnyReference::Describe() const
{
    return "the way to an object";
}

bool AnyReference::IsEmpty(const void* value) const
{
    return !Get(value);
}
}  // namespace ValueTypes
