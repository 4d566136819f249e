/*
 * Mixes the voices into pairs of floats as they are asked for. Pull holds the mutex throughout:
 * the voices add their share in Mix, then Limit keeps the sum under the ceiling and Fade brings
 * the whole in or out. A voice reads from its data or decoder into a buffer and takes from there
 * at its own pitch. BeginFrame copies clock and positions for the game, and drops the voices that
 * are over.
 */
#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/SoundDecoder.h"

namespace
{
/// A full change of loudness takes 6 milliseconds.
constexpr float LOUDNESS_STEP = 1.0f / 256;
constexpr float CEILING = 0.98f;
/// From half the loudness back to the whole in half a second.
constexpr float RECOVERY_STEP = 1.0f / AudioClip::RATE;
/// A read position that is sought when somebody listens again.
constexpr std::int64_t UNKNOWN = -1;

// Never passes the target: from 0.998 towards 1 a step of 1/256 lands on exactly 1. The
// comparisons of loudness with 0 rely on that.
float MoveTowards(float value, float target, float step)
{
    return value < target ? std::min(value + step, target) : std::max(value - step, target);
}
}  // namespace

Voice::Voice(std::shared_ptr<const AudioClip::Data> clipData, std::int64_t start, float volume)
    : volume(volume), data(std::move(clipData)), readPosition(start), position(start), loudness(volume),
      _shownPosition(start)
{
    if (!data->samples.empty())
        return;
    // The decoder only refers to the file; data keeps it alive, and is declared before the decoder
    // so that it goes after it.
    decoder = std::make_unique<SoundDecoder>(data->file);
    if (start > 0)
        decoder->Seek(start);
}

// Here, where SoundDecoder is a complete type; the header only declares it, and unique_ptr
// couldn't delete it there.
Voice::~Voice() = default;

void Voice::Mix(float* output, std::int64_t count, std::int64_t now)
{
    if (!hasStarted)
    {
        // With startTime 1000, now 600 and 512 pairs to fill, the first 400 are left alone and the
        // voice adds to the last 112. A time that has passed means at once.
        const std::int64_t delay = std::max<std::int64_t>(startTime - now, 0);
        // Stopped before its first sample, it has nothing to fade and is over immediately.
        _isOver = isStopped;
        if (isPaused || isStopped || delay >= count)
            return;
        hasStarted = true;
        count -= delay;
        if (output)
            output += delay * 2;
    }

    const bool isFading = isPaused || isStopped;
    double place = fraction;
    std::int64_t heard = 0;
    if (!output || (volume == 0 && loudness == 0))
    {
        // What nobody hears goes on without being decoded, music among it that the player has switched off.
        loudness = isFading ? 0 : volume;
        _isOver = isStopped;
        place += isFading ? 0 : static_cast<double>(count) * pitch;
        heard = static_cast<std::int64_t>(place);
        // What was read no longer fits the new position, so it is dropped, and ReadAhead seeks
        // before it reads again.
        ahead.clear();
        passesAhead = 0;
        readPosition = UNKNOWN;
    }
    else
    {
        // Places count from the front of ahead. The last one is fraction + (count - 1) * pitch,
        // and blending needs the pair after it: with fraction 0.25, 4 pairs and pitch 1.5 that is
        // 4.75, so 6 pairs are wanted, 0 to 5.
        ReadAhead(static_cast<std::int64_t>(std::ceil(fraction + static_cast<double>(count - 1) * pitch)) + 1);
        const auto available = static_cast<std::int64_t>(ahead.size() / 2);
        for (std::int64_t index = 0; index < count; ++index, place += pitch)
        {
            const auto sample = static_cast<std::int64_t>(place);
            loudness = MoveTowards(loudness, isFading ? 0 : volume, LOUDNESS_STEP);
            if (sample >= available || (isFading && loudness == 0))
            {
                // A pause that has faded out ends up here as well, but isn't over: it keeps its
                // place and can go on.
                _isOver = isStopped || sample >= available;
                break;
            }
            const float* pair = &ahead[static_cast<std::size_t>(sample) * 2];
            // The very last pair has no neighbour and is blended with itself.
            const float* next = sample + 1 < available ? pair + 2 : pair;
            const auto part = static_cast<float>(place - static_cast<double>(sample));
            output[index * 2] += std::lerp(pair[0], next[0], part) * loudness;
            output[index * 2 + 1] += std::lerp(pair[1], next[1], part) * loudness;
        }
        heard = std::min(static_cast<std::int64_t>(place), available);
        ahead.erase(ahead.begin(), ahead.begin() + heard * 2);
    }

    fraction = place - std::floor(place);
    position += heard;
    // With length 1000, position 900, 250 heard and 3 passes, one pass is through: the position
    // becomes 150 and 2 passes are left.
    const auto passesHeard = static_cast<int>(position / data->length);
    if (!isLooping && passesHeard >= passes)
    {
        _isOver = true;
        return;
    }
    position %= data->length;
    // Stays at 1 or more while looping, so that the pass that sounds is played to its end when
    // looping is switched off.
    passes = std::max(passes - passesHeard, 1);
    passesAhead = std::max(passesAhead - passesHeard, 0);
}

