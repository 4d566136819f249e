// The boards are a calendar of two years, drawn like the game's own. A board's id begins with its day: "02-14-heart".

#include <charconv>
#include <cstdio>
#include <optional>

#include <nlohmann/json.hpp>

#include "puzzle/BoardText.h"
#include "puzzle/Drawing.h"
#include "server/Endpoints.h"
#include "server/Signing.h"

namespace
{
// A request has to carry this number as its parameter v, and the record repeats it as its version.
constexpr int RECORD_VERSION = 2;

// The order of the members counts: ReadChallenge fills them and RecordOf takes them apart by
// position.
struct Challenge
{
    int year = 0, month = 0, day = 0;
    bool isHard = false;
};

bool IsSigned(const Call& call)
{
    // The values are joined without names or separators, in the alphabetical order of their names,
    // with the salt last. For d=14, h=True, m=2, v=2, y=2025 the digest is taken of 14True222025
    // and the salt.
    std::string text;
    for (const char* name : {"d", "h", "m", "v", "y"})
        text += call.request.Parameter(name);
    return Signing::Matches(call.request.Parameter("signature"), Signing::Md5Hex(text + call.content.dailyBoardSalt));
}

/// 0 unless it is a number from 1 to the highest.
int ReadNumber(const std::string& text, int highest)
{
    // Stays 0 when the text has no digits or the number overflows. Text left over after the
    // digits, as in 7x, also gives 0, while 07 gives 7.
    int number = 0;
    const char* end = std::from_chars(text.data(), text.data() + text.size(), number).ptr;
    return end == text.data() + text.size() && number >= 1 && number <= highest ? number : 0;
}

std::optional<Challenge> ReadChallenge(const HttpRequest& request)
{
    const std::string hard = request.Parameter("h");
    const Challenge challenge{ReadNumber(request.Parameter("y"), 9999), ReadNumber(request.Parameter("m"), 12),
        ReadNumber(request.Parameter("d"), 31), hard == "True"};
    // A part that ReadNumber refused is 0 and fails here, as does a day its month lacks: February
    // 29 passes for 2024 but not for 2025.
    const bool isDay = challenge.year > 0 && (std::chrono::year(challenge.year) / challenge.month / challenge.day).ok();
    if (!isDay || (hard != "True" && hard != "False") || request.Parameter("v") != std::to_string(RECORD_VERSION))
        return std::nullopt;
    return challenge;
}

std::optional<Board> FindBoard(const Challenge& challenge, const ServerContent& content)
{
    // Only whether the year is even or odd counts, so 2025 and 2027 share their boards. February
    // 14, 2025 in hard mode is looked up in hard-odd-years.txt under 02-14-.
    const std::string file =
        std::string(challenge.isHard ? "hard" : "normal") + (challenge.year % 2 == 0 ? "-even" : "-odd") + "-years.txt";
    char day[32];
    std::snprintf(day, sizeof day, "%02d-%02d-", challenge.month, challenge.day);
    for (const Drawing& drawing : Drawing::ReadFile(content.folder / "boards" / file))
        if (drawing.heading.front().starts_with(day))
            return BoardFromDrawing(drawing, *content.cats);
    return std::nullopt;
}

nlohmann::ordered_json RecordOf(const Challenge& challenge, const Board& board)
{
    const auto& [year, month, day, isHard] = challenge;
    nlohmann::ordered_json cats;
    for (const Board::BoardSolutionCatPosition& cat : board.cats)
        cats.push_back({{"x", cat.xCoord}, {"y", cat.yCoord}, {"type", static_cast<int>(cat.type)},
            {"isRedHerring", cat.isRedHerring}});
    // Doubling the date leaves the last bit for the mode, so a day's two boards get different ids:
    // 20250214 becomes 40500428, or 40500429 when hard.
    return {{"version", RECORD_VERSION}, {"id", (year * 10000 + month * 100 + day) * 2 + (isHard ? 1 : 0)},
        {"date", std::to_string(month) + "/" + std::to_string(day) + "/" + std::to_string(year)},
        {"isHardMode", isHard},
        {"boardShape",
            {{"_width", board.shape.width()}, {"_height", board.shape.height()}, {"data", board.shape.GetData()}}},
        {"cats", cats}};
}
}  // namespace

HttpAnswer ServeDailyBoard(const Call& call)
{
    // The signature comes first, so an unsigned request learns nothing about which days have
    // boards.
    if (!IsSigned(call))
        return {403, "The signature is wrong"};
    const std::optional<Challenge> challenge = ReadChallenge(call.request);
    const std::optional<Board> board = challenge ? FindBoard(*challenge, call.content) : std::nullopt;
    if (!board)
        return {404, "There is no board for that day"};
    return {200, RecordOf(*challenge, *board).dump(), "application/json"};
}
