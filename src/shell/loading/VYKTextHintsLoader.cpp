/*
 * Keeps the tips in the preferences as one text, together with the index of the one whose turn it
 * is. `KeepHints` stores a text for later, `ShowHintIfAble` shows one tip and moves the index on,
 * and the label's enabled state tells whether a tip is showing.
 */
#include "shell/loading/VYKTextHintsLoader.h"

#include <algorithm>

#include "content/texts/KVNLocalization.h"
#include "core/save/KVNPreferences.h"
#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(VYKTextHintsLoader);

namespace
{
constexpr const char* HINTS_TEXT_KEY = "Hints";
constexpr const char* CURRENT_HINT_INDEX_KEY = "Hint_Index";
constexpr char HINT_DELIMITER = '{';

/// An empty tip keeps its turn.
std::vector<std::string> SplitHints(const std::string& text)
{
    // Starts with one tip, so a text without a delimiter is a single tip. `a{{b` gives `a`, an
    // empty one and `b`.
    std::vector<std::string> hints(1);
    for (const char letter : text)
        if (letter == HINT_DELIMITER)
            hints.emplace_back();
        else
            hints.back() += letter;
    return hints;
}
}  // namespace

// The index is left as it is; `ShowHintIfAble` copes if the new list is shorter.
void VYKTextHintsLoader::KeepHints(std::string hints)
{
    Engine::instance().preferences().SetText(HINTS_TEXT_KEY, std::move(hints));
    FlushPreferencesSoon();
}

void VYKTextHintsLoader::ShowHintIfAble()
{
    Preferences& preferences = Engine::instance().preferences();
    const std::string text = preferences.GetText(HINTS_TEXT_KEY);
    if (text.empty() || !KVNLocalization::IsLanguageEnglish())
        return HideHint();

    const std::vector<std::string> hints = SplitHints(text);
    int index = preferences.GetInt(CURRENT_HINT_INDEX_KEY);
    // After the last of three tips the stored index is 3, which leads back to 0 here.
    if (index < 0 || index >= std::ssize(hints))
        index = 0;
    Need<Label>().SetText(hints[index]);
    Need<Label>().SetEnabled(true);
    preferences.SetInt(CURRENT_HINT_INDEX_KEY, index + 1);
    FlushPreferencesSoon();
}

void VYKTextHintsLoader::HideHint()
{
    Need<Label>().SetEnabled(false);
}

bool VYKTextHintsLoader::isShowingHint() const
{
    return Need<Label>().isEnabled();
}

void VYKTextHintsLoader::SetHintTextSize(float textSize, float marginSize)
{
    Need<Label>().size = textSize;
    // The right offset is negative because it points inwards: a margin of 40 gives 40 and -40. The
    // vertical offsets are kept.
    rect().SetOffsets({marginSize, rect().offsetMin().y}, {-marginSize, rect().offsetMax().y});
}
