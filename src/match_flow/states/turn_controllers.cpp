/*
 * Runs the local player's throw and records it for replay. The constructor ties the turn's state
 * machine to this wrapper and routes the commands of the lane's controls to the recorder. Throw
 * prepares the turn, but play and recording wait for the turn label. From then on Update drives
 * the turn and FixedUpdate the recorder. The end of the turn is only passed on through OnEnded, so
 * the owner still has to fetch the replay and call Stop.
 */
#include "match_flow/states/turn_controllers.h"

#include "gameplay/ball/ball.h"
#include "gameplay/cameras/camera_follow.h"
#include "gameplay/replay/replay_command_provider.h"
#include "gameplay/replay/replay_recorder.h"
#include "integrations/game_analytic_context.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_flow/states/pvp_turn_surroundings.h"
#include "match_rules/records/player_match_data.h"

namespace Game {

using Core::TurnState;

PlayerControllWrapper::PlayerControllWrapper(const Ref<GameStateMachine>& match, const Ref<PlayerFrameData>& frame)
    : ITurnControllWrapper(match, frame),
      _recorder(Make<Replayer::ReplayRecorder>(match->LocalId(), match->ReplayObjects)),
      _commands(Make<Replayer::ReplayCommandProvider>()) {
    // A copy, so the match data and surroundings set below belong to this turn and the lane's own
    // parts keep theirs.
    TurnParts parts = match->Lane->Parts;
    parts.MatchData = match->Match->GetPlayerMatchData(match->LocalId())->MetaData->MatchData;
    parts.Surroundings = Make<PvpTurnSurroundings>(match);
    _turn = Make<TurnStateMachine>(parts);
    _turn->OnThrowEnded.Attach(Bind<&PlayerControllWrapper::OnBallReleased>(this));
    _turn->OnTurnEnded.Attach(Bind<&PlayerControllWrapper::OnTurnEnded>(this));

    _commands->AddSender(parts.Slingshot.Lock());
    _commands->AddSender(parts.PhysicSubject);
    _commands->AddSender(parts.BallSelectMenu.Lock());
    _commands->AddSender(parts.EffectHelper);
    _commands->AddReceiver(_recorder);
    match->Scene().FollowController->OnPlayerTurn();
}

// Defined here because the header only declares the recorder and the command provider, whose full
// types are known in this file.
PlayerControllWrapper::~PlayerControllWrapper() = default;

void PlayerControllWrapper::Throw() {
    _turn->SwitchState(TurnState::Init, true);
    _recorder->SetTurnInfo(static_cast<std::uint8_t>(_frame->Frame), static_cast<std::uint8_t>(_frame->Throw));
    _recorder->SetPinLayout(_frame->PinLayout);
    _turn->Parts.Slingshot->SwitchBallSetupControlsForPlayerTurn(true);
    _turn->Parts.Slingshot->SwitchHelpHand(true);
    _match->Window->SwitchOpponentTurn(false);
    _match->AnalyticContext->UpdateThrowIndex(_frame->Frame, _frame->Throw);
    _match->Chat->OnTurnNotifierLabelChanged(true);
    _match->Screen().TurnNotifier->SwitchToTurn(true, Bind<&PlayerControllWrapper::OnLabelShown>(this),
                                                Bind<&PlayerControllWrapper::OnLabelHidden>(this));
}

void PlayerControllWrapper::OnLabelHidden() { _match->Chat->OnTurnNotifierLabelChanged(false); }

void PlayerControllWrapper::OnLabelShown() {
    _match->Window->SwitchProfileAvailable(true);
    // Recording starts just before the Throw state, so the wait for the label is no part of the
    // replay.
    _recorder->Record();
    _turn->SwitchState(TurnState::Throw);
}

void PlayerControllWrapper::OnBallReleased() {
    const auto ball = _turn->Parts.BallSelectModule->GetLastSelectedBall();
    _recorder->SetPerfectThrow(_turn->Parts.Slingshot->ThrowStatus().Get() == Core::SlingshotThrowStatus::Perfect);
    // Without a selected ball the recording gets no ball id, but the throw itself is still
    // recorded.
    if (ball) _recorder->SetThrowInfo(ball->BallTemplateId);
    _recorder->Throw();
}

void PlayerControllWrapper::OnTurnEnded() { OnEnded.Raise(); }

Ref<Shared::Messages::Models::ReplayTurnData> PlayerControllWrapper::GetReplay() {
    const auto turn = _recorder->GetReplayData();
    turn->SerializeInternals(*Client::Network::Handler::NetworkLayer::SerializerInstance());
    return turn;
}

// TurnGameState::OnExit calls this after counting, and also when the count was refused, so
// PlayerThrowCount rises for such turns too. The senders are cut off before the recorder stops,
// and the state machine goes to Exit last.
void PlayerControllWrapper::Stop() {
    ++_turn->Parts.StateContext->PlayerThrowCount;
    _turn->Parts.Slingshot->SwitchState(false);
    _commands->Clear();
    _recorder->Stop();
    _turn->SwitchState(TurnState::Exit);
}

void PlayerControllWrapper::FixedUpdate(float seconds) { _recorder->Update(seconds); }

}    // namespace Game
