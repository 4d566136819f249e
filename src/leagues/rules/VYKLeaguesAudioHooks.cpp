/*
 * Answers which sound belongs to a moment in the leagues. The names come from the component's
 * fields, which a scene can fill under the keys in DeclareFields. A kind with one sound is
 * answered by GetHook with a pointer to the field itself, and a kind with variations by
 * GetHookArray, which looks its name up in the shared audio hooks. Apart from None, each kind is
 * served by exactly one of the two.
 */
#include "leagues/rules/VYKLeaguesAudioHooks.h"

#include "content/audio/VYKAudioHooks.h"
#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKLeaguesAudioHooks);

void VYKLeaguesAudioHooks::DeclareFields(FieldList& fields)
{
    using Hooks = VYKLeaguesAudioHooks;
    fields.Add("nextButtonPressed", &Hooks::nextButtonPressed);
    fields.Add("hubWindowAppear", &Hooks::hubWindowAppear);
    fields.Add("gainPointsSounds", &Hooks::gainPointsSounds);
    fields.Add("losePointsSounds", &Hooks::losePointsSounds);
    fields.Add("playerPassSounds", &Hooks::playerPassSounds);
    fields.Add("opponentsReadySound", &Hooks::opponentsReadySound);
    fields.Add("resultsScreenPointsSound", &Hooks::resultsScreenPointsSound);
    fields.Add("newTierPopupSound", &Hooks::newTierPopupSound);
    fields.Add("newTierClosePopupSound", &Hooks::newTierClosePopupSound);
    fields.Add("vsAnimPlayersSounds", &Hooks::vsAnimPlayersSounds);
    fields.Add("vsAnimPlayersShrink", &Hooks::vsAnimPlayersShrink);
}

// The pointer leads into this component, so it must not be kept longer than the component lives.
const SoundName* VYKLeaguesAudioHooks::GetHook(LeaguesAudioType type) const
{
    switch (type)
    {
    case LeaguesAudioType::NextButtonPressed:
        return &nextButtonPressed;
    case LeaguesAudioType::HubWindowAppear:
        return &hubWindowAppear;
    case LeaguesAudioType::OpponentsReadySound:
        return &opponentsReadySound;
    case LeaguesAudioType::ResultsScreenPointsSound:
        return &resultsScreenPointsSound;
    case LeaguesAudioType::NewTierPopupSound:
        return &newTierPopupSound;
    case LeaguesAudioType::NewTierClosePopupSound:
        return &newTierClosePopupSound;
    case LeaguesAudioType::VsAnimPlayersShrink:
        return &vsAnimPlayersShrink;
    default:
        // None and the four kinds with variations end here. A new single sound needs its own case
        // above, or callers get null.
        return nullptr;
    }
}

std::span<const KVNAudioHookPtr> VYKLeaguesAudioHooks::GetHookArray(LeaguesAudioType type) const
{
    // A name without a set gives an empty span, so callers can loop over the result without a
    // check. Otherwise the span views the set's own list and copies nothing.
    const auto variations = [](const SoundName& sound) -> std::span<const KVNAudioHookPtr>
    {
        const KVNAudioHookSet* set = VYKAudioHooks::instance().Find(sound.name);
        return set ? std::span(set->audioHooks) : std::span<const KVNAudioHookPtr>();
    };
    switch (type)
    {
    case LeaguesAudioType::GainPointsSounds:
        return variations(gainPointsSounds);
    case LeaguesAudioType::LosePointsSounds:
        return variations(losePointsSounds);
    case LeaguesAudioType::PlayerPassSounds:
        return variations(playerPassSounds);
    case LeaguesAudioType::VsAnimPlayersSounds:
        return variations(vsAnimPlayersSounds);
    default:
        return {};
    }
}
