/*
 * Loads sounds by path and shares a clip among its users while somebody holds it. Opening a clip
 * only measures its length, so an unreadable or empty sound fails there; the playable data comes
 * later, at once through LoadData or from the file worker through LoadDataAhead. Decode turns
 * short sounds into 16-bit samples and keeps long ones as file bytes.
 */
#include "engine/sound/AudioClip.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/basics/Guard.h"
#include "engine/data/ValueTypes.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"
#include "engine/sound/SoundDecoder.h"

namespace
{
/// Longer ones would take too much memory ready to play: a minute has 10 MB.
constexpr std::int64_t LONGEST_DECODED = 6 * AudioClip::RATE;
/// Decoded at once: so much stays in the processor's cache.
constexpr std::int64_t PIECE = 4096;

std::vector<char> ReadSound(const std::string& path)
{
    const std::string content = Assets::Read(path);
    return {content.begin(), content.end()};
}

std::shared_ptr<const AudioClip::Data> Decode(std::string name, std::vector<char> file, std::int64_t length)
{
    auto data = std::make_shared<AudioClip::Data>();
    data->name = std::move(name);
    data->length = length;
    if (length > LONGEST_DECODED)
    {
        data->file = std::move(file);
        return data;
    }

    SoundDecoder decoder(file);
    // The decoder gives pairs for mono too, so every second value is skipped there: a length of
    // 1000 makes 1000 samples in mono, 2000 in stereo.
    const std::size_t step = decoder.isStereo() ? 1 : 2, numSamples = static_cast<std::size_t>(length) * 2 / step;
    data->samples.reserve(numSamples);
    std::vector<float> pairs;
    for (std::int64_t left = length; decoder.Read(std::min(PIECE, left), pairs) > 0; pairs.clear())
    {
        // Clamped first: a peak of 1.2 becomes 32767 and doesn't overflow 16 bits.
        for (std::size_t index = 0; index < pairs.size(); index += step)
            data->samples.push_back(
                static_cast<std::int16_t>(std::lrint(std::clamp(pairs[index], -1.0f, 1.0f) * 32767)));
        left -= static_cast<std::int64_t>(pairs.size() / 2);
    }
    data->samples.resize(numSamples);  // where a damaged piece was left out, the end is silent
    return data;
}
}  // namespace

std::shared_ptr<AudioClip> AudioClip::Load(const std::string& path)
{
    // The map holds weak pointers and keeps no clip alive. If the constructor throws, the entry
    // stays empty and the next call tries again.
    static auto& known = *new std::map<std::string, std::weak_ptr<AudioClip>>;
    std::shared_ptr<AudioClip> clip = known[path].lock();
    if (!clip)
        known[path] = clip = std::make_shared<AudioClip>(path);
    return clip;
}

AudioClip::AudioClip(const std::string& path) : _name(path)
{
    try
    {
        const std::vector<char> file = ReadSound(path);
        _samples = SoundDecoder(file).length();
        if (_samples == 0)
            throw std::runtime_error("There is nothing to hear");
    }
    catch (const std::exception& problem)
    {
        throw FieldError(path + ": " + problem.what());
    }
}

void AudioClip::LoadData()
{
    if (!_data)
        _data = Decode(_name, ReadSound(_name), _samples);
}

void AudioClip::LoadDataAhead()
{
    if (_data)
        return;
    Engine& engine = Engine::instance();
    // The worker gets copies of what it needs; the clip itself is looked at only in the call of
    // the next frame.
    engine.fileWorker().Do(
        [&engine, clip = Ref(this), path = Assets::Path(_name), name = _name, samples = _samples]
        {
            const std::string file = Files::Read(path).value_or("");
            std::shared_ptr<const Data> data;
            // Whoever plays it tries again, and says what is wrong.
            if (Guarded("Loading a sound ahead", [&] { data = Decode(name, {file.begin(), file.end()}, samples); }))
                engine.CallNextFrame(
                    [clip, data]
                    {
                        // LoadData may have been quicker, or the clip may be gone.
                        if (clip && !clip->_data)
                            clip->_data = data;
                    });
        });
}
