#pragma once

#include "foundation/scene/mono_singleton.h"
#include "foundation/sound/sound_behaviour.h"

/// Holds the player's two switches, for sounds and for music, and plays the one piece of music.
/// A new piece starts once both are on.
class SoundManager : public MonoSingleton<SoundManager> {
public:
    Event<SoundTypes> OnSound;    // one has just been started, music too

    void Init() override;

    bool IsSoundEnable() const { return _isSoundEnable; }
    void SetSoundEnable(bool isEnabled);
    bool IsMusicEnable() const { return _isMusicEnable; }
    void SetMusicEnable(bool isEnabled);    // pauses the music, or goes on with it

    /// Goes on with what plays already when it is the same.
    void PlayMusic(SoundTypes soundType);
    /// Without a clip the menu music plays.
    void PlayMusic(const Ref<AudioClip>& clip, SoundTypes soundType, float volume, bool loop);
    void StopMusic();

    void SetupConsoleCommand();

private:
    struct Piece {
        Ref<AudioClip> Clip;
        SoundTypes Type = SoundTypes::None;
        float Volume = 1;
        bool IsLooped = true;
    };
    void Play(Piece piece);
    void GoOn();

    bool _isSoundEnable = true;
    bool _isMusicEnable = true;
    Piece _piece;                              // that is to be heard now
    bool _hasBegun = false;                    // false: a switch has kept it back
    Handle<SoundBehaviour> _soundBehaviour;    // on this object
};
