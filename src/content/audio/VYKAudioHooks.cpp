/*
 * Reads the sound list once, on construction, into hook sets keyed by name and optional cat, and
 * the music into two lists of tracks. Each sound is read under its own guard, so that an error in
 * one does not cost the others. `Find` and `FindHook` then only look things up. The pointers that
 * `Find` gives lead into the map, whose entries stay where they are when others are added.
 */
#include "content/audio/VYKAudioHooks.h"

#include <nlohmann/json.hpp>

#include "core/values/KVNTextFormat.h"
#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/files/Assets.h"

namespace
{
constexpr const char* LIST = "sound/sounds.json";

/// A misspelt field would just keep its default.
void CheckFields(const std::string& where, const nlohmann::json& object, std::initializer_list<std::string_view> known)
{
    // An unknown field is reported, but reading goes on with the rest.
    for (const auto& [field, value] : object.items())
        if (std::ranges::find(known, field) == known.end())
            ReportError(FormatText("{0}, {1}.{2}: There is no such field", LIST, where, field));
}

std::string PathOf(const nlohmann::json& file)
{
    return "sound/" + file.at("file").get<std::string>();
}

KVNAudioHookSetPlayMode PlayModeOf(const nlohmann::json& sound)
{
    const std::string name = sound.value("playMode", "RandomNoRepeat");
    if (const auto mode = EnumFromName<KVNAudioHookSetPlayMode>(name))
        return *mode;
    // Thrown before any hook of the sound is added, so the guard in `Read` leaves out that sound
    // as a whole.
    throw std::runtime_error("There is no play mode " + name);
}

std::vector<VYKAudioHooks::Track> ReadTracks(const nlohmann::json& files)
{
    std::vector<VYKAudioHooks::Track> tracks;
    for (const nlohmann::json& file : files)
    {
        CheckFields("music", file, {"file", "volume", "weight"});
        tracks.push_back({PathOf(file), file.value("volume", 1.0f), file.value("weight", 1)});
    }
    return tracks;
}
}  // namespace

VYKAudioHooks& VYKAudioHooks::instance()
{
    return Engine::instance().Service<VYKAudioHooks>();
}

VYKAudioHooks::VYKAudioHooks()
{
    // If the list cannot be read at all, the object still exists, and a search finds nothing.
    Guarded(LIST, [&] { Read(); });
}

void VYKAudioHooks::Read()
{
    const auto list = nlohmann::json::parse(Assets::Read(LIST));
    const nlohmann::json& sounds = list.at("hooks");
    for (const auto& [name, sound] : sounds.items())
    {
        CheckFields(name, sound,
            {"files", "volume", "maxInstances", "minDelayBetweenInstances", "pitchShift", "keepInMemory", "playMode",
                "sameAs", "group", "when"});
        // With `sameAs`, the other sound's entry is read under this name, and this entry's own
        // volume or files count for nothing. Only one step is followed: the other entry must have
        // `files` itself.
        Guarded(std::string(LIST) + ", " + name, [&] { ReadSound(name, sounds.at(sound.value("sameAs", name))); });
    }

    shouldProgressionBarXpAddedLoop = list.value("shouldProgressionBarXpAddedLoop", false);
    // The music comes after the sounds, so an error in it leaves them in place.
    const nlohmann::json& music = list.at("music");
    CheckFields("music", music, {"crossFadeTime", "phrases", "bridges"});
    if (music.contains("crossFadeTime"))
        crossFadeTime = music.at("crossFadeTime").get<float>();
    phrases = ReadTracks(music.at("phrases"));
    bridges = ReadTracks(music.at("bridges"));
}

void VYKAudioHooks::ReadSound(const std::string& name, const nlohmann::json& sound)
{
    KVNAudioHookSet emptySet;
    emptySet.playMode = PlayModeOf(sound);
    emptySet.maxInstances = sound.value("maxInstances", 0);
    emptySet.minDelayBetweenInstances = sound.value("minDelayBetweenInstances", 0.0f);
    const auto add = [&](std::optional<int> cat, const KVNAudioHookPtr& hook) {
        // The set is made with its first hook and later ones join it. A sound with an empty list
        // of files therefore gets no set, and `Find` gives null.
        sets.try_emplace({name, cat}, emptySet).first->second.audioHooks.push_back(hook);
    };

    const float volume = sound.value("volume", 1.0f);
    const bool isSingle = sound.at("files").size() == 1;
    for (const nlohmann::json& file : sound.at("files"))
    {
        CheckFields(name, file, {"file", "cat"});
        const auto hook = std::make_shared<KVNAudioHook>(PathOf(file));
        // 0 is taken as full volume, so it cannot be used to mute a sound.
        hook->volume = volume == 0 ? 1 : volume;
        hook->pitchShift = sound.value("pitchShift", 0.0f);
        // A single file carries the sound's limit itself as well. With several, the hooks get 0
        // and the limit stands only on the set.
        hook->maxInstances = isSingle ? emptySet.maxInstances : 0;
        hook->keepInMemory = sound.value("keepInMemory", false);
        // Every file joins the general set, and one with a cat also joins that cat's, as the same
        // hook. Files for cats 0, 0 and 3 give a general set of three, two for cat 0 and one for
        // cat 3.
        add(std::nullopt, hook);
        if (file.contains("cat"))
            add(file.at("cat").get<int>(), hook);
    }
}

KVNAudioHookSet* VYKAudioHooks::Find(std::string_view name, std::optional<int> cat)
{
    // The key must match in full: a cat without files of its own does not fall back to the general
    // set.
    const auto found = sets.find({std::string(name), cat});
    return found == sets.end() ? nullptr : &found->second;
}

KVNAudioHookPtr VYKAudioHooks::FindHook(std::string_view name, std::size_t variation)
{
    const KVNAudioHookSet* set = Find(name);
    return set && variation < set->audioHooks.size() ? set->audioHooks[variation] : nullptr;
}
