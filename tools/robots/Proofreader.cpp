#include "robots/Proofreader.h"

#include "content/LocKey.h"
#include "content/texts/KVNLocalization.h"
#include "content/texts/LocStringExtentions.h"
#include "core/values/KVNTextFormat.h"
#include "engine/files/Assets.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"
#include "program/RobotPlayer.h"

namespace
{
/// In units: what can still be read on a small phone.
constexpr float SMALLEST_SIZE = 50;
/// A line is higher than its letters, by about this part of their size.
constexpr float AIR_IN_A_LINE = 0.3f;

std::string WayTo(const SceneObject& object)
{
    const SceneObject* parent = object.parent();
    return parent && parent->name != "canvas" ? WayTo(*parent) + "/" + object.name : object.name;
}

/// Empty when it looks well.
std::string FindBlemish(Label& label)
{
    const Vector2 room = label.rect().size();
    const float size = label.shownSize();
    TextBlock block;
    block.Shape(Markup::Read(label.text()), label.font ? label.font : Font::Standard());
    if (!block.BreakLines(size, label.wraps ? room.x : INFINITY))
        return "is torn within a word";
    if (block.extent().x > room.x + 1 || block.extent().y > room.y + AIR_IN_A_LINE * size)
        return "spills out of its place";
    if (size < label.size && size < SMALLEST_SIZE)
        return FormatText("has shrunk from {0} to {1}", label.size, size);
    return {};
}

/// The legal texts are shown in English to everybody.
bool IsLegalText(const std::string& text)
{
    return std::ranges::any_of(LOC_KEY_NAMES,
        [&](const EnumName<LocKey>& key)
        {
            const std::string_view name = key.name;
            if (!name.starts_with("VYK_GDPR_") && !name.starts_with("VYK_CCPA_CALIFORNIA_"))
                return false;
            const std::string pattern = GetEnglish(key.value);
            return text.starts_with(pattern.substr(0, pattern.find('{')));
        });
}

/// The stand-in server has its promotions in one language only.
bool IsPromotion(const std::string& text)
{
    constexpr std::size_t ENOUGH_TO_TELL = 18;
    static const std::string promotions = Assets::Read("server/promotions/configuration.json");
    return promotions.find(": \"" + (text + '"').substr(0, ENOUGH_TO_TELL)) != std::string::npos;
}

/// The panel that stands in for a game in an example.
bool IsForDevelopers(const std::string& way)
{
    return way.starts_with("/seasons/game/");
}

bool IsEnglishOnPurpose(const Label& label)
{
    const std::string way = WayTo(label.object());
    const bool isAd = way.find("adLibrary/") != way.npos || way.starts_with("nativeAd/");
    const bool comesFromOutside = isAd || !label.readsTags;
    return comesFromOutside || IsForDevelopers(way) || way.starts_with("LEGAL_MENU") ||
           label.text().starts_with("Version ") || IsLegalText(label.text());
}

/// In a language of other letters a word in Latin ones stands out, unless the translator chose it.
bool HasStayedEnglish(const std::string& text)
{
    const auto isLatin = [](char letter) { return (letter | 32) >= 'a' && (letter | 32) <= 'z'; };
    const auto isForeign = [](char letter) { return static_cast<unsigned char>(letter) >= 0xE3; };
    const auto isChosen = [&](const EnumName<LocKey>& key)
    {
        const std::string pattern = Get(key.value);
        const std::string start = pattern.substr(0, pattern.find('{'));
        return std::ranges::any_of(start, isLatin) && text.starts_with(start);
    };
    return std::ranges::count_if(text, isLatin) > 2 && std::ranges::none_of(text, isForeign) &&
           std::ranges::none_of(LOC_KEY_NAMES, isChosen);
}
}  // namespace

std::vector<std::string> Proofread(RobotPlayer& robot)
{
    std::vector<std::string> findings;
    const std::string modeBefore = KVNLocalization::currentLanguageMode();
    for (const KVNLocalization::Language& language : KVNLocalization::GetSupportedLanguages())
    {
        KVNLocalization::SetLanguage(language.code);
        robot.NextFrame();
        for (Label* label : robot.world.root().GetComponentsInChildren<Label>())
        {
            // What stands in the world has all the room it wants.
            if (label->text().empty() || !label->object().uiRect())
                continue;
            // The notice of new terms is in English everywhere, as the terms are.
            const bool linksToTerms = label->text().find("<link=\"TOS\">") != std::string::npos;
            const bool isBehind = language.code == "JA" && !linksToTerms && !IsEnglishOnPurpose(*label) &&
                                  !IsPromotion(label->text()) && HasStayedEnglish(label->text());
            if (const std::string blemish = isBehind ? "has stayed English" : FindBlemish(*label); !blemish.empty())
                findings.push_back(
                    FormatText("{0} {1}: \"{2}\" {3}", language.code, WayTo(label->object()), label->text(), blemish));
        }
    }
    KVNLocalization::SetLanguage(modeBefore);
    return findings;
}
