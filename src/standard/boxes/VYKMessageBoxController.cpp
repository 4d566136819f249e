/*
 * Fills a message box and runs the actions of its buttons and of its dismissal. Texts, pictures
 * and buttons are written to all instanced layouts, so a change of layout shows the same content,
 * while the check box and the typed text are read from the displayed one. Init sets the defaults
 * and wires each button to its Choice; the setters that follow replace what the Choice holds. A
 * tap that dismisses and a permitted back key both go through Dismiss, after which the view
 * callbacks fade the box, run the two dismissal actions and destroy it.
 */
#include "standard/boxes/VYKMessageBoxController.h"

#include "content/LocKey.h"
#include "content/loading/KVNResourcesAssetLoader.h"
#include "content/texts/KVNLocalization.h"
#include "content/texts/LocStringExtentions.h"
#include "core/flow/KVNLogger.h"
#include "engine/controls/Toggle.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "presentation/controls/KVNButton.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/widgets/ScrollingText.h"

REGISTER_COMPONENT(VYKMessageBoxController);

namespace
{
bool IsSameColor(Color one, Color other)
{
    const Vector4 difference(one.r - other.r, one.g - other.g, one.b - other.b, one.a - other.a);
    // The squared distance is compared, so colours count as equal up to about 0.00001 apart. One
    // step of an 8-bit channel, 1/255, gives about 0.000015 when squared and is already a
    // difference.
    return glm::dot(difference, difference) < 9.9999994e-11f;
}

bool IsPlainFileName(const std::string& name)
{
    // Keeps names such as "../x" or "a/b" out of the path that SetImage puts together, so only
    // files directly in the picture folder are asked for.
    return !name.empty() && !name.starts_with('.') && name.find_first_of("/\\") == std::string::npos;
}

void Show(Label& label, const Phrase& text)
{
    label.SetText(text);
    // An empty phrase hides the label, which is how SetTitle takes the default title away.
    label.object().SetActive(!text.empty());
}
}  // namespace

void VYKMessageBoxController::DeclareFields(FieldList& fields)
{
    KVNMultiLayoutPopup::DeclareFields(fields);
    fields.Add("buttonStyleData", &VYKMessageBoxController::buttonStyleData);
    fields.Add("imageFilePath", &VYKMessageBoxController::imageFilePath);
}

ButtonColor VYKMessageBoxController::ConvertSystemColorToButtonColor(Color color)
{
    // Alpha counts as well: blue at half alpha is 0.25 off in squared distance and so ends up
    // Grey.
    const std::pair<Color, ButtonColor> known[] = {{{0, 0, 1, 1}, ButtonColor::Blue}, {{1, 0, 0, 1}, ButtonColor::Red},
        {{0, 1, 0, 1}, ButtonColor::Green}, {{1, 235 / 255.0f, 4 / 255.0f, 1}, ButtonColor::Gold}};
    for (const auto& [systemColor, buttonColor] : known)
        if (IsSameColor(color, systemColor))
            return buttonColor;
    return ButtonColor::Grey;
}

void VYKMessageBoxController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    SetTitle(LocKey::CAT_APP_NAME);
    // Until it is told something else, the first button is a plain way out.
    SetButton1(LocKey::VYK_OK, {}, ButtonColor::Blue);
    // The buttons are bound to the Choice and not to its action, so Offer can swap the action
    // later without wiring them again. The pointer is captured by value because the loop variable
    // is gone when a tap comes; the Choices themselves are members of the box.
    for (Choice* choice : {&choice1, &choice2, &textLink})
        ForEachButton(*choice, [&](Button& button) { button.SetClickAction([this, choice] { OnChosen(*choice); }); });
    for (const auto& layout : GetInstancedLayouts())
        layout->checkBoxToggle->onValueChanged.Subscribe(this, &VYKMessageBoxController::OnCheckBoxChanged);
    // Texts change their length with the language, so the displayed layout has to be arranged
    // again.
    languageChange = KVNLocalization::LanguageChanged().Subscribe([this] { PerformTextLayout(); });
}

