#include "match_flow/states/fame_prediction.h"

#include "gameplay/ball/ball.h"

namespace Game {

FamePrediction::FamePrediction(const GameStateMachine& match)
    : _fame(match.Fame),
      _slingshot(match.Lane->Parts.Slingshot),
      _rack(match.Lane->Parts.BallSelectMenu),
      _player(match.Lane->Parts.PlayerData),
      _hearts(match.Screen().FamePointFX) {
    _hearts->Setup(match.Scene().Ball->Host());
    _fame->OnPredictionChanged.Attach(Bind<&FamePointFXHolder::ShowPredictedFP>(_hearts.Lock()));
}

/// What the last throw has left behind is told at once, and forgotten.
void FamePrediction::Start() {
    _aiming.Listen(_slingshot->SpeedProgress(), Bind<&FamePrediction::OnToss>(this));
    _turn.Listen(_slingshot->ThrowStatus(), Bind<&FamePrediction::OnAccuracy>(this));
    _turn.Listen(_slingshot->OnAimEnded, Bind<&FamePrediction::OnAimEnded>(this));
    _turn.Listen(_player->BallModel.Spin, Bind<&FamePrediction::OnSpin>(this));
    _turn.Listen(_rack->OnBallSelectChanged, Bind<&FamePrediction::OnRackMoves>(this));
    _fame->OnThrowStart();
    _hearts->Clear();
}

void FamePrediction::OnAimEnded() {
    _fame->OnAimEnded();
    _aiming.End();
}

void FamePrediction::Stop() {
    _aiming.End();
    _turn.End();
    if (_hearts) _hearts->StopEmittion();
}

}    // namespace Game
