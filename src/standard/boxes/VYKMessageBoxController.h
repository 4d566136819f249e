#pragma once

#include "content/loading/KVNAsset.h"
#include "engine/controls/InputField.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "presentation/screens/ViewFade.h"
#include "standard/boxes/VYKMessageBoxButtonStyleData.h"
#include "standard/boxes/VYKMessageBoxElements.h"

/// A short message or a question. Each box is made, filled, shown once, and destroys itself when it has gone:
///
///     ShowView(CreateMessageBox().SetMainText(question).SetButton1(LocKey::VYK_YES, goOn, ButtonColor::Green));
///
/// A button first dismisses the box and then acts. A tap beside the box does nothing. An empty text leaves its part as
/// it is.
class VYKMessageBoxController : public KVNMultiLayoutPopup<VYKMessageBoxElements>
{
public:
    using ButtonColor = ::ButtonColor;
    using Action = std::function<void()>;

    static void DeclareFields(FieldList& fields);
    /// Grey for all but pure blue, green, red and the gold of rewards.
    static ButtonColor ConvertSystemColorToButtonColor(Color color);

    void SetupMessageBoxFromConfig(const KVNMessageBoxConfig& config);

    // What it says
    /// The game's name until this is called; empty for none.
    VYKMessageBoxController& SetTitle(const Phrase& title);
    VYKMessageBoxController& SetMainText(const Phrase& text);
    VYKMessageBoxController& SetSecondaryText(const Phrase& boldText, const Phrase& greyText);
    VYKMessageBoxController& SetImage(const SpritePtr& image);
    /// A file in the folder of the boxes' pictures.
    VYKMessageBoxController& SetImage(const std::string& imageName);

    // What it offers
    VYKMessageBoxController& SetButton1(const Phrase& labelText, Action onClick, ButtonColor color);
    VYKMessageBoxController& SetButton2(const Phrase& labelText, Action onClick, ButtonColor color);
    void SetButton1Active(bool isActive);
    void SetButton2Active(bool isActive);
    void SetButton1Interactable(bool isInteractable);
    void SetButton2Interactable(bool isInteractable);
    VYKMessageBoxController& SetDismissOnButton1Click(bool dismissOnClick);
    VYKMessageBoxController& SetDismissOnButton2Click(bool dismissOnClick);
    VYKMessageBoxController& SetTextLink(const Phrase& linkText, Action onClick);
    /// By the ids of the links in the main text. The box stays open.
    void EnableTouchOnTextLinks(const std::map<std::string, Action>& textLinkActions);
    VYKMessageBoxController& SetCheckBox(const Phrase& labelText, bool isChecked);
    bool IsChecked() const;

    // A text to type, in boxes whose file has a field for it. All layouts show the same.
    /// The callback hears of each change once.
    void SetInputField(InputField::ContentType contentType, std::function<void(const std::string&)> onValueChanged);
    void SetInputFieldCustomValidation(decltype(InputField::onValidateInput) onValidateInput);
    void SetInputFieldActive(bool isActive);
    void SetInputFieldText(const std::string& text, bool invokeOnValueChanged);
    void SetInputFieldCharacterLimit(int characterLimit);
    std::string GetInputFieldText() const;
    void SetInputErrorText(const Phrase& text);
    void SetInputErrorTextActive(bool isActive);

    // How it goes
    /// Whether the back key takes it away.
    VYKMessageBoxController& SetCancelable(bool cancelable);
    VYKMessageBoxController& SetCancelAction(Action action);
    /// When it begins to leave, and when it has gone.
    VYKMessageBoxController& SetOnDismissedAction(Action action);
    VYKMessageBoxController& SetOnDismissedCompleteAction(Action action);
    void Dismiss() { Close(); }

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
    bool HandleBackButtonPressed() override;
    bool clickingDimmerDismissesView() const override { return false; }

private:
    /// One thing to tap; every layout has a button for it.
    struct Choice
    {
        Ref<KVNSkribButton> VYKMessageBoxElements::*button;
        Action action;
        bool dismissesBox = true;
    };

    const VYKMessageBoxButtonStyle& GetButtonStyleForColor(ButtonColor color, const KVNLayout& layout) const;
    void ForEachInputField(const std::function<void(InputField&)>& change);
    void OnInputChanged(const std::string& text);
    void ForEachButton(const Choice& choice, const std::function<void(KVNSkribButton&)>& change);
    void Offer(Choice& choice, const Phrase& labelText, Action onClick);
    void Paint(const Choice& choice, ButtonColor color);
    void OnChosen(const Choice& choice);
    void OnCheckBoxChanged(bool isChecked);
    void PerformTextLayout();

    VYKMessageBoxButtonStyleData buttonStyleData;
    std::string imageFilePath = "Resources/MessageBox_Images";

    Choice choice1{&VYKMessageBoxElements::button1}, choice2{&VYKMessageBoxElements::button2};
    Choice textLink{&VYKMessageBoxElements::textLinkButton};
    std::function<void(const std::string&)> onInputChanged;
    bool isCopyingInput = false;
    bool isCancelable = true;
    Action cancelAction, onDismissedAction, onDismissedCompleteAction;
    KVNAssetPtr<Sprite> imageAsset;
    ViewFade fade;
    Subscription languageChange;
};
