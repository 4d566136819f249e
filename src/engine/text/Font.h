#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/pictures/Pixels.h"

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

class Font;
using FontPtr = std::shared_ptr<const Font>;

/// The letters of one font file. Main thread only.
class Font
{
public:
    /// From the assets folder, "fonts/Quicksand-Bold.ttf", or from anywhere by its whole path. "#2" behind it takes the
    /// third font of a collection. One that is missing or broken is logged, and the standard font stands in.
    static FontPtr Load(const std::string& path);
    /// What texts are written in that name no other.
    static const FontPtr& Standard();
    /// Asked in their order for letters that a text's own font lacks.
    static std::vector<FontPtr>& Fallbacks();

    /// Throws when the file is no font.
    Font(std::string name, const std::string& file, int index);
    ~Font();
    Font(const Font&) = delete;

    const std::string& name() const { return _name; }
    bool Has(char32_t letter) const;

    // For a size of 1
    float ascent() const { return _ascent; }
    float lineHeight() const { return _lineHeight; }
    /// By how much its letters can be widened before their lines run together.
    float widestStroke() const { return _widestStroke; }

    /// How a letter is drawn.
    struct Look
    {
        float pixelSize = 0;
        /// Widens every line of the letter, as a part of its size.
        float stroke = 0;
        bool isSlanted = false;

        auto operator<=>(const Look&) const = default;
    };
    struct Drawing
    {
        /// Empty for a letter without lines, such as a blank.
        Pixels pixels;
        /// From the pen to the lower left corner.
        Vector2Int offset{0};
    };
    /// White, multiplied by alpha.
    Drawing Draw(std::uint32_t glyph, const Look& look) const;

    /// For the shaping library; its units are 1/1024 of the size.
    hb_font_t* shaper() const { return _shaper; }
    static constexpr float SHAPER_UNITS = 1024;

private:
    std::string _name;
    hb_blob_t* content = nullptr;
    hb_font_t* _shaper = nullptr;
    FT_FaceRec_* face = nullptr;
    float _ascent = 1, _lineHeight = 1, _widestStroke = 1;
};
