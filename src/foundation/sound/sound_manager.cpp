#include "foundation/sound/sound_manager.h"

#include "foundation/config/player_storage.h"
#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sounds_data.h"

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
    if (!_hasBegun) GoOn();
}
void SoundManager::SetMusicEnable(bool isEnabled) {
    _isMusicEnable = isEnabled;
    PlayerStorage::SetInt(MUSIC_ENABLE_KEY, isEnabled);
    isEnabled ? GoOn() : _soundBehaviour->Pause();
}

void SoundManager::PlayMusic(SoundTypes soundType) {
    if (soundType == _piece.Type) return;
    const Ref<SoundsData> table = SoundsData::Default();
    Play({table ? table->GetAudioClipByType(soundType) : nullptr, soundType});
}

void SoundManager::PlayMusic(const Ref<AudioClip>& clip, SoundTypes soundType, float volume, bool loop) {
    if (!clip) return PlayMusic(SoundTypes::MenuMusic);
    Play({clip, soundType, volume, loop});
}

void SoundManager::StopMusic() {
    _piece = {};
    _hasBegun = false;
    _soundBehaviour->Stop();
}

void SoundManager::Play(Piece piece) {
    _piece = std::move(piece);
    _hasBegun = false;
    GoOn();
}

void SoundManager::GoOn() {
    if (!_isMusicEnable) return;
    if (_hasBegun) return _soundBehaviour->Resume();
    if (!_isSoundEnable || _piece.Type == SoundTypes::None) return;
    _hasBegun = true;
    AudioSource& source = _soundBehaviour->Source();
    source.Stop();    // first: with the volume of the next piece the last one would jump while it dies away
    source.SetVolume(_piece.Volume);
    source.Loop = _piece.IsLooped;
    _soundBehaviour->SetSoundType(_piece.Type);
    _soundBehaviour->Play(_piece.Clip);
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
