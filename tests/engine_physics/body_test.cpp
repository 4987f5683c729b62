#include "engine/physics/body.h"

#include <gtest/gtest.h>

#include "engine/physics/physics_space.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace {

/// A scene object that is a body with one collider.
Ref<Body> AddBody(SceneObject* parent, Vector3 position, SolidShape shape, bool isFixed = false) {
    const Ref<SceneObject> object = SceneObject::Create("Body", parent);
    object->SetPosition(position);
    Ref<Body> body;
    if (!isFixed) body = object->Add<Body>();
    object->Add<Collider>([&shape](Collider& collider) { collider.Shape = shape; });
    return isFixed ? object->Find<Body>() : body;
}

struct BodyTest : testing::Test {
    Runtime Game;
    Ref<Body> Floor = AddBody(nullptr, {0, -0.5f, 0}, BoxShape{{20, 1, 20}}, true);

    void RunSteps(int count) { Game.RunFor(count * Time::PhysicsStep(), Time::PhysicsStep()); }
};

TEST_F(BodyTest, ObjectsFollowTheirBodiesAndTakeThemAlong) {
    const Ref<SceneObject> holder = SceneObject::Create("Holder");
    holder->SetPosition({0, 0, 5});
    const Ref<Body> ball = AddBody(holder.Get(), {0, 1, 5}, BallShape{0.1f});

    RunSteps(100);
    EXPECT_NEAR(ball->Host().Position().Y, 0.1f, 2e-3f);
    EXPECT_EQ(ball->Host().LocalPosition().Z, 0);

    ball->Host().SetPosition({3, 2, 3});
    RunSteps(100);
    EXPECT_NEAR(ball->Host().Position().X, 3, 1e-3f);
    EXPECT_NEAR(ball->Host().Position().Y, 0.1f, 2e-3f);
}

TEST_F(BodyTest, WhatIsSwitchedOffOrATriggerStopsNothing) {
    const Ref<Body> shelf = AddBody(nullptr, {0, 1, 0}, BoxShape{{1, 0.1f, 1}}, true);
    const Ref<Body> ball = AddBody(nullptr, {0, 1.5f, 0}, BallShape{0.1f});
    const auto height = [&] { return ball->Host().Position().Y; };

    RunSteps(100);
    EXPECT_NEAR(height(), 1.15f, 5e-3f);

    shelf->Host().Find<Collider>()->SetTrigger(true);
    ball->Host().SetPosition({0, 1.5f, 0});
    RunSteps(100);
    EXPECT_NEAR(height(), 0.1f, 5e-3f);

    shelf->Host().Find<Collider>()->SetTrigger(false);
    ball->Host().SetPosition({0, 1.5f, 0});
    RunSteps(100);
    EXPECT_NEAR(height(), 1.15f, 5e-3f);

    shelf->Host().SetActive(false);
    ball->Host().SetPosition({0, 1.5f, 0});
    RunSteps(100);
    EXPECT_NEAR(height(), 0.1f, 5e-3f);
}

TEST_F(BodyTest, AGrownObjectHasAGrownBody) {
    const Ref<Body> ball = AddBody(nullptr, {0, 1, 0}, BallShape{0.1f});
    RunSteps(100);
    ball->Host().SetPosition({0, 1, 0});
    ball->Host().SetLocalScale(2);
    RunSteps(100);
    EXPECT_NEAR(ball->Host().Position().Y, 0.2f, 2e-3f);
}

TEST_F(BodyTest, WhatMovesIsSeenToMoveEvenlyWhateverTheFrameRate) {
    const Ref<Body> ball = AddBody(nullptr, {0, 1, 0}, BallShape{0.1f});
    ball->SetGravity(false);
    ball->SetVelocity({0, 0, 6});
    std::vector<float> seen;
    Game.At(FrameStage::Drawing).Attach(Bind([&] { seen.push_back(ball->Host().Position().Z); }));
    for (int frame = 0; frame < 30; ++frame) {
        Game.RunFrame(1 / 60.0f);
        EXPECT_EQ(ball->Host().Position(), ball->GetPose().Position);    // for all but the picture it is where it is
    }
    for (std::size_t i = 1; i < seen.size(); ++i) EXPECT_NEAR(seen[i] - seen[i - 1], 0.1f, 1e-3f) << i;

    ball->Host().SetPosition({0, 1, 100});    // nobody sees it fly there
    Game.RunFrame(0.001f);
    EXPECT_GE(seen.back(), 100);
}

TEST_F(BodyTest, ASeparateSpaceMovesOnlyWhenTold) {
    const Ref<SceneObject> root = SceneObject::Create("Elsewhere");
    const Ref<SeparateSpace> elsewhere = root->Add<SeparateSpace>();
    const Ref<Body> ball = AddBody(root.Get(), {0, 0.5f, 0}, BallShape{0.1f});

    RunSteps(50);
    EXPECT_EQ(ball->Host().Position().Y, 0.5f);
    for (int i = 0; i < 50; ++i) elsewhere->Space().Simulate(0.02f);
    EXPECT_LT(ball->Host().Position().Y, -4);    // the floor belongs to the main space
}

}    // namespace
