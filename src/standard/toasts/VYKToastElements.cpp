/*
 * Fills one layout variant of a toast from its config and places it on the screen. ConfigToast
 * sets text, picture and tap action and stores the wanted heights; UpdateToastYPosition then
 * applies them, and can run again after each turn because it works from the stored values and not
 * from the config.
 */
#include "standard/toasts/VYKToastElements.h"

#include "engine/controls/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/LayoutElement.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"
#include "presentation/screens/KVNUIManager.h"
#include "standard/toasts/VYKToastBaseConfig.h"

REGISTER_COMPONENT(VYKToastElements);

void VYKToastElements::DeclareFields(FieldList& fields)
{
    fields.Add("layoutType", &VYKToastElements::_layoutType);
    // The one part that the code uses without checking for null.
    fields.Need("clickableArea", &VYKToastElements::clickableArea);
    fields.Add("toastLabel", &VYKToastElements::toastLabel);
    fields.Add("toastIcon", &VYKToastElements::toastIcon);
    fields.Add("toastIconLayout", &VYKToastElements::toastIconLayout);
    fields.Add("defaultToastYPos", &VYKToastElements::defaultToastYPos);
    fields.Add("defaultToastXPos", &VYKToastElements::defaultToastXPos);
}

void VYKToastElements::ConfigToast(const VYKToastBaseConfig& config, bool sizeToSafeArea)
{
    SetToastText(config);
    SetToastImage(config);
    clickableArea->SetClickAction(config.tappedCallback);
    isTappable = config.tappedCallback != nullptr;
    // The toast starts deaf to taps, whatever its config; the controller opens it once the way in
    // is over.
    SetTakesFingers(false);
    portraitYPosition = config.portraitYPosition;
    landscapeYPosition = config.landscapeYPosition;
    followsSafeArea = sizeToSafeArea;
    // Reads the three values stored just above, so it must stay last.
    UpdateToastYPosition();
}

void VYKToastElements::SetTakesFingers(bool takesFingers)
{
    // One that only tells something always lets them through.
    clickableArea->Need<Graphic>().receivesPointer = takesFingers && isTappable;
}

void VYKToastElements::SetToastText(const VYKToastBaseConfig& config)
{
    if (!toastLabel)
        return;
    const bool isUnderlined = config.tappedCallback && config.shouldUnderlineTextIfTappable;
    // The lambda holds its own copy of the text, so the phrase doesn't depend on the config
    // staying alive.
    toastLabel->SetText(
        isUnderlined ? Phrase([text = config.text] { return "<u>" + text.Say() + "</u>"; }) : config.text);
}

void VYKToastElements::SetToastImage(const VYKToastBaseConfig& config)
{
    if (!toastIcon)
        return;
    const TexturePtr picture = config.icon ? config.icon->asset() : nullptr;
    const SpritePtr icon = picture ? Sprite::Of(picture) : nullptr;
    toastIcon->SetSprite(icon);
    // Views are reused, so the icon must be switched both ways: a toast without a picture hides
    // what the one before it showed.
    toastIcon->object().SetActive(icon != nullptr);
    // Keeps the height and fits the width to the picture's shape: at height 40, a picture of 200
    // by 100 gets a width of 80.
    if (icon && toastIconLayout)
        toastIconLayout->SetPreferredWidth(
            toastIconLayout->preferredHeight() * icon->textureRect.width / icon->textureRect.height);
}

void VYKToastElements::UpdateToastYPosition()
{
    if (followsSafeArea)
        SizeToSafeArea();
    const bool isUpright = KVNUIManager::currentLayout().orientation == LayoutOrientations::Portrait;
    // Zero leaves the height as it is. A wanted height counts from the screen's edge, but the rect
    // has already been lifted by the safe area, so that part is taken off: 300 wanted with 34
    // below gives 266.
    if (const float wanted = isUpright ? portraitYPosition : landscapeYPosition; std::abs(wanted) > 0.0001f)
        SetYPosition(wanted - (followsSafeArea ? KVNUIManager::safeAreaBottomOffset() : 0));
}

/// Only upwards: it stays in the middle of the screen.
void VYKToastElements::SizeToSafeArea()
{
    // Sets the vertical offsets outright instead of adding to them, so repeated calls don't pile
    // up. The upper one is negative because it reaches down from the top.
    rect().SetOffsets({rect().offsetMin().x, KVNUIManager::safeAreaBottomOffset()},
        {rect().offsetMax().x, -KVNUIManager::safeAreaTopOffset()});
}

void VYKToastElements::SetYPosition(float y)
{
    GetClickableArea().SetAnchoredPosition({GetClickableArea().anchoredPosition().x, y});
}

void VYKToastElements::SetXPosition(float x)
{
    GetClickableArea().SetAnchoredPosition({x, GetClickableArea().anchoredPosition().y});
}

UIRect& VYKToastElements::GetClickableArea() const
{
    return clickableArea->rect();
}
