#pragma once

#include <algorithm>
#include <vector>

#include "common/constants.h"
#include "engine/core/json.h"
#include "engine/physics/physics_space.h"
#include "engine/platform/files.h"
#include "engine/scene/content.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "engine/scene/time.h"
#include "gameplay/ball/ball.h"
#include "gameplay/physics/track_friction.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/scene/object_holder.h"
#include "gameplay/turn/launch.h"
#include "model/configs/match/throw_tuning.h"

/// The lane of the running game with ten pins, without a match around it.
struct LaneRig {
    Runtime Game;
    Ref<Game::ObjectHolder> Scene;
    Ref<Game::Ball> Ball;
    Ref<Game::PinHolder> Pins;

    LaneRig() {
        Scenes::Load(::Game::Constants::GAME_SCENE_NAME);
        Game.RunUntil([] { return static_cast<bool>(Scenes::FindFirst<::Game::ObjectHolder>()); }, 1);
        Scene = Scenes::FindFirst<::Game::ObjectHolder>();
        Ball = Scene->Ball.Lock();
        Pins = Scene->PinHolder.Lock();
        Pins->SpawnPins(10);
        Pins->SetMass(1.55f);
        Scene->TrackFriction->Setup();
        Scene->TrackFriction->IsTracked = true;
    }

    void RunSteps(int count) {
        for (int i = 0; i < count; ++i) Game.RunFrame(Time::PhysicsStep());
    }
    /// All pins up and the ball held at the foul line, until the pins sleep.
    void Reset(const List<int>& standing = nullptr) {
        Pins->ResetPins(standing);
        Ball->ResetBall();
        Ball->SwitchForAim(true);
        RunSteps(40);
    }
    struct Throw {
        float X = 0, Yaw = 0, Speed = 8, Loft = 0;
        int Spin = 0;
    };
    static Vector3 VelocityOf(const Throw& how) {
        const Vector3 direction = Quaternion::AngleAxis(how.Yaw, Vector3::Up()) * Vector3::Forward();
        return ::Game::Launch::Velocity(direction, how.Speed, how.Loft);
    }
    void Launch(const Throw& how) {
        Ball->Host().SetPosition({how.X, ::Game::Constants::BallPosition.Y, 0});
        Ball->SwitchForAim(false);
        Ball->ThrowBall(VelocityOf(how), ::Game::Launch::Spin(how.Spin, Stats()));
    }
    /// A ball that already rolls, just before the pins; its line crosses the head pin's at the offset and
    /// leads towards the middle.
    void Roll(float offset, float degrees, float speed) {
        const float angle = degrees * Engine::DegreesToRadians;
        const Vector3 direction{-std::sin(angle), 0, std::cos(angle)};
        const float z = 17.5f, ahead = ::Game::Constants::TRACK_LENGTH - z;
        Ball->Host().SetPosition({offset + ahead * std::tan(angle), 0.1085f, z});
        Ball->SwitchForAim(false);
        Ball->ThrowBall(direction * speed, Vector3{direction.Z, 0, -direction.X} * (speed / 0.1085f));
    }
    /// Until ball and pins are through; gives the pins that stand.
    std::vector<int> Settle() {
        RunSteps(20);
        for (int i = 0; i < 600 && (IsBallOnLane() || !Pins->IsAllPinStops()); ++i) RunSteps(1);
        return Pins->GetPinsUpIndices();
    }
    bool IsBallOnLane() const { return Ball->Host().Position().Z < 19.2532f && Ball->Host().Position().Y > -3; }

    /// The game's own: what is known of these throws shall hold for players.
    static const Shared::Messages::Configs::StatConversionConfig& Stats() {
        using Shared::Messages::Configs::StatConversionConfig;
        static const Ref<StatConversionConfig> config = FromJson<StatConversionConfig>(
            Engine::Files::Read(Engine::ContentFolder() + "/configs/StatConversionConfig.json").value());
        return *config;
    }
};
