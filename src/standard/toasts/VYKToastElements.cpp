#include "standard/toasts/VYKToastElements.h"

#include "engine/controls/Button.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"
#include "presentation/screens/KVNUIManager.h"
#include "standard/toasts/VYKToastBaseConfig.h"

REGISTER_COMPONENT(VYKToastElements);

void VYKToastElements::DeclareFields(FieldList& fields)
{
    fields.Add("layoutType", &VYKToastElements::_layoutType);
    fields.Need("clickableArea", &VYKToastElements::clickableArea);
    fields.Add("toastLabel", &VYKToastElements::toastLabel);
    fields.Add("toastIcon", &VYKToastElements::toastIcon);
    fields.Add("defaultToastYPos", &VYKToastElements::defaultToastYPos);
    fields.Add("defaultToastXPos", &VYKToastElements::defaultToastXPos);
}

void VYKToastElements::ConfigToast(const VYKToastBaseConfig& config)
{
    SetToastText(config);
    SetToastImage(config);
    clickableArea->SetClickAction(config.tappedCallback);
    // One that only tells something lets fingers through.
    clickableArea->Need<Graphic>().receivesPointer = config.tappedCallback != nullptr;
    portraitYPosition = config.portraitYPosition;
    landscapeYPosition = config.landscapeYPosition;
}

void VYKToastElements::SetToastText(const VYKToastBaseConfig& config)
{
    if (!toastLabel)
        return;
    const bool isUnderlined = config.tappedCallback && config.shouldUnderlineTextIfTappable;
    toastLabel->SetText(
        isUnderlined ? Phrase([text = config.text] { return "<u>" + text.Say() + "</u>"; }) : config.text);
}

void VYKToastElements::SetToastImage(const VYKToastBaseConfig& config)
{
    if (!toastIcon)
        return;
    const SpritePtr icon = config.icon ? config.icon->asset() : nullptr;
    toastIcon->SetSprite(icon);
    toastIcon->object().SetActive(icon != nullptr);
    if (icon)
        toastIcon->rect().SetWidth(toastIcon->rect().size().y * icon->textureRect.width / icon->textureRect.height);
}

void VYKToastElements::ShowPresence(float presence)
{
    UIRect& body = clickableArea->rect();
    body.SetAnchoredPosition({defaultToastXPos, glm::mix(-body.size().y, GetDesiredYPos(), presence)});
    clickableArea->Need<CanvasGroup>().SetAlpha(std::clamp(presence, 0.0f, 1.0f));
}

float VYKToastElements::GetDesiredYPos() const
{
    const bool isUpright = KVNUIManager::currentLayout().orientation == LayoutOrientations::Portrait;
    const float wanted = isUpright ? portraitYPosition : landscapeYPosition;
    return std::abs(wanted) > 0.0001f ? wanted : defaultToastYPos + KVNUIManager::safeAreaBottomOffset();
}
