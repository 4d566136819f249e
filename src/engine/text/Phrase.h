#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// Something to tell the player: fixed letters, or a way to say it in whatever language is spoken at that moment.
///
/// Hand on phrases rather than finished texts, and the label that shows them in the end follows the language.
class Phrase
{
public:
    Phrase() = default;
    Phrase(std::string letters) : letters(std::move(letters)) {}
    Phrase(const char* letters) : letters(letters) {}
    /// From the key of a text: any type with a `ToPhrase` beside it.
    template <class Key>
    requires std::is_enum_v<Key> Phrase(Key key) : Phrase(ToPhrase(key)) {}
    /// The function is kept and asked again, so it holds copies of what it needs.
    explicit Phrase(std::function<std::string()> say) : say(std::move(say)) {}

    std::string Say() const { return say ? say() : letters; }
    bool empty() const { return !say && letters.empty(); }
    /// A friend, so that plain texts don't find it by turning into phrases.
    friend std::string ToText(const Phrase& phrase) { return phrase.Say(); }

    /// Knows what "@KEY" stands for in data files; the game sets it.
    static inline std::optional<Phrase> (*findByKey)(std::string_view key) = nullptr;

private:
    std::string letters;
    std::function<std::string()> say;
};

/// In a data file: "@KEY", or else the letters as they stand.
void FromText(std::string_view text, Phrase& phrase);
