/*
 * Reads XML into the fields of C++ objects and reports mistakes by path and line. A file that
 * can't be read or parsed throws in the constructor; later problems go through Report, which
 * counts and logs them and lets the reading go on. ReadFields matches the names in an element
 * against a FieldList and leaves the conversion to the field's type, which may call it again for
 * nested data with the inner element and a longer name.
 */
#include "engine/data/DataFile.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "engine/basics/Console.h"
#include "engine/data/Fields.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"

DataFile::DataFile(std::string path) : _path(std::move(path))
{
    std::optional<std::string> content = Files::Read(Assets::Path(_path));
    if (!content)
        throw std::runtime_error(_path + ": This file can't be read");
    text = std::move(*content);

    // load_buffer parses a copy, so the text stays as it was read and LineAt can count its line
    // breaks.
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result)
        throw std::runtime_error(_path + ":" + std::to_string(LineAt(result.offset)) + ": " + result.description());
}

int DataFile::LineAt(std::ptrdiff_t offset) const
{
    const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}

void DataFile::Report(pugi::xml_node element, std::string_view problem)
{
    ++_problemCount;
    Console::Error(_path + ":" + std::to_string(LineAt(element.offset_debug())) + ": " + std::string(problem));
}

SceneObject* FindObject(std::string_view way, const SourceLocation& location)
{
    SceneObject* object = location.object;
    if (way.starts_with('/'))
    {
        object = location.top;
        way.remove_prefix(1);
    }
    while (object && !way.empty())
    {
        const std::size_t end = std::min(way.find('/'), way.size());
        const std::string_view step = way.substr(0, end);
        // Going up from the top gives null, so a way can't climb out of the tree below it.
        if (step == "..")
            object = object == location.top ? nullptr : object->parent();
        else if (step != ".")
            object = object->Find(step);
        // "panel/label" loses "panel/" first; the last step has no slash, and the minimum keeps
        // the cut within the text.
        way.remove_prefix(std::min(end + 1, way.size()));
    }
    return object;
}

void ReadFields(const FieldList& fields, void* owner, const SourceLocation& location)
{
    std::set<std::string_view> seen;
    const auto read = [&](std::string_view name, pugi::xml_node element, auto readValue)
    {
        const SourceLocation place{
            location.file, element, location.name + "." + std::string(name), location.object, location.top};
        const FieldList::Field* field = fields.Find(name);
        if (!field)
            return location.file.Report(element, place.name + ": There is no such field");
        // Attributes and child elements share this set, and attributes are read first, so the
        // attribute wins where both name a field.
        if (!seen.insert(name).second)
            return location.file.Report(element, place.name + ": This field is given twice");
        try
        {
            readValue(field->type, field->valueIn(owner), place);
        }
        catch (const FieldError& problem)
        {
            location.file.Report(element, place.name + ": " + problem.what());
        }
    };

    for (const pugi::xml_attribute attribute : location.element.attributes())
        read(attribute.name(), location.element,
            [&](const ValueType& type, void* value, const SourceLocation& place)
            { type.ReadText(value, attribute.value(), place); });
    for (const pugi::xml_node element : location.element.children())
        if (element.type() == pugi::node_element)
            read(element.name(), element,
                [&](const ValueType& type, void* value, const SourceLocation& place)
                { type.ReadElement(value, place); });
}

std::string DescribeClass(std::string_view name, const FieldList& fields)
{
    std::string text = std::string(name) + "\n";
    for (const FieldList::Field& field : fields.fields())
        text += "    " + field.name + (field.isNeeded ? " (needed): " : ": ") + field.type.Describe() + "\n";
    for (const FieldList::Operation& operation : fields.operations())
        text += "    " + operation.name + "()\n";
    return text;
}
