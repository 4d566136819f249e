#include "standard/toolbar/VYKVerticalToolbarElements.h"

#include <cmath>

#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(VYKVerticalToolbarElements);

void VYKVerticalToolbarElements::HandleHandednessChanged(KVNHandedness handedness)
{
    UIRect& column = toolbarContainerRect();
    const bool isAtLeft = handedness == KVNHandedness::Left;
    const float edge = isAtLeft ? 0 : 1;
    const Vector2 position = column.anchoredPosition();
    column.SetPivot({edge, 0.5f});
    column.SetAnchors({edge, column.anchorMin().y}, {edge, column.anchorMax().y});
    column.SetAnchoredPosition({isAtLeft ? std::abs(position.x) : -std::abs(position.x), position.y});
}
