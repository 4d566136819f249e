/*
 * Keeps many pictures in one texture, finds each by name, and stores them as a picture and a
 * binary table. The packer makes the texture and the rectangles; loading refuses a table whose
 * version or validation string differs. Saving needs a texture and a validation string, and
 * RegenerateAtlas leaves the string as it was, so the owner sets it before saving.
 */
#include "content/atlas/KVNAtlas.h"

#include <bit>

#include "content/atlas/KVNTexturePacker.h"
#include "engine/basics/Console.h"
#include "engine/files/Files.h"

namespace
{
constexpr std::int32_t ATLAS_BIN_VERSION = 1;
/// An empty name and four numbers.
constexpr std::size_t SMALLEST_ENTRY = 17;

std::filesystem::path TableOf(std::filesystem::path file)
{
    return file.replace_extension(".dat");
}

std::filesystem::path PictureOf(std::filesystem::path file)
{
    return file.replace_extension(".png");
}

/// A broken number lies nowhere.
bool IsInAtlas(const Rect& shares)
{
    constexpr float END = 1.0001f;  // sums are rounded
    // Comparisons with NaN are false, so the test has to list what must hold, not what must not.
    return shares.x >= 0 && shares.y >= 0 && shares.width >= 0 && shares.height >= 0 && shares.xMax() <= END &&
           shares.yMax() <= END;
}

// The table: numbers with their lowest byte first, texts after their length.

void Write(std::uint32_t number, std::string& table)
{
    for (int shift = 0; shift < 32; shift += 8)
        table += static_cast<char>(number >> shift);
}

void Write(std::string_view text, std::string& table)
{
    // Seven bits to a byte, the lowest first; the high bit says that more follow. A length of 300
    // becomes AC 02.
    std::size_t length = text.size();
    for (; length >= 0x80; length >>= 7)
        table += static_cast<char>(length | 0x80);
    table += static_cast<char>(length);
    table += text;
}

/// Throws when the table ends too early.
class TableReader
{
public:
    explicit TableReader(std::string_view table) : rest(table) {}

    std::uint32_t ReadNumber()
    {
        std::uint32_t number = 0;
        for (int shift = 0; shift < 32; shift += 8)
            number |= std::uint32_t{ReadByte()} << shift;
        return number;
    }
    float ReadFloat() { return std::bit_cast<float>(ReadNumber()); }

    std::string ReadText()
    {
        std::size_t length = 0;
        // Five bytes at most: AC 02 gives 44 + (2 << 7) = 300, and a fifth byte with its high bit
        // still set leads to the throw.
        for (int shift = 0; shift < 35; shift += 7)
        {
            const std::uint8_t byte = ReadByte();
            length |= std::size_t{byte & 0x7Fu} << shift;
            if (byte < 0x80)
                return std::string(Take(length));
        }
        throw std::runtime_error("A text has no length");
    }

    std::size_t bytesLeft() const { return rest.size(); }

private:
    std::uint8_t ReadByte() { return static_cast<std::uint8_t>(Take(1).front()); }
    std::string_view Take(std::size_t length)
    {
        if (length > rest.size())
            throw std::runtime_error("The table is cut off");
        const std::string_view taken = rest.substr(0, length);
        rest.remove_prefix(length);
        return taken;
    }

    // What is still unread: a view into the caller's table, which has to outlive the reader.
    std::string_view rest;
};
}  // namespace

KVNAtlas::KVNAtlas(TexturePtr atlasTexture, std::vector<KVNAtlasSprite> sprites)
    : _atlasTexture(std::move(atlasTexture)), _sprites(std::move(sprites))
{
    for (KVNAtlasSprite& sprite : _sprites)
        sprite.atlas = this;
}

bool KVNAtlas::RegenerateAtlas(std::span<const TexturePtr> textures, Color backgroundColor, const Material* material)
{
    // Emptied before packing, since PackTextures leaves the texture alone when nothing fits, and
    // the old one would stay beside an empty list.
    _sprites.clear();
    _atlasTexture.reset();
    const KVNTexturePackerResults packed =
        KVNTexturePacker::PackTextures(_atlasTexture, textures, {}, backgroundColor, material);
    // Rectangles come in the order of the textures. A second picture of the same name still takes
    // up room in the texture but gets no sprite.
    for (std::size_t index = 0; index < packed.packedRects.size(); ++index)
        if (!ContainsSprite(textures[index]->name()))
            _sprites.push_back({this, textures[index]->name(), packed[index]});
    return !packed.IsEmpty();
}

