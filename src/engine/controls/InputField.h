#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/controls/Selectable.h"
#include "engine/data/EnumNames.h"
#include "engine/data/UIEvent.h"

class Label;
enum class EditKey;

/// One line of text that the player types. A tap gives it the keyboard; Enter or a tap elsewhere takes it away.
///
/// Its label and its caret lie at the left edge of a rectangle with a `Clip`, in which a long text slides so that the
/// caret stays in view.
class InputField : public Selectable, public PointerClickHandler
{
public:
    enum class ContentType
    {
        Standard,
        /// Digits only.
        IntegerNumber
    };

    static void DeclareFields(FieldList& fields);
    /// As `characterLimit` counts.
    static int CountCharacters(std::string_view text);

    const std::string& text() const { return _text; }
    /// As if it were typed into an empty field.
    void SetText(std::string_view text);
    /// After every real change, whoever made it.
    UIEvent<const std::string&> onValueChanged;

    // They hold for what comes in from now on.
    ContentType contentType = ContentType::Standard;
    /// 0 for none.
    int characterLimit = 0;
    /// Has the last word on every character, with the text so far and the byte at which it would come in. The answer
    /// takes its place; an empty one refuses it.
    std::function<std::string(const std::string& text, std::size_t place, const std::string& character)>
        onValidateInput;

    bool isFocused() const;
    void Focus();
    void Unfocus();

    void DoCreate() override;
    void DoDisable() override;
    void DoFrame(float deltaTime) override;
    void DoPointerClick(const PointerEvent& event) override;

private:
    bool WasTouchedElsewhere() const;
    void HandleKeystrokes();
    void Insert(std::string_view letters);
    void Apply(EditKey key);
    bool Accepts(std::string_view character) const;
    void TellIfChanged(const std::string& formerText);
    void ShowCaret();

    Ref<Label> label;
    Ref<UIRect> caret;

    std::string _text;
    /// The byte of the text before which the caret stands.
    std::size_t caretPlace = 0;
    float secondsSinceEdit = 0;
};

constexpr auto NamesOf(InputField::ContentType)
{
    using enum InputField::ContentType;
    return std::to_array<EnumName<InputField::ContentType>>({{Standard, "Standard"}, {IntegerNumber, "IntegerNumber"}});
}
