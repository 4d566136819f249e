/*
 * Keeps a sound as its name, which FromText checks and Play hands to the game.
 */
#include "engine/sound/SoundName.h"

#include "engine/data/ValueTypes.h"

void SoundName::Play() const
{
    if (!name.empty() && play)
        play(name);
}

void FromText(std::string_view text, SoundName& sound)
{
    // While isKnown isn't set, only the empty name passes.
    if (!text.empty() && !(SoundName::isKnown && SoundName::isKnown(text)))
        throw FieldError("There is no sound called " + std::string(text));
    sound.name = text;
}

std::string ToText(const SoundName& sound)
{
    return sound.name;
}