void VYKMessageBoxController::SetupMessageBoxFromConfig(const KVNMessageBoxConfig& config)
{
    SetTitle(config.headerText).SetMainText(config.bodyText);
    // A texture wins over a resource name; the name is looked up only without one.
    if (config.iconTexture)
        SetImage(config.iconTexture);
    else if (!config.iconResourceName.empty())
        SetImage(config.iconResourceName);

    // Offer stores the action even when the label is empty, so without this check a config that
    // names no first button would still replace the action of the default OK.
    if (!config.button1Text.empty())
        SetButton1(config.button1Text, config.button1Action, ConvertSystemColorToButtonColor(config.button1Color));
    // No check is needed here: with an empty label Offer keeps the action but brings up no button.
    SetButton2(config.button2Text, config.button2Action, ConvertSystemColorToButtonColor(config.button2Color));

    SetOnDismissedAction(config.dismissAction).SetOnDismissedCompleteAction(config.dismissCompleteAction);
    SetCancelable(config.canBeCanceled).SetCancelAction(config.cancelAction);
}

VYKMessageBoxController& VYKMessageBoxController::SetTitle(const Phrase& title)
{
    for (const auto& layout : GetInstancedLayouts())
        Show(*layout->titleText, title);
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetMainText(const Phrase& text)
{
    if (text.empty())
        return *this;
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->mainText->SetText(text);
        layout->mainTextArea->object().SetActive(true);
    }
    // Comes after the loop, when the displayed layout has its new text.
    PerformTextLayout();
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetSecondaryText(const Phrase& boldText, const Phrase& greyText)
{
    // The two parts go together: if either is empty, neither is set and the group stays as it was.
    if (boldText.empty() || greyText.empty())
        return *this;
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->secondaryTextBold->SetText(boldText);
        layout->secondaryTextGrey->SetText(greyText);
        layout->secondaryTextGroup->SetActive(true);
    }
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetImage(const SpritePtr& image)
{
    if (!image)
        return *this;
    for (const auto& layout : GetInstancedLayouts())
        layout->ShowImage(image);
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetImage(const std::string& imageName)
{
    // The member holds the asset while the box is in use; ViewWasDismissed lets it go. A refused
    // name takes the same way as a file that isn't found.
    imageAsset = IsPlainFileName(imageName)
                     ? KVNResourcesAssetLoader::LoadAsset<Sprite>(imageFilePath + "/" + imageName)
                     : nullptr;
    if (imageAsset && imageAsset->asset())
        return SetImage(imageAsset->asset());

    KVNLogger::LogErrorFormat("Messagebox image \"{0}\" not found!", imageName);
    // Unlike the overload for sprites, which ignores null, a failed name passes null on to the
    // layouts.
    for (const auto& layout : GetInstancedLayouts())
        layout->ShowImage(nullptr);
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetButton1(const Phrase& labelText, Action onClick, ButtonColor color)
{
    Offer(choice1, labelText, std::move(onClick));
    if (!labelText.empty())
        Paint(choice1, color);
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetButton2(const Phrase& labelText, Action onClick, ButtonColor color)
{
    Offer(choice2, labelText, std::move(onClick));
    if (!labelText.empty())
        Paint(choice2, color);
    return *this;
}

void VYKMessageBoxController::SetButton1Active(bool isActive)
{
    // The action is untouched, and a later SetButton1 with a label brings the button up again
    // through Offer.
    ForEachButton(choice1, [&](Button& button) { button.object().SetActive(isActive); });
}

void VYKMessageBoxController::SetButton2Active(bool isActive)
{
    ForEachButton(choice2, [&](Button& button) { button.object().SetActive(isActive); });
}

void VYKMessageBoxController::SetButton1Interactable(bool isInteractable)
{
    ForEachButton(choice1, [&](Button& button) { button.SetInteractable(isInteractable); });
}

void VYKMessageBoxController::SetButton2Interactable(bool isInteractable)
{
    ForEachButton(choice2, [&](Button& button) { button.SetInteractable(isInteractable); });
}

VYKMessageBoxController& VYKMessageBoxController::SetDismissOnButton1Click(bool dismissOnClick)
{
    // OnChosen reads this at the moment of the tap, so it can still be changed while the box is
    // open.
    choice1.dismissesBox = dismissOnClick;
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetDismissOnButton2Click(bool dismissOnClick)
{
    choice2.dismissesBox = dismissOnClick;
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetTextLink(const Phrase& linkText, Action onClick)
{
    // There is no Paint here, so the link keeps the colours it has. Its Choice keeps the default
    // of dismissing the box.
    Offer(textLink, linkText, std::move(onClick));
    return *this;
}

void VYKMessageBoxController::EnableTouchOnTextLinks(const std::map<std::string, Action>& textLinkActions)
{
    // An empty map leaves earlier actions in place; any other replaces them as a whole.
    if (!textLinkActions.empty())
        for (const auto& layout : GetInstancedLayouts())
            layout->textLinkActions = textLinkActions;
}

VYKMessageBoxController& VYKMessageBoxController::SetCheckBox(const Phrase& labelText, bool isChecked)
{
    if (labelText.empty())
        return *this;
    for (const auto& layout : GetInstancedLayouts())
    {
        layout->checkBoxText->SetText(labelText);
        layout->checkBoxToggle->SetIsOn(isChecked);
        layout->checkBoxToggle->object().SetActive(true);
    }
    return *this;
}

bool VYKMessageBoxController::IsChecked() const
{
    return currentlyDisplayedElement()->checkBoxToggle->isOn();
}

void VYKMessageBoxController::ForEachInputField(const std::function<void(InputField&)>& change)
{
    // The field is optional in each layout. Where none has one, the setters built on this do
    // nothing.
    for (const auto& layout : GetInstancedLayouts())
        if (layout->inputField)
            change(*layout->inputField);
}

void VYKMessageBoxController::SetInputField(
    InputField::ContentType contentType, std::function<void(const std::string&)> onValueChanged)
{
    onInputChanged = std::move(onValueChanged);
    ForEachInputField(
        [&](InputField& field)
        {
            field.contentType = contentType;
            // Lets SetInputField be called again without OnInputChanged being subscribed twice. It
            // also drops any other listener of the field.
            field.onValueChanged.ClearAll();
            field.onValueChanged.Subscribe(this, &VYKMessageBoxController::OnInputChanged);
        });
}

void VYKMessageBoxController::OnInputChanged(const std::string& text)
{
    // Copying the text into another layout's field can raise that field's own change event, which
    // leads back here. The flag stops it, so one typed letter gives one copy round and one call of
    // onInputChanged.
    if (isCopyingInput)
        return;
    SetInputFieldText(text, /*invokeOnValueChanged*/ true);
}

void VYKMessageBoxController::SetInputFieldText(const std::string& text, bool invokeOnValueChanged)
{
    isCopyingInput = true;
    // The one that the player is typing in must keep its caret.
    ForEachInputField(
        [&](InputField& field)
        {
            if (field.text() != text)
                field.SetText(text);
        });
    // Lowered before the callback runs, so that changes made from within the callback are not
    // taken for copies.
    isCopyingInput = false;
    if (invokeOnValueChanged && onInputChanged)
        onInputChanged(GetInputFieldText());
}

void VYKMessageBoxController::SetInputFieldCustomValidation(decltype(InputField::onValidateInput) onValidateInput)
{
    ForEachInputField([&](InputField& field) { field.onValidateInput = onValidateInput; });
}

void VYKMessageBoxController::SetInputFieldActive(bool isActive)
{
    ForEachInputField([&](InputField& field) { field.object().SetActive(isActive); });
}

void VYKMessageBoxController::SetInputFieldCharacterLimit(int characterLimit)
{
    ForEachInputField([&](InputField& field) { field.characterLimit = characterLimit; });
}

std::string VYKMessageBoxController::GetInputFieldText() const
{
    const Ref<InputField>& field = currentlyDisplayedElement()->inputField;
    return field ? field->text() : "";
}

void VYKMessageBoxController::SetInputErrorText(const Phrase& text)
{
    for (const auto& layout : GetInstancedLayouts())
        if (layout->inputErrorText)
            layout->inputErrorText->SetText(text);
    // Setting a text also shows the label, even if the text is empty; hiding it takes
    // SetInputErrorTextActive(false).
    SetInputErrorTextActive(true);
}

void VYKMessageBoxController::SetInputErrorTextActive(bool isActive)
{
    for (const auto& layout : GetInstancedLayouts())
        if (layout->inputErrorText)
            layout->inputErrorText->object().SetActive(isActive);
}

VYKMessageBoxController& VYKMessageBoxController::SetCancelable(bool cancelable)
{
    isCancelable = cancelable;
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetCancelAction(Action action)
{
    cancelAction = std::move(action);
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetOnDismissedAction(Action action)
{
    onDismissedAction = std::move(action);
    return *this;
}

VYKMessageBoxController& VYKMessageBoxController::SetOnDismissedCompleteAction(Action action)
{
    onDismissedCompleteAction = std::move(action);
    return *this;
}

void VYKMessageBoxController::HandleLayoutChanged(const KVNLayout& currentLayout)
{
    KVNMultiLayoutPopup::HandleLayoutChanged(currentLayout);
    // Only the displayed layout is ever arranged, so the one that has just come up needs its turn
    // now, after the base class has dealt with the change.
    PerformTextLayout();
}

void VYKMessageBoxController::ViewWillBeShown()
{
    PerformTextLayout();
    fade.FadeIn(Need<CanvasGroup>());
}

void VYKMessageBoxController::ViewWillBeDismissed()
{
    fade.FadeOut(Need<CanvasGroup>());
    // Taking the action out of the member first means that it runs once at most, even if it leads
    // back here.
    if (const Action action = std::exchange(onDismissedAction, {}))
        Guarded("A message box's dismissal", action);
}

void VYKMessageBoxController::ViewWasDismissed()
{
    imageAsset.reset();
    object().Destroy();
    // By now the picture is released and Destroy has been called, so the action must not count on
    // the box.
    if (const Action action = std::exchange(onDismissedCompleteAction, {}))
        Guarded("A message box's dismissal", action);
}

bool VYKMessageBoxController::HandleBackButtonPressed()
{
    // The key is reported as handled although nothing happens, so it doesn't go on to whatever
    // lies behind the box.
    if (!isCancelable)
        return true;
    // The cancel action runs before the dismissal, the reverse of a button's order in OnChosen. It
    // is emptied first, so a second press while the box is leaving doesn't run it again.
    if (const Action action = std::exchange(cancelAction, {}))
        action();
    Dismiss();
    return true;
}

void VYKMessageBoxController::ForEachButton(const Choice& choice, const std::function<void(KVNSkribButton&)>& change)
{
    // The Choice holds a pointer to a member of the layout's elements. Applied to each layout in
    // turn, it yields that layout's own button, so one Choice serves them all.
    for (const auto& layout : GetInstancedLayouts())
        change(*(*layout.*choice.button));
}

void VYKMessageBoxController::Offer(Choice& choice, const Phrase& labelText, Action onClick)
{
    // Stored before the test for an empty label: such a call still replaces the action, while the
    // label and visibility stay as they are.
    choice.action = std::move(onClick);
    if (labelText.empty())
        return;
    ForEachButton(choice,
        [&](KVNSkribButton& button)
        {
            button.label->SetText(labelText);
            button.object().SetActive(true);
        });
}

void VYKMessageBoxController::Paint(const Choice& choice, ButtonColor color)
{
    for (const auto& layout : GetInstancedLayouts())
    {
        // Asked for each layout by its own type, so the phone and tablet versions of one box can
        // have different sprites and colours for the same ButtonColor.
        const VYKMessageBoxButtonStyle& style = GetButtonStyleForColor(color, layout->layoutType());
        KVNSkribButton& button = *(*layout.*choice.button);
        button.Need<Image>().SetSprite(style.sprite);
        button.label->SetColor(style.textColor);
        button.label->outlineColor = style.outlineColor;
    }
}

const VYKMessageBoxButtonStyle& VYKMessageBoxController::GetButtonStyleForColor(
    ButtonColor color, const KVNLayout& layout) const
{
    return buttonStyleData.styleForColor(color, /*isTablet*/ layout.device == LayoutDevices::Tablet);
}

void VYKMessageBoxController::OnChosen(const Choice& choice)
{
    const Action action = choice.action;  // it may set another one
    // Past this point only the local copy of the action is used, so it doesn't matter what the
    // dismissal does to the Choice.
    if (choice.dismissesBox)
        Dismiss();
    if (action)
        action();
}

void VYKMessageBoxController::OnCheckBoxChanged(bool isChecked)
{
    // Copies a tap on one layout's toggle to the others, so IsChecked gives the same answer after
    // a change of layout.
    for (const auto& layout : GetInstancedLayouts())
        layout->checkBoxToggle->SetIsOn(isChecked);
}

void VYKMessageBoxController::PerformTextLayout()
{
    currentlyDisplayedElement()->PerformTextLayout();
}
