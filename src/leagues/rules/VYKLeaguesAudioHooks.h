#pragma once

#include <array>
#include <span>

#include "content/audio/KVNAudioHook.h"
#include "engine/data/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/sound/SoundName.h"

enum class LeaguesAudioType
{
    None,
    NextButtonPressed,
    HubWindowAppear,
    GainPointsSounds,
    LosePointsSounds,
    PlayerPassSounds,
    OpponentsReadySound,
    ResultsScreenPointsSound,
    NewTierPopupSound,
    NewTierClosePopupSound,
    VsAnimPlayersSounds,
    VsAnimPlayersShrink
};

/// What the leagues sound like. A scene may name other sounds. Those whose names end in "Sounds" have a variation for
/// each step of what they accompany.
class VYKLeaguesAudioHooks : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Null for a kind that has a variation for each step.
    const SoundName* GetHook(LeaguesAudioType type) const;
    /// None for the other kinds, and when there is no such sound.
    std::span<const KVNAudioHookPtr> GetHookArray(LeaguesAudioType type) const;

private:
    SoundName nextButtonPressed{"nextButtonPressed"}, hubWindowAppear{"hubWindowAppear"};
    SoundName gainPointsSounds{"gainPointsSounds"}, losePointsSounds{"losePointsSounds"};
    SoundName playerPassSounds{"playerPassSounds"}, opponentsReadySound{"opponentsReadySound"};
    // The last three below are for the game's own screens: its results, and the players who meet before a game.
    SoundName newTierPopupSound{"newTierPopupSound"}, newTierClosePopupSound{"newTierClosePopupSound"};
    SoundName resultsScreenPointsSound{"resultsScreenPointsSound"};
    SoundName vsAnimPlayersSounds{"vsAnimPlayersSounds"}, vsAnimPlayersShrink{"vsAnimPlayersShrink"};
};
