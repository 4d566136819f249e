/*
 * Answers requests for promotions from files in the content folder, which are read anew each time,
 * so edits show without a restart. Pictures need a plain name and a known extension. Trackers are
 * acknowledged and dropped.
 */
#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "server/Endpoints.h"

namespace
{
/// Empty for what is no picture.
std::string PictureTypeOf(const std::filesystem::path& file)
{
    const std::string extension = file.extension();
    if (extension == ".png" || extension == ".webp")
        return "image/" + extension.substr(1);
    return extension == ".jpg" ? "image/jpeg" : "";
}

/// Nothing that could lead out of the folder.
bool IsPlainName(std::string_view name)
{
    // Without a slash the name stays a single path component. Two dots alone would pass here, but
    // they have no picture extension and so are refused by the caller.
    constexpr std::string_view SIGNS = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_.";
    return name.size() <= 100 && name.find_first_not_of(SIGNS) == name.npos;
}
}  // namespace

HttpAnswer ServePromotions(const Call& call)
{
    const std::string text = Files::Read(call.content.folder / "promotions/configuration.json").value_or("");
    // A missing file gives an empty text, which throws here like broken JSON does;
    // StandInServer::Answer turns that into a 500.
    const auto configuration =
        nlohmann::ordered_json::parse(text, nullptr, /*allow_exceptions*/ true, /*ignore_comments*/ true);
    // Equal ids mean the client already has this configuration, so no body is sent. The stored id
    // has to be a JSON string, as a number never equals the parameter's text.
    if (configuration.at("validationId") == call.request.Parameter("validationId"))
        return {204};
    return {200, configuration.dump(), "application/json"};
}

HttpAnswer ServePromotionPicture(const Call& call)
{
    const std::string type = PictureTypeOf(call.name);
    if (IsPlainName(call.name) && !type.empty())
        if (auto picture = Files::Read(call.content.folder / "promotions/pictures" / call.name))
            return {200, std::move(*picture), type};
    return {404, "There is no such picture"};
}

HttpAnswer TakeTracker(const Call&)
{
    return {204};
}
