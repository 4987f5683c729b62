#include <gtest/gtest.h>

#include "engine/scene/runtime.h"
#include "engine/scene/time.h"
#include "gameplay/looks/ingame_fx_manager.h"

namespace {

TEST(LaneEffects, TheTrailLeadsTheBallByOneStepAndNeedsABall) {
    Runtime runtime;
    const Ref<SceneObject> scene = SceneObject::Create("Game");
    const Ref<Game::IngameFXManager> effects = Game::BuildLaneEffects(*scene);
    const Handle<Game::BallTrail> trail = effects->BallTrail;

    effects->StartBallTrailFX();
    EXPECT_FALSE(trail->Host().IsActive());

    const Ref<SceneObject> ball = SceneObject::Create("Ball");
    trail->TrackedObject = ball;
    effects->StartBallTrailFX();
    runtime.RunFrame(Time::PhysicsStep());
    ball->SetPosition({0, 0, 0.2f});
    runtime.RunFrame(Time::PhysicsStep());
    EXPECT_NEAR(trail->Host().Position().Z, 0.4f, 1e-5f);
    runtime.RunFrame(Time::PhysicsStep());    // the ball stands still
    EXPECT_NEAR(trail->Host().Position().Z, 0.4f, 1e-5f);
}

}    // namespace
