#include <gtest/gtest.h>

#include <chrono>

#include "gameplay/lane_rig.h"
#include "gameplay/prediction/trajectory_physic_predictor.h"
#include "gameplay/prediction/trajectory_prediction_renderer.h"
#include "gameplay/prediction/trajectory_predictor_manager.h"

namespace {

struct GivenThrow : Game::IPredictorDataProvider {
    LaneRig::Throw How;

    Vector3 GetLinearForce() override { return LaneRig::VelocityOf(How); }
    Vector3 GetAngularForce() override { return Game::Launch::Spin(How.Spin, LaneRig::Stats()); }
};

struct Prediction : testing::Test {
    LaneRig Rig;
    Ref<Game::TrajectoryPhysicPredictor> Predictor;
    Ref<Game::TrajectoryPredictionRenderer> Line;
    Ref<GivenThrow> Given = Make<GivenThrow>();

    Prediction() {
        const auto manager = Rig.Scene->TrajectoryPredictionManager;
        manager->LoadPhysics(Bind([] {}));
        Rig.Game.RunUntil([&] { return manager->TrajectoryPredictor() != nullptr; }, 1);
        Predictor = manager->TrajectoryPredictor();
        Line = manager->PredictionRenderer.Lock();
        Predictor->SetTrackFriction(Rig.Scene->TrackFriction.Lock());
        Predictor->SetTargetObject(&Rig.Ball->Host());
        Predictor->DataProvider = Given;
        Predictor->SetTracked(true);
    }

    std::vector<Vector3> Predict(const LaneRig::Throw& how) {
        Rig.Reset();
        Given->How = how;
        Rig.Ball->Host().SetPosition({how.X, Game::Constants::BallPosition.Y, 0});
        Predictor->RequestPrediction();
        Rig.RunSteps(3);
        return Line->Positions();
    }
};

float SidewaysAt(const std::vector<Vector3>& way, float z) {
    for (std::size_t i = 1; i < way.size(); ++i)
        if (way[i].Z >= z)
            return way[i - 1].X + (way[i].X - way[i - 1].X) * (z - way[i - 1].Z) / (way[i].Z - way[i - 1].Z);
    return way.back().X;
}

TEST_F(Prediction, TheLineShowsWhereTheBallWillRoll) {
    const LaneRig::Throw throws[] = {
        {},
        {.X = 0.07f, .Speed = 7},
        {.X = -0.162f, .Spin = 40},
        {.X = 0.3f, .Yaw = -5, .Speed = 9, .Loft = 9, .Spin = 60},
        {.X = 0.2f, .Yaw = 2, .Speed = 7.5f, .Loft = 4, .Spin = -50},
        {.X = 0.1f, .Yaw = 3, .Spin = -98},
    };
    for (const LaneRig::Throw& how : throws) {
        const std::vector<Vector3> line = Predict(how);
        ASSERT_GT(line.size(), 30u);
        EXPECT_NEAR(line.front().Z, 0, 0.3f);

        std::vector<Vector3> way;
        Rig.Launch(how);
        while (Rig.Ball->Host().Position().Z < 17.5f) {
            Rig.RunSteps(1);
            way.push_back(Rig.Ball->Host().Position());
        }
        const float end = std::min(line.back().Z, 17.4f);
        EXPECT_NEAR(SidewaysAt(line, end), SidewaysAt(way, end), 0.1f) << "spin " << how.Spin;
    }
}

TEST_F(Prediction, TheLineEndsAtTheEdgeOfTheLane) {
    const std::vector<Vector3> line = Predict({.X = 0.2f, .Yaw = 8});
    EXPECT_FLOAT_EQ(line.back().X, 0.6f);
    EXPECT_NEAR(line.back().Z, 0.4f / std::tan(8 * Engine::DegreesToRadians), 0.1f);

    Predict({.Spin = 34});    // the hook behind it, too
    EXPECT_LE(Line->Renderer->Points().back().X, Game::Constants::TRACK_WIDTH_HALF);
}

TEST_F(Prediction, TheLineOfTheLastThrowDoesNotComeBack) {
    Predict({});
    Predictor->SetTracked(false);
    Predictor->SetTracked(true);
    Rig.Ball->Host().SetPosition({0.3f, Game::Constants::BallPosition.Y, 0});
    Rig.RunSteps(1);
    EXPECT_TRUE(Line->Renderer->Points().empty());
    Rig.RunSteps(1);
    ASSERT_FALSE(Line->Renderer->Points().empty());
    EXPECT_NEAR(Line->Renderer->Points().front().X, 0.3f, 1e-3f);
}

}    // namespace
