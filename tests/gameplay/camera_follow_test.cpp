#include "gameplay/cameras/camera_follow.h"

#include <gtest/gtest.h>

#include "engine/scene/runtime.h"

using namespace Game;

namespace {

class CameraFollowTest : public testing::Test {
protected:
    CameraFollowTest() {
        _player->ZEndPosition = _opponent->ZEndPosition = 13;
        _player->Offset = _opponent->Offset = {1, 2, 0};
        _player->PositionDamping = _opponent->PositionDamping = {1, 1, 0};
        _opponent->ZDistance = Curve::Linear(0, 2, 10, 4);
        _controller->Target = _ball;
        _controller->PlayerTurn = _player;
        _controller->OpponentTurn = _opponent;
    }
    Vector3 CameraWithBallAt(Vector3 place) {
        _ball->SetPosition(place);
        _runtime.RunFrame();
        return _camera->Position();
    }

    Runtime _runtime;
    Ref<SceneObject> _ball = SceneObject::Create("Ball"), _camera = SceneObject::Create("Camera");
    Ref<PlayerTurnFollow> _player = Make<PlayerTurnFollow>();
    Ref<OpponentTurnFollow> _opponent = Make<OpponentTurnFollow>();
    Ref<CameraFollowController> _controller = _camera->Add<CameraFollowController>();
};

TEST_F(CameraFollowTest, TheOwnBallIsFollowedDownToTheEndPosition) {
    _controller->OnPlayerTurn();
    EXPECT_TRUE(IsNear(CameraWithBallAt({0.2f, 0.1f, 5}), {1.2f, 2.1f, 2}));
    EXPECT_EQ(_camera->Angles().Y, 0);
    EXPECT_GT(_camera->Angles().X, 0);    // looks down at the ball

    _player->PositionDamping = {0, 0.5f, 0};
    EXPECT_TRUE(IsNear(CameraWithBallAt({-3, 2.1f, 13}), {1.2f, 3.1f, 10}));
    EXPECT_TRUE(IsNear(CameraWithBallAt({0, 0, 13.1f}), {1.2f, 3.1f, 10}));
}

TEST_F(CameraFollowTest, TheOpponentsBallIsFollowedFromTheSide) {
    _controller->OnOpponentTurn();
    EXPECT_TRUE(IsNear(CameraWithBallAt({0, 0, 0}), {1, 2, -2}));
    EXPECT_FLOAT_EQ(CameraWithBallAt({0, 0, 5}).X, 0.5f);
    EXPECT_FLOAT_EQ(CameraWithBallAt({0, 0, 10}).X, 0);

    // Past the end it stays, and still turns; a ball that fell off the lane turns it no more.
    const Vector3 last = _camera->Position();
    EXPECT_TRUE(IsNear(CameraWithBallAt({3, 0, 14}), last));
    const float yaw = _camera->Angles().Y;
    EXPECT_GT(yaw, 10);
    CameraWithBallAt({-3, -0.1f, 14});
    EXPECT_FLOAT_EQ(_camera->Angles().Y, yaw);
}

TEST_F(CameraFollowTest, TheCameraTurnsTheShortWay) {
    _controller->OnPlayerTurn();
    _player->IsLooking = false;
    _player->YRotationDamping = 0.5f;
    _camera->SetAngles({0, 350, 0});
    _ball->SetAngles({0, 10, 0});
    EXPECT_NEAR(CameraWithBallAt({0, 0, 5}).Z, 2, 1e-4f);    // halfway lies straight down the lane

    _controller->OnOpponentTurn();
    EXPECT_TRUE(_player->IsLooking);    // as it was prepared
}

}    // namespace
