#pragma once

#include "engine/scene/Component.h"

class Label;
class VYKLeaguesBadge;

/// The player's tier, and what leads to the next one.
class VYKLeaguesHubPlayerTierView : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void Populate();

private:
    Ref<Label> leagueTierLabel, leagueTierProgressLabel;
    Ref<VYKLeaguesBadge> leaguesBadge;
};
