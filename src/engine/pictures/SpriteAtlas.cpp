/*
 * Reads a JSON object of sprite names and picture files, lays the pictures side by side and gives
 * each name a sprite that shows its part of one shared texture. Loading fixes only the layout; the
 * pixels come when that texture's drawing function runs and draws each piece for the wanted size.
 * The function holds its own list of pieces, so it needs no atlas to work.
 */
#include "engine/pictures/SpriteAtlas.h"

#include <cstring>

#include <nlohmann/json.hpp>

#include "engine/data/ValueTypes.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"

namespace
{
/// Between neighbours, in units: each goes on into its half, so that none shines through at another's edge.
constexpr float GAP = 8;

struct Piece
{
    TexturePtr picture;
    Rect place;  // from the lower left
};

/// The picture, and its outermost pixels again and again around it.
void Copy(const Pixels& picture, Vector2Int corner, int margin, Pixels& sheet)
{
    // Coordinates beyond the picture are clamped to its nearest edge pixel. What would fall
    // outside the sheet is left out, such as the margin to the left of the first piece.
    for (int y = -margin; y < picture.height + margin; ++y)
        for (int x = -margin; x < picture.width + margin; ++x)
        {
            const Vector2Int to = corner + Vector2Int(x, y);
            if (to.x >= 0 && to.x < sheet.width && to.y >= 0 && to.y < sheet.height)
                std::memcpy(sheet.At(to.x, to.y),
                    picture.At(std::clamp(x, 0, picture.width - 1), std::clamp(y, 0, picture.height - 1)), 4);
        }
}

Pixels DrawSheet(const std::vector<Piece>& pieces, Vector2 sheetSize, Vector2Int size)
{
    Pixels sheet(size.x, size.y);
    const Vector2 scale = Vector2(size) / sheetSize;
    for (const Piece& piece : pieces)
    {
        // Both edges are rounded, not the width: at scale 0.3, a piece from 108 to 208 covers the
        // pixels from 32 to 62.
        const Vector2Int min = glm::round(piece.place.position() * scale);
        const Vector2Int max = glm::round((piece.place.position() + piece.place.size()) * scale);
        const Pixels picture = piece.picture->Draw(glm::max(max - min, Vector2Int(1)));
        // Places count from the bottom, rows from the top: in a sheet 100 pixels high, a piece
        // from 0 to 40 starts at row 60.
        Copy(picture, {min.x, size.y - max.y}, static_cast<int>(GAP / 2 * scale.x), sheet);
    }
    return sheet;
}
}  // namespace

std::shared_ptr<const SpriteAtlas> SpriteAtlas::Load(const std::string& path)
{
    const auto content = Files::Read(Assets::Path(path));
    if (!content)
        throw FieldError("There is no atlas " + path);
    // The ordered kind keeps the file's order, on which the layout depends. A syntax error gives a
    // value that is no object, so the check below catches it too.
    const nlohmann::ordered_json names = nlohmann::ordered_json::parse(*content, nullptr, /*allow_exceptions*/ false);
    if (!names.is_object())
        throw FieldError("The atlas " + path + " is broken");

    // Side by side, as they come.
    auto atlas = std::make_shared<SpriteAtlas>();
    const std::string folder = path.substr(0, path.rfind('/') + 1);
    std::vector<Piece> pieces;
    std::map<std::string, SpritePtr> singles;
    Vector2 size(0);
    for (const auto& [name, file] : names.items())
    {
        const SpritePtr single = Sprite::Load(folder + (file.is_string() ? file.get<std::string>() : ""));
        singles[name] = single;
        const Vector2 extent = single->texture->size();
        pieces.push_back({single->texture, {size.x, 0, extent.x, extent.y}});
        // Widths of 100 and 50 put the second piece at 108 and leave a total of 166, the last gap
        // included; rounding up to multiples of the first then makes it 200.
        size = {size.x + extent.x + GAP, std::max(size.y, extent.y)};
    }

    // When the first one is shown on whole pixels, so is the sheet.
    if (!pieces.empty())
        size = glm::ceil(size / pieces[0].place.size()) * pieces[0].place.size();

    const auto sheet = std::make_shared<Texture>(
        path, size, [pieces, size](Vector2Int pixels) { return DrawSheet(pieces, size, pixels); });
    // The second walk has the same order as the first, so this iterator keeps step with the names.
    auto piece = pieces.begin();
    for (const auto& [name, file] : names.items())
    {
        // A copy, as the loaded sprite is const and may be shared: pivot, border and scale stay as
        // they were.
        auto sprite = std::make_shared<Sprite>(*singles[name]);
        sprite->name = name;
        sprite->texture = sheet;
        sprite->textureRect = (piece++)->place;
        atlas->sprites[name] = std::move(sprite);
    }
    return atlas;
}

SpritePtr SpriteAtlas::Find(const std::string& name) const
{
    const auto found = sprites.find(name);
    return found == sprites.end() ? nullptr : found->second;
}
