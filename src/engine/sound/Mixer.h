#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/sound/AudioClip.h"

class SoundDecoder;

/// One clip that sounds, or waits for its moment. The source that started it changes it under the mixer's lock.
class Voice
{
public:
    Voice(std::shared_ptr<const AudioClip::Data> data, std::int64_t start, float volume);
    ~Voice();

    float volume;
    float pitch = 1;
    /// Switched off, the pass that sounds is the last.
    bool isLooping = false;
    /// Without looping: how many are still to be heard, with the one that sounds.
    int passes = 1;
    bool isPaused = false;
    /// It fades for a moment, so that nothing clicks, and is forgotten.
    bool isStopped = false;
    /// When the first sample is heard, in samples of the mixer's clock.
    std::int64_t startTime = 0;

    // As they were when the frame began.
    std::int64_t shownPosition() const { return _shownPosition; }
    bool isShownOver() const { return _isShownOver; }

    /// Adds the next pairs for left and right.
    void Mix(float* output, std::int64_t count, std::int64_t now);
    bool isOver() const { return _isOver; }
    /// Heard right now.
    bool isSounding() const { return hasStarted && !_isOver && loudness > 0; }
    const std::string& clipName() const { return data->name; }
    void Show() { _shownPosition = position, _isShownOver = _isOver; }

private:
    void ReadAhead(std::int64_t wanted);
    std::int64_t ReadOn(std::int64_t wanted);

    std::shared_ptr<const AudioClip::Data> data;
    std::unique_ptr<SoundDecoder> decoder;
    /// Pairs that were read and not heard yet.
    std::vector<float> ahead;
    std::int64_t readPosition;
    /// By how many passes reading is ahead of hearing.
    int passesAhead = 0;

    /// The sample that is heard next.
    std::int64_t position;
    /// How far between two samples we are.
    double fraction = 0;
    /// Follows the volume without a jump.
    float loudness;
    bool hasStarted = false;
    bool _isOver = false;
    std::int64_t _shownPosition;
    bool _isShownOver = false;
};

/// Adds up everything that sounds. Its clock counts the samples that were pulled, so that sounds which start by it join
/// without a gap.
///
/// A device or a test does the pulling, from any thread. What the game sees changes only between two frames.
class Mixer
{
public:
    enum class Output
    {
        Playing,
        /// The sounds go on unheard.
        Muted,
        /// They stand still, and so does the clock.
        Paused
    };
    /// All sounds together fade for a moment when it changes, so that nothing clicks.
    std::atomic<Output> output = Output::Playing;

    /// Seconds; stands still while nobody pulls.
    double time() const { return static_cast<double>(shownTime) / AudioClip::RATE; }

    void BeginFrame();
    void Add(std::shared_ptr<Voice> voice);
    std::unique_lock<std::mutex> Lock() { return std::unique_lock(mutex); }
    /// The names of all clips that are heard right now.
    std::vector<std::string> SoundingClips();

    /// The next pairs for left and right, from -1 to 1. Without room for them, all sounds go on unheard.
    void Pull(float* samples, std::int64_t count);
    /// Whether the last pull ended muted or paused, with the fade behind it.
    bool HasFaded();

private:
    void Limit(float* samples, std::int64_t count);
    void Fade(float* samples, std::int64_t count, float target);

    std::mutex mutex;
    std::vector<std::shared_ptr<Voice>> voices;
    std::int64_t now = 0;
    std::int64_t shownTime = 0;
    /// Below 1 while too much sounds at once.
    float gain = 1;
    /// Of all sounds together; 0 while they are muted or paused.
    float loudness = 1;
};
