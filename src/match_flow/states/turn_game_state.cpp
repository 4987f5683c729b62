/*
 * Plays one throw from setup to score. OnEnter copies the next throw into the lane's shared
 * TurnContext, offers the thrower's balls and makes a wrapper that either lets the local player
 * throw or replays the opponent. Execute and FixedUpdate drive that wrapper until its OnEnded asks
 * for the Score state. CountTurn works out the result and adds the turn to the match, on
 * OnPinsCount for the local player and at the latest from OnExit, which then sweeps the fallen
 * pins and stops the wrapper.
 */
#include "match_flow/states/turn_game_state.h"

#include <algorithm>

#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/turn/famepoints_module.h"
#include "integrations/game_analytic_context.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "match_flow/states/fame_prediction.h"
#include "match_flow/states/throw_helper.h"
#include "match_flow/states/throw_tally.h"
#include "match_rules/records/constants.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/progression/sponsors.h"

namespace Game {

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using MatchBallState = LaneSetup::MatchBallState;

TurnGameState::TurnGameState(GameStateMachine* match) : BaseState(match) {}
TurnGameState::~TurnGameState() = default;

// ---- The beginning

void TurnGameState::OnEnter() {
    GameStateMachine& match = *_context;
    _frame = match.Match->GetNextThrowData();
    TurnContext& context = *match.Lane->Parts.StateContext;
    // The context belongs to the lane and outlives the turn, so it is cleared before this throw's
    // values go in.
    context.Reset();
    context.CurrentFrame = _frame->Frame;
    context.CurrentThrow = _frame->Throw;
    context.PinLayout = _frame->PinLayout;
    match.Scene().Ball->RenderRotator->ResetRotator();

    const bool isPlayerTurn = context.IsPlayerTurn = _frame->PlayerID == match.LocalId();
    OfferBalls(isPlayerTurn);
    match.Window->TurnStarted(isPlayerTurn);
    match.Window->SwitchProfileAvailable(false);
    match.Chat->SwitchPlayerState(isPlayerTurn);
    // Only on the first throw, so that a second one in the same frame does not ask for the replays
    // again.
    if (isPlayerTurn && _frame->Throw == 1) match.Match->LoadOpponentReplays();
    match.Screen().PlayerMonitor->SwitchTurn(isPlayerTurn, Shared::Messages::Constants::TURN_DURATION);
    match.Screen().FrameMonitor->Unlock();
    match.Screen().FrameMonitor->SetThrowInfos(match.Match->GetMatchFrameInfos(match.LocalId()), match.LocalId());

    if (isPlayerTurn)
        _turn = Make<PlayerControllWrapper>(&match, _frame);
    else
        _turn = Make<ReplayControllWrapper>(&match, _frame);
    _isCounted = false;
    // Both events are attached before Throw, so none is missed. A replayed turn has no OnPinsCount
    // here and is counted on exit.
    _turn->OnEnded.Attach(Bind<&TurnGameState::SwitchToScore>(this));
    if (isPlayerTurn) LocalTurn()->Turn()->OnPinsCount.Attach(Bind<&TurnGameState::OnPinsCount>(this));
    _turn->Throw();
    ShowPins();
    match.Screen().FamePointModule->SetCurrentFP(ShowFamePoints());
    match.Scene().GameAnimationController->OnStartAim(true);
    match.Scene().GameAnimationController->OnStartTurn(isPlayerTurn);
    if (!isPlayerTurn) return;
    // Made on the local player's first turn and used again on later ones; OnExit stops it.
    if (!_prediction) _prediction = Make<FamePrediction>(match);
    _prediction->Start();
}

void TurnGameState::OfferBalls(bool isPlayerTurn) {
    GameStateMachine& match = *_context;
    const MatchMetaData& thrower = *match.Match->GetPlayerMatchData(_frame->PlayerID)->MetaData;
    if (thrower.PlayerRpgCharacteristics) match.Lane->UseCharacteristics(*thrower.PlayerRpgCharacteristics);

    std::vector<Ref<MatchBallState>> offered;
    const auto& rack = thrower.PlayerData->Rackspot->BallsState.OrEmpty();
    // The offer keeps the order of these ids. An id that is not on the rack is logged and left
    // out, so the offer can be shorter than the list, or empty.
    for (const Text& id : match.Match->GetBallsForThrow(match.LocalId(), _frame->PlayerID)) {
        const auto ball = std::ranges::find_if(rack, [&](const auto& owned) { return owned->BallTemplateId == id; });
        if (ball != rack.end())
            offered.push_back(*ball);
        else
            LogError("match", "Can't cast item with id:", id.OrEmpty(), " in ballItem");    // not on its player's rack
    }
    match.Lane->OfferBalls(offered, isPlayerTurn);
}

// Update may raise OnEnded, which leads through SwitchToScore to OnExit, where _turn is emptied.
// The local Ref keeps the wrapper alive until its own Update has returned.
void TurnGameState::Execute(float seconds) {
    const auto turn = _turn;    // it may end
    if (turn) turn->Update(seconds);
}
void TurnGameState::FixedUpdate(float seconds) {
    const auto turn = _turn;
    if (turn) turn->FixedUpdate(seconds);
}

// ---- The end

void TurnGameState::OnExit() {
    if (!_turn) return;
    GameStateMachine& match = *_context;
    // Emptied first, so a late OnPinsCount or Execute finds no turn, while the local Ref holds the
    // wrapper for CountTurn and Stop.
    const auto turn = std::exchange(_turn, nullptr);
    match.Lane->Parts.EffectHelper->Clear();
    match.Lane->Parts.BallSelectMenu->SwitchBallSelect(false);
    match.Scene().Ball->RenderRotator->ResetRotator();
    match.Window->SwitchProfileAvailable(false);
    if (_prediction) _prediction->Stop();
    // Counting reads the recording and so comes before Stop. The pins and fame points are shown
    // afterwards, to match the swept deck and the new total.
    CountTurn(*turn);
    match.Scene().PinHolder->SweepFallen();
    ShowPins();
    ShowFamePoints();
    turn->Stop();
}

void TurnGameState::OnPinsCount() {
    const auto turn = _turn;
    if (turn) CountTurn(*turn);
}

void TurnGameState::CountTurn(ITurnControllWrapper& played) {
    GameStateMachine& match = *_context;
    // A turn that breaks off with the connection is played again when the player comes back.
    if (_isCounted || match.Match->IsDestroyed() || match.Match->IsMatchCompleted()) return;
    // The local player's turn comes here from OnPinsCount and again from OnExit; the flag makes
    // the second call do nothing.
    _isCounted = true;
    const bool isPlayerTurn = _frame->PlayerID == match.LocalId();
    const Ref<ReplayTurnData> turn = played.GetReplay();
    TurnContext& context = *match.Lane->Parts.StateContext;
    // Shut only past the check above, because it is ThrowTally, told at the end of this method,
    // that opens the input again after the cheer.
    if (isPlayerTurn) match.Chat->SwitchInput(false);
    // Judged before AddPlayerTurn: a later throw is compared with the last one in its frame, which
    // must not yet be this one.
    const ThrowResult result =
        ThrowHelper::GetReplayResult(*turn, *_frame, match.Match->GetMatchFrameInfos(match.LocalId()));
    // Ten pins at the start and three at the end give 7; a next throw that starts with those three
    // and leaves one gives 2. The casts come first, so the subtraction is signed.
    context.PinsDown = static_cast<std::int32_t>(turn->GetStartPinsUnIndices().Count()) -
                       static_cast<std::int32_t>(turn->GetEndPinsUpIndices().Count());
    if (isPlayerTurn) match.AnalyticContext->SetPinDown(context.PinsDown);
    match.Lane->Course->OnTurnEnded(result, isPlayerTurn);
    match.Fame->FinalizeFamePoints(result);
    if (isPlayerTurn) turn->FamePoints = context.FamePoints;    // the opponent's are in his recording
    match.Match->AddPlayerTurn(turn);
    if (isPlayerTurn && match.Recorded) match.Recorded->AddReplay(turn);
    match.Tally->Tell();
}

void TurnGameState::ShowPins() {
    PinMonitorScreen& monitor = *_context->Screen().PinMonitor;
    monitor.SetupPinLayout(_frame->PinLayout);
    const auto standing = _context->Scene().PinHolder->GetPinsUpIndices();
    monitor.SetupPins(standing);
    _context->Screen().TurnNotifier->SetupPinLayout(_frame->PinLayout);
    // The preview is on only while the full number of pins stands, so a second throw at a broken
    // rack goes without it.
    _context->Screen().TurnNotifier->SwitchPinLayoutPreview(std::ssize(standing) ==
                                                            Shared::Messages::Constants::PIN_COUNT);
}

std::int32_t TurnGameState::ShowFamePoints() {
    PlayerMonitorScreen& plates = *_context->Screen().PlayerMonitor;
    std::int32_t own = 0;
    const Map<Text, std::int32_t> points = _context->Match->GetMatchFamePoints(_context->LocalId());
    // Any id but the local player's goes to the opponent's plate. With no entry for the local
    // player the method gives 0.
    for (const auto& entry : points.OrEmpty()) {
        const bool isPlayer = entry.Key == _context->LocalId();
        (isPlayer ? plates.Player() : plates.Opponent())->SetFame(entry.Value);
        if (isPlayer) own = entry.Value;
    }
    return own;
}

}    // namespace Game
