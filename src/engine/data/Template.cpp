/*
 * Loads template files into trees and makes live copies of them. Each file is read into a World of
 * its own, where no hooks run; Load shares the result by path, while Read hands out a fresh one
 * and accepts no problems. Instantiate copies the tree, takes out components that lack something,
 * and only then runs the creation hooks, which may therefore rely on needed fields.
 */
#include "engine/data/Template.h"

#include <algorithm>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/basics/Console.h"
#include "engine/basics/Guard.h"
#include "engine/data/DataObject.h"
#include "engine/data/Fields.h"
#include "engine/data/TemplateReader.h"
#include "engine/data/TreeCopy.h"
#include "engine/files/Assets.h"
#include "engine/interface/Image.h"
#include "engine/scene/World.h"

namespace
{
class FileTemplate : public Template
{
public:
    explicit FileTemplate(const std::string& path) : _path(path)
    {
        // A file that can't be used still gives a tree, so root() has something to return. Only
        // runtime errors are handled here; others, such as a lack of memory, go on to Load, which
        // then forgets the path.
        try
        {
            DataFile file(path);
            if (!TemplateReader::IsObject(file.root()))
                throw std::runtime_error(path + ": The top must be a ui, object or include element");
            _root = &TemplateReader(file).Read(world.root());
            problemCount = file.problemCount();
        }
        catch (const std::runtime_error& problem)
        {
            Console::Error(problem.what());
            problemCount = 1;
            MakePlaceholder(path);
        }
    }

    const SceneObject& root() const override { return *_root; }
    const std::string& path() const override { return _path; }

    int problemCount = 0;

private:
    void MakePlaceholder(const std::string& path)
    {
        _root = &world.root().AddChild(path);
        _root->Attach(ComponentClass::Of<UIRect>().Make());
        auto& image = static_cast<Image&>(_root->Attach(ComponentClass::Of<Image>().Make()));
        image.SetColor({1, 0, 1});
    }

    std::string _path;
    /// It never turns: nothing in it lives.
    World world;
    SceneObject* _root = nullptr;
};

/// Takes out of a fresh tree every component that lacks a needed field, then those that needed these. Only the first
/// are reported: the others are no errors of their own.
void LeaveOutIncomplete(SceneObject& tree, const std::string& path)
{
    // If A lacks its label and B needs A, the first round reports and detaches A, the second
    // detaches B without a word, and the third finds nothing and returns. Every round but the last
    // takes out at least one component, so it ends.
    for (bool isCause = true;; isCause = false)
    {
        // Detaching waits until the whole tree is checked. Otherwise a component could turn
        // incomplete within the first round and be reported as a cause.
        std::vector<Component*> incomplete;
        for (Component* component : tree.GetComponentsInChildren<Component>(/*includeInactive*/ true))
        {
            const std::string lack = component->componentClass().fields().FindLack(component);
            if (lack.empty())
                continue;
            incomplete.push_back(component);
            if (isCause)
                ReportError(path + ": " + component->componentClass().name() + " of \"" + component->object().name +
                            "\" is left out: it needs " + lack);
        }
        if (incomplete.empty())
            return;
        for (Component* component : incomplete)
            component->object().Detach(*component);
    }
}
}  // namespace

std::shared_ptr<const Template> Template::Load(const std::string& path)
{
    auto& templates = Engine::instance().world().templates;
    // The empty entry marks a file that is still being read. If a.xml includes b.xml and that
    // includes a.xml, the second request for a.xml finds the mark and throws instead of recursing
    // without end. Reading may add further entries before the iterator is used again, so the
    // container must keep iterators valid when it grows.
    const auto [known, isNew] = templates.try_emplace(path);
    if (!isNew && !known->second)
        throw FieldError(path + " is used inside itself");
    if (isNew)
        try
        {
            known->second = std::make_shared<FileTemplate>(path);
        }
        catch (...)
        {
            // There may be memory for it the next time.
            templates.erase(known);
            throw;
        }
    return known->second;
}

std::shared_ptr<const Template> Template::Read(const std::string& path)
{
    auto fresh = std::make_shared<FileTemplate>(path);
    if (fresh->problemCount > 0)
        throw FieldError(path + " is broken");
    return fresh;
}

int Template::CheckAll()
{
    int problemCount = 0;
    for (const std::filesystem::path& folder : Assets::Folders())
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        {
            if (entry.path().extension() != ".xml")
                continue;
            // The path is taken relative to its folder and with forward slashes, the form in which
            // data files name templates, so both share one entry.
            const std::string path = std::filesystem::relative(entry.path(), folder).generic_string();
            const std::optional<int> dataProblems = CheckDataObject(path);
            // Files that CheckDataObject has no answer for are templates. Load is used since Read
            // would throw at the first broken one, and the cast holds because Load makes nothing
            // but FileTemplates.
            problemCount += dataProblems ? *dataProblems : static_cast<const FileTemplate&>(*Load(path)).problemCount;
        }
    return problemCount;
}

SceneObject& Template::Instantiate(SceneObject& parent) const
{
    SceneObject& copy = CopyTree(root(), parent);
    LeaveOutIncomplete(copy, path());
    copy.RunCreationHooks();
    return copy;
}

TemplatePtr TemplatePath::Load() const
{
    if (path.empty())
        throw FieldError("A template was asked for that no file names");
    return Template::Load(path);
}

void FromText(std::string_view text, TemplatePath& value)
{
    value.path = text;
    std::error_code ignored;
    // Empty text is allowed and means no template. The error code keeps the file system from
    // throwing its own exception, so any failure to find the file ends in the FieldError.
    if (value && !std::filesystem::is_regular_file(Assets::Path(value.path), ignored))
        throw FieldError("There is no file " + value.path);
}

std::string ToText(const TemplatePath& value)
{
    return value.path;
}

// Unlike Instantiate, this doesn't look for missing needed fields: what the source lacks, the copy
// lacks too.
SceneObject& CopyObject(const SceneObject& source, SceneObject& parent)
{
    SceneObject& copy = CopyTree(source, parent);
    copy.RunCreationHooks();
    return copy;
}
