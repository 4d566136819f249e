/*
 * Fills the badge of a weekly event, and the tile that shows a badge from an archived week. The
 * widget takes its colours for a status from the current events info and remembers them as tints,
 * so that switching the gleam on or off can swap the material without losing them. The tile finds
 * the week's definition, picks the texture that suits its type and age, and hands that to its
 * widget with the status and year.
 */
#include "events/map/VYKEventBadgeWidget.h"

#include "content/texts/KVNLocalization.h"
#include "engine/data/Fields.h"
#include "events/data/VYKIWeeklyEventsInfo.h"

REGISTER_COMPONENT(VYKEventBadgeWidget);
REGISTER_COMPONENT(VYKEventBadgeTile);

void VYKEventBadgeWidget::DeclareFields(FieldList& fields)
{
    fields.Need("badgeImage", &VYKEventBadgeWidget::_badgeImage);
    // A badge may have no border, so whatever uses this has to check it first.
    fields.Add("badgeBorderImage", &VYKEventBadgeWidget::_badgeBorderImage);
    fields.Need("badgeCanvasGroup", &VYKEventBadgeWidget::badgeCanvasGroup);
    fields.Need("yearLabel", &VYKEventBadgeWidget::yearLabel);
    fields.Need("timerLabel", &VYKEventBadgeWidget::timerLabel);
    fields.Need("timerContainer", &VYKEventBadgeWidget::timerContainer);
    fields.Need("badgeEarnedDimmerImage", &VYKEventBadgeWidget::badgeEarnedDimmerImage);
    fields.Need("containerImage", &VYKEventBadgeWidget::containerImage);
    fields.Need("dimmerCanvasGroup", &VYKEventBadgeWidget::dimmerCanvasGroup);
    fields.Add("badgeCompleteConfetti", &VYKEventBadgeWidget::badgeCompleteConfetti);
    fields.Need("recolorEffectMaterial", &VYKEventBadgeWidget::recolorEffectMaterial);
    fields.Need("gleamEffectMaterial", &VYKEventBadgeWidget::gleamEffectMaterial);
}

void VYKEventBadgeWidget::SetEvent(const TexturePtr& texture, VYKWeeklyEventBadgeStatus status, std::string yearText)
{
    yearLabel->SetText(std::move(yearText));
    _badgeImage->SetTexture(texture);
    // Comes before the early return, so a badge without a border is tinted as well.
    SetColorVersionForStatus(status);
    const Ref<VYKIWeeklyEventsInfo> events = VYKIWeeklyEventsInfo::Current();
    if (!_badgeBorderImage || !events)
        return;
    const SpritePtr border = events->GetWeeklyEventsData().GetBadgeBorderSpriteForStatus(status);
    // Follows the sprite both ways: a widget that is filled again with another status gets its
    // border back.
    _badgeBorderImage->object().SetActive(border != nullptr);
    if (!border)
        return;
    _badgeBorderImage->SetTexture(border->texture);
    SetColorForBorder(status);
}

void VYKEventBadgeWidget::SetEvent(const VYKWeeklyEventDefinition& eventDefinition)
{
    // Each half depends on its own source: without events info the year stays as it was, and
    // without resources the picture does.
    if (const Ref<VYKIWeeklyEventsInfo> events = VYKIWeeklyEventsInfo::Current())
        yearLabel->SetText(std::to_string(events->currentEventStartDate().year()));
    if (eventDefinition.eventResources)
        _badgeImage->SetTexture(eventDefinition.eventResources->badgeTexture());
}

void VYKEventBadgeWidget::SetImage(const TexturePtr& texture)
{
    _badgeImage->SetTexture(texture);
    yearLabel->SetText(std::string());
}

void VYKEventBadgeWidget::SetColorVersionForStatus(VYKWeeklyEventBadgeStatus status)
{
    // Without events info the last tint is applied again, which at first is white with the effect
    // off.
    if (const Ref<VYKIWeeklyEventsInfo> events = VYKIWeeklyEventsInfo::Current())
    {
        const VYKWeeklyEventsData& data = events->GetWeeklyEventsData();
        badgeTint = {
            data.GetBadgeColorForStatus(status, /*locked*/ false), data.ShouldRecolorBadge(status, /*locked*/ false)};
    }
    ApplyMaterial(_badgeImage, badgeTint);
}

void VYKEventBadgeWidget::SetColorForBorder(VYKWeeklyEventBadgeStatus status)
{
    if (const Ref<VYKIWeeklyEventsInfo> events = VYKIWeeklyEventsInfo::Current())
    {
        const VYKWeeklyEventsData& data = events->GetWeeklyEventsData();
        borderTint = {data.GetBorderColorForStatus(status), data.ShouldRecolorBorder(status)};
    }
    ApplyMaterial(_badgeBorderImage, borderTint);
}

void VYKEventBadgeWidget::ToggleGleamEffect(bool show)
{
    // Has to be set before the calls below, since ApplyMaterial() reads it to choose the material.
    // The stored tints are then written into the new copies.
    isGleaming = show;
    ApplyMaterial(_badgeImage, badgeTint);
    ApplyMaterial(_badgeBorderImage, borderTint);
}

void VYKEventBadgeWidget::ApplyMaterial(const Ref<RawImage>& image, const Tint& tint) const
{
    // Lets ToggleGleamEffect() pass the border even when the badge has none.
    if (!image)
        return;
    // Each picture gets a copy of its own, so its tint doesn't show on others that use the same
    // material. Both materials need the two properties, as the pointers found are written through
    // directly.
    const auto material = (isGleaming ? gleamEffectMaterial : recolorEffectMaterial)->Copy();
    *material->FindColor(BADGE_TINT_SHADER_PROPERTY) = tint.color;
    *material->FindNumber(BADGE_SHADER_ENABLED_PROPERTY) = tint.isOn ? 1 : 0;
    image->SetMaterial(material);
}

void VYKEventBadgeTile::DeclareFields(FieldList& fields)
{
    fields.Need("badgeWidget", &VYKEventBadgeTile::badgeWidget);
    fields.Need("eventNameText", &VYKEventBadgeTile::eventNameText);
    fields.Need("dateText", &VYKEventBadgeTile::dateText);
}

void VYKEventBadgeTile::SetEvent(const VYKWeeklyEventsWeekArchive& weekArchive)
{
    const Ref<VYKIWeeklyEventsInfo> events = VYKIWeeklyEventsInfo::Current();
    const VYKWeeklyEventDefinition* definition = events ? events->GetEventDefinitionForWeek(weekArchive) : nullptr;
    // Leaves the tile as it was. Past this point the events info is known to be there, which the
    // date comparison below relies on.
    if (!definition)
        return;

    const auto& resources = definition->eventResources;
    TexturePtr texture;
    // Travel weeks, and weeks that ended before the change, take the migrated badge whatever their
    // status. An end equal to the change date isn't before it, so such a week goes by its status.
    if (weekArchive.eventType == VYKWeeklyEventType::TRAVEL || weekArchive.endDate < events->eventChangedStartDate())
        texture = definition->travelEventMigratedBadgeTexture();
    else if (resources)
        texture = resources->GetBadgeTextureForStatus(weekArchive.badgeEarnedStatus);
    // The texture is still null here when a newer week has no resources. The year is that of the
    // week's start, so a week that runs over New Year shows the old one.
    badgeWidget->SetEvent(texture, weekArchive.badgeEarnedStatus, std::to_string(weekArchive.startDate.year()));
    eventNameText->SetText(definition->GetEventLocationName());
    dateText->SetText(KVNLocalization::FormatDateToMoreFriendlyDisplay(weekArchive.startDate));
}
