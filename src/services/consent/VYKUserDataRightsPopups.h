#pragma once

#include <functional>
#include <string>

#include "engine/controls/Pointer.h"
#include "engine/pictures/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/text/Phrase.h"

class Button;
class Image;
class Label;
class ScrollingText;

/// What the popups of the first start share: a legal text with links. They live in the loading scene, where there is no
/// UI manager; `VYKUserDataRightsConsentHandler` switches them.
class VYKUserDataRightsPopup : public Component, public PointerClickHandler
{
public:
    using Action = std::function<void()>;

    static void DeclareFields(FieldList& fields);

    /// With its text at the top.
    void ShowPopup();
    void HidePopup();

    void OnTermsOfServiceClicked();
    void OnPrivacyPolicyClicked();

    void DoPointerClick(const PointerEvent& event) override;

protected:
    virtual void OnLinkClicked(const std::string& linkId);

    Ref<ScrollingText> scrollViewportArea;
};

/// Europe: accept or decline.
class VYKUserDataRightsGDPRConsentPopup : public VYKUserDataRightsPopup
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(const Phrase& appName, Action onApproved, Action onRevoked);
    void OnAcceptClicked();
    void OnDeclineClicked();

private:
    Ref<Label> popupHeader, gdprBody;
    Ref<Button> consentApprovedButton, consentRevokedButton;
    Action approveAction, declineAction;
};

/// Everywhere else: tells what is shared, and leads to the opt-out.
class VYKUserDataRightsCCPAConsentPopup : public VYKUserDataRightsPopup
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(const Phrase& appName, Action onApproved, Action onOptOut, const SpritePtr& background);
    void OnAcceptClicked();
    void OnCCPAOptOutClicked();

protected:
    void OnLinkClicked(const std::string& linkId) override;

private:
    Ref<Image> ccpaBackground;
    Ref<Label> ccpaScrollViewText;
    Ref<Button> consentApprovedButton;
    Action approveAction, optOutAction;

    // A file may have these for a short text without links. They are hidden: the links take their place.
    Ref<SceneObject> ccpaSimpleBodyTextContainer;
    Ref<Button> termsOfServiceButton, privacyPolicyButton;
};

/// Tells a player who has declined that the game can't start, and is the way back.
class VYKUserDataRightsConsentRevokedPopup : public VYKUserDataRightsPopup
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(Action onGoBack, bool consentFlowForGDPR);
    void OnGoBackClicked();

private:
    Ref<Label> headerText, bodyText;
    Ref<Button> goBackButton;
    Action goBackAction;
};

/// Explains the opt-out, and accepts with it. Its texts stand in its file.
class VYKUserDataRightsOptOutPopup : public VYKUserDataRightsPopup
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(Action onGoBack, Action onAccept, const SpritePtr& background);
    void OnGoBackClicked();
    void OnAcceptClicked();

private:
    Ref<Image> ccpaBackground;
    Ref<Button> goBackButton, acceptButton;
    Action goBackAction, acceptAction;
};
