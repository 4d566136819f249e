/*
 * Sizes a bar through its anchors and offsets, so that it covers a share of its parent. UpdateBar
 * does the layout, once at creation for the amount from data and then whenever SetFillAmount
 * brings a different one.
 */
#include "presentation/widgets/KVNHorizontalFill.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"

REGISTER_COMPONENT(KVNHorizontalFill);

void KVNHorizontalFill::DeclareFields(FieldList& fields)
{
    fields.Add("fillDirection", &KVNHorizontalFill::fillDirection);
    fields.Add("fillAmount", &KVNHorizontalFill::fillAmount);
    fields.Add("minimumWidth", &KVNHorizontalFill::minimumWidth);
    fields.Add("displayIfZero", &KVNHorizontalFill::displayIfZero);
    fields.Add("padding", &KVNHorizontalFill::padding);
}

void KVNHorizontalFill::SetFillAmount(float amount)
{
    // Clamped before the comparison, so 1.2 on a full bar is no change.
    amount = std::clamp(amount, 0.0f, 1.0f);
    if (fillAmount == amount)
        return;
    fillAmount = amount;
    UpdateBar();
}

void KVNHorizontalFill::ApplyMaterialToBar(std::shared_ptr<Material> material)
{
    if (auto* bar = GetComponent<Graphic>())
        bar->SetMaterial(std::move(material));
}

void KVNHorizontalFill::UpdateBar()
{
    if (auto* bar = GetComponent<Graphic>())
        bar->SetEnabled(fillAmount > 0 || displayIfZero);

    // The anchors span the filled part, so that the bar follows its parent's size by itself.
    const Vector2 lowerLeft(padding.left, padding.bottom), upperRight(padding.right, padding.top);
    // Added to the anchors' span, this makes the width run evenly from minimumWidth when empty to
    // the parent less its padding when full. With a parent of 200, paddings of 10 and a minimum of
    // 20, half full gives 0 extra and a width of 100, midway between 20 and 180.
    const float extraWidth = minimumWidth * (1 - fillAmount) - (lowerLeft.x + upperRight.x) * fillAmount;
    if (fillDirection == KVNHorizontalFillDirection::LeftToRight)
    {
        rect().SetAnchors({0, 0}, {fillAmount, 1});
        rect().SetOffsets(lowerLeft, {lowerLeft.x + extraWidth, -upperRight.y});
    }
    else
    {
        // The mirror image: the right edge stays at its padding and the extra width goes to the
        // left.
        rect().SetAnchors({1 - fillAmount, 0}, {1, 1});
        rect().SetOffsets({-upperRight.x - extraWidth, lowerLeft.y}, -upperRight);
    }
}
