#pragma once

#include <map>
#include <string>

#include "engine/audio/audio_clip.h"

/// Notes which sounds the game has played, for those who cannot listen.
class HeardSounds : public Object {
public:
    HeardSounds();
    void Print() const;    // how often each clip was heard, and what for; then the names whose clip never was

private:
    void Note(const AudioClip& clip) { ++_counts[clip.Name()]; }

    std::map<std::string, int> _counts;
};
