/*
 * Fills the consent popups of the loading scene with text and turns clicks into the actions that
 * Init received. A button click goes through an On...Clicked method to CallIfSet; a click on the
 * legal text goes through DoPointerClick to the virtual OnLinkClicked. The popups decide nothing
 * about what comes next and don't hide themselves, so the actions must do the switching. Init has
 * to run before a popup is of use, since it wires the buttons.
 */
#include "services/consent/VYKUserDataRightsPopups.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/privacy/KVNLegalPages.h"
#include "core/values/KVNTextFormat.h"
#include "engine/controls/Button.h"
#include "engine/interface/Image.h"
#include "engine/text/Label.h"
#include "presentation/widgets/ScrollingText.h"

REGISTER_COMPONENT(VYKUserDataRightsGDPRConsentPopup);
REGISTER_COMPONENT(VYKUserDataRightsCCPAConsentPopup);
REGISTER_COMPONENT(VYKUserDataRightsConsentRevokedPopup);
REGISTER_COMPONENT(VYKUserDataRightsOptOutPopup);

namespace
{
// These must equal the link ids in the texts exactly, including case: "tos" would match nothing
// and the click would be ignored.
constexpr std::string_view LINK_TERMS = "TOS", LINK_PRIVACY = "PP", LINK_OPT_OUT = "CCPA";

// An empty action is allowed and makes the button do nothing; calling an empty std::function would
// throw std::bad_function_call.
void CallIfSet(const VYKUserDataRightsPopup::Action& action)
{
    if (action)
        action();
}

// Without a sprite the image is left as it is, so a popup can do without a background being passed
// in.
void SetBackground(Image& image, const SpritePtr& background)
{
    if (background)
        image.SetSprite(background);
}
}  // namespace

void VYKUserDataRightsPopup::DeclareFields(FieldList& fields)
{
    fields.Need("scrollViewportArea", &VYKUserDataRightsPopup::scrollViewportArea);
}

// Hiding only deactivates the object, so a popup shown again could still be scrolled to where the
// player left it. The reset on each showing prevents that.
void VYKUserDataRightsPopup::ShowPopup()
{
    object().SetActive(true);
    scrollViewportArea->ResetToTop();
}

void VYKUserDataRightsPopup::HidePopup()
{
    object().SetActive(false);
}

void VYKUserDataRightsPopup::OnTermsOfServiceClicked()
{
    KVNLegalPages::ShowTermsOfService();
}

void VYKUserDataRightsPopup::OnPrivacyPolicyClicked()
{
    KVNLegalPages::ShowPrivacyPolicy();
}

// A click beside the links gives an empty optional and is ignored.
void VYKUserDataRightsPopup::DoPointerClick(const PointerEvent& event)
{
    if (const std::optional<std::string> linkId = scrollViewportArea->LinkAt(event.position))
        OnLinkClicked(*linkId);
}

// Unknown ids are dropped silently. An override should handle its own ids and pass the rest on to
// here, or the terms and privacy links stop working.
void VYKUserDataRightsPopup::OnLinkClicked(const std::string& linkId)
{
    if (linkId == LINK_TERMS)
        OnTermsOfServiceClicked();
    else if (linkId == LINK_PRIVACY)
        OnPrivacyPolicyClicked();
}

// GDPR consent

void VYKUserDataRightsGDPRConsentPopup::DeclareFields(FieldList& fields)
{
    using Self = VYKUserDataRightsGDPRConsentPopup;
    // The base has to declare its field too: ShowPopup and DoPointerClick use scrollViewportArea
    // without a null test.
    VYKUserDataRightsPopup::DeclareFields(fields);
    fields.Need("popupHeader", &Self::popupHeader);
    fields.Need("gdprBody", &Self::gdprBody);
    fields.Need("consentApprovedButton", &Self::consentApprovedButton);
    fields.Need("consentRevokedButton", &Self::consentRevokedButton);
}

// The buttons don't hold the actions themselves; they call methods that read the stored ones at
// the time of the click. A second Init therefore replaces what a click does.
void VYKUserDataRightsGDPRConsentPopup::Init(const Phrase& appName, Action onApproved, Action onRevoked)
{
    approveAction = std::move(onApproved);
    declineAction = std::move(onRevoked);
    consentApprovedButton->SetClickAction([this] { OnAcceptClicked(); });
    consentRevokedButton->SetClickAction([this] { OnDeclineClicked(); });
    popupHeader->SetText(GetEnglish(LocKey::VYK_GDPR_CONSENT_TITLE));
    gdprBody->SetText(FormatText(GetEnglish(LocKey::VYK_GDPR_CONSENT_BODY), appName.Say()));
}

void VYKUserDataRightsGDPRConsentPopup::OnAcceptClicked()
{
    CallIfSet(approveAction);
}

void VYKUserDataRightsGDPRConsentPopup::OnDeclineClicked()
{
    CallIfSet(declineAction);
}

// CCPA disclosure