const KVNAtlasSprite* KVNAtlas::Find(std::string_view name) const
{
    const auto found = std::ranges::find(_sprites, name, &KVNAtlasSprite::spriteName);
    return found == _sprites.end() ? nullptr : &*found;
}

// The pointer leads into the list of sprites, so it mustn't be kept across RegenerateAtlas or
// LoadFromFile.
const KVNAtlasSprite* KVNAtlas::operator[](std::string_view name) const
{
    const KVNAtlasSprite* sprite = Find(name);
    if (!sprite)
        Console::Error("Unable to load sprite name from atlas: " + std::string(name) +
                       " Count: " + std::to_string(_sprites.size()));
    return sprite;
}

bool KVNAtlas::SaveToFile(const std::filesystem::path& file) const
{
    if (!_atlasTexture || !validationString)
        return false;
    // Version, validation string, number of sprites, then each name with its four floats, bit for
    // bit. LoadFromFile reads in the same order, so a change here needs one there and a new
    // version.
    std::string table;
    Write(ATLAS_BIN_VERSION, table);
    Write(*validationString, table);
    Write(static_cast<std::uint32_t>(_sprites.size()), table);
    for (const KVNAtlasSprite& sprite : _sprites)
    {
        Write(sprite.spriteName, table);
        for (const float part :
            {sprite.spriteRect.x, sprite.spriteRect.y, sprite.spriteRect.width, sprite.spriteRect.height})
            Write(std::bit_cast<std::uint32_t>(part), table);
    }

    try
    {
        // The table comes last: without it, nobody takes a new picture for an old one.
        Files::Remove(TableOf(file));
        _atlasTexture->Draw(Vector2Int(_atlasTexture->size())).SavePng(PictureOf(file));
        Files::Write(TableOf(file), table);
        return true;
    }
    catch (const std::exception&)
    {
        return false;
    }
}

bool KVNAtlas::LoadFromFile(const std::filesystem::path& file, std::string_view validationCode)
{
    try
    {
        const std::optional<std::string> table = Files::Read(TableOf(file)), picture = Files::Read(PictureOf(file));
        if (!table || !picture)
            return false;
        TableReader reader(*table);
        if (reader.ReadNumber() != ATLAS_BIN_VERSION)
            return false;
        validationString = reader.ReadText();
        if (!Validate(validationCode))
            return false;

        const std::size_t count = reader.ReadNumber();
        // Checked before the vector is made, or a broken count could ask for a huge amount of
        // memory. With 170 bytes left there is room for 10 entries at most, so a count of 11 is
        // refused.
        if (count > reader.bytesLeft() / SMALLEST_ENTRY)
            return false;
        // Filled apart from the members: a table that breaks off midway, or a picture that makes
        // the lines below throw, leaves the old texture and sprites in place.
        std::vector<KVNAtlasSprite> sprites(count);
        for (KVNAtlasSprite& sprite : sprites)
        {
            sprite.atlas = this;
            sprite.spriteName = reader.ReadText();
            for (float Rect::*part : {&Rect::x, &Rect::y, &Rect::width, &Rect::height})
                sprite.spriteRect.*part = reader.ReadFloat();
            if (!IsInAtlas(sprite.spriteRect))
                return false;
        }
        _atlasTexture = Texture::FromPixels("KVNAtlas", Pixels::Decode(*picture));
        _sprites = std::move(sprites);
        return true;
    }
    catch (const std::exception&)
    {
        return false;
    }
}

bool KVNAtlas::DeleteAtlasFilesForPath(const std::filesystem::path& file)
{
    try
    {
        // The table goes first here too: if removing the picture then fails, what is left won't
        // load.
        Files::Remove(TableOf(file));
        Files::Remove(PictureOf(file));
        return true;
    }
    catch (const std::exception&)
    {
        return false;
    }
}
