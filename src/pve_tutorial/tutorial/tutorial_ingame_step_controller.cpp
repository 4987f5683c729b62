/*
 * Runs the lessons one after another, each as a series of attempts with a match sheet and turn
 * machine of their own. StartAttempt prepares the lane and hands over to the lesson; the end of
 * the throw is written to the sheet and shown, and after the effects the lesson judges it. Its
 * verdict comes back through OnStepEnded, which closes the attempt and either starts another or
 * moves on. A turn exists just while an attempt runs.
 */
#include "pve_tutorial/tutorial/tutorial_ingame_step_controller.h"

#include <limits>

#include "common/constants.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/cameras/camera_follow.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/pins/pin_holder.h"
#include "match_rules/records/match_data.h"

namespace Tutorial {
namespace {

using Core::TurnState;
using Game::LaneSetup;
using Shared::Messages::Models::MatchData;

constexpr const char* PinLayout = "44,33,35,22,24,26,11,13,15,17";
// The lessons pick balls 1 and 2 of the rack, counted from 0, so fewer than three would leave the
// last one without its ball.
constexpr std::size_t OfferedBalls = 3;

}    // namespace

// The list is made once from the stage at this moment; stages completed later do not change it.
TutorialIngameStepController::TutorialIngameStepController(const LessonContext& context)
    : _context(context), _steps(MakeLessons(context, context.Services->Tutorial->CurrentTutorialStage())) {}

void TutorialIngameStepController::Start() {
    auto& arrived = _context.Lane->Parts.ObjectHolder->GameAnimationController->OnTurnTransitionEnded;
    arrived.Attach(Bind<&TutorialIngameStepController::MoveToNextStep>(this));
}

void TutorialIngameStepController::Update(float seconds) {
    // This reference keeps the machine alive during Execute, even if EndAttempt lets go of _turn
    // meanwhile.
    const auto turn = _turn;    // it may end
    if (!turn) return;
    turn->Execute(seconds);
    _steps[_activeStep]->Update();
}

void TutorialIngameStepController::MoveToNextStep() {
    auto& arrived = _context.Lane->Parts.ObjectHolder->GameAnimationController->OnTurnTransitionEnded;
    // Later turns have transitions too, and they must not skip a lesson. When HandleStepEnded
    // calls this method the handler is already gone.
    arrived.Detach(Bind<&TutorialIngameStepController::MoveToNextStep>(this));
    if (_activeStep >= 0) _steps[_activeStep]->OnStepEnded.Clear();
    // The index starts at -1, so the first call gives lesson 0. With two lessons the third call
    // gives 2 and ends the tutorial; with none the first call does.
    if (++_activeStep >= std::ssize(_steps)) return OnTutorialEnded.Raise();
    _steps[_activeStep]->OnStepEnded.Attach(Bind<&TutorialIngameStepController::HandleStepEnded>(this));
    StartAttempt();
}

// ---- One throw

/// Before the second ball of a frame, when only some of the pins stand.
Ref<MatchData> TutorialIngameStepController::MakeSheet() const {
    auto sheet = MatchData::Create();
    // With a full rack the sheet stays as created. Otherwise a first throw is entered that left
    // just these pins, so that the player's throw is scored as the one after it.
    const std::vector<int>& pins = _steps[_activeStep]->InitialPins;
    if (pins.size() < Shared::Messages::Constants::PIN_COUNT)
        sheet->SetThrowPinsUpAndProceedGame(pins, 0, true, Text(), PinLayout);
    return sheet;
}

void TutorialIngameStepController::OfferBalls() {
    std::vector<Ref<LaneSetup::MatchBallState>> balls;
    for (const auto& [id, level] : Game::Constants::FirstTutorialGameBalls) {
        if (balls.size() == OfferedBalls) break;
        balls.push_back(Make<LaneSetup::MatchBallState>());
        balls.back()->BallTemplateId = id;
        balls.back()->Level = level;
    }
    _context.Lane->OfferBalls(balls, true);
}

void TutorialIngameStepController::StartAttempt() {
    TutorialIngameStepBase& step = *_steps[_activeStep];
    _match = MakeSheet();
    // A copy: the new sheet goes to this turn and not to the lane's own parts. The state context
    // behind it is shared, so the changes below are seen elsewhere too.
    Game::TurnParts parts = _context.Lane->Parts;
    parts.MatchData = _match;
    parts.StateContext->Reset();
    parts.StateContext->CurrentFrame = 1;
    parts.StateContext->CurrentThrow = static_cast<std::int32_t>(_match->Throws.Count());
    parts.StateContext->PinLayout = PinLayout;
    Game::ObjectHolder& scene = *parts.ObjectHolder;
    _turn = Make<Game::TurnStateMachine>(parts);
    _turn->TurnDuration = std::numeric_limits<float>::max();    // nobody is hurried
    _turn->OnTurnEnded.Attach(Bind<&TutorialIngameStepController::HandleThrowEnded>(this));

    scene.Ball->RenderRotator->ResetRotator();
    OfferBalls();
    scene.FollowController->OnPlayerTurn();
    _turn->SwitchState(TurnState::Init, true);
    parts.Slingshot->SwitchBallSetupControlsForPlayerTurn(true);
    scene.GameAnimationController->OnStartAim(true);
    scene.GameAnimationController->OnStartTurn(true);
    _turn->SwitchState(TurnState::Throw);
    parts.EffectHelper->CalculateChances();

    // Asked before Setup, which resets the state to None.
    const bool hasFailed = step.State() == TutorialIngameStepBase::StepState::Failed;
    // Comes after the controls were switched on for the player's turn; earlier, the lesson's locks
    // would be overruled.
    step.Setup();
    hasFailed ? step.Restart() : step.Start();
}

void TutorialIngameStepController::HandleThrowEnded() {
    const Game::TurnParts& parts = _turn->Parts;
    const Game::PinHolder& pins = *parts.ObjectHolder->PinHolder;
    const auto ball = parts.BallSelectModule->GetLastSelectedBall();
    const std::int32_t number = parts.StateContext->CurrentThrow;
    // Counts from the pins this lesson began with, not from ten: one pin at first and none up
    // gives 1.
    parts.StateContext->PinsDown =
        static_cast<std::int32_t>(_steps[_activeStep]->InitialPins.size()) - pins.PinsUpCount();
    // Throws are numbered from 1 but stored from 0. The sheet has to be written before the course
    // is told below, since the result is read from it.
    _match->SetThrowPinsUpAndProceedGame(pins.GetPinsUpIndices(), number - 1,
                                         parts.Slingshot->ThrowStatus().Get() == Core::SlingshotThrowStatus::Perfect,
                                         ball ? ball->BallTemplateId : Text(), PinLayout);
    auto& shown = _context.Screen->GameResultFX->OnFXEnded;
    // Attached before the effects can start, so that their end is not missed.
    shown.Attach(Bind<&TutorialIngameStepController::HandleFXEnded>(this));
    _context.Lane->Course->OnTurnEnded(_match->Frames[0].Info().GetThrowResult(number), true);
}

void TutorialIngameStepController::HandleFXEnded() {
    // Attached anew for each throw; left in place, it would report the next result twice.
    _context.Screen->GameResultFX->OnFXEnded.Detach(Bind<&TutorialIngameStepController::HandleFXEnded>(this));
    _steps[_activeStep]->OnResultShown(_context.Lane->Parts.ObjectHolder->PinHolder->PinsUpCount());
}

void TutorialIngameStepController::HandleStepEnded() {
    const Ref<TutorialIngameStepBase> step = _steps[_activeStep];
    // The old turn is closed first in both cases, since StartAttempt replaces _turn. Any state but
    // Done repeats the lesson.
    EndAttempt();
    if (step->State() != TutorialIngameStepBase::StepState::Done) return StartAttempt();
    _context.Services->Tutorial->CompleteStage(step->Stage);
    MoveToNextStep();
}

void TutorialIngameStepController::EndAttempt() {
    _steps[_activeStep]->Stop();
    _turn->Parts.Slingshot->SwitchState(false);
    _turn->Parts.EffectHelper->Clear();
    // _turn is emptied before the machine enters Exit, so whatever that sets off finds no running
    // turn. The lines above still need it and must stay before this one.
    std::exchange(_turn, nullptr)->SwitchState(TurnState::Exit);
}

void TutorialIngameStepController::Stop() {
    if (_turn) EndAttempt();
}

}    // namespace Tutorial
