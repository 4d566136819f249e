#include "engine/text/Font.h"

#include <algorithm>
#include <map>
#include <set>

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include "engine/basics/Console.h"
#include "engine/files/Assets.h"

namespace
{
constexpr const char* STANDARD_FONT = "fonts/Quicksand-Bold.ttf";
constexpr const char* SYSTEM_FONTS = "/usr/share/fonts";
constexpr float WIDEST_CHINESE_STROKE = 0.036f;
constexpr float PIXELS = 64;  // FreeType counts in parts of a pixel
/// From here on a stroke is an outline behind the letter, no longer the letter itself.
constexpr float HEAVY_STROKE = 0.18f;

/// Lives as long as the program: fonts may outlast everything else.
FT_Library Library()
{
    static const FT_Library library = []
    {
        FT_Library fresh = nullptr;
        if (FT_Init_FreeType(&fresh) != 0)
            throw std::runtime_error("The font library does not start");
        return fresh;
    }();
    return library;
}

/// In the place of the standard font: another of the game's, or else one of the system's.
FontPtr FindStandIn()
{
    for (const std::filesystem::path& folder : {Assets::Path("fonts"), std::filesystem::path(SYSTEM_FONTS)})
    {
        // With it, a folder that can't be opened counts as empty instead of throwing.
        std::error_code unreadable;
        std::set<std::filesystem::path> files;  // the same one every time
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, unreadable))
            files.insert(entry.path());
        for (const std::filesystem::path& file : files)
        {
            try
            {
                // Whatever is no font throws in the constructor and is passed over, and so is a
                // font without an "a".
                if (auto font = std::make_shared<const Font>(file.filename(), file, 0); font->Has(U'a'))
                    return font;
            }
            catch (const std::runtime_error&)
            {
                // This is no font either.
            }
        }
    }
    throw std::runtime_error("There is no font at all");
}

/// The pixels that hang together with that one and are not fully covered; each is marked as found.
std::vector<Vector2Int> FindOpening(Pixels& pixels, Vector2Int start, std::vector<bool>& isFound)
{
    std::vector<Vector2Int> opening;
    const auto take = [&](Vector2Int place)
    {
        const bool isInside = place.x >= 0 && place.y >= 0 && place.x < pixels.width && place.y < pixels.height;
        // Means nothing for a place outside; isInside is tested first, before it is used.
        const auto index = static_cast<std::size_t>(place.y * pixels.width + place.x);
        if (!isInside || isFound[index] || *pixels.At(place.x, place.y) == 255)
            return;
        isFound[index] = true;
        opening.push_back(place);
    };
    // The list is also the queue of the search: it grows while the loop walks it, which is why the
    // loop counts instead of holding an iterator. It stays empty when the start is covered or
    // already found.
    take(start);
    for (std::size_t next = 0; next < opening.size(); ++next)
        for (const Vector2Int step : {Vector2Int(1, 0), {-1, 0}, {0, 1}, {0, -1}})
            take(opening[next] + step);
    return opening;
}

/// A heavy line all but closes the holes of B, e and o. What is left of them looks like scratches.
void FillSmallHoles(Pixels& pixels, float lineWidth)
{
    // Shared by all searches, so each pixel is looked into once and belongs to one opening.
    std::vector<bool> isFound(static_cast<std::size_t>(pixels.width * pixels.height));
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
        {
            const std::vector<Vector2Int> opening = FindOpening(pixels, {x, y}, isFound);
            const auto isAtEdge = [&](Vector2Int place)
            { return place.x == 0 || place.y == 0 || place.x == pixels.width - 1 || place.y == pixels.height - 1; };
            // At a stroke of 0.25 and a size of 40 the line is 10 pixels wide, and openings of
            // fewer than 100 pixels are filled. One that touches the edge belongs to the space
            // around the letter and stays.
            if (static_cast<float>(opening.size()) < lineWidth * lineWidth && std::ranges::none_of(opening, isAtEdge))
                for (const Vector2Int place : opening)
                    std::fill_n(pixels.At(place.x, place.y), 4, std::uint8_t{255});
        }
}
}  // namespace

FontPtr Font::Load(const std::string& path)
{
    // Never destroyed, so it can still be used while the program ends. The weak pointers let a
    // font close with its last user.
    static auto& loaded = *new std::map<std::string, std::weak_ptr<const Font>>;
    std::weak_ptr<const Font>& known = loaded[path];
    if (FontPtr font = known.lock())
        return font;
    try
    {
        const std::size_t mark = path.rfind('#');
        const int index = mark == std::string::npos ? 0 : std::stoi(path.substr(mark + 1));
        const auto font = std::make_shared<const Font>(path, Assets::Path(path.substr(0, mark)), index);
        known = font;
        return font;
    }
    catch (const std::exception& problem)
    {
        Console::Error("Font " + path + ": " + problem.what());
        return path == STANDARD_FONT ? FindStandIn() : Standard();
    }
}

