#include "gameplay/turn/turn_state_machine.h"

#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/looks/unit_animator.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/pins/pin_layout_helper.h"
#include "gameplay/slingshot/slingshot_object.h"
#include "gameplay/turn/throw_result_state.h"
#include "gameplay/turn/throw_state.h"
#include "match_rules/records/match_data.h"

namespace Game {

using Core::TurnState;

void ConnectSlingshot(const TurnParts& parts) {
    const ObjectHolder& scene = *parts.ObjectHolder;
    ISlingshot& slingshot = *parts.Slingshot;
    slingshot.SetCheckCamera(scene.InGameCamera.Lock());
    slingshot.SetUICamera(scene.UICamera);
    slingshot.SetSlingshotRoot(scene.SlingshotObject.Lock());
    slingshot.SetBall(scene.Ball.Lock());
    slingshot.SetPlayerData(parts.PlayerData.Lock());
    slingshot.SetBallSelectModule(parts.BallSelectModule);
    slingshot.SetCameraController(scene.GameAnimationController.Lock());
    slingshot.SetUnitAnimator(scene.UnitAnimator.Lock());
    slingshot.SetBallFollow(scene.BallFollow.Lock());
    slingshot.SetExtraEffectHelper(parts.EffectHelper);
}

TurnStateMachine::TurnStateMachine(TurnParts parts) : Parts(std::move(parts)) {
    AddState(TurnState::Init, Make<InitTurnState>(this));
    AddState(TurnState::Throw, Make<ThrowState>(this));
    AddState(TurnState::ThrowResult, Make<ThrowResultState>(this));
    AddState(TurnState::Exit, Make<ExitTurnState>(this));
}

void InitTurnState::OnEnter() {
    const TurnParts& parts = _context->Parts;
    ObjectHolder& scene = *parts.ObjectHolder;
    scene.Ball->ResetBall();
    scene.PinHolder->SetPinLayoutPositions(
        Client::PinLayoutHelper::GetPinLayoutPositions(parts.StateContext->PinLayout));
    scene.PinHolder->ResetPins(parts.MatchData->GetLastThrowPinsUp());
    scene.Ball->SwitchFreeze(true);
    if (scene.UnitAnimator) scene.UnitAnimator->ResetUnit();
}

}    // namespace Game
