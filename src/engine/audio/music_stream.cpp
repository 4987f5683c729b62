#include "engine/audio/music_stream.h"

#include <algorithm>

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wall"
#pragma GCC diagnostic ignored "-Wextra"
#pragma GCC diagnostic ignored "-Wpedantic"
#include <stb/stb_vorbis.h>
#pragma GCC diagnostic pop

namespace Engine {

void MusicStream::Closer::operator()(stb_vorbis* decoder) const { stb_vorbis_close(decoder); }

std::unique_ptr<MusicStream> MusicStream::Open(FileData file, unsigned samplesPerSecond) {
    auto stream = std::make_unique<MusicStream>();
    stream->_file = std::move(file);
    const std::string_view bytes = stream->_file.Bytes;
    stream->_decoder.reset(stb_vorbis_open_memory(reinterpret_cast<const unsigned char*>(bytes.data()),
                                                  int(bytes.size()), nullptr, nullptr));
    if (!stream->_decoder) return nullptr;
    const bool isFitting = stb_vorbis_get_info(stream->_decoder.get()).sample_rate == samplesPerSecond;
    return isFitting ? std::move(stream) : nullptr;
}

void MusicStream::Read(short* samples, int count) {
    bool isAtStart = false;
    while (count > 0) {
        const int read = 2 * stb_vorbis_get_samples_short_interleaved(_decoder.get(), 2, samples, count);
        if (read == 0) {
            if (isAtStart) break;    // the file has gone bad
            stb_vorbis_seek_start(_decoder.get());
        }
        isAtStart = read == 0;
        samples += read;
        count -= read;
    }
    std::fill_n(samples, count, short(0));
}

}    // namespace Engine
