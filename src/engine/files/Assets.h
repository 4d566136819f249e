#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

/// Where the files are that designers edit: `assets/`, found beside the program or above it.
namespace Assets
{
std::filesystem::path Folder();
void SetFolder(std::filesystem::path folder);
/// A second folder that is searched first, for a program with files of its own; an empty path is none.
void SetOverlay(std::filesystem::path folder);
/// Those that are searched, in that order.
std::vector<std::filesystem::path> Folders();
std::filesystem::path Path(std::string_view relative);
/// The whole file. Throws a `std::runtime_error` when there is none.
std::string Read(std::string_view relative);
}  // namespace Assets
