/*
 * Keeps the last downloaded configuration on disk and gives it back only when its MD5 fits one
 * that was recorded for it. Write hands the work to the engine's file worker and passes the new
 * MD5 to the callback in a later frame, while Read and Delete work at once on the calling thread.
 * That MD5 is what Read later expects as savedMD5.
 */
#include "promotion/config/CrossPromoConfigFile.h"

#include "core/values/KVNHash.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "promotion/config/CrossPromoJsonConfigObject.h"

namespace
{
/// Of every byte: `CalcMD5` takes all letters beyond ASCII for the same.
std::string HexMD5(std::string_view bytes)
{
    constexpr std::string_view DIGITS = "0123456789abcdef";
    std::string text;
    for (const std::uint8_t byte : Md5(bytes))
        text += {DIGITS[byte / 16], DIGITS[byte % 16]};
    return text;
}
}  // namespace

void CrossPromoConfigFile::Write(std::string content, std::function<void(std::optional<std::string>)> onWritten) const
{
    Engine& engine = Engine::instance();
    // The task takes copies of this object and its text, so neither has to outlive the call.
    engine.fileWorker().Do([&engine, *this, content = std::move(content), onWritten = std::move(onWritten)]() mutable
        { engine.CallNextFrame(std::bind_front(std::move(onWritten), WriteNow(content))); });
}

std::optional<std::string> CrossPromoConfigFile::WriteNow(const std::string& content) const
{
    try
    {
        // The MD5 first: if the program ends in between, the old file still fits the one in the save.
        const std::string md5 = HexMD5(content);
        Files::Write(md5File(), md5);
        Files::Write(file, content);
        return md5;
    }
    catch (const FileError&)
    {
        return std::nullopt;
    }
}

std::optional<std::string> CrossPromoConfigFile::Read(const std::string& savedMD5) const
{
    std::optional<std::string> content = Files::Read(file, CrossPromoJsonConfigObject::MAX_BYTES);
    if (!content)
        return std::nullopt;
    const std::string md5 = HexMD5(*content);
    // The file beside it is read only when the saved MD5 doesn't fit. An empty optional is unequal
    // to every text, so without that file the content is refused.
    if (md5 != savedMD5 && md5 != Files::Read(md5File(), CrossPromoJsonConfigObject::MAX_BYTES))
        return std::nullopt;
    return content;
}

void CrossPromoConfigFile::Delete() const
{
    if (!std::filesystem::exists(file.parent_path()))
        return;
    Files::Remove(file);
    Files::Remove(md5File());
}
