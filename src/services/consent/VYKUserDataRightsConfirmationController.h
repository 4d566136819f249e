#pragma once

#include "engine/text/Phrase.h"
#include "services/consent/VYKUserDataRightsScreen.h"

class Button;
class InputField;
class Label;
class VYKUserDataRightsConfirmationController;

class VYKUserDataRightsConfirmationElements : public KVNMultiLayoutElementBase
{
public:
    using Action = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    void SetParentController(VYKUserDataRightsConfirmationController& controller);
    void SetTitleText(const Phrase& text);
    void SetMainText(const Phrase& text);
    void SetConfirmationCode(const std::string& code, bool isNumber);
    void SetCopyConfirmButton(Action action);
    void SetDeleteConfirmButton(const Phrase& buttonText, Action action);
    void SetCancelAction(Action action);

    /// The buttons that confirm answer only while this is the code, in whatever letter case.
    void UpdateInputText(const std::string& input);
    void OnInputUpdated(const std::string& input);
    /// The code moves above the field, where no keyboard hides it, and back.
    void OnInputSelected() { ShowCode(/*isOnTop*/ true); }
    void OnInputDeselected() { ShowCode(/*isOnTop*/ false); }
    void OnConfirmationButtonClicked();
    void OnCancelButtonClicked();
    void Dismiss();

    void DoCreate() override;

    Ref<InputField> confirmationInputField;

private:
    void Offer(Button& confirmButton, Action action);
    void ShowCode(bool isOnTop);

    Ref<Label> titleText, mainText;
    Ref<Label> confirmationCodeTextTop, confirmationCodeTextBottom;
    Ref<Button> confirmCopyButton, confirmDeleteButton, cancelButton;
    Ref<Label> confirmDeleteButtonText;

    Ref<VYKUserDataRightsConfirmationController> parentConfirmationController;
    std::string generatedConfirmationCode;
    Action confirmAction, cancelAction;
};

/// Has the player type a phrase before a request is sent; a random number when it was given no phrase.
class VYKUserDataRightsConfirmationController : public VYKUserDataRightsScreen<VYKUserDataRightsConfirmationElements>
{
public:
    using Action = std::function<void()>;
    static constexpr int CONFIRMATION_CODE_LENGTH = 8;

    static std::string GenerateConfirmationCode();

    void SetTitleText(const Phrase& text);
    void SetMainText(const Phrase& text);
    void SetConfirmationCode(const std::string& code);
    // A flow asks for one of these two.
    void SetCopyConfirmButton(const Action& action);
    void SetDeleteConfirmButton(const Phrase& buttonText, const Action& action);
    /// May be empty; the button works only once this was called.
    void SetCancelAction(const Action& action);
    /// Lets the hidden layouts follow what is typed.
    void UpdateInputBoxes(const std::string& input);

    void ViewWillBeShown() override;
    void ViewWasShown() override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void DoUpdate(KVNTimeVals timeVals) override;

private:
    bool useGeneratedCode = true;
    bool isKeyboardShowing = false;
};
