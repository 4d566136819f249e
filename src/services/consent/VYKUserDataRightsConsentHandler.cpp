/*
 * Asks the player for consent under GDPR or CCPA and goes on once it is given. Init picks the law,
 * makes its popups and shows the first; the buttons call back into this class, which sets the
 * flags and changes what is shown. Under GDPR a refusal puts a second popup over the consent,
 * under CCPA the opt-out popup takes its place. Each popup exists as a pair for portrait and
 * landscape, and Turn swaps the two while they are showing.
 */
#include "services/consent/VYKUserDataRightsConsentHandler.h"

#include "content/loading/KVNResourcesAssetLoader.h"
#include "core/phone/KVNScreenMetrics.h"
#include "core/privacy/KVNUserDataRightsFlagHandler.h"
#include "presentation/layouts/KVNOrientationChangeEvent.h"
#include "services/consent/VYKUserDataRightsPopups.h"

REGISTER_COMPONENT(VYKUserDataRightsConsentHandler);

namespace
{
KVNUserDataRightsFlagHandler& ConsentFlags()
{
    return KVNUserDataRightsFlagHandler::instance();
}
}  // namespace

void VYKUserDataRightsConsentHandler::DeclareFields(FieldList& fields)
{
    using Self = VYKUserDataRightsConsentHandler;
    fields.Need("orientationReference", &Self::orientationReference);
    fields.Add("gdprConsentTemplates", &Self::gdprConsentTemplates);
    fields.Add("ccpaConsentTemplates", &Self::ccpaConsentTemplates);
    fields.Add("gdprRevokedTemplates", &Self::gdprRevokedTemplates);
    fields.Add("ccpaOptOutTemplates", &Self::ccpaOptOutTemplates);
    fields.Add("ccpaBackgroundTextureName", &Self::ccpaBackgroundTextureName);
    fields.AddOperation("SetPortraitOrientation", &Self::SetPortraitOrientation);
    fields.AddOperation("SetLandscapeOrientation", &Self::SetLandscapeOrientation);
}

void VYKUserDataRightsConsentHandler::Templates::DeclareFields(FieldList& fields)
{
    fields.Add("phonePortrait", &Templates::phonePortrait);
    fields.Add("phoneLandscape", &Templates::phoneLandscape);
    fields.Add("tablet", &Templates::tablet);
}

bool VYKUserDataRightsConsentHandler::ShouldShowUserDataRightsConsent() const
{
    // Once consent is recorded, or while no law is designated, there is nothing to ask.
    return ConsentFlags().HasDesignation() && !ConsentFlags().HasUserConsented();
}

// Building

void VYKUserDataRightsConsentHandler::Init(const Phrase& appName, std::function<void()> consentConfirmedAction)
{
    // Both values have to be set before the popups are made: Create picks its templates by the
    // first, and the second chooses the flow.
    deviceIsTablet = IsDeviceTablet();
    useFlowForGDPR = ConsentFlags().IsUnderGDPR();
    consentApproveAction = std::move(consentConfirmedAction);
    if (useFlowForGDPR)
        CreateGDPRPopups(appName);
    else
        CreateCCPAPopups(appName);
    ShowConsentPopup();
}

void VYKUserDataRightsConsentHandler::CreateGDPRPopups(const Phrase& appName)
{
    consentPopup = Create<VYKUserDataRightsGDPRConsentPopup>(
        gdprConsentTemplates, appName, [this] { ConsentApproved(); }, [this] { ConsentRevoked(); });
    revokedPopup = Create<VYKUserDataRightsConsentRevokedPopup>(
        gdprRevokedTemplates, [this] { HideRevokedPopup(); }, useFlowForGDPR);
}

void VYKUserDataRightsConsentHandler::CreateCCPAPopups(const Phrase& appName)
{
    // Fetched once and given to both popups, so they share one background.
    const SpritePtr background = CCPA_GetBackgroundTexture();
    consentPopup = Create<VYKUserDataRightsCCPAConsentPopup>(
        ccpaConsentTemplates, appName, [this] { CCPA_ConsentAndOptIn(); }, [this] { CCPA_ShowOptOutPopup(); },
        background);
    optOutPopup = Create<VYKUserDataRightsOptOutPopup>(
        ccpaOptOutTemplates, [this] { CCPA_HideOptOutPopup(); }, [this] { CCPA_ConsentAndOptOut(); }, background);
}

