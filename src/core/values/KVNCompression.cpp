/*
 * Packs texts with zlib's deflate and writes them as Base64, and does the reverse. Both directions
 * set up a stream and hand it to Run, which collects the output block by block. Whatever Run
 * throws is caught and logged by the caller, which then answers with an empty text.
 */
#include "core/values/KVNCompression.h"

#include <array>
#include <memory>
#include <optional>
#include <stdexcept>

#include <zlib.h>

#include "core/flow/KVNLogger.h"
#include "engine/basics/Base64.h"
#include "engine/basics/Text.h"

namespace
{
// A negative window size asks zlib for bare deflate data. Both directions must use the same value.
constexpr int RAW = -MAX_WBITS;  // without the library's own header and checksum
constexpr std::size_t LARGEST_TEXT = 64 << 20;

/// Feeds the text to the library until it says that all is out.
template <class Step>
std::string Run(z_stream& stream, std::string_view input, Step step)
{
    std::string output;
    std::array<char, 16 * 1024> block;
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(input.data()));
    stream.avail_in = static_cast<uInt>(input.size());
    for (int result = Z_OK; result != Z_STREAM_END;)
    {
        stream.next_out = reinterpret_cast<Bytef*>(block.data());
        stream.avail_out = block.size();
        // The whole input is there from the start, so each call may ask to finish; only a full
        // block makes another round necessary.
        result = step(&stream, Z_FINISH);
        const std::size_t written = block.size() - stream.avail_out;
        output.append(block.data(), written);
        // Z_BUF_ERROR after some output means that the block was too small. Without output no
        // progress is possible, as when the input breaks off early, and going on would loop for
        // ever.
        const bool goesOn = result == Z_STREAM_END || result == Z_OK || (result == Z_BUF_ERROR && written > 0);
        if (!goesOn)
            throw std::runtime_error("The compressed text is damaged");
        if (output.size() > LARGEST_TEXT)
            throw std::runtime_error("The compressed text is too long");
    }
    return output;
}
}  // namespace

std::string CompressStringToBase64String(std::string_view text)
{
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, RAW, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        return {};
    // Frees zlib's state on every way out, also when Run throws.
    const std::unique_ptr<z_stream, decltype(&deflateEnd)> end(&stream, deflateEnd);
    try
    {
        return ToBase64(Run(stream, text, deflate));
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogException(problem);
        return {};
    }
}

std::string DecompressStringFromBase64String(std::string_view compressed)
{
    z_stream stream{};
    if (inflateInit2(&stream, RAW) != Z_OK)
        return {};
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
    try
    {
        const std::optional<std::string> bytes = FromBase64(compressed);
        if (!bytes)
            throw std::invalid_argument("The text is not valid Base64");
        return ToValidUtf8(Run(stream, *bytes, inflate));
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogException(problem);
        return {};
    }
}
