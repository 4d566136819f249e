#include "puzzle/Drawing.h"

#include <algorithm>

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
        words.emplace_back(line.substr(start, end - start));
        start = line.find_first_not_of(SPACES, end);
    }
    return words;
}
}  // namespace

std::vector<Drawing> Drawing::ReadFile(const std::filesystem::path& file)
{
    const std::optional<std::string> text = Files::Read(file);
    if (!text)
        throw std::runtime_error("Can't read " + file.string());
    try
    {
        return ReadText(*text);
    }
    catch (const std::exception& problem)
    {
        throw std::runtime_error(file.string() + ", " + problem.what());
    }
}

std::vector<Drawing> Drawing::ReadText(std::string_view text)
{
    std::vector<Drawing> drawings;
    bool isInDrawing = false;
    int lineNumber = 0;
    while (!text.empty())
    {
        std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        ++lineNumber;
        if (line.ends_with('\r'))
            line.remove_suffix(1);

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
        std::vector<std::string>& rows = drawings.back().rows;
        if (!rows.empty() && rows[0].size() != line.size())
            throw std::runtime_error("line " + std::to_string(lineNumber) + ": the rows differ in length");
        rows.emplace_back(line);
    }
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
