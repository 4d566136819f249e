#pragma once

#include <string>
#include <string_view>
#include <vector>

#include <pugixml.hpp>

class FieldList;
class SceneObject;

/// An XML file below the assets folder while it is being read. Reports what is wrong in it by file and line.
class DataFile
{
public:
    /// Throws when it is missing or no XML.
    explicit DataFile(std::string path);

    const std::string& path() const { return _path; }
    pugi::xml_node root() const { return document.document_element(); }

    void Report(pugi::xml_node element, std::string_view problem);
    int problemCount() const { return _problemCount; }

private:
    int LineAt(std::ptrdiff_t offset) const;

    std::string _path;
    std::string text;
    pugi::xml_document document;
    int _problemCount = 0;
};

/// What is being read just now, and whose it is.
struct SourceLocation
{
    DataFile& file;
    pugi::xml_node element;
    /// For messages: "Button.colors.normal".
    std::string name;
    /// References start here; null for data without objects.
    SceneObject* object = nullptr;
    SceneObject* top = nullptr;
};

/// The object at the end of a way of names, "label", "panel/label", "../icon" or, from the top, "/panel". Null when
/// there is none.
SceneObject* FindObject(std::string_view way, const SourceLocation& location);

/// Sets every field that the element names, by attribute or by an element within. Reports the others and what doesn't
/// fit, and goes on.
void ReadFields(const FieldList& fields, void* owner, const SourceLocation& location);
/// For designers: a class and what data files may say of it, a line each.
std::string DescribeClass(std::string_view name, const FieldList& fields);
