#pragma once

#include <memory>

#include "engine/scene/content.h"

struct stb_vorbis;

namespace Engine {

/// A piece of music that is decoded while it sounds, again and again. As a whole it would take many megabytes, and the
/// game would stand still until it is ready.
class MusicStream {
public:
    /// None unless the file is Ogg Vorbis with so many samples a second.
    static std::unique_ptr<MusicStream> Open(FileData file, unsigned samplesPerSecond);

    void Read(short* samples, int count);    // left and right in turn

private:
    struct Closer {
        void operator()(stb_vorbis* decoder) const;
    };
    FileData _file;
    std::unique_ptr<stb_vorbis, Closer> _decoder;
};

}    // namespace Engine
