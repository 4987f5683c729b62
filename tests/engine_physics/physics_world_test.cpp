#include "engine/physics/physics_world.h"

#include <gtest/gtest.h>

#include <vector>

#include "engine/physics/layers.h"

namespace {

constexpr float Step = 0.02f;

/// A floor with its top at height 0 and whatever a test puts on it.
struct Yard {
    PhysicsWorld World;
    Ref<PhysicsMaterial> Ground = Make<PhysicsMaterial>(0.5f, 0.0f);
    Ref<PhysicsMaterial> Rubber = Make<PhysicsMaterial>(1.0f, 0.5f);
    PhysicsBody Floor{PhysicsBody::Motion::Fixed};

    Yard() {
        Floor.SetParts({{BoxShape{{20, 1, 20}}, {}, Ground}});
        Floor.SetPose({{0, -0.5f, 0}, {}});
        World.Add(Floor);
    }
    void Put(PhysicsBody& body, Vector3 position, SolidShape shape = BallShape{0.1f}) {
        body.SetParts({{shape, {}, Rubber}});
        body.SetPose({position, {}});
        World.Add(body, 1);
    }
    void Run(int steps) {
        for (int i = 0; i < steps; ++i) World.Step(Step);
    }
};

TEST(PhysicsWorld, ABodyIsHeldByDragAndStartsFromRestAfterBeingKinematic) {
    Yard yard;
    PhysicsBody ball;
    yard.Put(ball, {0, 1, 0});

    ball.SetLinearDrag(100);
    yard.Run(100);
    EXPECT_EQ(ball.GetPose().Position, Vector3(0, 1, 0));

    ball.SetLinearDrag(0);
    ball.SetVelocity({3, 0, 0});
    yard.Run(5);
    ball.SetKinematic(true);
    ball.SetPose({{0, 2, 0}, {}});
    yard.Run(5);
    ball.SetKinematic(false);
    yard.Run(1);
    EXPECT_EQ(ball.GetPose().Position.X, 0);
    EXPECT_NEAR(ball.Velocity().Y, -9.81f * Step, 1e-4f);
}

TEST(PhysicsWorld, FrictionChangesUnderABodyThatLiesOnIt) {
    Yard yard;
    PhysicsBody crate;
    yard.Put(crate, {0, 0.1f, 0}, BoxShape{{0.2f, 0.2f, 0.2f}});

    yard.Run(100);
    EXPECT_TRUE(crate.IsAsleep());
    yard.Ground->Friction = 0;
    crate.SetVelocity({1, 0, 0});
    yard.Run(50);
    EXPECT_NEAR(crate.Velocity().X, 1, 0.01f);
    yard.Ground->Friction = 0.5f;
    yard.Run(50);
    EXPECT_NEAR(crate.Velocity().X, 0, 0.01f);
}

TEST(PhysicsWorld, TellsOfAContactOnceWithTheSpeedBeforeTheHit) {
    Yard yard;
    PhysicsBody ball;
    yard.Put(ball, {0, 0.5f, 0});
    std::vector<Contact> contacts;
    ball.ContactBegan.Attach(Bind([&contacts](const Contact& contact) { contacts.push_back(contact); }));

    ball.SetVelocity({2, 0, 0});
    ball.SetAngularVelocity({0, 0, -60});    // spin plays no part in the speed of a hit
    yard.Ground->Bounciness = 0;
    yard.Run(100);
    ASSERT_EQ(contacts.size(), 1u);
    EXPECT_EQ(contacts[0].Other, &yard.Floor);
    EXPECT_NEAR(contacts[0].Normal.Y, 1, 1e-3f);
    EXPECT_NEAR(contacts[0].RelativeVelocity.X, 2, 1e-3f);
    EXPECT_NEAR(contacts[0].RelativeVelocity.Y, -std::sqrt(2 * 9.81f * 0.4f), 0.1f);
}

TEST(PhysicsWorld, RoundBodiesPartAsTheyMetHoweverFarTheyMoveInAStep) {
    const TurnedShape bottle{{{0, 0.1f}, {0.2f, 0.03f}}};
    for (const float speed : {3.0f, 6.5f, 7.1f, 7.7f, 12.0f})
        for (const float start : {-1.0f, -1.013f, -1.027f}) {
            SCOPED_TRACE(std::to_string(speed) + " m/s from " + std::to_string(start));
            Yard yard;
            PhysicsBody thrown, struck;
            yard.Rubber->Friction = 0;
            yard.Rubber->Bounciness = 1;
            yard.Put(thrown, {0.1f, 5, start}, bottle);    // half a bottle aside: the other flies off at 30 degrees
            yard.Put(struck, {0, 5, 0}, bottle);
            thrown.SetVelocity({0, 0, speed});
            const float metAt = (-std::sqrt(0.03f) - start) / speed, steps = std::ceil(metAt / Step) + 1;
            yard.Run(static_cast<int>(steps));

            EXPECT_NEAR(struck.Velocity().X, -speed * std::sqrt(3.0f) / 4, 0.07f * speed);
            EXPECT_NEAR(struck.Velocity().Z, speed * 0.75f, 0.07f * speed);
            EXPECT_NEAR(struck.GetPose().Position.Z, speed * 0.75f * (steps * Step - metAt), 0.02f);
        }
}

TEST(PhysicsWorld, ALedBodyArrivesAndReportsWhatItPassesWithoutPushingIt) {
    Yard yard;
    PhysicsBody ball, post;
    yard.Put(ball, {0, 0.1f, 0});
    yard.Put(post, {0, 0.2f, 1}, PostShape{0.05f, 0.4f});
    post.SetKinematic(true);
    int hits = 0;
    ball.ContactBegan.Attach(Bind([&](const Contact& contact) { hits += contact.Other == &post; }));

    for (int i = 1; i <= 20; ++i) {
        ball.LeadTo({{0, 0.1f, 0.1f * i}, {}});
        yard.Run(1);
        EXPECT_EQ(ball.GetPose().Position, Vector3(0, 0.1f, 0.1f * i));
    }
    EXPECT_EQ(hits, 1);
    EXPECT_EQ(ball.Velocity(), Vector3::Zero());
    EXPECT_EQ(post.GetPose().Position, Vector3(0, 0.2f, 1));
}

TEST(PhysicsWorld, RaysAskForLayersAndFindWhatMeetsNothing) {
    const int touch = Layers::Number("Test.Touch");
    for (int layer = 0; layer < 32; ++layer) Layers::SetMeeting(touch, layer, false);
    Yard yard;
    PhysicsBody target{PhysicsBody::Motion::Kinematic}, ball;
    yard.Put(target, {0, 1, 5}, BallShape{0.5f});
    target.SetLayer(touch);
    yard.Put(ball, {0, 1, 3});

    const auto hit = yard.World.CastRay({0, 1, 0}, {0, 0, 2}, 10, Layers::Mask(touch));
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->Body, &target);
    EXPECT_NEAR(hit->Distance, 4.5f, 1e-3f);

