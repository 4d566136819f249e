#pragma once

#include "engine/pictures/Sprite.h"
#include "engine/text/Phrase.h"

class FieldList;

/// A bot as the designer made it. By its id it is stored, and found again.
struct VYKLeaguesParticipantDefinition
{
    static void DeclareFields(FieldList& fields);

    const Phrase& GetName() const { return name; }
    int GetUniqueID() const { return uniqueId; }
    const SpritePtr& GetAvatar() const { return avatar; }

    bool operator==(const VYKLeaguesParticipantDefinition& other) const { return uniqueId == other.uniqueId; }

    Phrase name;
    /// The player has the id 1.
    int uniqueId = 0;
    SpritePtr avatar;
};
