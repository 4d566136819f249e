/*
 * Edits a line of UTF-8 text at a caret that is kept as a byte offset. Typed letters and text set
 * by code both go through Insert, which filters and limits them, while editing keys go through
 * Apply. Each frame handles the keystrokes if the field has the focus, then decides whether to
 * give that up, and last places label and caret. Listeners hear of a change only when the text
 * differs from the former one.
 */
#include "engine/controls/InputField.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/basics/Text.h"
#include "engine/interface/UIRect.h"
#include "engine/system/Keyboard.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(InputField);

namespace
{
constexpr float BLINK_SECONDS = 1;
/// Whatever the limit: a clipboard may hold a whole book.
constexpr int MOST_CHARACTERS = 1000;

bool BeginsCharacter(char byte)
{
    // Following bytes of a UTF-8 character have the top bits 10. The two bytes C3 A9 of one
    // accented letter thus count once: C3 begins it, A9 doesn't.
    return (static_cast<unsigned char>(byte) & 0xC0) != 0x80;
}

std::size_t NextCharacter(std::string_view text, std::size_t place)
{
    do
        ++place;
    while (place < text.size() && !BeginsCharacter(text[place]));
    // From the end of the text the loop steps one too far, and this brings it back.
    return std::min(place, text.size());
}

std::size_t PreviousCharacter(std::string_view text, std::size_t place)
{
    // The test itself steps back, past following bytes, and at 0 it stays.
    while (place > 0 && !BeginsCharacter(text[--place]))
        continue;
    return place;
}
}  // namespace

void InputField::DeclareFields(FieldList& fields)
{
    Selectable::DeclareFields(fields);
    fields.Need("label", &InputField::label);
    fields.Need("caret", &InputField::caret);
    fields.Add("contentType", &InputField::contentType);
    fields.Add("characterLimit", &InputField::characterLimit);
    fields.Add("onValueChanged", &InputField::onValueChanged);
}

int InputField::CountCharacters(std::string_view text)
{
    return static_cast<int>(std::ranges::count_if(text, BeginsCharacter));
}

void InputField::DoCreate()
{
    Selectable::DoCreate();
    // What the player types must show as it is, and on one line.
    label->readsTags = label->wraps = false;
    label->align = TextAlign::Left;
    caret->object().SetActive(false);
}

void InputField::DoDisable()
{
    Selectable::DoDisable();
    Unfocus();
}

void InputField::SetText(std::string_view text)
{
    const std::string newText(text);  // it may be a view of our own
    // Emptied first so that the limit counts the new text alone. The former text is kept to find
    // out whether anything changed.
    const std::string formerText = std::exchange(_text, {});
    caretPlace = 0;
    Insert(newText);
    TellIfChanged(formerText);
}

bool InputField::isFocused() const
{
    return Keyboard::instance().HasFocus(*this);
}

void InputField::Focus()
{
    if (!isRunning())
        return;
    Keyboard::instance().SetFocus(this);
    // Starts the blinking anew, with the caret visible.
    secondsSinceEdit = 0;
}

void InputField::Unfocus()
{
    // Without this test, it would take the keyboard from another field.
    if (isFocused())
        Keyboard::instance().SetFocus(nullptr);
}

void InputField::DoPointerClick(const PointerEvent& event)
{
    if (!IsUsable())
        return;
    Focus();
    const float x = label->rect().FromScreen(event.position).x - label->rect().rect().xMin();
    for (caretPlace = 0; caretPlace < _text.size();)
    {
        const std::size_t next = NextCharacter(_text, caretPlace);
        // The middle of a letter decides: if it reaches from 10 to 20, a tap at 14 puts the caret
        // before it and one at 16 behind it. Beyond the last letter the loop ends at the end of
        // the text.
        if (x < (label->OffsetOfLetter(caretPlace) + label->OffsetOfLetter(next)) / 2)
            break;
        caretPlace = next;
    }
}

void InputField::DoFrame(float deltaTime)
{
    secondsSinceEdit += deltaTime;
    // Keystrokes come first, so those of the frame in which the player taps elsewhere still count.
    if (isFocused())
        HandleKeystrokes();
    if (!IsUsable() || WasTouchedElsewhere())
        Unfocus();
    ShowCaret();
}

