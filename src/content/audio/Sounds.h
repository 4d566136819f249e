#pragma once

#include <memory>
#include <string_view>

class KVNAudioRequest;

// Sounds by their name in `assets/sound/sounds.json`. Nobody has to ask first: with sounds off, or in a scene without
// an audio manager, they stay silent. A name that is not there is logged.

/// Asked for twice in one frame, by a button and by what it does, it is heard once.
void PlaySound(std::string_view name, float delay = 0);
/// It sounds until the answer is given to `StopSound`.
[[nodiscard]] std::shared_ptr<KVNAudioRequest> LoopSound(std::string_view name);
void StopSound(const std::shared_ptr<KVNAudioRequest>& request);
/// Only for what must not miss a beat; every sound loads by itself when it is played.
void PreloadSound(std::string_view name);
