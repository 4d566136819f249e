#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include <vorbis/vorbisfile.h>

/// Reads a sound file that lies in memory.
class SoundDecoder
{
public:
    /// The file must outlive the decoder. Throws when it is no sound, or not one of our rate.
    explicit SoundDecoder(const std::vector<char>& file);
    ~SoundDecoder();
    SoundDecoder(const SoundDecoder&) = delete;

    std::int64_t length() const;
    bool isStereo() const { return ov_info(&vorbis, -1)->channels == 2; }
    void Seek(std::int64_t sample);
    /// Appends pairs for left and right; fewer than wanted, down to none, at the end.
    std::int64_t Read(std::int64_t wanted, std::vector<float>& pairs);

private:
    static std::size_t ReadBytes(void* target, std::size_t size, std::size_t count, void* decoder);
    static int SeekBytes(void* decoder, ogg_int64_t offset, int whence);
    static long TellBytes(void* decoder);

    const std::vector<char>& file;
    std::size_t position = 0;
    mutable OggVorbis_File vorbis{};
};
