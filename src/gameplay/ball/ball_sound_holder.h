#pragma once

#include <vector>

#include "engine/physics/physics_body.h"
#include "foundation/console/command_list.h"
#include "foundation/sound/sound_behaviour.h"

namespace Game {

/// What one hears of the ball: its roll on the lane and in the gutter, and its hits.
class BallSoundHolder : public Component {
public:
    // Set by the scene.
    Handle<SoundBehaviour> BallRolling;
    Handle<SoundBehaviour> BallHitPinSoft, BallHitPinMedium, BallHitPinHard;
    std::vector<Handle<SoundBehaviour>> HitPool;    // take turns, so that hits may overlap

    float SoundMultiplier = 1;    // of the speeds that a hit's strength is judged by

    void OnBallHitPin(const Contact& contact);
    void OnBallHitTrack(const Contact& contact);
    void OnBallHitGutter();
    void OnBallRotated();     // it has turned once and a half
    void ToStopAllSound();    // until the next ResetState
    void ResetState();

    void OnActivated() override;
    void OnDeactivated() override { _commands.Clear(); }

private:
    enum class Hardness { Soft, Medium, Hard };
    Hardness JudgeBySpeed(const Contact& contact) const;
    Hardness DetermineHardness(const Contact& contact) const;    // by the speed along the hit
    const Handle<SoundBehaviour>& NextOfPool();

    void AddSwitch(const char* command, bool& state, std::function<std::string()> label);

    bool _canPlay = true;
    std::size_t _nextPlayed = 0;
    bool _useOneShot = false;
    bool _useSoundMultiplier = false;
    bool _useAlternateHardness = false;
    Console::CommandList _commands;
};

}    // namespace Game
