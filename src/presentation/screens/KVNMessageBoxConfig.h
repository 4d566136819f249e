#pragma once

#include <functional>
#include <string>

#include "engine/pictures/Sprite.h"
#include "engine/text/Phrase.h"

/// What a message box says and offers. The first button is always there, the second when it has a text.
struct KVNMessageBoxConfig
{
    /// Each stands for a style of button.
    static constexpr Color GREY{0.5f, 0.5f, 0.5f, 1}, RED{1, 0, 0, 1}, GREEN{0, 1, 0, 1}, BLUE{0, 0, 1, 1};

    Phrase headerText, bodyText;
    /// The icon itself goes before its name.
    std::string iconResourceName;
    SpritePtr iconTexture;

    Phrase button1Text;
    Color button1Color = Color::clear;
    std::function<void()> button1Action;
    Phrase button2Text;
    Color button2Color = Color::clear;
    std::function<void()> button2Action;

    /// Whether the back key takes it away.
    bool canBeCanceled = true;
    std::function<void()> cancelAction;
    /// However it goes, and once more when it has gone.
    std::function<void()> dismissAction, dismissCompleteAction;
};
