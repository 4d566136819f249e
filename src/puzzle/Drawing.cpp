/*
 * Reads text line by line into drawings, each a heading with the rows below it, and turns rows
 * into grids of cells. ReadFile only fetches the text; ReadText does the splitting and drops
 * uneven drawings at the end, so that Cells can rely on rows of one length.
 */
#include "puzzle/Drawing.h"

#include <algorithm>

#include "core/flow/KVNLogger.h"
#include "engine/files/Files.h"

namespace
{
std::vector<std::string> WordsOf(std::string_view line)
{
    constexpr const char* SPACES = " \t";
    std::vector<std::string> words;
    for (std::size_t start = line.find_first_not_of(SPACES); start != line.npos;)
    {
        const std::size_t end = line.find_first_of(SPACES, start);
        // For the last word `end` is npos: substr then takes the rest, and the next search finds
        // nothing and ends the loop.
        words.emplace_back(line.substr(start, end - start));
        start = line.find_first_not_of(SPACES, end);
    }
    return words;
}

bool IsUneven(const Drawing& drawing, std::string_view source)
{
    // Never called for a drawing without rows, so rows[0] exists here.
    const auto differs = [&](const std::string& row) { return row.size() != drawing.rows[0].size(); };
    const bool isUneven = std::ranges::any_of(drawing.rows, differs);
    if (isUneven)
        KVNLogger::LogErrorFormat("{0}, line {1}: the rows differ in length", source, drawing.line);
    return isUneven;
}
}  // namespace

std::vector<Drawing> Drawing::ReadFile(const std::filesystem::path& file)
{
    const std::optional<std::string> text = Files::Read(file);
    if (!text)
        throw std::runtime_error("Can't read " + file.string());
    return ReadText(*text, file.string());
}

std::vector<Drawing> Drawing::ReadText(std::string_view text, std::string_view source)
{
    std::vector<Drawing> drawings;
    bool isInDrawing = false;
    int lineNumber = 0;
    while (!text.empty())
    {
        std::string_view line = text.substr(0, text.find('\n'));
        // Must come before the '\r' is cut off, since the length has to include it: "X.\r\n" loses
        // 3 + 1 characters. The minimum serves a last line without a line break.
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        ++lineNumber;
        if (line.ends_with('\r'))
            line.remove_suffix(1);

        // Skipped before the other tests, so a remark within a drawing doesn't end it.
        if (line.starts_with("# "))
            continue;
        if (line.empty())
        {
            isInDrawing = false;
            continue;
        }
        if (!isInDrawing)
        {
            drawings.push_back({.heading = WordsOf(line), .line = lineNumber});
            isInDrawing = true;
            continue;
        }
        drawings.back().rows.emplace_back(line);
    }
    std::erase_if(drawings, [&](const Drawing& drawing) { return IsUneven(drawing, source); });
    return drawings;
}

KVN2DBoolArray Drawing::Cells() const
{
    KVN2DBoolArray cells(width(), height());
    for (int y = 0; y < height(); ++y)
        for (int x = 0; x < width(); ++x)
            cells.Set(x, y, rows[y][x] != '.');
    return cells;
}
