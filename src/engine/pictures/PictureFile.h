#pragma once

#include <optional>
#include <string_view>

#include "engine/basics/Values.h"

/// Looks at a picture that came from outside before anybody spends memory on it.
namespace PictureFile
{
/// The size in pixels that a PNG, JPEG or WebP file states in its first bytes; nothing for any other file.
std::optional<Vector2Int> ReadSize(std::string_view file);
/// Throws for what would make the decoder hang or take all memory: a PNG that is cut off, or a huge picture.
void Check(std::string_view file);
}  // namespace PictureFile
