#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/pictures/Pixels.h"

class Texture;
using TexturePtr = std::shared_ptr<const Texture>;

/// What is seen where a picture is shown beyond its edges.
enum class TextureWrapMode
{
    Repeat,
    /// The outermost pixels go on.
    Clamp,
    /// Every other copy is a mirror image.
    Mirror
};

/// A picture that can be shown.
///
/// Art is vector: a texture that came from a drawing is drawn anew, on a worker, for the size in which it is shown. So
/// its size is in the drawing's own units.
class Texture
{
public:
    /// Makes the picture with that many pixels, or fewer if it needs no more; colours not multiplied by alpha. Called
    /// on any thread; what it throws is logged and gives a loud placeholder.
    using Drawing = std::function<Pixels(Vector2Int size)>;

    /// An SVG, PNG, JPEG or WebP file from the assets folder. The same path gives the same texture for as long as
    /// somebody holds it. One that is missing or broken gives a loud placeholder; what is wrong goes to the caller who
    /// asks, else to the log.
    static TexturePtr Load(const std::string& path, std::string* problem = nullptr);
    /// The same from a file's content. Throws when that is no picture.
    static TexturePtr FromFile(std::string name, std::string content);
    static TexturePtr FromPixels(std::string name, Pixels pixels);

    Texture(std::string name, Vector2 size, Drawing drawing, bool isScalable = true);
    ~Texture();
    Texture(const Texture&) = delete;

    // Whoever loads a texture may choose these, for all who show it.
    mutable TextureWrapMode wrapMode = TextureWrapMode::Repeat;
    /// Smaller copies, for when it is shown small. The small pictures, which share an atlas, have them in any case.
    mutable bool hasMipmaps = true;

    const std::string& name() const { return _name; }
    Vector2 size() const { return _size; }
    /// With about that many pixels, for whoever puts textures together. May be called from any thread.
    Pixels Draw(Vector2Int pixels) const { return drawing(pixels); }

private:
    friend class TextureCache;
    struct CacheEntry;

    static TexturePtr LoadFile(const std::string& path);

    std::string _name;
    Vector2 _size;
    Drawing drawing;
    /// Whether it looks better when it is drawn anew for another size.
    bool isScalable = false;
    /// What is wrong with its file; usually nothing.
    std::string problem;
    /// The texture cache's notes on where the pixels are.
    mutable std::shared_ptr<CacheEntry> entry;
};
