#pragma once

#include "content/texts/KVNLocalization.h"
#include "engine/text/Phrase.h"

/// Follows the language. Months count from 1.
inline Phrase LocalizedMonthName(int month, bool titleCase)
{
    return Phrase([=] { return KVNLocalization::GetMonthName(month, titleCase); });
}

/// In title case.
inline Phrase LocalizedMonthAbbreviation(int month)
{
    return Phrase(
        [=] { return KVNLocalization::currentCulture().ToTitleCase(KVNLocalization::GetMonthAbbreviation(month)); });
}
