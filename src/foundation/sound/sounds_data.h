#pragma once

#include "engine/audio/audio_clip.h"
#include "foundation/sound/sound_types.h"

/// The table of sounds: which clip each name stands for.
struct SoundsData : Record {
    static constexpr const char* DATA_PATH = "Assets/AssetBundles/Data/SoundsData.asset";

    struct SoundData {
        FIELDS((Type, SoundTypes), (AudioClip, Text))    // the clip's path
    };
    FIELDS((EmptySound, Text), (SoundDatas, List<SoundData>))

    /// None while it cannot be loaded.
    static Ref<SoundsData> Default();

    /// The first clip that there is for the type. None for a missing one, which is logged; developers
    /// get the silent clip then.
    Ref<Engine::AudioClip> GetAudioClipByType(SoundTypes type) const;
};
