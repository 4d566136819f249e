/*
 * Turns SDL's events into keystrokes for `Keyboard`. FollowFocus keeps SDL's text input in step
 * with the focus, since letters arrive as text events only while it is on; HandleEvent reports
 * letters, pasted text and edit keys, and leaves other events to the caller.
 */
#include "engine/system/SystemKeyboard.h"

#include <memory>
#include <optional>

#include <SDL.h>

#include "engine/system/Keyboard.h"

namespace
{
// Codes above SDLK_DELETE (127) lie outside ASCII: a Cyrillic key in V's place pastes with Ctrl,
// but a Latin layout's K in that place doesn't.
bool IsPaste(const SDL_Keysym& key)
{
    // A layout without Latin letters has no V; there the key in its place counts.
    const bool isV = key.sym == SDLK_v || (key.sym > SDLK_DELETE && key.scancode == SDL_SCANCODE_V);
    return (isV && (key.mod & KMOD_CTRL)) || (key.sym == SDLK_INSERT && (key.mod & KMOD_SHIFT)) ||
           key.sym == SDLK_PASTE;
}

std::string ClipboardText()
{
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

std::optional<Keystroke> KeystrokeOf(const SDL_Keysym& key)
{
    // An empty clipboard still gives a keystroke, with an empty text, so the event counts as
    // typing.
    if (IsPaste(key))
        return ClipboardText();
    constexpr std::pair<SDL_Keycode, EditKey> KEYS[] = {{SDLK_BACKSPACE, EditKey::Backspace},
        {SDLK_DELETE, EditKey::Delete}, {SDLK_LEFT, EditKey::Left}, {SDLK_RIGHT, EditKey::Right},
        {SDLK_HOME, EditKey::Home}, {SDLK_END, EditKey::End}, {SDLK_RETURN, EditKey::Enter},
        {SDLK_KP_ENTER, EditKey::Enter}};
    for (const auto& [code, editKey] : KEYS)
        if (code == key.sym)
            return editKey;
    return {};
}
}  // namespace

void SystemKeyboard::FollowFocus(SDL_Window* window)
{
    Keyboard& keyboard = Keyboard::instance();
    if (keyboard.isWanted() != static_cast<bool>(SDL_IsTextInputActive()))
        keyboard.isWanted() ? SDL_StartTextInput() : SDL_StopTextInput();
    keyboard.isOnScreen = window && SDL_IsScreenKeyboardShown(window);
}

bool SystemKeyboard::HandleEvent(const SDL_Event& event)
{
    Keyboard& keyboard = Keyboard::instance();
    // Without a focus even the arrow keys go back to the caller, which turns the device with them.
    if (!keyboard.isWanted())
        return false;

    std::optional<Keystroke> keystroke;
    if (event.type == SDL_TEXTINPUT)
        keystroke = std::string(event.text.text);
    else if (event.type == SDL_KEYDOWN)
        keystroke = KeystrokeOf(event.key.keysym);
    if (keystroke)
        keyboard.Report(*keystroke);
    return keystroke.has_value();
}
