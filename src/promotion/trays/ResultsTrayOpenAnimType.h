#pragma once

#include <array>
#include <functional>

#include "engine/data/EnumNames.h"

class VYKCrossPromoTrayScrollingResultsElement;

/// How the tray under the results catches the eye when it opens.
enum class ResultsTrayOpenAnimType
{
    None,
    Scroll,
    Bounce
};

constexpr auto NamesOf(ResultsTrayOpenAnimType)
{
    using enum ResultsTrayOpenAnimType;
    return std::to_array<EnumName<ResultsTrayOpenAnimType>>({{None, "None"}, {Scroll, "Scroll"}, {Bounce, "Bounce"}});
}

/// Asked twice in the frame of an opening, for the report and for the animation: it must answer the same.
using ResultsTrayOpenAnimTypeSelector =
    std::function<ResultsTrayOpenAnimType(const VYKCrossPromoTrayScrollingResultsElement& tray)>;
