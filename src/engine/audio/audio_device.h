#pragma once

#include "engine/audio/audio_clip.h"

namespace Engine {

/// A sound on its way to the loudspeaker. Once it has ended, its place may sound for somebody else;
/// the number tells them apart.
struct AudioVoice {
    int Place = -1;    // none
    unsigned Number = 0;
};

/// The machine's sound output. Until it is open, and where there is none, everything here does
/// nothing and the game plays on in silence.
namespace AudioDevice {

bool Open();    // the program that has a window calls it
void Close();

/// Pitch 2 is an octave higher and takes half the time; music keeps its own.
AudioVoice Play(AudioClip& clip, bool isLooped, float volume, float pitch = 1);
void Stop(AudioVoice voice);
void SetPaused(AudioVoice voice, bool isPaused);
void SetVolume(AudioVoice voice, float volume);
bool IsSounding(AudioVoice voice);

}    // namespace AudioDevice
}    // namespace Engine

namespace AudioDevice = Engine::AudioDevice;
