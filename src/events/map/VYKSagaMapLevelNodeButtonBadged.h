/*
 * Declares a level button of the Badge kind, whose state update looks up the level's badge status
 * anew and keeps it for nodeBadgeStatus() to return; it is NONE until the first lookup.
 */
#pragma once

#include "events/data/VYKWeeklyEventTypes.h"
#include "events/map/VYKSagaMapLevelNodeButton.h"

/// A level that earns one of the week's badges.
class VYKSagaMapLevelNodeButtonBadged : public VYKSagaMapLevelNodeButton
{
public:
    static void DeclareFields(FieldList& fields);

    NodeType type() const override { return NodeType::Badge; }
    VYKWeeklyEventBadgeStatus nodeBadgeStatus() const { return _nodeBadgeStatus; }

protected:
    void UpdateState(NodeState state) override;

private:
    VYKWeeklyEventBadgeStatus _nodeBadgeStatus = VYKWeeklyEventBadgeStatus::NONE;
    Ref<SpriteRenderer> lockedBadgeSprite;
};
