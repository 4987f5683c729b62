#include "foundation/sound/sound_behaviour.h"

#include "engine/scene/scene_object.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sounds_data.h"

void SoundBehaviour::OnCreated() { _audioSource = Host().GetOrAdd<AudioSource>(); }

void SoundBehaviour::OnActivated() {
    if (PlayOnEnable) Play(DefaultSoundType, Looped);
}

void SoundBehaviour::Play(SoundTypes soundType, bool loop) {
    _soundTypeToPlay = soundType;
    _audioSource->Loop = loop;
    const Ref<SoundsData> table = SoundsData::Default();
    Play(table ? table->GetAudioClipByType(soundType) : nullptr);
}

void SoundBehaviour::Play(const Ref<AudioClip>& clip) {
    if (!SoundManager::Instance().IsSoundEnable()) return;
    _audioSource->Clip = clip;
    _audioSource->Play();
    if (clip) SoundManager::Instance().OnSound.Raise(_soundTypeToPlay);
}

void SoundBehaviour::PlayOneShot(SoundTypes soundType, float volumeScale) {
    const Ref<SoundsData> table = SoundsData::Default();
    PlayOneShot(table ? table->GetAudioClipByType(soundType) : nullptr, volumeScale);
    if (SoundManager::Instance().IsSoundEnable()) SoundManager::Instance().OnSound.Raise(soundType);
}
void SoundBehaviour::PlayOneShot(const Ref<AudioClip>& clip, float volumeScale) {
    if (SoundManager::Instance().IsSoundEnable()) _audioSource->PlayOneShot(clip, volumeScale);
}

void SoundBehaviour::Stop() {
    _audioSource->Stop();
    _soundTypeToPlay = DefaultSoundType;
}
