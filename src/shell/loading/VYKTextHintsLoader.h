#pragma once

#include "engine/scene/ComponentClass.h"

/// Shows one of the maker's tips in the label beside it, another with each start. They come in English only.
class VYKTextHintsLoader : public Component
{
public:
    /// Keeps tips for the starts to come: one text, with a `{` between each two.
    static void KeepHints(std::string hints);

    void ShowHintIfAble();
    void HideHint();
    bool isShowingHint() const;
    /// The margin is left free on both sides, in canvas units.
    void SetHintTextSize(float textSize, float marginSize);
};
