/*
 * Registers a loader of sound clips with the catalogue at program start, and works out a clip's
 * length from counts in its bytes, read by the format they begin with.
 */
#include "engine/audio/audio_clip.h"

#include <cstdint>

#include "engine/core/log.h"
#include "engine/scene/catalogue.h"

namespace Engine {
namespace {

/// Little-endian; 0 beyond the end.
std::uint64_t NumberAt(std::string_view data, std::size_t place, std::size_t bytes) {
    std::uint64_t number = 0;
    // Subtracted, as place + bytes could wrap round for a huge place.
    if (place > data.size() || data.size() - place < bytes) return 0;
    for (std::size_t i = bytes; i-- > 0;) number = number << 8 | static_cast<unsigned char>(data[place + i]);
    return number;
}

float OggLength(std::string_view data) {
    const std::size_t head = data.find("\x01vorbis");
    const std::size_t lastPage = data.rfind("OggS");
    if (head == std::string_view::npos) return 0;
    // The rate stands 12 bytes into the Vorbis header, and the last page counts the samples up to
    // its end: 88200 at 44100 make 2 seconds.
    const std::uint64_t samplesPerSecond = NumberAt(data, head + 12, 4), samples = NumberAt(data, lastPage + 6, 8);
    return samplesPerSecond ? static_cast<float>(samples) / static_cast<float>(samplesPerSecond) : 0;
}

float WavLength(std::string_view data) {
    const std::uint64_t bytesPerSecond = NumberAt(data, 28, 4);
    const std::size_t samples = data.find("data", 12);
    if (!bytesPerSecond || samples == std::string_view::npos) return 0;
    // The size follows the chunk's four letters: 352800 bytes at 176400 a second make 2 seconds.
    return static_cast<float>(NumberAt(data, samples + 4, 4)) / static_cast<float>(bytesPerSecond);
}

Ref<AudioClip> LoadClip(const std::string& path) {
    auto file = NeedContent(path);
    return file ? Make<AudioClip>(std::move(*file)) : nullptr;
}

const struct RegisterClips {
    RegisterClips() { Catalogue::AddLoader<AudioClip>(LoadClip); }
} Clips;

}    // namespace

// _file is declared before _seconds, so it is filled by the time it is read here.
AudioClip::AudioClip(ContentFile file) : _file(std::move(file)), _seconds(SoundLength(_file.Read().Bytes)) {
    if (_seconds == 0) LogWarning("audio", Name(), " is no sound that can be played");
}

float SoundLength(std::string_view data) {
    if (data.starts_with("OggS")) return OggLength(data);
    if (data.starts_with("RIFF")) return WavLength(data);
    return 0;
}

}    // namespace Engine
