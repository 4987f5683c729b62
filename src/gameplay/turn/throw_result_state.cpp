#include "gameplay/turn/throw_result_state.h"

#include <cmath>
#include <utility>

#include "common/constants.h"
#include "foundation/sound/sound_behaviour.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/physics/track_friction.h"
#include "gameplay/pins/pin_holder.h"

using namespace Engine;

namespace Game {
namespace {

// Seconds.
constexpr float START_DELAY_DURATION = 0.01f;
constexpr float SKIP_WAITING_DURATION = 1.5f;    // for a ball beside the lane
constexpr float PIN_ACTION_DURATION = 5;
constexpr float CALM_DELAY = 0.9f;    // after that no pin hits another one hard
constexpr float SCORE_DURATION = 0.5f;
constexpr float POST_DELAY_DURATION = 1;
constexpr float EXTRA_EFFECT_DURATION = 1.5f;

constexpr float PitHeight = -3;

}    // namespace

void ThrowResultState::OnEnter() {
    ObjectHolder& scene = *_context->Parts.ObjectHolder;
    Wait(WaitState::StartDelay);
    _way = {};
    _areCounted = false;
    // All at once: with few frames a second the ball is down on the lane before the next one.
    Listen(scene.Ball->OnCollisionWithPin, Bind<&ThrowResultState::OnPinHit>(this));
    Listen(scene.Ball->OnCollisionWithTrack, Bind<&ThrowResultState::OnLaneHit>(this));
    Listen(scene.Ball->OnCollisionWithGutter, Bind<&ThrowResultState::OnGutterHit>(this));
}

void ThrowResultState::OnExit() {
    Wait(WaitState::None);
    _context->Parts.Slingshot->SwitchState(false);
}

void ThrowResultState::Wait(WaitState state) {
    _state = state;
    _time = 0;
}

void ThrowResultState::Execute(float deltaTime) {
    _way.Follow(*_context->Parts.ObjectHolder->Ball, *_context->Parts.PhysicSubject);
    const WaitState before = _state;
    WaitForScore();
    if (_state == before) _time += deltaTime;
}

void ThrowResultState::WaitForScore() {
    const TurnParts& parts = _context->Parts;
    ObjectHolder& scene = *parts.ObjectHolder;
    switch (_state) {
        case WaitState::StartDelay:
            if (_time >= START_DELAY_DURATION) Wait(WaitState::BallAction);
            return;
        case WaitState::BallAction:
            if (CanBeSkipped()) return Wait(WaitState::SkipWaiting);
            if (!IsBallMoving()) Wait(WaitState::ScoreAction);
            return;
        case WaitState::SkipWaiting:
            if (_time >= SKIP_WAITING_DURATION || !IsBallMoving()) Wait(WaitState::ScoreAction);
            return;
        case WaitState::PinAction:
            if (_time >= CALM_DELAY) scene.PinHolder->CalmFallen();
            if (_time >= PIN_ACTION_DURATION || ArePinsDone()) Wait(WaitState::ScoreAction);
            return;
        case WaitState::ScoreAction:
            scene.TrackFriction->IsTracked = false;
            if (!HasLuck() && scene.PinHolder->IsAllPinStops()) CountPins();
            if (_time < SCORE_DURATION) return;
            if (!HasLuck()) return Wait(WaitState::PostDelay);
            parts.Surroundings->SwitchChatInput(false);
            return Wait(WaitState::ExtraEffect);
        case WaitState::ExtraEffect:
            if (_time == 0) return TossPin();
            if (_time < EXTRA_EFFECT_DURATION && !ArePinsDone()) return;
            parts.Surroundings->SwitchChatInput(true);
            return Wait(WaitState::PostDelay);
        case WaitState::PostDelay:
            CountPins();
            if (_time < POST_DELAY_DURATION) return;
            Wait(WaitState::None);
            scene.BallFollow->ApplyYRotation(0);
            return _context->OnTurnEnded.Raise();
        case WaitState::None:
            return;
    }
}

/// As soon as nothing moves any more; pins that still fly then fall first.
void ThrowResultState::CountPins() {
    if (std::exchange(_areCounted, true)) return;
    _context->Parts.ObjectHolder->PinHolder->OnSweep.Raise();
    _context->OnPinsCount.Raise();
}

bool ThrowResultState::IsBallMoving() const {
    const Ball& ball = *_context->Parts.ObjectHolder->Ball;
    const Vector3 place = ball.Host().Position();
    if (place.Y < PitHeight || place.Z > Constants::TRACK_LENGTH + Constants::PINDECK_LENGTH) return false;
    return ball.Velocity().Length() >= Constants::BALL_SLEEP_VELOCITY;
}

bool ThrowResultState::CanBeSkipped() const {
    if (HasLuck()) return false;
    const Ball& ball = *_context->Parts.ObjectHolder->Ball;
    return std::abs(ball.Host().Position().X) > Constants::TRACK_WIDTH_HALF ||
           ball.Velocity().Length() < Constants::BALL_SLEEP_VELOCITY;
}

/// Nobody is lucky without a throw, when the time has run out.
bool ThrowResultState::HasLuck() const {
    return _context->Parts.StateContext->ThrowPower > 0 &&
           _context->Parts.EffectHelper->EffectType().Get() == ExtraEffectHelper::ExtraEffectType::Luck &&
           _context->Parts.ObjectHolder->PinHolder->PinsUpCount() > 0;
}

bool ThrowResultState::ArePinsDone() const {
    const PinHolder& pins = *_context->Parts.ObjectHolder->PinHolder;
    return pins.PinsUpCount() == 0 || pins.IsAllPinStops();
}

void ThrowResultState::TossPin() const {
    const TurnParts& parts = _context->Parts;
    parts.ObjectHolder->PinHolder->Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::LuckFXApplied, false);
    const float ownSpeed = parts.PlayerData->PlayerIngameModel.Speed.Value();
    const float power = ownSpeed > 0 ? parts.ObjectHolder->Ball->ThrowForce().Length() / ownSpeed : 1;
    const int index = parts.ObjectHolder->PinHolder->TryTossPins(power);
    if (index >= 0) parts.PhysicSubject->OnPinTossed(index);
}

void ThrowResultState::OnPinHit(const Contact& contact) {
    const TurnParts& parts = _context->Parts;
    if (_state == WaitState::BallAction || _state == WaitState::SkipWaiting) {
        parts.PhysicSubject->OnBallHitFirstPin(parts.StateContext->ThrowPower);
        Wait(WaitState::PinAction);
    }
    if (_way.NoteHit(contact)) parts.PhysicSubject->OnBallHitPin();
}

void ThrowResultState::OnLaneHit() {
    const TurnParts& parts = _context->Parts;
    const Ball& ball = *parts.ObjectHolder->Ball;
    parts.ObjectHolder->Ball->OnCollisionWithTrack.Detach(Bind<&ThrowResultState::OnLaneHit>(this));
    const Client::DummyPlayerModel& player = parts.PlayerData->PlayerIngameModel;
    const float ownSpeed = player.Speed.Value();
    const float toss = ownSpeed > 0 ? Clamp01(player.Loft.Value() / 100.0f * ball.ThrowForce().Length() / ownSpeed) : 0;
    parts.PhysicSubject->OnBallHitLane(toss * toss);
}

void ThrowResultState::OnGutterHit() {
    _context->Parts.ObjectHolder->Ball->OnCollisionWithGutter.Detach(Bind<&ThrowResultState::OnGutterHit>(this));
    _context->Parts.PhysicSubject->OnBallHitGutter();
}

}    // namespace Game
