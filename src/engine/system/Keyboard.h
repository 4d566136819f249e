#pragma once

#include <string>
#include <variant>
#include <vector>

#include "engine/scene/Ref.h"

/// Keys that change a text without being a letter.
enum class EditKey
{
    Backspace,
    Delete,
    Left,
    Right,
    Home,
    End,
    Enter
};

/// Letters, typed or pasted, or another key.
using Keystroke = std::variant<std::string, EditKey>;

/// What the player types. It goes to the one who has the focus; while nobody has, it is dropped.
class Keyboard
{
public:
    static Keyboard& instance();

    /// Ends with its owner. Null for nobody.
    void SetFocus(const Referable* owner);
    bool HasFocus(const Referable& owner) const { return focus == &owner; }
    bool isWanted() const { return focus != nullptr; }
    /// What came since the last call, in order.
    std::vector<Keystroke> TakeKeystrokes();

    /// Whether a keyboard covers a part of the screen, as on a phone.
    bool isOnScreen = false;

    // The device's side.
    void Report(Keystroke keystroke);

private:
    Ref<const Referable> focus;
    std::vector<Keystroke> waiting;
};
