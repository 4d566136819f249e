#pragma once

#include "presentation/layouts/KVNMultiLayoutPopup.h"

class KVNSkribButton;
class Label;
class VYKLeaguesBadge;

/// One variant of the promotion popup.
class VYKLeaguesPromotionElement : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    /// The tier is the new one already.
    void InitLeaguesPromoteInfo();
    void BurstConfetti();

private:
    Ref<Label> headerLabel, newTierLabel, leagueInfoLabel;
    Ref<VYKLeaguesBadge> leaguesBadge;
    /// Thrown whenever it is switched on.
    Ref<SceneObject> confettiParticles;
    Ref<KVNSkribButton> nextButton;
};

/// Cheers a new tier. It is made for one showing, and when it goes the hub shows that tier.
class VYKLeaguesPromotionController : public KVNMultiLayoutPopup<VYKLeaguesPromotionElement>, public KVNIPopup
{
public:
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    void ViewWasDismissed() override;
};
