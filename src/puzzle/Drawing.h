#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/KVN2DArray.h"

/// A heading and the rows of cells drawn below it: how cats and boards stand in their files.
///
///     thinLBlock CAT_THIN_L_BLOCK_NAME
///     X.
///     XX
///
/// An empty line ends a drawing. A line that begins with "# " is a remark. A drawing whose rows differ in length is
/// logged and left out.
struct Drawing
{
    static std::vector<Drawing> ReadFile(const std::filesystem::path& file);
    static std::vector<Drawing> ReadText(std::string_view text, std::string_view source);

    /// The words of the heading.
    std::vector<std::string> heading;
    /// All of one length.
    std::vector<std::string> rows;
    /// The heading's line in the file.
    int line = 0;

    int width() const { return rows.empty() ? 0 : static_cast<int>(rows[0].size()); }
    int height() const { return static_cast<int>(rows.size()); }
    /// True for everything but a dot.
    KVN2DBoolArray Cells() const;
};
