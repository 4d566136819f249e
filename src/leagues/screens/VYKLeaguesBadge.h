#pragma once

#include "engine/interface/Image.h"

class VYKLeaguesManager;

/// The emblem of the player's tier, in up to three layers.
class VYKLeaguesBadge : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Nothing happens without a manager.
    void SetUpLeagueBadgeIcon(const VYKLeaguesManager* manager);

private:
    Ref<Image> leagueTierBadgeBase, leagueTierBadgeLaurel, leagueTierBadgePrize;
};
