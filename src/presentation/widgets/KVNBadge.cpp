/*
 * Puts badges on scene objects and takes them off again. Attach clears away old badges, makes a
 * new one from the template, gives it the default text, and then lets the options on the target,
 * if there are any, place, scale and colour it. The badge's setters do nothing when the text or
 * image they need is not set.
 */
#include "presentation/widgets/KVNBadge.h"

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(KVNBadge);
REGISTER_COMPONENT(KVNBadgeOptions);

namespace
{
// As shares of the parent's rectangle, from (0, 0) at the lower left to (1, 1) at the upper right.
Vector2 AnchorOf(KVNBadge::Location location)
{
    using enum KVNBadge::Location;
    switch (location)
    {
    case TopRight:
        return {1, 1};
    case TopCenter:
        return {0.5f, 1};
    case TopLeft:
        return {0, 1};
    case MiddleLeft:
        return {0, 0.5f};
    case MiddleCenter:
        return {0.5f, 0.5f};
    case MiddleRight:
        return {1, 0.5f};
    case BottomRight:
        return {1, 0};
    case BottomCenter:
        return {0.5f, 0};
    case BottomLeft:
        return {0, 0};
    }
    return {0.5f, 0.5f};
}
}  // namespace

void KVNBadge::DeclareFields(FieldList& fields)
{
    fields.Add("textComponent", &KVNBadge::textComponent);
    fields.Add("imageComponent", &KVNBadge::imageComponent);
}

void KVNBadgeOptions::DeclareFields(FieldList& fields)
{
    fields.Add("badgeOptions", &KVNBadgeOptions::badgeOptions);
}

void KVNButtonBadgeOptions::DeclareFields(FieldList& fields)
{
    fields.Add("badgeLocation", &KVNButtonBadgeOptions::badgeLocation);
    fields.Add("pivot", &KVNButtonBadgeOptions::pivot);
    fields.Add("offset", &KVNButtonBadgeOptions::offset);
    fields.Add("scale", &KVNButtonBadgeOptions::scale);
    fields.Add("textVisible", &KVNButtonBadgeOptions::textVisible);
    fields.Add("customColor", &KVNButtonBadgeOptions::customColor);
    fields.Add("badgeTemplate", &KVNButtonBadgeOptions::badgeTemplate);
}

Ref<KVNBadge> KVNBadge::Attach(const Template& badgeTemplate, Ref<SceneObject> target)
{
    if (!target)
        return nullptr;
    // Has to be asked before Remove, which would hide the answer. Only a target without a badge
    // sees one grow in; a replacement is simply there.
    const bool isNew = target->GetComponentsInChildren<KVNBadge>(/*includeInactive*/ true).empty();
    Remove(target);

    KVNBadge* badge = badgeTemplate.Instantiate(*target).GetComponent<KVNBadge>();
    if (!badge)
        return nullptr;
    badge->SetContent(DEFAULT_BADGE_TEXT);
    // Comes after SetContent, which switches the text on: the other way round, textVisible = false
    // would be lost.
    if (const auto* options = target->GetComponent<KVNBadgeOptions>())
        badge->ApplyOptions(*options);
    // Comes after the options, because the tween takes the scale they set as its end.
    if (isNew)
        badge->Appear();
    return badge;
}

void KVNBadge::Remove(Ref<SceneObject> target)
{
    if (!target)
        return;
    // The target may be in a variant of its screen that is hidden now.
    for (KVNBadge* badge : target->GetComponentsInChildren<KVNBadge>(/*includeInactive*/ true))
    {
        badge->object().SetActive(false);  // it is gone at once, not only after this frame
        badge->object().Destroy();
    }
}

void KVNBadge::SetContent(std::string text)
{
    if (!textComponent)
        return;
    textComponent->object().SetActive(true);
    textComponent->SetText(std::move(text));
}

void KVNBadge::SetTextComponentVisible(bool visible)
{
    if (textComponent)
        textComponent->object().SetActive(visible);
}

void KVNBadge::SetImageComponentColor(Color color)
{
    if (imageComponent)
        imageComponent->SetColor(color);
}

// Red, green and blue stay as they are.
void KVNBadge::SetImageComponentAlpha(float alpha)
{
    if (imageComponent)
        imageComponent->SetColor(imageComponent->color().WithAlpha(alpha));
}

void KVNBadge::SetTextComponentAlpha(float alpha)
{
    if (textComponent)
        textComponent->SetColor(textComponent->color().WithAlpha(alpha));
}

void KVNBadge::SetPosition(Location location, Vector2 pivot, Vector2 offset)
{
    const Vector2 anchor = AnchorOf(location);
    // Both anchors on one point keep the badge's size independent of its parent's, and the offset
    // counts from that point.
    rect().SetAnchors(anchor, anchor);
    rect().SetPivot(pivot);
    rect().SetAnchoredPosition(offset);
}

// Works from the middle of the label's rectangle outwards by half the size of the text, so it fits
// text that is centred there. The location becomes a direction from -1 to 1: MiddleLeft turns from
// (0, 0.5) into (-1, 0), which for text 80 wide moves the badge 40 to the left.
void KVNBadge::SetPosition(Label& label, Location location, Vector2 pivot, Vector2 offset)
{
    rect().SetAnchors(Vector2(0.5f), Vector2(0.5f));
    rect().SetPivot(pivot);
    const Vector2 halfText = label.textBounds().size() / 2.0f;
    const Vector2 side = 2.0f * AnchorOf(location) - 1.0f;
    object().SetLocalPosition({offset + label.rect().rect().center() + side * halfText, 0});
}

void KVNBadge::SetScale(float scale)
{
    object().SetLocalScale(Vector3(scale));
}

void KVNBadge::ApplyOptions(const KVNBadgeOptions& options)
{
    const KVNButtonBadgeOptions& wanted = options.badgeOptions;
    SetPosition(wanted.badgeLocation, wanted.pivot, wanted.offset);
    SetScale(wanted.scale);
    SetTextComponentVisible(wanted.textVisible);
    // Without a custom colour the image is not touched and keeps the one from the template.
    if (wanted.customColor)
        SetImageComponentColor(*wanted.customColor);
}

// Grows from nothing to the scale the badge has now, so that must be set before. BackOut carries
// it about a tenth beyond and then back.
void KVNBadge::Appear()
{
    KVNScaleTweener::GetPooledTween(
        Vector3(0), object().localScale(), object(), {.duration = 0.25f, .easing = TweenEasing::BackOut})
        ->Start();
}
