#include "standard/header/VYKHeaderElements.h"

#include <algorithm>
#include <utility>

#include "engine/controls/Button.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "presentation/layouts/KVNToggleableContainer.h"

REGISTER_COMPONENT(VYKHeaderElements);

namespace
{
void PutAt(const Ref<Button>& button, SceneObject& position)
{
    if (!button)
        return;
    button->object().SetParent(position, KeepPlacement::Local);
    button->object().SetLocalPosition(Vector3(0));
}
}  // namespace

void VYKHeaderElements::DeclareFields(FieldList& fields)
{
    VYKHeaderElementsBase::DeclareFields(fields);
    fields.Need("headerToggleContainer", &VYKHeaderElements::headerToggleContainer);
    fields.Add("sizeTransform", &VYKHeaderElements::sizeTransform);
    fields.Need("leftButtonPosition", &VYKHeaderElements::leftButtonPosition);
    fields.Need("rightButtonPosition", &VYKHeaderElements::rightButtonPosition);
    fields.Add("leftButton", &VYKHeaderElements::leftButton);
    fields.Add("rightButton", &VYKHeaderElements::rightButton);
}

Button* VYKHeaderElements::GetButton(HeaderButton button) const
{
    return (button == HeaderButton::Left ? leftButton : rightButton).get();
}

void VYKHeaderElements::SetButtonVisible(HeaderButton button, bool visible)
{
    if (Button* found = GetButton(button))
        found->object().SetActive(visible);
    UpdateButtonPositions();
}

void VYKHeaderElements::SetVisibility(bool show, bool animated, std::function<void()> onComplete)
{
    headerToggleContainer->SetVisibility(show, animated, std::move(onComplete));
}

bool VYKHeaderElements::BlocksScreenPoint(Vector2 screenPoint) const
{
    return std::ranges::any_of(std::array{leftButton, rightButton}, [&](const Ref<Button>& button)
        { return button && button->object().isActive() && button->rect().ContainsScreenPoint(screenPoint); });
}

float VYKHeaderElements::GetHeight() const
{
    float height = sizeTransform ? std::max(0.0f, sizeTransform->sizeDelta().y) : 0;
    for (const Ref<Button>& button : {leftButton, rightButton})
        if (button)
            height = std::max(height, button->rect().sizeDelta().y);
    return height;
}

void VYKHeaderElements::HandleHandednessChanged(KVNHandedness handedness)
{
    if (std::exchange(currentHandedness, handedness) != handedness)
        UpdateButtonPositions();
}

void VYKHeaderElements::UpdateButtonPositions()
{
    const bool isAtLeft = IsLeftButtonAtLeft();
    PutAt(leftButton, isAtLeft ? *leftButtonPosition : *rightButtonPosition);
    PutAt(rightButton, isAtLeft ? *rightButtonPosition : *leftButtonPosition);
}

bool VYKHeaderElements::IsLeftButtonAtLeft() const
{
    const bool isShown = leftButton && leftButton->object().isActiveSelf();
    return isShown == (currentHandedness == KVNHandedness::Right);
}
