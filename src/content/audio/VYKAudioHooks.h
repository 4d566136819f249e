#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include <nlohmann/json_fwd.hpp>

#include "content/audio/KVNAudioHook.h"

/// All that `assets/sound/sounds.json` says: every sound by its name, and the music. What is wrong in it is logged and
/// left out.
class VYKAudioHooks
{
public:
    struct Track
    {
        std::string path;
        float volume = 1;
        int weight = 1;

        bool operator==(const Track&) const = default;
    };

    /// Read when it is first asked for.
    static VYKAudioHooks& instance();
    VYKAudioHooks();

    /// Null when there is no such sound. With a cat, only what that cat says.
    KVNAudioHookSet* Find(std::string_view name, std::optional<int> cat = {});
    /// One variation of that sound, for whoever wants its length, a completion or a count. Null when there is none.
    KVNAudioHookPtr FindHook(std::string_view name, std::size_t variation = 0);

    /// The bar hums while it fills, in place of a sound for each point that arrives.
    bool shouldProgressionBarXpAddedLoop = false;
    /// None leaves it to the scene.
    std::optional<float> crossFadeTime;
    std::vector<Track> phrases, bridges;

private:
    void Read();
    void ReadSound(const std::string& name, const nlohmann::json& sound);

    std::map<std::pair<std::string, std::optional<int>>, KVNAudioHookSet> sets;
};
