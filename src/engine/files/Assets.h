#pragma once

#include <filesystem>
#include <string>
#include <string_view>

/// Where the files are that designers edit: `assets/`, found beside the program or above it.
namespace Assets
{
std::filesystem::path Folder();
void SetFolder(std::filesystem::path folder);
inline std::filesystem::path Path(std::string_view relative)
{
    return Folder() / relative;
}
/// The whole file. Throws a `std::runtime_error` when there is none.
std::string Read(std::string_view relative);
}  // namespace Assets