void VYKUserDataRightsCCPAConsentPopup::DeclareFields(FieldList& fields)
{
    using Self = VYKUserDataRightsCCPAConsentPopup;
    VYKUserDataRightsPopup::DeclareFields(fields);
    fields.Need("ccpaBackground", &Self::ccpaBackground);
    fields.Need("ccpaScrollViewText", &Self::ccpaScrollViewText);
    fields.Need("consentApprovedButton", &Self::consentApprovedButton);
    fields.Add("ccpaSimpleBodyTextContainer", &Self::ccpaSimpleBodyTextContainer);
    fields.Add("termsOfServiceButton", &Self::termsOfServiceButton);
    fields.Add("privacyPolicyButton", &Self::privacyPolicyButton);
    // The string is the name under which the method is registered. Keep it when renaming the
    // method, as data may refer to it.
    fields.AddOperation("OnCCPAOptOutClicked", &Self::OnCCPAOptOutClicked);
}

// Unlike the GDPR texts, which are fetched with GetEnglish, the body here goes through Localized
// with the app name as its argument. The opt-out has no button field of its own in this class; it
// is reached through the link or the registered operation.
void VYKUserDataRightsCCPAConsentPopup::Init(
    const Phrase& appName, Action onApproved, Action onOptOut, const SpritePtr& background)
{
    approveAction = std::move(onApproved);
    optOutAction = std::move(onOptOut);
    SetBackground(*ccpaBackground, background);
    consentApprovedButton->SetClickAction([this] { OnAcceptClicked(); });
    ccpaScrollViewText->SetText(Localized(LocKey::VYK_CCPA_NEW_DISCLOSURE_BODY_B, appName));

    // The two buttons are optional fields, hence the null test. They get their click action
    // although they are hidden, so they would work if something made them visible again.
    const auto bindAndHide = [](const Ref<Button>& button, Action action)
    {
        if (!button)
            return;
        button->SetClickAction(std::move(action));
        button->object().SetActive(false);
    };
    bindAndHide(termsOfServiceButton, [this] { OnTermsOfServiceClicked(); });
    bindAndHide(privacyPolicyButton, [this] { OnPrivacyPolicyClicked(); });
    if (ccpaSimpleBodyTextContainer)
        ccpaSimpleBodyTextContainer->SetActive(false);
}

void VYKUserDataRightsCCPAConsentPopup::OnAcceptClicked()
{
    CallIfSet(approveAction);
}

void VYKUserDataRightsCCPAConsentPopup::OnCCPAOptOutClicked()
{
    CallIfSet(optOutAction);
}

// "CCPA" runs the opt-out action, while "TOS" and "PP" fall through to the base class, which opens
// the legal pages.
void VYKUserDataRightsCCPAConsentPopup::OnLinkClicked(const std::string& linkId)
{
    if (linkId == LINK_OPT_OUT)
        OnCCPAOptOutClicked();
    else
        VYKUserDataRightsPopup::OnLinkClicked(linkId);
}

// Declined

void VYKUserDataRightsConsentRevokedPopup::DeclareFields(FieldList& fields)
{
    using Self = VYKUserDataRightsConsentRevokedPopup;
    VYKUserDataRightsPopup::DeclareFields(fields);
    fields.Need("headerText", &Self::headerText);
    fields.Need("bodyText", &Self::bodyText);
    fields.Need("goBackButton", &Self::goBackButton);
}

// The flag selects header and body together, so the two can't come from different laws. The GDPR
// header is the same title that the consent popup uses.
void VYKUserDataRightsConsentRevokedPopup::Init(Action onGoBack, bool consentFlowForGDPR)
{
    using enum LocKey;
    goBackAction = std::move(onGoBack);
    goBackButton->SetClickAction([this] { OnGoBackClicked(); });
    headerText->SetText(GetEnglish(consentFlowForGDPR ? VYK_GDPR_CONSENT_TITLE : VYK_CCPA_CONSENT_REVOKED_TITLE));
    bodyText->SetText(GetEnglish(consentFlowForGDPR ? VYK_GDPR_CONSENT_REVOKED_BODY : VYK_CCPA_CONSENT_REVOKED_BODY));
}

void VYKUserDataRightsConsentRevokedPopup::OnGoBackClicked()
{
    CallIfSet(goBackAction);
}

// CCPA opt-out

void VYKUserDataRightsOptOutPopup::DeclareFields(FieldList& fields)
{
    using Self = VYKUserDataRightsOptOutPopup;
    VYKUserDataRightsPopup::DeclareFields(fields);
    fields.Need("ccpaBackground", &Self::ccpaBackground);
    fields.Need("goBackButton", &Self::goBackButton);
    fields.Need("acceptButton", &Self::acceptButton);
}

// Sets no text, only the picture and the buttons. What accepting means, such as storing the
// opt-out, is left entirely to the action passed in.
void VYKUserDataRightsOptOutPopup::Init(Action onGoBack, Action onAccept, const SpritePtr& background)
{
    goBackAction = std::move(onGoBack);
    acceptAction = std::move(onAccept);
    SetBackground(*ccpaBackground, background);
    goBackButton->SetClickAction([this] { OnGoBackClicked(); });
    acceptButton->SetClickAction([this] { OnAcceptClicked(); });
}

void VYKUserDataRightsOptOutPopup::OnGoBackClicked()
{
    CallIfSet(goBackAction);
}

void VYKUserDataRightsOptOutPopup::OnAcceptClicked()
{
    CallIfSet(acceptAction);
}
