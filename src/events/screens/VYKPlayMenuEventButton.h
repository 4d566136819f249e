#pragma once

#include "events/map/VYKEventBadgeWidget.h"
#include "standard/playmenu/VYKPlayMenuElements.h"

/// An entry of the play menu with room for the weekly event's badge.
class VYKPlayMenuEventButton : public VYKPlayMenuElementsButton
{
public:
    static void DeclareFields(FieldList& fields);

    /// Without a texture the badge keeps the one it has.
    void SetWeeklyEventsBadge(bool enabled, const TexturePtr& badgeTexture, const std::string& yearText);
    bool IsWeeklyEventBadgeShowing() const { return isEventBadgeShowing; }

private:
    Ref<VYKEventBadgeWidget> weeklyEventBadgeWidget;
    bool isEventBadgeShowing = false;
};
