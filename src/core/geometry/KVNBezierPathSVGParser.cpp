/*
 * Turns the path data of an SVG drawing into a KVNBezierPath. ParsePathPoints gets the data out of
 * the XML and SplitPathData cuts it into letters and numbers. Pen then walks through these pieces,
 * remembering command, position and last control point, and adds a curve for each command that
 * draws. Pieces that are handed in directly skip the first two stages.
 */
#include "core/geometry/KVNBezierPathSVGParser.h"

#include <stdexcept>

#include "core/flow/KVNLogger.h"
#include "core/values/KVNNumberText.h"
#include "core/values/KVNXmlText.h"

namespace
{
constexpr std::string_view SVG_NAMESPACE = "http://www.w3.org/2000/svg";

bool IsDigit(char sign)
{
    return sign >= '0' && sign <= '9';
}

bool IsLetter(char sign)
{
    return (sign >= 'A' && sign <= 'Z') || (sign >= 'a' && sign <= 'z');
}

/// Each letter by itself, and numbers such as "-12.5"; what stands between them is dropped.
std::vector<std::string> SplitPathData(std::string_view data)
{
    std::vector<std::string> pieces;
    for (std::size_t at = 0; at < data.size();)
    {
        std::size_t end = at + 1;
        // A minus belongs to a number only if a digit follows. As it also ends the number before
        // it, "M10-5.5" becomes "M", "10", "-5.5".
        const bool isNumber = IsDigit(data[at]) || (data[at] == '-' && end < data.size() && IsDigit(data[end]));
        const auto skipDigits = [&]
        {
            while (end < data.size() && IsDigit(data[end]))
                ++end;
        };
        if (isNumber)
        {
            skipDigits();
            if (end < data.size() && data[end] == '.')
                ++end;
            skipDigits();
        }
        if (isNumber || IsLetter(data[at]))
            pieces.emplace_back(data.substr(at, end - at));
        at = end;
    }
    return pieces;
}

std::vector<std::string> ParsePathPoints(std::string_view text)
{
    const pugi::xml_document document = LoadDocumentFromXmlString(text);
    const pugi::xml_node svg = document.child("svg"), path = svg.child("path");
    // One check covers a missing drawing too: pugixml answers with empty nodes and attributes,
    // which can be asked further.
    if (svg.attribute("xmlns").value() != SVG_NAMESPACE || !path.attribute("d"))
        throw std::invalid_argument("there is no path in an SVG drawing");
    return SplitPathData(path.attribute("d").value());
}

/// Draws command by command, with a pen that stands where the last one ended.
class Pen
{
public:
    Pen(const std::vector<std::string>& pieces, float scaleFactor) : pieces(pieces), scaleFactor(scaleFactor) {}

    KVNBezierPath Draw()
    {
        // A command stays in force until the next letter, so "M 0 0 10 0 20 0" moves once and then
        // draws two lines. Empty pieces are passed over first, since front() needs a character.
        while (SkipEmpty(), next < pieces.size())
        {
            if (IsLetter(pieces[next].front()))
                TakeCommand();
            else if (!Perform())
                ++next;  // a number that belongs to nothing
        }
        // Moves the path out, so a Pen draws once.
        return std::move(path);
    }

private:
    void SkipEmpty()
    {
        while (next < pieces.size() && pieces[next].empty())
            ++next;
    }

    void TakeCommand()
    {
        const char letter = pieces[next++].front();
        // In ASCII the small letters come after the capitals. A small one means relative
        // coordinates: 'l' becomes a relative 'L'.
        isRelative = letter >= 'a';
        command = static_cast<char>(isRelative ? letter - 'a' + 'A' : letter);
    }

    /// False when the command draws nothing.
    bool Perform()
    {
        // Kept because 'M' changes `command`, while `lastDrawn` must name what was really carried
        // out.
        const char performed = command;
        switch (performed)
        {
        case 'M':
            position = Point();
            // Further pairs after a move are lines, as SVG has it.
            command = 'L';
            break;
        case 'L':
            LineTo(Point());
            break;
        case 'H':
            LineTo({Number() + (isRelative ? position.x : 0), position.y, 0});
            break;
        case 'V':
            // Upwards is positive here, so the number is subtracted: from y 5, a relative 30 leads
            // to -25.
            LineTo({position.x, (isRelative ? position.y : 0) - Number(), 0});
            break;
        case 'C':
        case 'S':
        {
            // The pieces are read in this order. Both points are relative to the same `position`,
            // which moves only in CurveTo.
            const Vector3 first = performed == 'C' ? Point() : Reflected('C', 'S'), second = Point();
            CurveTo(second, [&](Vector3 end) { return KVNBezierCurve(position, first, second, end); });
            break;
        }
        case 'Q':
        case 'T':
        {
            const Vector3 middle = performed == 'Q' ? Point() : Reflected('Q', 'T');
            CurveTo(middle, [&](Vector3 end) { return KVNBezierCurve(position, middle, end); });
            break;
        }
        // Commands not listed end here, as do numbers before the first letter; Draw then drops
        // those numbers one by one.
        default:
            return false;
        }
        lastDrawn = performed;
        return true;
    }

    float Number()
    {
        SkipEmpty();
        // A number that is missing or can't be read counts as 0, so data that breaks off still
        // gives a path.
        return next < pieces.size() ? ParseFloat(pieces[next++]).value_or(0) * scaleFactor : 0;
    }
    Vector3 Point()
    {
        const float x = Number(), y = -Number();
        return isRelative ? position + Vector3(x, y, 0) : Vector3(x, y, 0);
    }
    /// Goes on smoothly where the last command was of the same kind.
    Vector3 Reflected(char kind, char smoothKind) const
    {
        // Mirrors the control point at the pen: position (10, 0) and control (8, 3) give (12, -3).
        // After another kind of command, it is the position itself.
        return lastDrawn == kind || lastDrawn == smoothKind ? 2.0f * position - control : position;
    }

    void LineTo(Vector3 end)
    {
        path.AddBezierCurve({position, end});
        position = end;
    }
    template <class MakeCurve>
    void CurveTo(Vector3 lastControl, MakeCurve makeCurve)
    {
        // The end is read after the control points, and `position` moves last, because makeCurve
        // still takes it as the start.
        const Vector3 end = Point();
        path.AddBezierCurve(makeCurve(end));
        control = lastControl;
        position = end;
    }

    // Only referred to: the list must outlive the Pen.
    const std::vector<std::string>& pieces;
    float scaleFactor;
    std::size_t next = 0;
    char command = 0, lastDrawn = 0;
    bool isRelative = false;
    Vector3 position{0}, control{0};
    KVNBezierPath path;
};
}  // namespace

std::optional<KVNBezierPath> KVNBezierPathSVGParser::CreateBezierPathFromTextAsset(
    std::string_view text, float scaleFactor)
{
    try
    {
        return CreateBezierPathFromPathPoints(ParsePathPoints(text), scaleFactor);
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogErrorFormat("Error parsing SVG Path: {0}", problem.what());
        return std::nullopt;
    }
}

KVNBezierPath KVNBezierPathSVGParser::CreateBezierPathFromPathPoints(
    const std::vector<std::string>& pathPoints, float scaleFactor)
{
    return Pen(pathPoints, scaleFactor).Draw();
}