template <class Popup, class... Arguments>
VYKUserDataRightsConsentHandler::Instances VYKUserDataRightsConsentHandler::Create(
    const Templates& templates, const Arguments&... initArguments)
{
    const auto create = [&](const TemplatePath& file)
    {
        SceneObject& made = file.Load()->Instantiate(object());
        // Made inactive, so neither half of a pair is seen before Show picks one.
        made.SetActive(false);
        Popup& popup = made.Need<Popup>();
        popup.Init(initArguments...);
        return &popup;
    };
    if (!deviceIsTablet)
        return {create(templates.phonePortrait), create(templates.phoneLandscape)};
    // A tablet has one layout for both directions, so the pair holds the same popup twice. Show
    // and Hide have to allow for that.
    Popup* popup = create(templates.tablet);
    return {popup, popup};
}

SpritePtr VYKUserDataRightsConsentHandler::CCPA_GetBackgroundTexture()
{
    // Kept after the first load until consent is approved. A load that gave nothing is tried again
    // at the next call.
    if (!ccpaBackgroundTexture)
        ccpaBackgroundTexture = KVNResourcesAssetLoader::LoadAsset<Sprite>(ccpaBackgroundTextureName);
    return ccpaBackgroundTexture ? ccpaBackgroundTexture->asset() : nullptr;
}

// What the player does

void VYKUserDataRightsConsentHandler::ConsentApproved()
{
    // The flags come first, so whatever the action below starts already finds the consent
    // recorded.
    ConsentFlags().UserConsentApproved();
    HideConsentPopup();
    ccpaBackgroundTexture.reset();
    // Taken out before it runs, so a second approval doesn't go on twice.
    if (const auto goOn = std::exchange(consentApproveAction, {}))
        goOn();
}

void VYKUserDataRightsConsentHandler::ConsentRevoked()
{
    ConsentFlags().UserConsentRevoked();
    // KVNUserDataRightsManager passes this on with onConsentAcknowledged, should the player agree
    // later.
    ConsentFlags().didDenyConsentOnInitialPopup = true;
    // The consent popup isn't hidden, so closing this one brings the player back to the question.
    ShowRevokedPopup();
}

void VYKUserDataRightsConsentHandler::CCPA_ConsentAndOptIn()
{
    // The choice is recorded before ConsentApproved, whose action may already depend on it. Hiding
    // an opt-out popup that was never shown does nothing.
    ConsentFlags().CCPA_UserOptIn();
    optOutPopup.Hide();
    ConsentApproved();
}

void VYKUserDataRightsConsentHandler::CCPA_ConsentAndOptOut()
{
    ConsentFlags().CCPA_UserOptOut();
    optOutPopup.Hide();
    ConsentApproved();
}

// What is shown

void VYKUserDataRightsConsentHandler::ShowConsentPopup()
{
    consentPopup.Show(IsPortrait());
}

void VYKUserDataRightsConsentHandler::HideConsentPopup()
{
    consentPopup.Hide();
}

void VYKUserDataRightsConsentHandler::ShowRevokedPopup()
{
    revokedPopup.Show(IsPortrait());
}

void VYKUserDataRightsConsentHandler::HideRevokedPopup()
{
    revokedPopup.Hide();
}

void VYKUserDataRightsConsentHandler::CCPA_ShowOptOutPopup()
{
    optOutPopup.Show(IsPortrait());
    // The consent popup goes only when the other one is really showing; otherwise the player would
    // be left with no popup at all.
    if (optOutPopup.isShowing)
        HideConsentPopup();
}

void VYKUserDataRightsConsentHandler::CCPA_HideOptOutPopup()
{
    optOutPopup.Hide();
    ShowConsentPopup();
}

bool VYKUserDataRightsConsentHandler::IsPortrait() const
{
    return orientationReference->currentScreenOrientation() == ScreenOrientation::Portrait;
}

void VYKUserDataRightsConsentHandler::Turn(bool isPortrait)
{
    // Both halves are the same popup there, so turning has nothing to swap.
    if (deviceIsTablet)
        return;
    // More than one can be showing: under GDPR the refusal lies over the consent, and both have to
    // turn.
    for (Instances* popup : {&consentPopup, &revokedPopup, &optOutPopup})
        if (popup->isShowing)
            popup->Show(isPortrait);
}

// Hides one half before it shows the other. On a tablet both are the same popup, which the
// opposite order would leave hidden.
void VYKUserDataRightsConsentHandler::Instances::Show(bool isPortrait)
{
    // Those of the other law were never made.
    if (!portrait)
        return;
    (isPortrait ? landscape : portrait)->HidePopup();
    (isPortrait ? portrait : landscape)->ShowPopup();
    isShowing = true;
}

void VYKUserDataRightsConsentHandler::Instances::Hide()
{
    // Also covers a pair that was never made: Show leaves isShowing false for it, so the null
    // pointers below aren't reached.
    if (!std::exchange(isShowing, false))
        return;
    // Hides both halves, so it needn't know which way the device was held when the popup was
    // shown.
    portrait->HidePopup();
    landscape->HidePopup();
}