bool InputField::WasTouchedElsewhere() const
{
    // Only a touch that begins counts; a finger that slides out of the field leaves the focus
    // alone.
    return std::ranges::any_of(Engine::instance().input().touches(), [this](const Touch& touch)
        { return touch.phase == TouchPhase::Began && !rect().ContainsScreenPoint(touch.position); });
}

void InputField::HandleKeystrokes()
{
    for (const Keystroke& keystroke : Keyboard::instance().TakeKeystrokes())
    {
        // Enter or a listener may have taken the focus meanwhile; the remaining keystrokes are
        // then not applied.
        if (!isFocused())
            return;
        const std::string formerText = _text;
        if (const auto* letters = std::get_if<std::string>(&keystroke))
            Insert(*letters);
        else
            Apply(std::get<EditKey>(keystroke));
        secondsSinceEdit = 0;
        TellIfChanged(formerText);
    }
}

void InputField::Insert(std::string_view letters)
{
    const std::string valid = ToValidUtf8(letters);
    // With a limit of 5 and 3 characters present, "abcd" comes in as "ab". Refused characters use
    // up no room, and a text already over the limit takes nothing more.
    int room = (characterLimit > 0 ? characterLimit : MOST_CHARACTERS) - CountCharacters(_text);
    for (std::size_t place = 0; place < valid.size() && room > 0; place = NextCharacter(valid, place))
    {
        std::string character = valid.substr(place, NextCharacter(valid, place) - place);
        if (!Accepts(character))
            continue;
        if (onValidateInput)
            character = ToValidUtf8(onValidateInput(_text, caretPlace, character));
        if (character.empty())
            continue;
        _text.insert(caretPlace, character);
        caretPlace += character.size();
        --room;
    }
}

bool InputField::Accepts(std::string_view character) const
{
    // Needs at least one byte. Unsigned, so that the first byte of a longer character counts as
    // above the space and not as negative.
    const auto first = static_cast<unsigned char>(character.front());
    return contentType == ContentType::IntegerNumber ? first >= '0' && first <= '9' : first >= ' ' && first != 127;
}

void InputField::Apply(EditKey key)
{
    // At either end the neighbour is the caret's own place, so Backspace at the start and Delete
    // at the end erase nothing.
    const std::size_t previous = PreviousCharacter(_text, caretPlace), next = NextCharacter(_text, caretPlace);
    switch (key)
    {
    case EditKey::Backspace:
        _text.erase(previous, caretPlace - previous);
        caretPlace = previous;
        break;
    case EditKey::Delete:
        _text.erase(caretPlace, next - caretPlace);
        break;
    case EditKey::Left:
        caretPlace = previous;
        break;
    case EditKey::Right:
        caretPlace = next;
        break;
    case EditKey::Home:
        caretPlace = 0;
        break;
    case EditKey::End:
        caretPlace = _text.size();
        break;
    case EditKey::Enter:
        Unfocus();
        break;
    }
}

void InputField::TellIfChanged(const std::string& formerText)
{
    if (_text == formerText)
        return;
    label->SetText(_text);
    onValueChanged.Trigger(std::string(_text));  // a listener may change it again
}

void InputField::ShowCaret()
{
    caret->object().SetActive(isFocused() && std::fmod(secondsSinceEdit, BLINK_SECONDS) < BLINK_SECONDS / 2);

    const float room = label->object().parent()->Need<UIRect>().size().x - caret->size().x;
    const float offset = label->OffsetOfLetter(caretPlace), width = label->OffsetOfLetter(_text.size());
    const float formerSlide = -label->rect().offsetMin().x;
    // Slides only as far as the caret needs. With room for 100, a width of 150 and the caret at
    // 130, a slide of 0 becomes 30. If the caret then goes to 20, it becomes 20. A text that fits
    // doesn't slide.
    const float slide = std::max(0.0f, std::min({std::max(formerSlide, offset - room), offset, width - room}));

    // Shifts by the distance still missing, which keeps size and height.
    const auto putLeftEdgeAt = [](UIRect& part, float x)
    { part.SetAnchoredPosition(part.anchoredPosition() + Vector2(x - part.offsetMin().x, 0)); };
    putLeftEdgeAt(label->rect(), -slide);
    putLeftEdgeAt(*caret, offset - slide);
}
