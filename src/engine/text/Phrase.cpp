#include "engine/text/Phrase.h"

#include "engine/data/ValueTypes.h"

void FromText(std::string_view text, Phrase& phrase)
{
    // Set first, so that a misspelt key shows on the screen as well.
    phrase = std::string(text);
    if (!text.starts_with('@'))
        return;
    std::optional<Phrase> found = Phrase::findByKey ? Phrase::findByKey(text.substr(1)) : std::nullopt;
    if (!found)
        throw FieldError("There is no text with the key " + std::string(text.substr(1)));
    phrase = std::move(*found);
}
