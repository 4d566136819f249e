/*
 * Turns picture files into textures that hold a drawing function. Loading looks among the textures
 * still in use first, then reads the file and chooses between SVG and pixel formats; a failure on
 * the way becomes a placeholder that carries its message. An SVG stays text and is rendered anew
 * at each call, while other pictures are decoded once and handed out as copies, whatever size is
 * asked for.
 */
#include "engine/pictures/Texture.h"

#include <map>
#include <sstream>

#include <SDL_image.h>
#include <pugixml.hpp>

#include "engine/basics/Console.h"
#include "engine/files/Assets.h"
#include "engine/pictures/PictureFile.h"

namespace
{
/// An SVG file's text, whose first tag says how large the picture is.
class SvgFile
{
public:
    explicit SvgFile(std::string content) : content(std::move(content))
    {
        tagStart = this->content.find("<svg");
        tagEnd = this->content.find('>', tagStart);
        if (tagStart == std::string::npos || tagEnd == std::string::npos)
            throw std::runtime_error("This is no SVG file");

        pugi::xml_document head;
        const pugi::xml_node root = ReadRoot(head);
        std::istringstream viewBox(root.attribute("viewBox").value());
        float x = 0, y = 0, width = 0, height = 0;
        viewBox >> x >> y >> width >> height;
        // The tag's own width and height win, and the viewBox fills in for a missing one: a
        // viewBox of 0 0 24 48 with a width of 12 gives 12 by 48.
        size = {root.attribute("width").as_float(width), root.attribute("height").as_float(height)};
        if (!(size.x > 0 && size.y > 0))
            throw std::runtime_error("This SVG file does not tell its size");
        hasViewBox = width > 0 && height > 0;
        // Without the attribute there is no practical limit; zero and negative values become 1.
        mostPixels = std::max(root.attribute("data-most-pixels").as_int(INT32_MAX), 1);
    }

    /// The library keeps a drawing's aspect ratio, unless the drawing itself says otherwise.
    Pixels Draw(Vector2Int pixelSize) const
    {
        // Each axis is limited by itself: with a limit of 256, 1000 by 100 becomes 256 by 100.
        pixelSize = glm::min(pixelSize, mostPixels);
        pugi::xml_document copy;
        pugi::xml_node root = ReadRoot(copy);
        const auto set = [&](const char* name, const auto& value)
        {
            // Appending alone would leave the attribute in the tag twice.
            root.remove_attribute(name);
            root.append_attribute(name) = value;
        };
        // Without a viewBox, another width and height would change the canvas but not scale what
        // is on it. So the original size becomes the viewBox.
        if (!hasViewBox)
            set("viewBox", ("0 0 " + std::to_string(size.x) + " " + std::to_string(size.y)).c_str());
        set("width", pixelSize.x);
        set("height", pixelSize.y);
        set("preserveAspectRatio", "none");

        std::ostringstream text;
        root.print(text, "", pugi::format_raw | pugi::format_no_declaration);
        std::string tag = text.str();
        tag.erase(tag.rfind('/'));  // it is closed at the end of the file
        // The rest begins at the slash if the tag closed itself, else at the bracket, so it ends
        // as it did before. Whatever stood before the tag is dropped.
        return Pixels::Decode(tag + content.substr(content[tagEnd - 1] == '/' ? tagEnd - 1 : tagEnd));
    }

    Vector2 size{0};

private:
    pugi::xml_node ReadRoot(pugi::xml_document& document) const
    {
        // Cut off before its bracket and closed with a slash, the tag is a complete document, and
        // the drawing inside need not be parsed.
        std::string tag = content.substr(tagStart, tagEnd - tagStart);
        if (tag.back() != '/')
            tag += '/';
        tag += '>';
        if (!document.load_string(tag.c_str()))
            throw std::runtime_error("This SVG file's first tag is broken");
        return document.first_child();
    }

    std::string content;
    std::size_t tagStart, tagEnd;
    bool hasViewBox;
    /// Each way. A glow looks no better with more.
    int mostPixels;
};
}  // namespace

Texture::Texture(std::string name, Vector2 size, Drawing drawing, bool isScalable)
    : _name(std::move(name)), _size(size), drawing(std::move(drawing)), isScalable(isScalable)
{
}

Texture::~Texture() = default;

TexturePtr Texture::Load(const std::string& path, std::string* problem)
{
    // The weak pointers keep no texture alive: once the last holder lets go, the next call reads
    // the file again. This goes for placeholders too.
    static auto& loaded = *new std::map<std::string, std::weak_ptr<const Texture>>;
    std::weak_ptr<const Texture>& known = loaded[path];
    TexturePtr texture = known.lock();
    if (!texture)
    {
        known = texture = LoadFile(path);
        // Logged only by the call that loaded the file; the text stays with the texture, so later
        // callers who ask still get it.
        if (!problem && !texture->problem.empty())
            Console::Error(texture->problem);
    }
    if (problem)
        *problem = texture->problem;
    return texture;
}

TexturePtr Texture::LoadFile(const std::string& path)
{
    try
    {
        return FromFile(path, Assets::Read(path));
    }
    catch (const std::exception& error)
    {
        auto placeholder = std::make_shared<Texture>(path, Vector2(100), Pixels::Placeholder);
        placeholder->problem = "Picture " + path + ": " + error.what();
        return placeholder;
    }
}

TexturePtr Texture::FromFile(std::string name, std::string content)
{
    // An SVG file may begin with a declaration and comments, but never with a zero byte, as most others do early on.
    const bool isSvg = !PictureFile::ReadSize(content) && content.find("<svg") != std::string::npos &&
                       content.substr(0, 16).find('\0') == std::string::npos;
    if (!isSvg)
        return FromPixels(std::move(name), Pixels::Decode(content));

    auto file = std::make_shared<SvgFile>(std::move(content));
    // Taken before the lambda below moves the pointer away, as arguments are evaluated in no fixed
    // order.
    const Vector2 size = file->size;
    return std::make_shared<Texture>(
        std::move(name), size, [file = std::move(file)](Vector2Int pixelSize) { return file->Draw(pixelSize); });
}

TexturePtr Texture::FromPixels(std::string name, Pixels pixels)
{
    const Vector2 size(pixels.width, pixels.height);
    // Copies of the drawing function share these pixels, but each call returns a copy of its own.
    auto shared = std::make_shared<const Pixels>(std::move(pixels));
    return std::make_shared<Texture>(
        std::move(name), size, [shared = std::move(shared)](Vector2Int) { return *shared; }, /*isScalable*/ false);
}
