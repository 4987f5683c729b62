#include "gameplay/scene/scene_helpers.h"

#include "engine/math/random.h"
#include "engine/render/material.h"
#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"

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
    scheduler.Schedule(Bind<&RandIdle::TakePose>(this), 2.5f * seconds);
    scheduler.Schedule(Bind<&RandIdle::EndPose>(this), seconds);
}

void RandIdle::OnDestroy() { Director::Instance().GlobalScheduler().UnscheduleAllByTarget(this); }

// ---- Turning

void BallLockRotation::AfterUpdate() {
    if (Ball) {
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

void Rotate::Update() {
    Host().SetLocalRotation(Host().LocalRotation() *
                            Quaternion::AngleAxis(RotationSpeed * Time::FrameSeconds(), Vector3::Up()));
}
