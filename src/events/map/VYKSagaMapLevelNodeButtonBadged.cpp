/*
 * Dresses a level as one of the week's badges: it looks up the badge status of the displayed level
 * and takes the sprites and colours for it from the weekly event data. This replaces the plain
 * button's state update, so the map theme's colours aren't applied here. An achieved level shows
 * base and outline; in the other states the lock parts stand in for them.
 */
#include "events/map/VYKSagaMapLevelNodeButtonBadged.h"

#include "engine/data/Fields.h"
#include "events/data/VYKIWeeklyEventsInfo.h"

REGISTER_COMPONENT(VYKSagaMapLevelNodeButtonBadged);

void VYKSagaMapLevelNodeButtonBadged::DeclareFields(FieldList& fields)
{
    VYKSagaMapLevelNodeButton::DeclareFields(fields);
    fields.Add("lockedBadgeSprite", &VYKSagaMapLevelNodeButtonBadged::lockedBadgeSprite);
}

void VYKSagaMapLevelNodeButtonBadged::UpdateState(NodeState state)
{
    const Ref<VYKIWeeklyEventsInfo> events = VYKIWeeklyEventsInfo::Current();
    // Without event data the button keeps its former look and status.
    if (!events)
        return;
    const VYKWeeklyEventsData& data = events->GetWeeklyEventsData();
    _nodeBadgeStatus = events->GetBadgeStatusForLevel(displayedLevelNumber());

    const bool isAchieved = state == NodeState::Achieved;
    if (lockParent)
        lockParent->SetActive(!isAchieved);
    Show(baseSprite, isAchieved);
    Show(outlineSprite, isAchieved);
    if (isAchieved)
    {
        const VYKWeeklyEventDefinition* event = events->GetCurrentEventDefinition();
        const TexturePtr badge = event && event->eventResources
                                     ? event->eventResources->GetBadgeTextureForStatus(_nodeBadgeStatus)
                                     : nullptr;
        // Without a picture for this status, sprite and colour of the base stay as they were.
        if (baseSprite && badge)
        {
            baseSprite->sprite = Sprite::Of(badge);
            baseSprite->color = data.GetBadgeColorForStatus(_nodeBadgeStatus, /*locked*/ false);
        }
        if (outlineSprite)
            outlineSprite->sprite = data.GetBadgePathFillOutlineForStatus(_nodeBadgeStatus);
    }
    else
    {
        for (const auto& sprite : lockSprites)
            sprite->color = data.GetBadgeColorForStatus(_nodeBadgeStatus, /*locked*/ true);
        if (lockedBadgeSprite)
            lockedBadgeSprite->sprite = data.GetBadgeLockedImageForStatus(_nodeBadgeStatus);
        // An unlocked level still shows the lock, but sampled at its open end; Locked and Default
        // show it closed.
        SampleLock(state == NodeState::Unlocked ? 1 : 0);
    }
    if (achievedMarker)
    {
        achievedMarker->sprite = data.GetBadgeBorderSpriteForStatus(_nodeBadgeStatus);
        achievedMarker->color = data.GetBorderColorForStatus(_nodeBadgeStatus);
    }
    if (shadowSprite)
        shadowSprite->sprite = data.GetBadgeBorderShadowForStatus(_nodeBadgeStatus);
}
