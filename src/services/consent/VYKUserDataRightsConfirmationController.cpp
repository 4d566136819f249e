/*
 * Holds back an action until the player has typed a code. The screen hands texts, code and actions
 * to each of its layouts, and each layout keeps its own copy of the code and the actions. Typing
 * in the visible layout is compared with the code there, then passed through the screen to the
 * fields of the others, so that a change of layout loses nothing. A phrase has to be set before
 * the screen is shown, because ViewWillBeShown otherwise makes up a number. Either button runs its
 * action and then dismisses the screen.
 */
#include "services/consent/VYKUserDataRightsConfirmationController.h"

#include "engine/basics/Random.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/system/Keyboard.h"
#include "engine/text/Culture.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(VYKUserDataRightsConfirmationElements);
REGISTER_COMPONENT(VYKUserDataRightsConfirmationController);

void VYKUserDataRightsConfirmationElements::DeclareFields(FieldList& fields)
{
    using Self = VYKUserDataRightsConfirmationElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Need("titleText", &Self::titleText);
    fields.Need("mainText", &Self::mainText);
    fields.Need("confirmationCodeTextTop", &Self::confirmationCodeTextTop);
    fields.Need("confirmationCodeTextBottom", &Self::confirmationCodeTextBottom);
    fields.Need("confirmationInputField", &Self::confirmationInputField);
    fields.Need("confirmCopyButton", &Self::confirmCopyButton);
    fields.Need("confirmDeleteButton", &Self::confirmDeleteButton);
    fields.Need("confirmDeleteButtonText", &Self::confirmDeleteButtonText);
    fields.Need("cancelButton", &Self::cancelButton);
}

void VYKUserDataRightsConfirmationElements::DoCreate()
{
    confirmationInputField->onValueChanged.Subscribe(this, &VYKUserDataRightsConfirmationElements::OnInputUpdated);
    // Starts with the code below the field, as long as no keyboard has been reported.
    OnInputDeselected();
}

void VYKUserDataRightsConfirmationElements::SetParentController(VYKUserDataRightsConfirmationController& controller)
{
    parentConfirmationController = controller;
}

void VYKUserDataRightsConfirmationElements::SetTitleText(const Phrase& text)
{
    titleText->SetText(text);
}

void VYKUserDataRightsConfirmationElements::SetMainText(const Phrase& text)
{
    mainText->SetText(text);
}

void VYKUserDataRightsConfirmationElements::SetConfirmationCode(const std::string& code, bool isNumber)
{
    using enum InputField::ContentType;
    confirmationInputField->contentType = isNumber ? IntegerNumber : Standard;
    // The limit is in characters, not bytes, so a phrase with accented letters can still be typed
    // to its end.
    confirmationInputField->characterLimit = InputField::CountCharacters(code);
    confirmationCodeTextTop->SetText(code);
    confirmationCodeTextBottom->SetText(code);
    generatedConfirmationCode = code;
}

void VYKUserDataRightsConfirmationElements::SetCopyConfirmButton(Action action)
{
    Offer(*confirmCopyButton, std::move(action));
}

void VYKUserDataRightsConfirmationElements::SetDeleteConfirmButton(const Phrase& buttonText, Action action)
{
    confirmDeleteButtonText->SetText(buttonText);
    Offer(*confirmDeleteButton, std::move(action));
}

void VYKUserDataRightsConfirmationElements::Offer(Button& confirmButton, Action action)
{
    // Both kinds of confirm button share this one action, so a second offer replaces the first.
    // The button is visible from now on but stays locked until UpdateInputText sees the right
    // code.
    confirmAction = std::move(action);
    confirmButton.object().SetActive(true);
    confirmButton.SetInteractable(false);
    confirmButton.SetClickAction([this] { OnConfirmationButtonClicked(); });
}

void VYKUserDataRightsConfirmationElements::SetCancelAction(Action action)
{
    cancelAction = std::move(action);
    cancelButton->SetClickAction([this] { OnCancelButtonClicked(); });
}

void VYKUserDataRightsConfirmationElements::UpdateInputText(const std::string& input)
{
    const Culture english;
    // Both sides are lowered by the same culture, so "delete" matches "DELETE". Spaces are not
    // trimmed.
    const bool isMatch = english.ToLower(input) == english.ToLower(generatedConfirmationCode);
    confirmCopyButton->SetInteractable(isMatch);
    confirmDeleteButton->SetInteractable(isMatch);
}

void VYKUserDataRightsConfirmationElements::OnInputUpdated(const std::string& input)
{
    UpdateInputText(input);
    // The field can change before ViewWillBeShown has introduced the screen; the buttons are
    // updated all the same.
    if (parentConfirmationController)
        parentConfirmationController->UpdateInputBoxes(input);
}