    target.SetPose({{3, 1, 5}, {}});    // felt at once, without a step
    EXPECT_FALSE(yard.World.CastRay({0, 1, 0}, {0, 0, 1}, 10, Layers::Mask(touch)));
}

TEST(PhysicsWorld, FindsWhatASolidThingWouldTouch) {
    Yard yard;
    PhysicsBody ball, pin;
    yard.Put(ball, {1, 1, 0});
    yard.Put(pin, {0, 1, 0});
    pin.SetParts({{PostShape{0.03f, 0.1f}, {}, nullptr}, {BallShape{0.05f}, {0, 0.2f, 0}, nullptr}});

    const BodyPart gate{BoxShape{{0.5f, 1, 0.5f}}, {}, nullptr};
    EXPECT_EQ(yard.World.FindTouched(gate, {{0, 1, 0}, {}}, ~0u), std::vector<PhysicsBody*>{&pin});
    EXPECT_EQ(yard.World.FindTouched(gate, {{1, 1, 0}, {}}, ~0u), std::vector<PhysicsBody*>{&ball});
}

TEST(PhysicsWorld, TheSameStartGivesTheSameEndBitForBit) {
    Yard yard;
    std::vector<PhysicsBody> crates(8);
    const auto play = [&](bool isReversed) {
        for (std::size_t n = 0; n < crates.size(); ++n) {
            const std::size_t i = isReversed ? crates.size() - 1 - n : n;
            yard.World.Remove(crates[i]);
            crates[i].SetParts({{BoxShape{{0.3f, 0.2f, 0.3f}}, {}, yard.Rubber}});
            crates[i].SetPose({{0.1f * i, 0.3f + 0.25f * i, 0}, Quaternion::AngleAxis(10.0f * i, {1, 1, 0})});
            crates[i].SetVelocity(Vector3::Zero());
            crates[i].SetAngularVelocity(Vector3::Zero());
            yard.World.Add(crates[i], static_cast<long long>(i));
        }
        yard.Run(150);
        std::vector<Pose> poses;
        for (const PhysicsBody& crate : crates) poses.push_back(crate.GetPose());
        return poses;
    };

    const auto first = play(false);
    EXPECT_EQ(play(false), first);
    EXPECT_EQ(play(true), first);
}

}    // namespace
