/*
 * Keeps a list of log lines and passes it to the layout variants of the view. Each showing takes a
 * new list from readLog, and the buttons work on that copy: Clear empties it, Search brings the
 * text typed in the visible layout to all of them, and E-mail turns the list into a mailto
 * address.
 */
#include "standard/log/VYKLogViewController.h"

#include "core/values/KVNTextFormat.h"
#include "engine/Engine.h"
#include "network/KVNNetworkingManager.h"

REGISTER_COMPONENT(VYKLogViewController);

namespace
{
/// The text's beginning, without half a letter at its end.
std::string Cut(const std::string& text, std::size_t size)
{
    if (text.size() <= size)
        return text;
    // In UTF-8 the bytes after a letter's first look like 10xxxxxx. While the cut would fall on
    // one, it moves back: with size 100 and a two-byte letter at bytes 99 and 100, the text ends
    // after 99 bytes.
    while (size > 0 && (text[size] & 0xC0) == 0x80)
        --size;
    return text.substr(0, size);
}

/// The records of one analytics service are long: their beginning tells enough, and which event it is.
std::string Shorten(const std::string& line)
{
    constexpr std::size_t LONGEST = 100;
    constexpr std::string_view EVENT = "td_session_event";
    if (!line.starts_with("Treasure Data event") || line.size() <= LONGEST)
        return line;
    const std::string beginning = Cut(line, LONGEST);
    if (beginning.find(EVENT) != std::string::npos)
        return beginning + "...";
    for (const std::string_view piece : SplitText(line, "("))
        if (piece.find(EVENT) != std::string_view::npos)
        {
            // The 5 is the length of the dots, space and bracket put before the piece. A piece of
            // 30 bytes leaves 65 for the beginning; one longer than 95 leaves none, and min keeps
            // the unsigned subtraction from wrapping.
            const std::size_t room = LONGEST - 5;
            return Cut(line, room - std::min(room, piece.size())) + "... (" + std::string(piece) + "...";
        }
    return beginning + "...";
}
}  // namespace

void VYKLogViewController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutView::Init(currentLayout, supportedLayouts);
    ForEachLayout(
        [this](VYKLogViewElements& elements)
        {
            elements.SetDoneButtonCallback([this] { OnDoneButtonPressed(); });
            elements.SetClearButtonCallback([this] { OnClearButtonPressed(); });
            elements.SetEmailButtonCallback([this] { OnEmailButtonPressed(); });
            elements.SetSearchButtonCallback([this] { OnSearchButtonPressed(); });
        });
}

void VYKLogViewController::ViewWillBeShown()
{
    logStatements = readLog ? readLog() : std::vector<std::string>();
    LoadEntries();
}

void VYKLogViewController::LoadEntries()
{
    ForEachLayout([this](VYKLogViewElements& elements) { elements.LoadEntries(logStatements); });
}

void VYKLogViewController::OnDoneButtonPressed()
{
    // The callback may dismiss the view, which destroys it together with this member, so a copy is
    // called.
    if (const auto callback = delOnDoneButtonPressed)
        callback();
}

void VYKLogViewController::OnClearButtonPressed()
{
    // Empties only this copy; the next showing asks readLog again.
    logStatements.clear();
    LoadEntries();
}

void VYKLogViewController::OnSearchButtonPressed()
{
    const std::string wanted = currentlyDisplayedElement()->GetSearchInputFieldText();
    ForEachLayout([&](VYKLogViewElements& elements) { elements.InputSearch(wanted); });
}

void VYKLogViewController::OnEmailButtonPressed()
{
    Engine::instance().application().OpenAddress(
        "mailto:?subject=&body=" + KVNNetworkingManager::UrlEncode(ComposeEmail(logStatements)));
}

std::string VYKLogViewController::ComposeEmail(const std::vector<std::string>& logStatements)
{
    constexpr std::size_t LONGEST_BODY = 32760;
    std::string body = "(Sorted by newest first):\n\n";
    for (auto line = logStatements.rbegin(); line != logStatements.rend(); ++line)
        body += Shorten(*line) + "\n\n";
    return Cut(body, LONGEST_BODY);
}
