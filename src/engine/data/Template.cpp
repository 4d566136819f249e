#include "engine/data/Template.h"

#include <algorithm>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/basics/Console.h"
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
    explicit FileTemplate(const std::string& path)
    {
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

    int problemCount = 0;

private:
    void MakePlaceholder(const std::string& path)
    {
        _root = &world.root().AddChild(path);
        _root->Attach(ComponentClass::Of<UIRect>().Make());
        auto& image = static_cast<Image&>(_root->Attach(ComponentClass::Of<Image>().Make()));
        image.SetColor({1, 0, 1});
    }

    /// It never turns: nothing in it lives.
    World world;
    SceneObject* _root = nullptr;
};
}  // namespace

std::shared_ptr<const Template> Template::Load(const std::string& path)
{
    auto& templates = Engine::instance().world().templates;
    const auto [known, isNew] = templates.try_emplace(path);
    if (isNew)
        known->second = std::make_shared<FileTemplate>(path);
    else if (!known->second)
        throw FieldError(path + " is used inside itself");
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
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Assets::Folder()))
    {
        if (entry.path().extension() != ".xml")
            continue;
        const std::string path = std::filesystem::relative(entry.path(), Assets::Folder()).generic_string();
        problemCount += static_cast<const FileTemplate&>(*Load(path)).problemCount;
    }
    return problemCount;
}

SceneObject& Template::Instantiate(SceneObject& parent) const
{
    return CopyObject(root(), parent);
}

SceneObject& CopyObject(const SceneObject& source, SceneObject& parent)
{
    SceneObject& copy = CopyTree(source, parent);
    copy.RunCreationHooks();
    return copy;
}
