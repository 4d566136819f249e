#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Ref.h"

/// A sound file. Its length is known at once; what it sounds like must be loaded before it is heard.
class AudioClip : public Referable
{
public:
    /// What is heard of a clip. Whoever plays it keeps it, also when the clip unloads it meanwhile.
    struct Data
    {
        std::string name;
        /// Short sounds lie here ready to play: all of the one channel, or pairs for left and right.
        std::vector<std::int16_t> samples;
        /// Long ones stay as they are in the file, and are decoded while they play.
        std::vector<char> file;
        std::int64_t length = 0;
    };

    /// From the assets folder, "sound/effects/undoSound.ogg". Read once, then shared. Throws when it is no sound.
    static std::shared_ptr<AudioClip> Load(const std::string& path);
    explicit AudioClip(const std::string& path);

    const std::string& name() const { return _name; }
    /// For each loudspeaker.
    std::int64_t samples() const { return _samples; }
    float length() const { return static_cast<float>(_samples) / RATE; }

    bool isLoaded() const { return static_cast<bool>(_data); }
    void LoadData();
    /// The same on a worker, for one that will be heard soon.
    void LoadDataAhead();
    void UnloadData() { _data.reset(); }
    const std::shared_ptr<const Data>& data() const { return _data; }

    /// Samples a second, of all clips.
    static constexpr int RATE = 44100;

private:
    std::string _name;
    std::int64_t _samples = 0;
    std::shared_ptr<const Data> _data;
};

using AudioClipPtr = std::shared_ptr<AudioClip>;
