#pragma once

#include "gameplay/replay/replay_command_provider.h"

namespace Replayer {

class ReplayObjectProvider;
using Shared::Messages::Models::ReplayTurnData;

/// Records the local player's turn: the commands of the throw controls and, from the release on, where
/// ball and pins are after each physics step.
class ReplayRecorder : public Object, public IReplayCommandReceiver {
public:
    ReplayRecorder(const Text& playerId, Ref<ReplayObjectProvider> objectProvider);

    void SetTurnInfo(std::uint8_t frame, std::uint8_t throwNumber);
    void SetPinLayout(const Text& layout);
    void SetThrowInfo(const Text& ballId);
    void SetPerfectThrow(bool isPerfect);

    void Record();
    void Throw() { _isThrowRecorded = true; }    // the ball has been released
    void Update(float deltaTime);                // each physics step
    void Stop();                                 // with a last full frame
    void Reset();

    /// The finished turn, always the same object. Stops a recording that still runs.
    Ref<ReplayTurnData> GetReplayData();

    void ApplyCommand(const Ref<ReplayCommand>& command) override;

private:
    /// Every so many frames one holds all objects; those between hold what moves.
    static constexpr std::size_t ADD_FULL_FRAME_CYCLE = 75;

    void AddFrame(bool isFull);

    bool _isThrowRecorded = false;
    bool _isRecorded = false;
    float _time = 0;
    Ref<ReplayObjectProvider> _objectProvider;
    Ref<ReplayTurnData> _replayData;
    bool _isReplayDataReady = false;
};

}    // namespace Replayer