void Voice::ReadAhead(std::int64_t wanted)
{
    if (readPosition == UNKNOWN)
    {
        readPosition = position;
        if (decoder)
            decoder->Seek(position);
    }
    for (std::int64_t missing = wanted - static_cast<std::int64_t>(ahead.size() / 2); missing > 0;)
    {
        const std::int64_t count = ReadOn(missing);
        missing -= count;
        readPosition += count;
        if (count > 0)
            continue;
        // Either this was the last pass, or reading from the very start gave nothing, and trying
        // again would never end.
        if ((!isLooping && passesAhead + 1 >= passes) || readPosition == 0)
            return;
        ++passesAhead;
        readPosition = 0;
        if (decoder)
            decoder->Seek(0);
    }
}

std::int64_t Voice::ReadOn(std::int64_t wanted)
{
    if (decoder)
        return decoder->Read(wanted, ahead);
    // 88200 values for a length of 44100 make 2 channels. With 1 channel, left and right below
    // point to the same value.
    const std::int64_t channels = static_cast<std::int64_t>(data->samples.size()) / data->length;
    const std::int64_t count = std::min(wanted, data->length - readPosition);
    for (std::int64_t sample = readPosition; sample < readPosition + count; ++sample)
    {
        const std::int16_t* left = &data->samples[static_cast<std::size_t>(sample * channels)];
        const std::int16_t* right = left + channels - 1;
        ahead.insert(ahead.end(), {static_cast<float>(*left) / 32767, static_cast<float>(*right) / 32767});
    }
    return count;
}

void Mixer::BeginFrame()
{
    std::lock_guard lock(mutex);
    shownTime = now;
    for (const auto& voice : voices)
        voice->Show();
    // After Show, so that a source which still holds the voice learns that it is over.
    std::erase_if(voices, [](const auto& voice) { return voice->isOver(); });
}

void Mixer::Add(std::shared_ptr<Voice> voice)
{
    std::lock_guard lock(mutex);
    voices.push_back(std::move(voice));
}

std::vector<std::string> Mixer::SoundingClips()
{
    std::lock_guard lock(mutex);
    std::vector<std::string> names;
    // A clip that several voices play is listed once for each of them.
    for (const auto& voice : voices)
        if (voice->isSounding() && output == Output::Playing)
            names.push_back(voice->clipName());
    return names;
}

bool Mixer::HasFaded()
{
    std::lock_guard lock(mutex);
    return loudness == 0;
}

void Mixer::Pull(float* samples, std::int64_t count)
{
    std::lock_guard lock(mutex);
    if (samples)
        std::fill_n(samples, count * 2, 0.0f);
    else
        loudness = 0;
    // Read once, as another thread may change it during the pull.
    const Output wanted = output;
    // Only the rest of the fade is still mixed: from loudness 0.5 that is 128 pairs. The others
    // stay silent, and the clock doesn't count them.
    if (wanted == Output::Paused)
        count = std::min(count, static_cast<std::int64_t>(std::ceil(loudness / LOUDNESS_STEP)));
    if (count == 0)
        return;

    // Muted voices are still mixed until the fade is through.
    const bool isHeard = samples && (wanted == Output::Playing || loudness > 0);
    for (const auto& voice : voices)
        if (!voice->isOver())
            voice->Mix(isHeard ? samples : nullptr, count, now);
    // Only after all voices have mixed, so that those with the same startTime begin at the same
    // sample.
    now += count;
    if (!isHeard)
        return;
    Limit(samples, count);
    Fade(samples, count, wanted == Output::Playing ? 1 : 0);
}

/// Turns everything down at once where the sum would be too loud, and slowly up again: cutting the peaks off would
/// rasp.
void Mixer::Limit(float* samples, std::int64_t count)
{
    for (float* pair = samples; pair < samples + count * 2; pair += 2)
    {
        // With the ceiling as its least value, the gain never rises above 1. A peak of 1.96 halves
        // it at once, for both sides alike, so the sound doesn't shift to one side.
        const float peak = std::max({std::abs(pair[0]), std::abs(pair[1]), CEILING});
        gain = std::min(gain + RECOVERY_STEP, CEILING / peak);
        pair[0] *= gain;
        pair[1] *= gain;
    }
}

void Mixer::Fade(float* samples, std::int64_t count, float target)
{
    for (float* pair = samples; pair < samples + count * 2; pair += 2)
    {
        loudness = MoveTowards(loudness, target, LOUDNESS_STEP);
        pair[0] *= loudness;
        pair[1] *= loudness;
    }
}
