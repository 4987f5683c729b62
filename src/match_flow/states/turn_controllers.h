#pragma once

#include "foundation/state/subscriptions.h"
#include "gameplay/turn/ball_way.h"
#include "match_flow/states/game_state_machine.h"
#include "match_rules/records/player_frame_data.h"

namespace Replayer {
class ReplayCommandProvider;
class ReplayPlayer;
class ReplayRecorder;
}    // namespace Replayer

namespace Game {

/// One turn, whoever throws. Made for the turn and dropped after it.
class ITurnControllWrapper : public Object {
public:
    using PlayerFrameData = Shared::Messages::Models::PlayerFrameData;
    using ReplayTurnData = Shared::Messages::Models::ReplayTurnData;

    ITurnControllWrapper(const Ref<GameStateMachine>& match, const Ref<PlayerFrameData>& frame)
        : _match(match), _frame(frame) {}

    virtual void Throw() = 0;
    virtual Ref<ReplayTurnData> GetReplay() = 0;    // the turn as it was played
    virtual void Stop() = 0;
    virtual void Update(float) {}
    virtual void FixedUpdate(float) {}

    Event<> OnEnded;    // the whole turn; once

protected:
    const Handle<GameStateMachine> _match;
    const Ref<PlayerFrameData> _frame;
};

/// The local player throws, and is recorded.
class PlayerControllWrapper final : public ITurnControllWrapper {
public:
    PlayerControllWrapper(const Ref<GameStateMachine>& match, const Ref<PlayerFrameData>& frame);
    ~PlayerControllWrapper() override;

    void Throw() override;
    Ref<ReplayTurnData> GetReplay() override;
    void Stop() override;
    void Update(float seconds) override { _turn->Execute(seconds); }
    void FixedUpdate(float seconds) override;

    const Ref<TurnStateMachine>& Turn() const { return _turn; }

private:
    void OnLabelShown();
    void OnLabelHidden();
    void OnBallReleased();
    void OnTurnEnded();

    Ref<TurnStateMachine> _turn;
    const Ref<Replayer::ReplayRecorder> _recorder;
    const Ref<Replayer::ReplayCommandProvider> _commands;
};

/// The opponent's recorded turn plays on the same lane, through the same controls.
class ReplayControllWrapper final : public ITurnControllWrapper {
public:
    ReplayControllWrapper(const Ref<GameStateMachine>& match, const Ref<PlayerFrameData>& frame);
    ~ReplayControllWrapper() override;

    void Throw() override;
    Ref<ReplayTurnData> GetReplay() override;
    void Stop() override;
    void Update(float seconds) override;
    void FixedUpdate(float seconds) override;

private:
    void SetUpPins();
    void OnLabelShown();
    void OnBallThrow(Vector3 direction);
    void OnBallSelected(const Text& ballId);
    void OnSlingshotMode(Core::SlingshotMode mode);
    void OnPinHit(const Contact& contact);
    void OnLaneHit() { _awaitsLane.End(); }
    void OnGutterHit();
    void Skip();
    void OnPlayerStopped();
    Ref<ReplayTurnData> MakeTurnFromScore() const;

    const Ref<Replayer::ReplayPlayer> _player;
    const Ref<Replayer::ReplayCommandProvider> _commands;
    Subscriptions _shown;             // what the recording sets off on the lane
    Subscriptions _awaitsLane;        // the ball is heard on it only while somebody waits for that
    Ref<ReplayTurnData> _recorded;    // none when it has not come in time
    BallWay _way;
    bool _isInGutter = false, _isPlaying = false, _isOver = false;
};

}    // namespace Game
