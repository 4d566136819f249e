/*
 * Fits a frame around one rect, or around the span from one rect to another. Both ways in gather
 * corners into bounds in the parent's space, and Frame then sizes and places the object from
 * those.
 */
#include "standard/customization/VYKCustomizeSelector.h"

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(VYKCustomizeSelector);

void VYKCustomizeSelector::DeclareFields(FieldList& fields)
{
    fields.Add("standardSelector", &VYKCustomizeSelector::standardSelector);
    fields.Need("border", &VYKCustomizeSelector::border);
    fields.Add("selectorSizeIncrease", &VYKCustomizeSelector::selectorSizeIncrease);
}

void VYKCustomizeSelector::TargetSelection(const UIRect& target)
{
    TargetSelectionRow(target, target);
}

void VYKCustomizeSelector::TargetSelectionRow(const UIRect& start, const UIRect& end)
{
    Bounds place;
    // The corners are turned from world space into the parent's, because Frame sets a local
    // position.
    for (const UIRect* target : {&start, &end})
        for (const Vector3& corner : target->worldCorners())
            place.Enclose(object().parent()->InverseTransformPoint(corner));
    Frame(place);
}

void VYKCustomizeSelector::Frame(const Bounds& place)
{
    if (standardSelector)
        border->SetSprite(standardSelector);
    const Vector2 size = Vector2(place.max - place.min) + selectorSizeIncrease;
    rect().SetWidth(size.x);
    rect().SetHeight(size.y);
    // The position is that of the pivot, so it is moved off the centre by the pivot's share of the
    // size. For a target from 0 to 100 with an increase of 10, a pivot of 0 gives 50 - 55 = -5,
    // and the frame spans -5 to 105.
    object().SetLocalPosition({Vector2(place.center()) + (rect().pivot() - Vector2(0.5f)) * size, 0});
    object().SetAsLastSibling();
}
