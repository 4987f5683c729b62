#pragma once

#include "core_loop/player/player_item_stats.h"
#include "engine/core/object.h"
#include "foundation/state/bind_type.h"

namespace Client {

/// The ball in play.
struct DummyBallModel {
    BindType<Text> TemplateId;
    BindType<std::int32_t> Spin;
    BindType<float> Rotation;
    BindType<std::int32_t> MaxSpin;
    BindType<float> Trajectory;
    BindType<float> Mass;

    DummyBallModel();
};

/// The characteristics of the player whose turn it is.
struct DummyPlayerModel {
    BindType<float> AimAngleSpeed;
    BindType<float> Speed;
    BindType<std::int32_t> Loft;
    BindType<float> LoftAngle;
    BindType<std::int32_t> Stamina;
    BindType<float> Concentration;
};

/// The client's observable mirror of the player as the server keeps it. One for the whole run.
class PlayerData : public Object {
public:
    PlayerData();

    BindType<Text> PlayerId;    // "1" before the first login

    Client::PlayerItemStats PlayerItemStats;
    DummyBallModel BallModel;
    DummyPlayerModel PlayerIngameModel;
};
using IPlayerData = PlayerData;

}    // namespace Client
