#pragma once

#include <functional>
#include <string>

#include "content/loading/KVNAsset.h"
#include "engine/data/Template.h"
#include "engine/pictures/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/text/Phrase.h"

class KVNOrientationChangeEvent;
class VYKUserDataRightsPopup;

/// Asks for consent in the loading scene, in the form that the player's law wants, and records the answer.
///
/// GDPR has a consent popup, and over it another for those who decline. CCPA has a disclosure, which gives way to the
/// opt-out popup. On a phone each exists upright and sideways.
class VYKUserDataRightsConsentHandler : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    bool ShouldShowUserDataRightsConsent() const;
    /// Builds the popups and shows the first. The action runs once, when the player has consented.
    void Init(const Phrase& appName, std::function<void()> consentConfirmedAction);

    // What the player does
    void ConsentApproved();
    void ConsentRevoked();
    void CCPA_ConsentAndOptIn();
    void CCPA_ConsentAndOptOut();

    // What is shown
    void ShowConsentPopup();
    void HideConsentPopup();
    void ShowRevokedPopup();
    void HideRevokedPopup();
    void CCPA_ShowOptOutPopup();
    void CCPA_HideOptOutPopup();
    void SetPortraitOrientation() { Turn(/*isPortrait*/ true); }
    void SetLandscapeOrientation() { Turn(/*isPortrait*/ false); }

private:
    /// The files of one kind of popup.
    struct Templates
    {
        static void DeclareFields(FieldList& fields);

        TemplatePath phonePortrait, phoneLandscape, tablet;
    };
    /// What was made of them. On a tablet both are the same popup.
    struct Instances
    {
        void Show(bool isPortrait);
        void Hide();

        Ref<VYKUserDataRightsPopup> portrait, landscape;
        bool isShowing = false;
    };

    void CreateGDPRPopups(const Phrase& appName);
    void CreateCCPAPopups(const Phrase& appName);
    template <class Popup, class... Arguments>
    Instances Create(const Templates& templates, const Arguments&... initArguments);
    SpritePtr CCPA_GetBackgroundTexture();
    bool IsPortrait() const;
    void Turn(bool isPortrait);

    // Set by the scene
    Ref<KVNOrientationChangeEvent> orientationReference;
    Templates gdprConsentTemplates, ccpaConsentTemplates, gdprRevokedTemplates, ccpaOptOutTemplates;
    std::string ccpaBackgroundTextureName = "img_bg_greenfelt";

    Instances consentPopup, revokedPopup, optOutPopup;
    KVNAssetPtr<Sprite> ccpaBackgroundTexture;
    bool deviceIsTablet = false;
    bool useFlowForGDPR = false;
    std::function<void()> consentApproveAction;
};
