#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/core/object.h"
#include "engine/scene/content.h"

namespace Engine {

/// One sound of the content, an Ogg Vorbis or a WAV file. Loaded from the catalogue by path:
/// Catalogue::Load<AudioClip>("Assets/sounds/strike.ogg").
class AudioClip : public Object {
public:
    explicit AudioClip(ContentFile file);

    const std::string& Name() const { return _file.Name(); }
    FileData Read() const { return _file.Read(); }
    float Seconds() const { return _seconds; }

    /// What the sound device made of it, kept for the next time.
    std::shared_ptr<void> Loaded;

private:
    ContentFile _file;
    float _seconds;
};

/// Read from the file's own counts, without decoding it; 0 when it is neither of the two kinds.
float SoundLength(std::string_view data);

}    // namespace Engine

using Engine::AudioClip;
