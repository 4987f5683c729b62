/*
 * Moves small, independent scene components by frame or by timer. Those that turn by another
 * object work in AfterUpdate, those led by the mouse work in Update and do nothing without a main
 * camera, and those that wait use the director's schedulers.
 */
#include "gameplay/scene/scene_helpers.h"

#include <cmath>

#include "engine/math/random.h"
#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "engine/scene/time.h"
#include "engine/ui/pointers.h"
#include "foundation/scheduling/director.h"

// Written each frame, so a change to either field reaches the shaders without a further call.
void SceneAmbientLightPower::Update() {
    Engine::GlobalShaderValues().SetFloat("_AmbientPower", AmbientPower);
    Engine::GlobalShaderValues().SetFloat("_FloorLevel", FloorLevel);
}

// ---- RandIdle

void RandIdle::TakePose() {
    Animator->SetInt("Rand", Random::Below(5));
    const float length = Animator->Current().Seconds;
    const float seconds = length > 0 ? length : 1;    // a delay of 0 would run this again inside the call
    Scheduler& scheduler = Director::Instance().GlobalScheduler();
    // With a length of 2 s the pose ends after 2 s and the next one is drawn after 5 s, which
    // leaves 3 s of rest.
    scheduler.Schedule(Bind<&RandIdle::TakePose>(this), 2.5f * seconds);
    scheduler.Schedule(Bind<&RandIdle::EndPose>(this), seconds);
}

// TakePose keeps scheduling itself, so without this the scheduler would go on calling a destroyed
// component.
void RandIdle::OnDestroy() { Director::Instance().GlobalScheduler().UnscheduleAllByTarget(this); }

// ---- Turning

void BallLockRotation::AfterUpdate() {
    if (Ball) {
        // Subtracting the mapped origin leaves pure directions, which fill the matrix's first
        // three columns; the origin itself goes into the fourth.
        const Vector3 origin = Ball->ToLocal({});
        const Vector3 x = Ball->ToLocal(Vector3::Right()) - origin, y = Ball->ToLocal(Vector3::Up()) - origin,
                      z = Ball->ToLocal(Vector3::Forward()) - origin;
        Engine::GlobalShaderValues().SetMatrix("_worldToBall", {x.X, y.X, z.X, origin.X,    //
                                                                x.Y, y.Y, z.Y, origin.Y,    //
                                                                x.Z, y.Z, z.Z, origin.Z,    //
                                                                0, 0, 0, 1});
    }
    Host().SetRotation({});
}

void CameraLookAt::AfterUpdate() {
    if (Target) Host().SetRotation(Quaternion::LookRotation(Target->Position() - Host().Position()));
}

// ---- After the mouse

void FollowMouse::Update() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vector2 mouse = Engine::Pointers::Current().MousePosition();
    const Vector3 goal = camera->ScreenToWorldPoint({mouse.X, mouse.Y, DistanceFromCam});
    // The exponential makes the drift independent of the frame rate: at speed 2, half a second
    // covers about 63% of the way to a resting goal, in one frame or in thirty.
    Host().SetPosition(Engine::Lerp(Host().Position(), goal, 1 - std::exp(-Speed * Time::FrameSeconds())));
}

void LookAtMouse::Update() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Engine::Ray ray = camera->ScreenPointToRay(Engine::Pointers::Current().MousePosition());
    // For an object 4 m from the camera, the point looked at lies 2 m along the mouse's ray.
    const float half = (Host().Position() - camera->Host().Position()).Length() / 2;
    Host().SetRotation(Quaternion::LookRotation(ray.At(half) - Host().Position()));
}

void RotateToMouse::Update() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vector3 place = camera->WorldToScreenPoint(Host().Position());
    const float aside = place.X - Engine::Pointers::Current().MousePosition().X;
    // The roll is 0 when the mouse is level with the object's screen X, and 45 degrees when aside
    // equals place.Z.
    Host().SetAngles({90, 90, std::atan2(aside, place.Z) * Engine::RadiansToDegrees});
}

// ---- GameObjectActivator

void GameObjectActivator::Play() {
    Director::Instance().StateScheduler().Schedule(Bind<&GameObjectActivator::Deactivate>(this), TimeToDeactivate);
}

void GameObjectActivator::Stop() {
    // Names the same method and component as Play, so that the pending call is the one cancelled.
    Director::Instance().StateScheduler().Unschedule(Bind<&GameObjectActivator::Deactivate>(this));
}

void Rotate::Update() {
    Host().SetLocalRotation(Host().LocalRotation() *
                            Quaternion::AngleAxis(RotationSpeed * Time::FrameSeconds(), Vector3::Up()));
}
