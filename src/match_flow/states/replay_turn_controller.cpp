#include "common/game_parameters.h"
#include "gameplay/ball/ball.h"
#include "gameplay/cameras/camera_follow.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/pins/pin_layout_helper.h"
#include "gameplay/replay/replay_command_provider.h"
#include "gameplay/replay/replay_player.h"
#include "match_flow/states/pvp_turn_surroundings.h"
#include "match_flow/states/turn_controllers.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/player_match_data.h"

namespace Game {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;

ReplayControllWrapper::ReplayControllWrapper(const Ref<GameStateMachine>& match, const Ref<PlayerFrameData>& frame)
    : ITurnControllWrapper(match, frame),
      _player(Make<Replayer::ReplayPlayer>(match->ReplayObjects)),
      _commands(Make<Replayer::ReplayCommandProvider>()) {
    const TurnParts& parts = match->Lane->Parts;
    _commands->AddSender(_player);
    _commands->AddReceiver(parts.Slingshot.Lock());
    _commands->AddReceiver(parts.PhysicSubject);
    _commands->AddReceiver(parts.BallSelectMenu.Lock());
    _commands->AddReceiver(parts.EffectHelper);
    match->Scene().FollowController->OnOpponentTurn();
}

ReplayControllWrapper::~ReplayControllWrapper() = default;

void ReplayControllWrapper::Throw() {
    const TurnParts& parts = _match->Lane->Parts;
    _recorded = _match->Match->GetReplayFor(*_frame);
    _player->SetReplay(_recorded);
    _player->OnPlayerStop.Attach(Bind<&ReplayControllWrapper::OnPlayerStopped>(this));
    parts.Slingshot->SwitchState(true);
    parts.Slingshot->SwitchBallSetupControlsForPlayerTurn(false);
    parts.Slingshot->SwitchHelpHand(false);
    parts.BallSelectMenu->SwitchState(true);
    parts.BallSelectMenu->SwitchBallSelect(true);
    _match->Scene().Ball->ResetBall();
    _match->Scene().Ball->SwitchFreeze(true);
    _match->Scene().UnitAnimator->ResetUnit();
    SetUpPins();
    _match->Window->SwitchOpponentTurn(true);
    _match->Screen().TurnNotifier->SwitchToTurn(false, Bind<&ReplayControllWrapper::OnLabelShown>(this));
}

void ReplayControllWrapper::SetUpPins() {
    PinHolder& pins = *_match->Scene().PinHolder;
    pins.SetPinLayoutPositions(Client::PinLayoutHelper::GetPinLayoutPositions(_frame->PinLayout));
    pins.ResetPins(GetReplay()->GetStartPinsUnIndices());
    pins.FreezePins();
}

void ReplayControllWrapper::OnLabelShown() {
    if (GameParameters::Default()->SkipOpponentReplay || !_player->IsValidReplayVersion()) return Skip();
    _match->Window->SwitchProfileAvailable(true);
    Ball& ball = *_match->Scene().Ball;
    const TurnParts& parts = _match->Lane->Parts;
    _shown.Listen(ball.OnCollisionWithPin, Bind<&ReplayControllWrapper::OnPinHit>(this));
    _shown.Listen(ball.OnCollisionWithGutter, Bind<&ReplayControllWrapper::OnGutterHit>(this));
    _awaitsLane.Listen(ball.OnCollisionWithTrack, Bind<&ReplayControllWrapper::OnLaneHit>(this));
    _shown.Listen(parts.Slingshot->OnBallThrow, Bind<&ReplayControllWrapper::OnBallThrow>(this));
    _shown.Listen(parts.Slingshot->Mode(), Bind<&ReplayControllWrapper::OnSlingshotMode>(this));
    _shown.Listen(parts.BallSelectModule->OnBallSelected, Bind<&ReplayControllWrapper::OnBallSelected>(this));
    _isPlaying = true;
    _player->Play();
}

// ---- What live physics would tell

void ReplayControllWrapper::OnBallThrow(Vector3) {
    _match->Lane->TrackPrediction(false);
    _match->Lane->Parts.StateContext->ThrowPower = _match->Lane->Parts.Slingshot->SpeedProgress().Get();
    TrackLesson(*_match, "opp_release");
}
void ReplayControllWrapper::OnBallSelected(const Text&) { TrackLesson(*_match, "opp_ball_chose"); }
void ReplayControllWrapper::OnSlingshotMode(Core::SlingshotMode mode) {
    if (mode == Core::SlingshotMode::Ready) TrackLesson(*_match, "opp_drag");
}

void ReplayControllWrapper::OnPinHit(const Contact& contact) {
    const TurnParts& parts = _match->Lane->Parts;
    const bool hasHitPins = _way.HasHitPins();
    if (!_way.NoteHit(contact)) return;
    if (!hasHitPins) parts.PhysicSubject->OnBallHitFirstPin(parts.StateContext->ThrowPower);
    parts.PhysicSubject->OnBallHitPin();
}

void ReplayControllWrapper::OnGutterHit() {
    if (!std::exchange(_isInGutter, true)) _match->Lane->Parts.PhysicSubject->OnBallHitGutter();
}

void ReplayControllWrapper::Update(float) {
    if (_isPlaying && GameParameters::Default()->SkipOpponentReplay) return Skip();    // tapped just now
    _way.Follow(*_match->Scene().Ball, *_match->Lane->Parts.PhysicSubject);
}

void ReplayControllWrapper::FixedUpdate(float seconds) {
    _player->HurryOn();
    _player->Update(seconds);
}

// ---- The end

/// What he has hit is seen all the same.
void ReplayControllWrapper::Skip() {
    _match->Scene().PinHolder->ResetPins(GetReplay()->GetEndPinsUpIndices());
    OnPlayerStopped();
}

void ReplayControllWrapper::OnPlayerStopped() {
    if (std::exchange(_isOver, true)) return;
    _isPlaying = false;
    _shown.End();
    _awaitsLane.End();
    OnEnded.Raise();
}

void ReplayControllWrapper::Stop() {
    _isOver = true;
    _shown.End();
    _awaitsLane.End();
    _player->Stop();
    _match->Window->SwitchOpponentTurn(false);
    _match->Lane->TrackPrediction(false);
    _match->Lane->Parts.Slingshot->SwitchState(false);
    _commands->Clear();
}

Ref<ReplayTurnData> ReplayControllWrapper::GetReplay() {
    const auto turn = _recorded ? _recorded->GetStrippedData() : MakeTurnFromScore();
    turn->PlayerId = _frame->PlayerID;
    return turn;
}

/// A turn that has not come in time still counts as the server has it.
Ref<ReplayTurnData> ReplayControllWrapper::MakeTurnFromScore() const {
    const MatchData& sheet = *_match->Match->GetPlayerMatchData(_frame->PlayerID)->MetaData->MatchData;
    const ThrowData& ball = *sheet.Throws[sheet.GetThrowIndex(_frame->Frame, _frame->Throw)];
    const auto places = Client::PinLayoutHelper::GetPinLayoutPositions(_frame->PinLayout);
    const auto makeFrame = [&](const List<std::int32_t>& standing) {
        auto made = Make<ReplayFrame>();
        for (const std::int32_t pin : standing.OrEmpty()) {
            if (pin >= std::ssize(places)) continue;
            const Vector3 place = places[pin];
            made->PositionDatas.Add(
                ReplayPositionData::Create(static_cast<ReplayObjectType>(pin), {place.X, place.Y, place.Z}, {0, 0, 0}));
        }
        return made;
    };
    auto turn = Make<ReplayTurnData>(_frame->PlayerID);
    turn->SetTurnInfo(static_cast<std::uint8_t>(_frame->Frame), static_cast<std::uint8_t>(_frame->Throw));
    turn->SetThrowInfo(ball.SelectedBall);
    turn->PinLayout = _frame->PinLayout;
    turn->FamePoints = ball.FamePoints;
    turn->IsPerfectThrow = ball.IsPerfect;
    turn->AddReplayFrame(makeFrame(ball.StartPinsUp));
    turn->AddReplayFrame(makeFrame(ball.IsThrowClosed ? ball.EndPinsUp : ball.StartPinsUp));
    return turn;
}

}    // namespace Game
