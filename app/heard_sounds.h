#pragma once

#include <map>

#include "engine/core/object.h"
#include "foundation/sound/sound_types.h"

/// Notes which sounds the game has played, for those who cannot listen.
class HeardSounds : public Object {
public:
    HeardSounds();
    void Print() const;    // how often each was heard; then those that never were

private:
    void Note(SoundTypes sound) { ++_counts[sound]; }

    std::map<SoundTypes, int> _counts;
};