void VYKUserDataRightsConfirmationElements::ShowCode(bool isOnTop)
{
    confirmationCodeTextTop->object().SetActive(isOnTop);
    confirmationCodeTextBottom->object().SetActive(!isOnTop);
}

void VYKUserDataRightsConfirmationElements::OnConfirmationButtonClicked()
{
    // The action is taken out before it runs, so a second click can't send the request twice. The
    // guard lets the screen close even when the action fails.
    if (const Action action = std::exchange(confirmAction, {}))
        Guarded("Confirming a data-rights request", action);
    Dismiss();
}

void VYKUserDataRightsConfirmationElements::OnCancelButtonClicked()
{
    // Cancelling without an action is fine and just closes the screen.
    if (const Action action = std::exchange(cancelAction, {}))
        Guarded("Cancelling a data-rights request", action);
    Dismiss();
}

void VYKUserDataRightsConfirmationElements::Dismiss()
{
    parentConfirmationController->Dismiss();
}

// The screen

std::string VYKUserDataRightsConfirmationController::GenerateConfirmationCode()
{
    static_assert(CONFIRMATION_CODE_LENGTH == 8);
    // The bounds have to follow the length, hence the assertion. The lowest number, 10,000,000,
    // already has eight digits, so no padding with zeros is needed.
    return std::to_string(Random::Int(10'000'000, 100'000'000));
}

void VYKUserDataRightsConfirmationController::SetTitleText(const Phrase& text)
{
    ForEachLayout([&](auto& layout) { layout.SetTitleText(text); });
}

void VYKUserDataRightsConfirmationController::SetMainText(const Phrase& text)
{
    ForEachLayout([&](auto& layout) { layout.SetMainText(text); });
}

void VYKUserDataRightsConfirmationController::SetConfirmationCode(const std::string& code)
{
    // Without this ViewWillBeShown would replace the phrase with a number. Nothing here turns it
    // on again, so the phrase stays for later showings.
    useGeneratedCode = false;
    ForEachLayout([&](auto& layout) { layout.SetConfirmationCode(code, /*isNumber*/ false); });
}

void VYKUserDataRightsConfirmationController::SetCopyConfirmButton(const Action& action)
{
    // Each layout gets a copy, so the button still has its action after the device was turned.
    ForEachLayout([&](auto& layout) { layout.SetCopyConfirmButton(action); });
}

void VYKUserDataRightsConfirmationController::SetDeleteConfirmButton(const Phrase& buttonText, const Action& action)
{
    ForEachLayout([&](auto& layout) { layout.SetDeleteConfirmButton(buttonText, action); });
}

void VYKUserDataRightsConfirmationController::SetCancelAction(const Action& action)
{
    ForEachLayout([&](auto& layout) { layout.SetCancelAction(action); });
}

void VYKUserDataRightsConfirmationController::UpdateInputBoxes(const std::string& input)
{
    for (const auto& layout : GetInstancedLayouts())
        if (layout != currentlyDisplayedElement())
            layout->confirmationInputField->SetText(input);
}

void VYKUserDataRightsConfirmationController::ViewWillBeShown()
{
    // The number is made once, in the capture, and shared by all layouts. Made inside the body, it
    // would differ between them, and text mirrored from one would not match in another. Each
    // showing gets a new number.
    if (useGeneratedCode)
        ForEachLayout(
            [code = GenerateConfirmationCode()](auto& layout) { layout.SetConfirmationCode(code, /*isNumber*/ true); });
    // Needed before any button is clicked, since a layout's Dismiss goes through its parent
    // without a check.
    ForEachLayout([this](auto& layout) { layout.SetParentController(*this); });
}

void VYKUserDataRightsConfirmationController::ViewWasShown()
{
    currentlyDisplayedElement()->confirmationInputField->Focus();
}

void VYKUserDataRightsConfirmationController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    // Has to be read before the base class handles the change, because the displayed element may
    // be another one afterwards. The focus then moves to the new field, so the player can go on
    // typing.
    const bool wasTyping =
        currentlyDisplayedElement() && currentlyDisplayedElement()->confirmationInputField->isFocused();
    VYKUserDataRightsScreen::HandleLayoutChanged(currentLayout);
    if (wasTyping)
        currentlyDisplayedElement()->confirmationInputField->Focus();
}

void VYKUserDataRightsConfirmationController::DoUpdate(KVNTimeVals timeVals)
{
    VYKUserDataRightsScreen::DoUpdate(timeVals);
    // Runs with each update, but the layouts are touched only when the keyboard has come or gone
    // since the last one.
    if (isKeyboardShowing == Keyboard::instance().isOnScreen)
        return;
    isKeyboardShowing = !isKeyboardShowing;
    // Hidden layouts are told too, so the code is in the right place when one of them appears.
    ForEachLayout([this](auto& layout) { isKeyboardShowing ? layout.OnInputSelected() : layout.OnInputDeselected(); });
}
