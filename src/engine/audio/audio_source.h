#pragma once

#include "engine/audio/audio_clip.h"
#include "engine/audio/audio_device.h"
#include "engine/scene/component.h"

namespace Engine {

/// Plays one clip at a time, and short ones once over it. Falls silent when its object is switched off.
class AudioSource : public Component {
public:
    Ref<AudioClip> Clip;    // what the next Play starts
    bool Loop = false;      // as it stands when Play is called

    void Play();    // from the start
    void Stop();
    void Pause();
    void Resume();    // at the same place
    /// Once, over what plays already. It cannot be stopped and does not count as playing.
    void PlayOneShot(const Ref<AudioClip>& clip, float volumeScale = 1);

    bool IsPlaying() const;    // neither paused nor at its end
    float Position() const;    // seconds into the clip
    float Volume() const { return _volume; }
    void SetVolume(float volume);    // 0…1, also of what plays
    void SetPitch(float pitch);      // ½…2, of what starts next: 2 is an octave higher and takes half the time

    void OnDeactivated() override { Stop(); }

private:
    enum class State { Stopped, Playing, Paused };

    Ref<AudioClip> _playing;
    bool _isLooped = false;
    float _pitch = 1, _nextPitch = 1;
    State _state = State::Stopped;
    double _startedAt = 0;    // real time at which the clip would have begun without pauses
    double _pausedAt = 0;
    float _volume = 1;
    AudioVoice _voice;
};

}    // namespace Engine

using Engine::AudioSource;
