/*
 * Asks fontconfig for an installed font that can stand in where the standard font lacks letters.
 * The letters missing from the given texts are gathered first, and serve twice: as a wish in the
 * search pattern and as a strict test of what the search returns.
 */
#include "engine/text/SystemFonts.h"

#include <memory>

#include <fontconfig/fontconfig.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include "engine/text/Font.h"

namespace
{
// Turns a C library's destroy function into a deleter type, so that the pointers below free their
// objects on every way out.
template <auto Destroy>
struct Destroyer
{
    void operator()(auto* thing) const { Destroy(thing); }
};
using CharSetPtr = std::unique_ptr<FcCharSet, Destroyer<FcCharSetDestroy>>;
using PatternPtr = std::unique_ptr<FcPattern, Destroyer<FcPatternDestroy>>;

CharSetPtr FindMissingLetters(std::string_view texts)
{
    CharSetPtr letters(FcCharSetCreate());
    const auto length = static_cast<std::int32_t>(texts.size());
    for (std::int32_t place = 0; place < length;)
    {
        UChar32 letter;
        // Moves `place` past the whole letter, which is why the loop has no step of its own.
        U8_NEXT(texts.data(), place, length, letter);
        if (u_isalpha(letter) && !Font::Standard()->Has(static_cast<char32_t>(letter)))
            FcCharSetAddChar(letters.get(), static_cast<FcChar32>(letter));
    }
    return letters;
}
}  // namespace

std::string SystemFonts::Find(const std::string& language, const std::string& family, std::string_view texts)
{
    // When nothing is missing the set is empty and the subset test below passes for any font.
    const CharSetPtr letters = FindMissingLetters(texts);
    // Regular, since labels widen the letters themselves. Of a font with variable weight that is a face of its own.
    const PatternPtr wanted(FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family.c_str(), FC_FAMILY, FcTypeString,
        "sans-serif", FC_LANG, FcTypeString, language.c_str(), FC_CHARSET, FcTypeCharSet, letters.get(), FC_WEIGHT,
        FcTypeInteger, FC_WEIGHT_REGULAR, FC_SCALABLE, FcTypeBool, FcTrue, FC_VARIABLE, FcTypeBool, FcFalse, nullptr));
    // Both substitutions must come before the match: they apply the user's configuration and fill
    // in what the pattern leaves open.
    FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
    FcDefaultSubstitute(wanted.get());

    // The nearest, however far that is.
    FcResult result;
    const PatternPtr font(FcFontMatch(nullptr, wanted.get(), &result));
    // `itsLetters` and `file` point into `font`, so they are valid only as long as it lives; the
    // result is copied out before that.
    FcCharSet* itsLetters = nullptr;
    FcChar8* file = nullptr;
    int index = 0;
    const bool isFont = font && FcPatternGetCharSet(font.get(), FC_CHARSET, 0, &itsLetters) == FcResultMatch &&
                        FcPatternGetString(font.get(), FC_FILE, 0, &file) == FcResultMatch &&
                        FcPatternGetInteger(font.get(), FC_INDEX, 0, &index) == FcResultMatch;
    // A match is no promise that the letters are there, so a font that lacks even one of them is
    // turned down.
    if (!isFont || !FcCharSetIsSubset(letters.get(), itsLetters))
        return {};
    // The index picks a face within a file that holds several: the first is the file's path
    // followed by "#0".
    return reinterpret_cast<const char*>(file) + ("#" + std::to_string(index));
}
