#pragma once

#include "engine/audio/audio_source.h"
#include "foundation/sound/sound_types.h"

/// Plays sounds by name on its object, while the player wants to hear any.
class SoundBehaviour : public Component {
public:
    // Set by whoever builds the object.
    bool PlayOnEnable = false;
    bool Looped = false;    // what plays on enabling
    SoundTypes DefaultSoundType = SoundTypes::None;

    void Play() { Play(DefaultSoundType, false); }
    void Play(SoundTypes soundType, bool loop);
    void Play(const Ref<AudioClip>& clip);
    void PlayOneShot(SoundTypes soundType, float volumeScale);    // over what plays already
    void PlayOneShot(const Ref<AudioClip>& clip, float volumeScale);
    void Stop();
    void Pause() { _audioSource->Pause(); }
    void Resume() { _audioSource->Resume(); }

    bool IsActive() const { return _audioSource->IsPlaying(); }
    SoundTypes SoundType() const { return _soundTypeToPlay; }    // what it was last asked for
    void SetSoundType(SoundTypes soundType) { _soundTypeToPlay = soundType; }
    AudioSource& Source() const { return *_audioSource; }

    void OnCreated() override;
    void OnActivated() override;

private:
    Handle<AudioSource> _audioSource;
    SoundTypes _soundTypeToPlay = SoundTypes::None;
};