const FontPtr& Font::Standard()
{
    static const auto& font = *new FontPtr(Load(STANDARD_FONT));
    return font;
}

std::vector<FontPtr>& Font::Fallbacks()
{
    static auto& fonts = *new std::vector<FontPtr>;
    return fonts;
}

Font::Font(std::string name, const std::string& file, int index) : _name(std::move(name))
{
    // A file that can't be read gives an empty blob, which the test of the length catches.
    // FreeType doesn't copy the bytes, so the blob has to outlive the face.
    content = hb_blob_create_from_file(file.c_str());
    unsigned length = 0;
    const char* bytes = hb_blob_get_data(content, &length);
    const auto* start = reinterpret_cast<const FT_Byte*>(bytes);
    if (length == 0 || FT_New_Memory_Face(Library(), start, static_cast<FT_Long>(length), index, &face) != 0 ||
        !FT_IS_SCALABLE(face))
    {
        hb_blob_destroy(content);
        throw std::runtime_error("This is no font that can be scaled");
    }
    hb_face_t* shaperFace = hb_face_create(content, static_cast<unsigned>(index));
    _shaper = hb_font_create(shaperFace);
    // The shaper holds its own reference to it.
    hb_face_destroy(shaperFace);
    hb_font_set_scale(_shaper, static_cast<int>(SHAPER_UNITS), static_cast<int>(SHAPER_UNITS));

    // Fonts measure in units of their own: with 1000 to the size, an ascender of 800 becomes 0.8.
    const float unit = 1.0f / face->units_per_EM;
    _ascent = face->ascender * unit;
    _lineHeight = face->height * unit;
    // Stands for all Chinese fonts: their dense letters bear far less widening than the 1 that
    // others keep.
    if (Has(U'猫'))
        _widestStroke = WIDEST_CHINESE_STROKE;
}

Font::~Font()
{
    // The face goes before the bytes that it reads.
    FT_Done_Face(face);
    hb_font_destroy(_shaper);
    hb_blob_destroy(content);
}

bool Font::Has(char32_t letter) const
{
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(_shaper, letter, &glyph);
}

Font::Drawing Font::Draw(std::uint32_t glyph, const Look& look) const
{
    Drawing drawing;
    // A width of 0 means the same as the height, and at 72 dots per inch a point is a pixel: size
    // 20 is passed as 1280.
    FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(look.pixelSize * PIXELS), 72, 72);
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
        return drawing;
    if (look.isSlanted)
    {
        FT_Matrix slant{0x10000, 0x3333, 0, 0x10000};  // a fifth
        FT_Outline_Transform(&face->glyph->outline, &slant);
    }
    // A copy of the glyph, taken after the slant so as to contain it. The stroke comes later and
    // so is not slanted itself.
    FT_Glyph shape;
    if (FT_Get_Glyph(face->glyph, &shape) != 0)
        return drawing;
    if (look.stroke > 0)
    {
        FT_Stroker stroker;
        FT_Stroker_New(Library(), &stroker);
        // FreeType wants the radius, half of the line's width: a stroke of 0.25 at size 40 is 10
        // pixels wide, its radius 5 pixels or 320 units.
        FT_Stroker_Set(stroker, static_cast<FT_Fixed>(look.stroke * look.pixelSize * PIXELS / 2),
            FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&shape, stroker, /*inside*/ 0, /*destroy*/ 1);
        FT_Stroker_Done(stroker);
    }
    // On success the bitmap takes the outline's place in shape, on failure the outline stays;
    // either way one release at the end is enough.
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, /*destroy*/ 1) == 0)
    {
        const auto* picture = reinterpret_cast<FT_BitmapGlyph>(shape);
        const FT_Bitmap& bitmap = picture->bitmap;
        // FreeType gives the upper edge: a letter with top 10 and 14 rows begins 4 below the line.
        drawing.offset = {picture->left, picture->top - static_cast<int>(bitmap.rows)};
        drawing.pixels = Pixels(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
        // Rows are pitch bytes apart, which may be more than the width.
        for (int y = 0; y < drawing.pixels.height; ++y)
            for (int x = 0; x < drawing.pixels.width; ++x)
                std::fill_n(drawing.pixels.At(x, y), 4, bitmap.buffer[y * bitmap.pitch + x]);
        if (look.stroke >= HEAVY_STROKE)
            FillSmallHoles(drawing.pixels, look.stroke * look.pixelSize);
    }
    FT_Done_Glyph(shape);
    return drawing;
}
