/*
 * Decodes Ogg Vorbis from memory by giving vorbisfile callbacks that stand in for a file on disk.
 * ReadBytes, SeekBytes and TellBytes share one position in bytes, while Seek and Read count
 * samples of a channel. Read delivers pairs for mono sounds, too, so its callers needn't care.
 */
#include "engine/sound/SoundDecoder.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "engine/sound/AudioClip.h"

SoundDecoder::SoundDecoder(const std::vector<char>& file) : file(file)
{
    // There is no callback for closing, as the bytes belong to the caller.
    if (ov_open_callbacks(this, &vorbis, nullptr, 0, {ReadBytes, SeekBytes, nullptr, TellBytes}) != 0)
        throw std::runtime_error("This is no Ogg Vorbis sound");
    const vorbis_info* info = ov_info(&vorbis, -1);
    if (info->rate == AudioClip::RATE && info->channels <= 2)
        return;
    // No destructor runs when the constructor throws, so what was opened is cleared here.
    ov_clear(&vorbis);
    throw std::runtime_error("Sounds must have 44100 samples a second and one or two channels");
}

SoundDecoder::~SoundDecoder()
{
    ov_clear(&vorbis);
}

std::int64_t SoundDecoder::length() const
{
    // An error is a negative number and counts as no length.
    return std::max<std::int64_t>(ov_pcm_total(&vorbis, -1), 0);
}

void SoundDecoder::Seek(std::int64_t sample)
{
    ov_pcm_seek(&vorbis, sample);
}

std::int64_t SoundDecoder::Read(std::int64_t wanted, std::vector<float>& pairs)
{
    std::int64_t total = 0;
    // One call may give far fewer samples than it was asked for.
    while (total < wanted)
    {
        float** channels = nullptr;
        int section = 0;
        const long count = ov_read_float(&vorbis, &channels, static_cast<int>(wanted - total), &section);
        if (count == OV_HOLE)
            continue;  // a damaged piece is left out
        if (count <= 0)
            break;
        const float* left = channels[0];
        // With one channel this is the left one again.
        const float* right = channels[ov_info(&vorbis, section)->channels - 1];
        auto pair = pairs.insert(pairs.end(), static_cast<std::size_t>(count) * 2, 0);
        for (long index = 0; index < count; ++index)
        {
            *pair++ = left[index];
            *pair++ = right[index];
        }
        total += count;
    }
    return total;
}

std::size_t SoundDecoder::ReadBytes(void* target, std::size_t size, std::size_t count, void* self)
{
    auto& decoder = *static_cast<SoundDecoder*>(self);
    // At the end fewer bytes are left than wanted, finally 0, which vorbisfile takes for the end
    // of the file.
    const std::size_t bytes = std::min(size * count, decoder.file.size() - decoder.position);
    std::memcpy(target, decoder.file.data() + decoder.position, bytes);
    decoder.position += bytes;
    return bytes / size;
}

int SoundDecoder::SeekBytes(void* self, ogg_int64_t offset, int whence)
{
    auto& decoder = *static_cast<SoundDecoder*>(self);
    const auto size = static_cast<ogg_int64_t>(decoder.file.size());
    const ogg_int64_t start = whence == SEEK_SET   ? 0
                              : whence == SEEK_END ? size
                                                   : static_cast<ogg_int64_t>(decoder.position);
    // Of 1000 bytes, SEEK_END with -100 leads to 900. The end itself is allowed; vorbisfile goes
    // there to learn the size.
    if (start + offset < 0 || start + offset > size)
        return -1;
    decoder.position = static_cast<std::size_t>(start + offset);
    return 0;
}

long SoundDecoder::TellBytes(void* self)
{
    return static_cast<long>(static_cast<SoundDecoder*>(self)->position);
}
