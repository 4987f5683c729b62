/*
 * Moves the ball through its throw and its rolls from and to the rack, and reports what it runs
 * into. The throw acts on the body, whereas a roll moves the visible part, the shadow and the glow
 * in their local space and leaves the body alone. OnCreated has to run first, since it finds the
 * layers, listens for contacts and builds both rolls. A throw may start a correction that
 * FixedUpdate then carries on for a few physics steps.
 */
#include "gameplay/ball/ball.h"

#include "common/constants.h"
#include "engine/math/random.h"
#include "engine/physics/layers.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"
#include "gameplay/ball/ball_render.h"
#include "gameplay/ball/ball_sound_holder.h"
#include "gameplay/ball/ball_visual_behaviour.h"
#include "network/data/entity_templates_holder.h"

using namespace Engine;

namespace Game {
namespace {

constexpr float AimDrag = 100;

constexpr float RollAnimationDuration = 0.45f;
constexpr float RackDistance = 1.3f;    // behind the ball's place
// Two full turns, spread over the way to or from the rack.
constexpr float RollDegrees = 720;

/// Physics steps in which the speed that was shown eases into the real one.
constexpr float FitSteps = 5;

}    // namespace

void Ball::OnCreated() {
    _pinLayer = Layers::Number(Constants::PIN_LAYER_NAME);
    _trackLayer = Layers::Number(Constants::TRACK_LAYER_NAME);
    _gutterLayer = Layers::Number(Constants::GUTTER_LAYER_NAME);
    Body->ContactBegan.Attach(Bind<&Ball::OnContact>(this));
    // Each roll has its own turn handler, which must use the same ease as the movement here;
    // otherwise the ball would seem to slip.
    _rollOutSequence = MakeRoll(-RackDistance, 0, Ease::OutBack, Bind<&Ball::TurnOut>(this), Bind<&Ball::EndOut>(this));
    _rollInSequence = MakeRoll(0, -RackDistance, Ease::InBack, Bind<&Ball::TurnIn>(this), Bind<&Ball::EndIn>(this));
    HideBall();
}

void Ball::HideBall() {
    Render->Hide();
    Shadow->SetActive(false);
    CritFX->SetActive(false);
}

void Ball::ShowBall() {
    Render->Show();
    Shadow->SetActive(true);
}

void Ball::ResetBall() {
    // Ends a running correction, which would otherwise go on moving the ball after it was put
    // back.
    _fitSpeed = false;
    _throwForce = Vector3::Zero();
    Body->SetVelocity(Vector3::Zero());
    Body->SetAngularVelocity(Vector3::Zero());

    SceneObject& object = Body->Host();
    object.SetActive(false);    // forgets what it has touched
    object.SetPosition(Constants::BallPosition);
    object.SetRotation(Quaternion::Identity());
    object.SetActive(true);
    RotatedRoot().SetAngles({0, 90, Random::Between(20, 27)});
    SwitchFreeze(false);
    SoundHolder->ResetState();
}

// Drag eats speed, so it has to be back at 0 before a throw.
void Ball::SwitchForAim(bool isAiming) { Body->SetLinearDrag(isAiming ? AimDrag : 0); }

void Ball::ThrowBall(Vector3 force, Vector3 torque) {
    _throwForce = force;
    // Adds to the speed the body already has, so the force is the whole speed only from rest, as
    // after ResetBall.
    Body->SetVelocity(Body->Velocity() + force);
    Body->SetAngularVelocity(Body->AngularVelocity() + torque);
    // There is something to fit only if the shown speed was greater than the thrown one.
    if (_throwSpeed <= force.Length()) return;
    // Starting at 1 makes the first share Eased(0.2), about 0.49; the count reaches 5 on the fifth
    // step, which only ends the fit. Four steps are thus corrected.
    _time = 1;
    _fitSpeed = true;
}

void Ball::FixedUpdate() {
    if (_fitSpeed) FitSpeed();
}

/// The slingshot may have shown the ball leaving faster than it really does. Moved on a little in the
/// first steps, it seems to slow down smoothly.
void Ball::FitSpeed() {
    const float share = Eased(Ease::OutCubic, Clamp01(_time / FitSteps));
    ++_time;
    if (share >= 1) {
        _fitSpeed = false;
        return;
    }
    const Vector3 velocity = Velocity();
    const float speed = velocity.Length();
    // With 10 shown, 8 real and a share of 0.49, this gives about 9.02, so the ball is moved on by
    // an extra 1.02 times the step.
    const float shownSpeed = _throwSpeed + share * (speed - _throwSpeed);
    // Height is left out, so that the correction neither lifts the ball nor presses it into the
    // lane.
    const Vector3 ahead = Vector3{velocity.X, 0, velocity.Z}.Normalized();
    // Only the position changes; the body's velocity stays the real one.
    Host().SetPosition(Host().Position() + ahead * (Time::PhysicsStep() * (shownSpeed - speed)));
}

/// What nobody waits for makes no sound either.
void Ball::OnContact(const Contact& contact) {
    const int layer = contact.Other->Layer();
    if (layer == _pinLayer && OnCollisionWithPin.HasHandlers()) {
        SoundHolder->OnBallHitPin(contact);
        OnCollisionWithPin.Raise(contact);
    }
    if (layer == _trackLayer && OnCollisionWithTrack.HasHandlers()) {
        SoundHolder->OnBallHitTrack(contact);
        OnCollisionWithTrack.Raise();
    }
    if (layer == _gutterLayer && OnCollisionWithGutter.HasHandlers()) {
        SoundHolder->OnBallHitGutter();
        OnCollisionWithGutter.Raise();
    }
}

void Ball::SetSoundMultiplier(float multiplier) { SoundHolder->SoundMultiplier = Clamp01(multiplier); }
void Ball::ToStopAllSounds() { SoundHolder->ToStopAllSound(); }

void Ball::Init(const Ref<Client::EntityTemplatesHolder>& templateHolder) { _entityTemplatesHolder = templateHolder; }

void Ball::SetupVisual(const Text& ballTemplateId) {
    // Needs Init first. A ball without visual data leaves the look as it was.
    if (const auto look = _entityTemplatesHolder->GetVisualBallData(ballTemplateId)) Visual->Setup(*look);
}

SceneObject& Ball::RotatedRoot() const { return Render->Host(); }

Replayer::ReplayObject Ball::ToReplayObject(Replayer::ReplayObjectType type) { return {type, &Host(), &Body->Host()}; }

// ---- From and to the rack

Ref<Sequence> Ball::MakeRoll(float fromZ, float toZ, Ease ease, Callback<> turn, Callback<> end) {
    const Ref<Sequence> roll = Make<Sequence>();
    for (SceneObject* object : {&Render->Host(), Shadow.Get(), CritFX.Get()}) {
        const auto move = TweenLocalPosition(*object, {0, 0, toZ}, RollAnimationDuration, ease);
        // A fixed start lets a restarted roll begin at the same place wherever the part stands by
        // then.
        move->SetStart({0, 0, fromZ});
        roll->Insert(0, move);
    }
    roll->Updated.Attach(turn);
    roll->Completed.Attach(end);
    return roll;
}

// The starts given here must match those handed to MakeRoll in OnCreated.
void Ball::RollOut() { StartRoll(_rollOutSequence, -RackDistance); }
void Ball::RollIn() { StartRoll(_rollInSequence, 0); }

void Ball::StartRoll(const Ref<Sequence>& roll, float fromZ) {
    // Both rolls move the same three parts, so one still playing is completed before the other
    // begins.
    for (const Ref<Sequence>& other : {_rollOutSequence, _rollInSequence})
        if (other->IsPlaying()) other->Complete();
    for (SceneObject* object : {&Render->Host(), Shadow.Get(), CritFX.Get()}) object->SetLocalPosition({0, 0, fromZ});
    roll->Restart();
}

void Ball::TurnOut() { TurnRoll(_rollOutSequence, Ease::OutBack, RollDegrees); }
void Ball::TurnIn() { TurnRoll(_rollInSequence, Ease::InBack, -RollDegrees); }

void Ball::TurnRoll(const Ref<Sequence>& roll, Ease ease, float degrees) {
    const float progress = Eased(ease, roll->Share());
    // Turns by the growth since the last update: from 0.5 to 0.6 is 0.1 of 720, or 72 degrees. The
    // first update of a roll has nothing to compare with and only stores its progress.
    const float turned = _prevRollProgress == NoProgress ? 0 : progress - _prevRollProgress;
    _prevRollProgress = progress;
    SceneObject& root = RotatedRoot();
    // Multiplied from the left, the turn goes about the parent's axis, however the ball is already
    // turned.
    root.SetLocalRotation(Quaternion::AngleAxis(turned * degrees, Vector3::Right()) * root.LocalRotation());
}

void Ball::EndRoll(bool isRollOut) {
    // Without this the next roll would begin with a jump from the final progress of this one. The
    // mark is far below zero because InBack itself dips slightly under it.
    _prevRollProgress = NoProgress;
    OnRollAnimationEnded.Raise(isRollOut);
}

}    // namespace Game
