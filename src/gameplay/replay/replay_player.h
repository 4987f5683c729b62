#pragma once

#include "gameplay/replay/replay_command_provider.h"

namespace Replayer {

class ReplayObjectProvider;
using Shared::Messages::Models::ReplayTurnData;

/// Shows a recorded turn: sends its commands again at their time and, from the recorded release on, leads
/// ball and pins through its frames.
class ReplayPlayer : public Object, public IReplayCommandSender {
public:
    explicit ReplayPlayer(Ref<ReplayObjectProvider> objectProvider);

    std::int32_t SpeedFactor = 1;       // sub-steps in each step
    std::int32_t SlowdownFactor = 1;    // sub-steps for each recorded step
    Event<> OnPlayerStop;               // the end was reached, or there is nothing to play

    void SetReplay(Ref<ReplayTurnData> data) { _replayData = std::move(data); }
    Ref<ReplayTurnData> GetStrippedReplayData() const;    // first and last frame only
    bool IsValidReplayVersion() const;

    void Play();
    void Stop() { _isPlayed = false; }    // without OnPlayerStop
    void Reset();
    void Update(float deltaTime);    // each physics step, before the bodies move
    /// Passes over time in which there is nothing to see: he thinks, or all pins have come to rest.
    void HurryOn();

private:
    std::int32_t StepsPerFrame() const;
    void PlayFrames();
    void SendCommands();
    void MoveObjects(std::size_t frameIndex, float progress);
    std::size_t FindLastMove() const;

    bool _isPlayed = false;
    float _time = 0;
    Ref<ReplayObjectProvider> _objectProvider;
    std::size_t _currentFrame = 0;
    std::size_t _lastMove = 0;    // the frame in which something is last seen moving
    std::size_t _currentUICommandIndex = 0;
    std::int32_t _currentSlowdown = 0;    // sub-steps left on the current frame
    Ref<ReplayTurnData> _replayData;
};

}    // namespace Replayer
