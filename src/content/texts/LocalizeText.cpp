/*
 * Puts a localized text on a label, with the designer's size tags and the chosen letter case
 * applied on top. An override set by code goes before the component's own key. What the label gets
 * is a phrase with a function inside, so tags and case are worked out anew whenever it is asked
 * for its text. The designer's tags must be read from the label before its first text is written.
 */
#include "content/texts/LocalizeText.h"

#include "content/LocKey.h"
#include "content/texts/KVNLocalization.h"
#include "core/flow/KVNLogger.h"
#include "engine/basics/Text.h"
#include "engine/data/Fields.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(LocalizeText);

namespace
{
/// The first size tag from there on, up to its closing sign; empty when there is none.
std::string_view FindSizeTag(std::string_view text, std::size_t from)
{
    const std::size_t start = ToLower(text).find("<size=", from);
    const std::size_t end = text.find('>', start);
    return end == text.npos ? std::string_view() : text.substr(start, end - start);
}

// "<size=20>A</size><size=30>B" gives "<size=20" and "<size=30"; the search goes on one character
// after each start.
std::vector<std::string> ParseSizeTags(std::string_view text)
{
    std::vector<std::string> tags;
    for (auto tag = FindSizeTag(text, 0); !tag.empty(); tag = FindSizeTag(text, tag.data() - text.data() + 1))
        tags.emplace_back(tag);
    return tags;
}

// Tags are matched by position: the first gets the first replacement, and surplus ones on either
// side are left alone. The ">" stays in the text, as no tag includes it.
std::string ReplaceSizeTags(std::string text, const std::vector<std::string>& replacements)
{
    std::size_t place = 0;
    for (const std::string& replacement : replacements)
    {
        const std::string_view tag = FindSizeTag(text, place);
        if (tag.empty())
            break;
        // Taken before the replacement, since changing the text invalidates the view.
        place = tag.data() - text.data();
        text.replace(place, tag.size(), replacement);
        place += replacement.size();
    }
    return text;
}

std::string Modify(const std::string& text, StringModification modification)
{
    if (modification == StringModification::None)
        return text;
    const Culture& culture = KVNLocalization::currentCulture();
    return modification == StringModification::ToUpper ? culture.ToUpper(text) : culture.ToLower(text);
}
}  // namespace

void LocalizeText::DeclareFields(FieldList& fields)
{
    fields.Add("isSetInCode", &LocalizeText::isSetInCode);
    fields.Add("stringMod", &LocalizeText::stringMod);
    fields.Add("localizeId", &LocalizeText::localizeId);
    fields.Add("targetText", &LocalizeText::targetText);
}

void LocalizeText::RevertOverride()
{
    overridingText = {};
    ApplyLocalizationChange();
}

void LocalizeText::HandleLocalizationWillChange()
{
    // A label without a text to put back is not emptied, as it would stay blank.
    if (!isSetInCode && HasValidKey() && targetText)
        targetText->SetText(Phrase());
}

void LocalizeText::DoEnable()
{
    if (!isSetInCode || !overridingText.empty())
        ApplyLocalizationChange();
}

void LocalizeText::ApplyLocalizationChange()
{
    if (!targetText)
        targetText = GetComponent<Label>();
    if (!targetText)
        return KVNLogger::LogWarning("No text component was found on " + object().name);

    const Phrase text = overridingText.empty() ? Phrase(localizeId) : overridingText;
    if (text.empty())
        return;
    // Read only once: later the label holds a translation, whose tags are not the designer's.
    if (!origSizeTags)
        origSizeTags = ParseSizeTags(targetText->text());
    targetText->SetText(Phrase([text, sizeTags = *origSizeTags, modification = stringMod]
        { return Modify(ReplaceSizeTags(text.Say(), sizeTags), modification); }));
}
