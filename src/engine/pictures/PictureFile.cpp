/*
 * Reads the size that a picture file states, without decoding it, and refuses files by that size
 * and by their structure. ReadSize tries the PNG, JPEG and WebP readers in turn, each of which
 * first looks for its format's marks. They read through Bytes, so a short file yields zeros and no
 * access beyond its end.
 */
#include "engine/pictures/PictureFile.h"

#include <cstddef>
#include <cstdint>
#include <stdexcept>

namespace
{
/// Numbers out of a file that may end anywhere: beyond its end there is only 0.
class Bytes
{
public:
    explicit Bytes(std::string_view file) : file(file) {}

    bool HasText(std::size_t at, std::string_view text) const
    {
        // The first test is needed because `substr` throws when it starts beyond the end.
        return at <= file.size() && file.substr(at).starts_with(text);
    }
    int Byte(std::size_t at) const { return at < file.size() ? static_cast<std::uint8_t>(file[at]) : 0; }
    int BigEndian16(std::size_t at) const { return Byte(at) << 8 | Byte(at + 1); }
    std::size_t BigEndian32(std::size_t at) const { return std::size_t(BigEndian16(at)) << 16 | BigEndian16(at + 2); }
    int LittleEndian16(std::size_t at) const { return Byte(at + 1) << 8 | Byte(at); }
    int LittleEndian24(std::size_t at) const { return Byte(at + 2) << 16 | LittleEndian16(at); }
    std::size_t size() const { return file.size(); }

private:
    std::string_view file;
};

constexpr std::string_view PNG_MARK = "\x89PNG\r\n\x1a\n";

/// Each chunk is its length, its name, its content and a check sum.
bool HasAllChunks(const Bytes& png)
{
    // The 12 bytes are length, name and check sum, 4 each. A first chunk with 13 bytes of content
    // leads from 8 to 33. A chunk that claims more than the file has ends the loop, and the answer
    // is false.
    for (std::size_t at = PNG_MARK.size(); at + 12 <= png.size(); at += 12 + png.BigEndian32(at))
        if (png.HasText(at + 4, "IEND"))
            return true;
    return false;
}

std::optional<Vector2Int> PngSize(const Bytes& bytes)
{
    if (!bytes.HasText(0, PNG_MARK) || !bytes.HasText(12, "IHDR"))
        return std::nullopt;
    // A side beyond the range of int stays huge this way; turned negative, it would slip under the
    // limit in Check.
    const auto length = [&](std::size_t at) { return std::min<std::size_t>(bytes.BigEndian32(at), INT32_MAX); };
    return Vector2Int(length(16), length(20));
}

std::optional<Vector2Int> JpegSize(const Bytes& bytes)
{
    if (!bytes.HasText(0, "\xFF\xD8"))
        return std::nullopt;
    // Segments follow each other until the one that begins the picture.
    for (std::size_t at = 2; at + 9 < bytes.size() && bytes.Byte(at) == 0xFF;)
    {
        const int marker = bytes.Byte(at + 1);
        const bool isFrame = marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
        // The height is stored before the width, and the loop's condition has made sure that both
        // are there.
        if (isFrame)
            return Vector2Int(bytes.BigEndian16(at + 7), bytes.BigEndian16(at + 5));
        // A repeated 0xFF is mere filling. Otherwise the length counts its own two bytes but not
        // the two of the marker: 16 means 18 onwards.
        at += marker == 0xFF ? 1 : 2 + static_cast<std::size_t>(bytes.BigEndian16(at + 2));
    }
    return std::nullopt;
}

std::optional<Vector2Int> WebpSize(const Bytes& bytes)
{
    if (!bytes.HasText(0, "RIFF") || !bytes.HasText(8, "WEBP"))
        return std::nullopt;
    if (bytes.HasText(12, "VP8X"))
        return Vector2Int(bytes.LittleEndian24(24) + 1, bytes.LittleEndian24(27) + 1);
    if (bytes.HasText(12, "VP8L"))
    {
        // Both sides are stored less 1 in 14 bits each, and the height begins in the top two bits
        // of `low`. With 0x4063 and 12, the width is 99 + 1 and the height (1 | 48) + 1, so 100 by
        // 50.
        const int low = bytes.LittleEndian16(21), high = bytes.LittleEndian16(23);
        return Vector2Int((low & 0x3FFF) + 1, (low >> 14 | (high & 0xFFF) << 2) + 1);
    }
    if (bytes.HasText(12, "VP8 "))
        return Vector2Int(bytes.LittleEndian16(26) & 0x3FFF, bytes.LittleEndian16(28) & 0x3FFF);
    return std::nullopt;
}
}  // namespace

std::optional<Vector2Int> PictureFile::ReadSize(std::string_view file)
{
    const Bytes bytes(file);
    for (const auto& sizeIn : {PngSize, JpegSize, WebpSize})
        if (const auto size = sizeIn(bytes))
            return size;
    return std::nullopt;
}

void PictureFile::Check(std::string_view file)
{
    constexpr int LONGEST_SIDE = 8192;
    // A file of no known format counts as size 0 and so passes the limit. At the limit, 8192 by
    // 8192 pixels take 256 MiB.
    const Vector2Int size = ReadSize(file).value_or(Vector2Int(0));
    if (std::max(size.x, size.y) > LONGEST_SIDE)
        throw std::runtime_error("This picture is too large");
    // The decoder goes by the first letters alone.
    if (file.starts_with(PNG_MARK.substr(0, 4)) && (size.x == 0 || !HasAllChunks(Bytes(file))))
        throw std::runtime_error("This picture is cut off");
    // It would take this for a drawing, which may be of any size, whatever the first bytes say.
    if (ReadSize(file) && file.substr(0, file.find('\0')).find("<svg") != std::string_view::npos)
        throw std::runtime_error("This picture hides a drawing");
}
