#pragma once

#include "foundation/state/subscriptions.h"
#include "gameplay/turn/famepoints_module.h"
#include "match_flow/states/game_state_machine.h"

namespace Game {

/// While the local player aims, shows around the ball how many followers the throw would win.
class FamePrediction : public Object {
public:
    explicit FamePrediction(const GameStateMachine& match);

    void Start();    // a turn of his
    void Stop();

private:
    void OnToss(float value, float previous) { _fame->OnTossProgressChanged(value, previous); }
    void OnSpin(std::int32_t value, std::int32_t previous) { _fame->OnSpinChanged(value, previous); }
    void OnAccuracy(Core::SlingshotThrowStatus status) { _fame->OnAccuracyProgressChanged(status); }
    void OnAimEnded();
    void OnRackMoves(bool) { _hearts->ResetScores(); }

    const Ref<FamepointsModule> _fame;
    const Handle<SlingshotModule> _slingshot;
    const Handle<BallSelectMenu> _rack;
    const Handle<Client::IPlayerData> _player;
    const Handle<FamePointFXHolder> _hearts;
    Subscriptions _aiming, _turn;
};

}    // namespace Game
