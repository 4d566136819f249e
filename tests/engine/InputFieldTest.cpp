/*
 * Drives a text field through the whole engine: keystrokes go to the shared Keyboard, taps to the
 * engine's input, and both take effect when a frame runs. The fixture builds the field from its
 * template, focuses it and collects each text that the field announces. The last test goes one
 * step further out and hands SDL events to SystemKeyboard, which must tell whether it used them.
 */
#include "engine/controls/InputField.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/controls/EventSystem.h"
#include "engine/data/Template.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/UIRect.h"
#include "engine/system/Keyboard.h"
#include "engine/system/SystemKeyboard.h"

using enum EditKey;

namespace
{
/// The game's own text field, in the middle of a screen.
struct Typing : testing::Test
{
    Typing()
    {
        field.onValueChanged.AddListener([this](const std::string& text) { changes.push_back(text); });
        field.Focus();
    }

    InputField& Build()
    {
        engine.world().root().AddComponent<EventSystem>();
        SceneObject& canvas = engine.world().root().AddChild("canvas");
        canvas.AddComponent<UIRect>();
        canvas.AddComponent<Canvas>();
        return Template::Load("screens/parts/input_field.xml")->Instantiate(canvas).Need<InputField>();
    }
    void Type(const std::vector<Keystroke>& keystrokes)
    {
        // The keystrokes are reported together and handled in a single frame, so their order
        // within a burst counts, too.
        for (const Keystroke& keystroke : keystrokes)
            Keyboard::instance().Report(keystroke);
        engine.RunFrame();
    }
    void Tap(Vector2 pixel)
    {
        engine.input().PressFinger(1, pixel);
        engine.input().LiftFinger(1, pixel);
        // Input spreads a press and a lift over two frames, so a single frame would show the field
        // only the press.
        engine.RunFrame();
        engine.RunFrame();
    }
    Vector2 PlaceOfCaret() const { return field.object().Need<UIRect>("window/caret").ToScreen({0, 0}); }

    // The order of these members matters: Build() runs as the initializer of field and already
    // needs the engine.
    Engine engine{std::make_unique<ManualClock>()};
    InputField& field = Build();
    std::vector<std::string> changes;
};
}  // namespace

TEST_F(Typing, EditsWholeCharactersWithinItsRules)
{
    using enum InputField::ContentType;
    struct Case
    {
        std::vector<Keystroke> keystrokes;
        const char* text;
        int limit = 0;
        InputField::ContentType type = Standard;
    };
    // The first case step by step: "ct", "cat", "cats", then Home and Delete leave "ats", and "b"
    // makes it "bats". In the fifth, "x" finds the field full, Delete makes room for one letter,
    // so "y" gets in and "z" doesn't. The sign, blank, letter and dot of the number are dropped
    // without counting towards the limit of 3. The case with Enter has to stay last: the field
    // takes no text after it, and the loop doesn't focus it again.
    const Case cases[] = {
        {{"ct", Left, "a", End, "s", Home, Delete, "b"}, "bats"},
        {{Backspace, Delete, Left, Right, "a", Right, Delete}, "a"},
        {{"кот猫", Backspace, Left, Backspace, "и"}, "кит"},
        {{"äöüß"}, "äöü", 3},
        {{"abc", Home, "x", Delete, "yz"}, "ybc", 3},
        {{"-1 2x3.4"}, "123", 3, IntegerNumber},
        {{"two\r\nlines\t"}, "twolines"},
        {{"a\xFF"}, "a\uFFFD"},
        {{"a", Enter, "b"}, "a"},
    };
    for (const auto& [keystrokes, text, limit, type] : cases)
    {
        field.SetText("");
        field.characterLimit = limit;
        field.contentType = type;
        Type(keystrokes);
        EXPECT_EQ(field.text(), text);
    }
}

TEST_F(Typing, TellsOnlyOfRealChanges)
{
    // Backspace at the start of the text removes nothing and so announces nothing; Delete then
    // takes the "a".
    Type({"a", Left, Backspace, Delete});
    field.SetText("b");
    field.SetText("b");
    EXPECT_THAT(changes, testing::ElementsAre("a", "", "b"));
}

TEST_F(Typing, FollowsTheFinger)
{
    Type({"<b>cat "});
    const Vector2 afterTheBlank = PlaceOfCaret();
    Type({"nap"});
    // This tap lies outside the field and takes its focus, so "lost" goes nowhere.
    Tap({5, 5});
    Type({"lost"});
    // The place was measured before "nap" was typed, so the caret lands between the blank and
    // "nap". The "<b>" counts as plain text.
    Tap(afterTheBlank);
    Type({"s "});
    EXPECT_EQ(field.text(), "<b>cat s nap");

    field.object().SetActive(false);
    EXPECT_FALSE(Keyboard::instance().isWanted());
}

TEST_F(Typing, KeepsTheCaretInView)
{
    const UIRect& window = field.object().Need<UIRect>("window");
    // A hundred wide letters don't fit into the window, so the text has to scroll for the caret at
    // its end, back for Home and forth again for End.
    for (const Keystroke& keystroke : std::vector<Keystroke>{std::string(100, 'w'), Home, End})
    {
        Type({keystroke});
        EXPECT_TRUE(window.ContainsScreenPoint(PlaceOfCaret()));
    }
}

TEST_F(Typing, TakesLettersAndTheClipboardFromAnyLayout)
{
    // The hint has to be set before the video subsystem starts, which in turn has to run before
    // the clipboard is used.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    SDL_SetClipboardText("от");
    const auto press = [](SDL_Keysym key)
    { return SystemKeyboard::HandleEvent({.key = {.type = SDL_KEYDOWN, .keysym = key}}); };

    EXPECT_FALSE(press({SDL_SCANCODE_R, U'к'})) << "the letter comes by itself";
    EXPECT_TRUE(SystemKeyboard::HandleEvent({.text = {.type = SDL_TEXTINPUT, .text = "к"}}));
    // With this layout the key gives "м", so the shortcut for pasting must be known by the key's
    // place, not by its letter. It adds "от" to the "к" typed before.
    EXPECT_TRUE(press({SDL_SCANCODE_V, U'м', KMOD_LCTRL}));
    EXPECT_TRUE(press({SDL_SCANCODE_LEFT, SDLK_LEFT}));
    EXPECT_FALSE(press({SDL_SCANCODE_ESCAPE, SDLK_ESCAPE}));
    engine.RunFrame();
    EXPECT_EQ(field.text(), "кот");

    field.Unfocus();
    EXPECT_FALSE(press({SDL_SCANCODE_LEFT, SDLK_LEFT})) << "now it turns the device again";
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
