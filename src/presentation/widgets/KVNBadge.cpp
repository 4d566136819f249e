#include "presentation/widgets/KVNBadge.h"

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "presentation/tweens/KVNTransformTweeners.h"

REGISTER_COMPONENT(KVNBadge);
REGISTER_COMPONENT(KVNBadgeOptions);

namespace
{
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
    fields.Add("location", &KVNBadgeOptions::location);
    fields.Add("pivot", &KVNBadgeOptions::pivot);
    fields.Add("offset", &KVNBadgeOptions::offset);
    fields.Add("scale", &KVNBadgeOptions::scale);
    fields.Add("textVisible", &KVNBadgeOptions::textVisible);
    fields.Add("color", &KVNBadgeOptions::color);
}

Ref<KVNBadge> KVNBadge::Attach(const Template& badgeTemplate, Ref<SceneObject> target)
{
    if (!target)
        return nullptr;
    const bool isNew = target->GetComponentsInChildren<KVNBadge>(/*includeInactive*/ true).empty();
    Remove(target);

    KVNBadge* badge = badgeTemplate.Instantiate(*target).GetComponent<KVNBadge>();
    if (!badge)
        return nullptr;
    badge->SetContent("1");
    if (const auto* options = target->GetComponent<KVNBadgeOptions>())
        badge->ApplyOptions(*options);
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

void KVNBadge::ApplyOptions(const KVNBadgeOptions& options)
{
    const Vector2 anchor = AnchorOf(options.location);
    rect().SetAnchors(anchor, anchor);
    rect().SetPivot(options.pivot);
    rect().SetAnchoredPosition(options.offset);
    object().SetLocalScale(Vector3(options.scale));
    if (textComponent)
        textComponent->object().SetActive(options.textVisible);
    if (imageComponent && options.color)
        imageComponent->SetColor(*options.color);
}

void KVNBadge::Appear()
{
    KVNScaleTweener::GetPooledTween(
        Vector3(0), object().localScale(), object(), {.duration = 0.25f, .easing = TweenEasing::BackOut})
        ->Start();
}
