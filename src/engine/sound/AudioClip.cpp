#include "engine/sound/AudioClip.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

#include "engine/data/ValueTypes.h"
#include "engine/files/Assets.h"
#include "engine/sound/SoundDecoder.h"

namespace
{
/// Longer ones would take too much memory ready to play: a minute has 10 MB.
constexpr std::int64_t LONGEST_DECODED = 6 * AudioClip::RATE;

std::vector<char> ReadSound(const std::string& path)
{
    const std::string content = Assets::Read(path);
    return {content.begin(), content.end()};
}
}  // namespace

std::shared_ptr<AudioClip> AudioClip::Load(const std::string& path)
{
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
    if (_data)
        return;
    auto data = std::make_shared<Data>();
    data->name = _name;
    data->file = ReadSound(_name);
    data->length = _samples;
    if (_samples <= LONGEST_DECODED)
    {
        std::vector<float> pairs;
        SoundDecoder(data->file).Read(_samples, pairs);
        data->samples.reserve(pairs.size());
        for (const float sample : pairs)
            data->samples.push_back(static_cast<std::int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)));
        data->file = {};
    }
    _data = std::move(data);
}
