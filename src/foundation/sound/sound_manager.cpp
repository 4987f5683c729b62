#include "foundation/sound/sound_manager.h"

#include "foundation/config/player_storage.h"
#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"

namespace {

constexpr const char* SOUND_ENABLE_KEY = "soundEnable";
constexpr const char* MUSIC_ENABLE_KEY = "musicEnable";
constexpr float FirstMusicVolume = 0.16f;

}    // namespace

void SoundManager::Init() {
    _soundBehaviour = Host().GetOrAdd<SoundBehaviour>();
    _soundBehaviour->Source().SetVolume(FirstMusicVolume);
    _isMusicEnable = PlayerStorage::GetInt(MUSIC_ENABLE_KEY, 1) != 0;
    _isSoundEnable = PlayerStorage::GetInt(SOUND_ENABLE_KEY, 1) != 0;
}

void SoundManager::SetSoundEnable(bool isEnabled) {
    _isSoundEnable = isEnabled;
    PlayerStorage::SetInt(SOUND_ENABLE_KEY, isEnabled);
}
void SoundManager::SetMusicEnable(bool isEnabled) {
    _isMusicEnable = isEnabled;
    PlayerStorage::SetInt(MUSIC_ENABLE_KEY, isEnabled);
    if (isEnabled && _missed && _soundBehaviour->SoundType() == SoundTypes::None)
        return std::exchange(_missed, {})();    // nothing was paused
    isEnabled ? _soundBehaviour->Resume() : _soundBehaviour->Pause();
}

void SoundManager::PlayMusic(SoundTypes soundType) {
    _missed = {};
    if (soundType == _soundBehaviour->SoundType()) return;
    if (!_isMusicEnable) {
        _missed = [this, soundType] { PlayMusic(soundType); };
        return;
    }
    MakeWay(1);
    _soundBehaviour->Play(soundType, true);
}

/// The piece before ends first: with the volume of the next one it would jump while it dies away.
void SoundManager::MakeWay(float volume) {
    if (_isSoundEnable) _soundBehaviour->Source().Stop();
    _soundBehaviour->Source().SetVolume(volume);
}

void SoundManager::PlayMusic(const Ref<AudioClip>& clip, SoundTypes soundType, float volume, bool loop) {
    _missed = {};
    if (!_isMusicEnable) {
        _missed = [this, clip, soundType, volume, loop] { PlayMusic(clip, soundType, volume, loop); };
        return;
    }
    if (!clip) return PlayMusic(SoundTypes::MenuMusic);
    MakeWay(volume);
    _soundBehaviour->Source().Loop = loop;
    _soundBehaviour->Play(clip);
    _soundBehaviour->SetSoundType(soundType);
}

void SoundManager::SetupConsoleCommand() {
    using namespace Console;
    ::Console::Console& console = Director::Instance().Console();
    console.AddCommand(Make<ConsoleCommandWithArgument<std::int32_t>>(
        "MusicVolume", "Change background music volume (0 - 100)", Bind(this, [this](std::int32_t percent) {
            _soundBehaviour->Source().SetVolume(static_cast<float>(percent) / 100);
        })));
    console.AddCommand(Make<ConsoleCommand>("PlayMenuDefault", "Play default main menu music",
                                            Bind(this, [this] { PlayMusic(SoundTypes::MenuMusic); })));
}
