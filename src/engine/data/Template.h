#pragma once

#include <memory>
#include <string>
#include <string_view>

class SceneObject;

/// A tree of objects as a data file describes it; `assets/screens/README.md` explains the format. Nothing in it lives:
/// hooks run in what is made from it.
class Template
{
public:
    /// From the assets folder, "screens/settings.xml". Read once, then shared. What is wrong in it is logged with file,
    /// line and field, and left out; a file that can't be read at all gives a loud placeholder.
    static std::shared_ptr<const Template> Load(const std::string& path);
    /// For what comes and goes, such as skins: nobody remembers it. Throws when anything in it is wrong.
    static std::shared_ptr<const Template> Read(const std::string& path);
    /// Reads every template below the assets folder, which logs whatever doesn't fit its classes. Gives the number of
    /// problems.
    static int CheckAll();
    virtual ~Template() = default;

    /// To look at what the designer set before anything is made.
    virtual const SceneObject& root() const = 0;
    /// Makes the tree below the parent and runs its creation hooks.
    SceneObject& Instantiate(SceneObject& parent) const;
    virtual const std::string& path() const = 0;
};

using TemplatePtr = std::shared_ptr<const Template>;

/// A field that names a template without reading it, so that what is seldom shown costs the start nothing.
struct TemplatePath
{
    std::string path;

    explicit operator bool() const { return !path.empty(); }
    /// Throws when it names none.
    TemplatePtr Load() const;
};
void FromText(std::string_view text, TemplatePath& value);
std::string ToText(const TemplatePath& value);

/// A deep copy below the parent that keeps its local placement. References inside the tree point into the copy.
SceneObject& CopyObject(const SceneObject& source, SceneObject& parent);
