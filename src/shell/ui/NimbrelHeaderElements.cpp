/*
 * Gathers both header buttons under one parent and holds back the banner ad while the end of a
 * game plays.
 */
#include "shell/ui/NimbrelHeaderElements.h"

#include "engine/controls/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/NimbrelGameLogic.h"

REGISTER_COMPONENT(NimbrelHeaderElements);

void NimbrelHeaderElements::UpdateButtonPositions()
{
    // Without the positions the buttons keep their parents.
    if (!HasButtonPositions())
        return;
    SceneObject& end = IsLeftButtonAtLeft() ? *leftButtonPosition : *rightButtonPosition;
    for (const Ref<Button>& button : {leftButton, rightButton})
        if (button)
            button->object().SetParent(end, KeepPlacement::Local);
}

void NimbrelHeaderElements::TryToShowBannerAd()
{
    // When there is no game logic yet, the standard behaviour applies.
    if (const auto logic = NimbrelGameLogic::instance(); logic && logic->IsEndGameSequencePlaying())
        HideInternalAndDismissMonetizedBannerAd(/*resetHeight*/ false, /*keepActive*/ true);
    else
        VYKHeaderElements::TryToShowBannerAd();
}
