#include "match_flow/states/pvp_turn_surroundings.h"

#include "foundation/util/format.h"
#include "gameplay/replay/replay_helper.h"
#include "integrations/client_analytic.h"
#include "integrations/game_analytic_context.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "modules/tutorial_module.h"

namespace Game {

bool PvpTurnSurroundings::IsTurnEndless() const { return ReplayHelper::EndlessTurnTime; }

void PvpTurnSurroundings::OnBallSelectMenuSwitched(bool isOpened) { _match->Chat->OnBallSelectMenuSwitched(isOpened); }
void PvpTurnSurroundings::SwitchChatInput(bool isAvailable) { _match->Chat->SwitchInput(isAvailable); }

// ---- Statistics

void PvpTurnSurroundings::OnDragStarted() {
    const auto ball = _match->Lane->Parts.BallSelectModule->GetLastSelectedBall();
    TrackLesson(*_match, "drag", {{"ball_id", ball ? ball->BallTemplateId : Text()}});
}

void PvpTurnSurroundings::OnBallChosen(const Text& ballId) {
    TrackLesson(*_match, "ball_chose", {{"ball_id", ballId}});
}

void PvpTurnSurroundings::OnThrown(const ThrowFacts& facts) {
    GameAnalyticContext& told = *_match->AnalyticContext;
    told.SetThrowPower(facts.Power);
    told.SetThrowAccuracy(facts.Accuracy);
    told.SetThrowSpin(facts.Spin);
    told.SetBallInfo(facts.BallId, facts.BallLevel);
    told.SetTurnDuration(facts.TurnSeconds);
    told.SetAimDuration(facts.AimSeconds);
    told.SetExtraEffect(facts.Effect);
    Client::AnalyticData data;
    told.FillDataWithLastThrow(data);
    TrackLesson(*_match, "release", data);
}

void TrackLesson(const GameStateMachine& match, const char* step, const Client::AnalyticData& data) {
    const Client::Services& services = *match.Services;
    if (!services.Analytics || !services.Tutorial || !services.Tutorial->IsStageActive(Tutorial::TutorialStage::Fifth))
        return;
    const TurnContext& turn = *match.Lane->Parts.StateContext;
    services.Analytics->TrackEvent(Format("tutor_6_{0}_{1}_{2}", turn.CurrentFrame, turn.CurrentThrow, step), data);
}

}    // namespace Game
