#include "engine/audio/audio_device.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "engine/audio/music_stream.h"
#include "engine/core/log.h"

namespace Engine {
namespace {

constexpr int Places = 32;
constexpr int SamplesPerSecond = 44100;
constexpr int BufferedSamples = 1024;    // 23 ms: a hit is heard when it is seen

/// What is stopped dies away: cut off it would click, and a button that closes its own window would not be heard.
constexpr int DieMilliseconds = 300;

/// A long clip that comes round again is music, and gives way to the next piece slowly.
constexpr float LeastMusicSeconds = 20;
constexpr int MusicDieMilliseconds = 1200;

bool g_isOpen = false;
std::array<unsigned, Places> g_numbers{};    // of the latest voice in each place
std::array<bool, Places> g_areMusic{};

bool Holds(AudioVoice voice) { return g_isOpen && voice.Place >= 0 && g_numbers[voice.Place] == voice.Number; }
int ToMixer(float volume) { return static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME + 0.5f); }

Mix_Chunk* Load(AudioClip& clip) {
    if (!clip.Loaded) {
        const FileData file = clip.Read();
        Mix_Chunk* chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(file.Bytes.data(), int(file.Bytes.size())), 1);
        if (!chunk) {
            LogWarning("audio", clip.Name(), " stays silent: ", Mix_GetError());
            return nullptr;
        }
        clip.Loaded =
            std::shared_ptr<void>(chunk, [](void* loaded) { Mix_FreeChunk(static_cast<Mix_Chunk*>(loaded)); });
    }
    return static_cast<Mix_Chunk*>(clip.Loaded.get());
}

/// Drawn out or pressed together. The copy is there until another one sounds in its place.
Mix_Chunk* Pitched(int place, const Mix_Chunk& chunk, float pitch) {
    static std::array<std::vector<Sint16>, Places> copies;
    static std::array<Mix_Chunk, Places> chunks;
    const auto* from = reinterpret_cast<const Sint16*>(chunk.abuf);    // left and right in turn
    std::vector<Sint16>& copy = copies[place];
    copy.clear();
    for (double at = 0; at + 1 < chunk.alen / 4; at += pitch) {
        const auto sample = std::size_t(at);
        for (const std::size_t side : {2 * sample, 2 * sample + 1})
            copy.push_back(Sint16(std::lerp(double(from[side]), double(from[side + 2]), at - double(sample))));
    }
    chunks[place] = {0, reinterpret_cast<Uint8*>(copy.data()), Uint32(copy.size() * sizeof(Sint16)), MIX_MAX_VOLUME};
    return &chunks[place];
}

/// Lets a place sound from a stream, which ends with the voice. The mixer takes the stream for an effect on silence.
Mix_Chunk* Stream(int place, std::unique_ptr<MusicStream> music) {
    static std::array<Uint8, SamplesPerSecond> silence{};
    static Mix_Chunk* const chunk = Mix_QuickLoad_RAW(silence.data(), silence.size());
    const auto read = [](int, void* samples, int bytes, void* stream) {
        static_cast<MusicStream*>(stream)->Read(static_cast<short*>(samples), bytes / int(sizeof(short)));
    };
    const auto end = [](int, void* stream) { delete static_cast<MusicStream*>(stream); };
    Mix_RegisterEffect(place, read, end, music.release());
    return chunk;
}

/// On a computer without sound the driver's library fills the terminal with lines of its own.
void SayNothing(const char*, int, const char*, int, const char*, ...) {}
void SilenceDriver() {
    using SetHandler = int (*)(decltype(&SayNothing));
    if (const auto set = reinterpret_cast<SetHandler>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler")))
        set(SayNothing);
}

}    // namespace

bool AudioDevice::Open() {
    if (g_isOpen) return true;
    SilenceDriver();
    // Without leave to change anything: a stream writes its samples as they are.
    if (Mix_OpenAudioDevice(SamplesPerSecond, AUDIO_S16SYS, 2, BufferedSamples, nullptr, 0) != 0) {
        LogError("audio", "there is no sound device, so the game is silent: ", Mix_GetError());
        return false;
    }
    Mix_AllocateChannels(Places);
    return g_isOpen = true;
}

void AudioDevice::Close() {
    if (!g_isOpen) return;
    g_isOpen = false;
    Mix_CloseAudio();
}

AudioVoice AudioDevice::Play(AudioClip& clip, bool isLooped, float volume, float pitch) {
    if (!g_isOpen) return {};
    const int place = Mix_GroupAvailable(-1);
    if (place < 0) return {};    // every one sounds already: one more would not be heard
    const bool isMusic = isLooped && clip.Seconds() >= LeastMusicSeconds;
    auto music = isMusic ? MusicStream::Open(clip.Read(), SamplesPerSecond) : nullptr;
    Mix_Chunk* chunk = music ? Stream(place, std::move(music)) : Load(clip);
    if (!chunk) return {};
    if (!isMusic && pitch != 1) chunk = Pitched(place, *chunk, pitch);
    g_areMusic[place] = isMusic;
    Mix_Volume(place, ToMixer(volume));
    Mix_PlayChannel(place, chunk, isLooped ? -1 : 0);
    return {place, ++g_numbers[place]};
}

void AudioDevice::Stop(AudioVoice voice) {
    if (!Holds(voice)) return;
    const int milliseconds = g_areMusic[voice.Place] ? MusicDieMilliseconds : DieMilliseconds;
    // The mixer lets only what is heard die away.
    if (Mix_Paused(voice.Place) || !Mix_FadeOutChannel(voice.Place, milliseconds)) Mix_HaltChannel(voice.Place);
}
void AudioDevice::SetPaused(AudioVoice voice, bool isPaused) {
    if (Holds(voice)) isPaused ? Mix_Pause(voice.Place) : Mix_Resume(voice.Place);
}
void AudioDevice::SetVolume(AudioVoice voice, float volume) {
    if (Holds(voice)) Mix_Volume(voice.Place, ToMixer(volume));
}
bool AudioDevice::IsSounding(AudioVoice voice) {
    return Holds(voice) && Mix_Playing(voice.Place) && Mix_FadingChannel(voice.Place) != MIX_FADING_OUT;
}

}    // namespace Engine
