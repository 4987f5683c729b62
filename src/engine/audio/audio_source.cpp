#include "engine/audio/audio_source.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/time.h"

namespace Engine {

void AudioSource::Play() {
    Stop();
    if (!Clip) return;
    _playing = Clip;
    _isLooped = Loop;
    _pitch = _nextPitch;
    _startedAt = Time::RealNow();
    _state = State::Playing;
    _voice = AudioDevice::Play(*_playing, _isLooped, _volume, _pitch);
}

void AudioSource::Stop() {
    if (_state == State::Stopped) return;
    _state = State::Stopped;
    AudioDevice::Stop(_voice);
}

void AudioSource::Pause() {
    if (!IsPlaying()) return;
    _state = State::Paused;
    _pausedAt = Time::RealNow();
    AudioDevice::SetPaused(_voice, true);
}

void AudioSource::Resume() {
    if (_state != State::Paused) return;
    _state = State::Playing;
    _startedAt += Time::RealNow() - _pausedAt;
    AudioDevice::SetPaused(_voice, false);
}

void AudioSource::PlayOneShot(const Ref<AudioClip>& clip, float volumeScale) {
    if (clip) AudioDevice::Play(*clip, false, _volume * volumeScale, _nextPitch);
}

void AudioSource::SetVolume(float volume) {
    _volume = std::clamp(volume, 0.0f, 1.0f);
    AudioDevice::SetVolume(_voice, _volume);
}

void AudioSource::SetPitch(float pitch) { _nextPitch = std::clamp(pitch, 0.5f, 2.0f); }

bool AudioSource::IsPlaying() const {
    return _state == State::Playing && (_isLooped || (Time::RealNow() - _startedAt) * _pitch < _playing->Seconds());
}

float AudioSource::Position() const {
    if (_state == State::Stopped) return 0;
    const double passed = ((_state == State::Paused ? _pausedAt : Time::RealNow()) - _startedAt) * _pitch;
    const float length = _playing->Seconds();
    if (_isLooped && length > 0) return static_cast<float>(std::fmod(passed, length));
    return std::min(static_cast<float>(passed), length);
}

}    // namespace Engine
