/*
 * Lets particles and a trail live in a Runtime without a window, moving game time on by hand and
 * checking counts, ages and places in between.
 */
#include "engine/render/particles.h"

#include <gtest/gtest.h>

#include "engine/render/line.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

namespace {

TEST(Particles, LiveByGameTimeWithoutAWindow) {
    Runtime runtime;
    const auto coins = SceneObject::Create("coins")->Add<Particles>([](Particles& made) {
        made.PlaysWhenShown = false;
        made.IsLooping = false;
        made.Duration = 0.5f;
        made.RateOverTime = 0;
        // A burst is a time and a number. Eight come at once, and of the hundred at 0.25 seconds
        // only four fit under the limit of 12.
        made.Bursts = {{0, 8}, {0.25f, 100}};
        made.MaxParticles = 12;
        made.Lifetime = 1;
    });
    runtime.RunFor(0.1f);
    EXPECT_FALSE(coins->IsAlive());

    coins->Play();
    EXPECT_EQ(coins->Count(), 8);
    runtime.RunFor(0.4f);
    EXPECT_EQ(coins->Count(), 12);    // the second burst found no more room
    // Now 0.6 seconds after Play: the Duration of 0.5 is over, but particles that live for 1
    // second are still there.
    runtime.RunFor(0.2f);
    EXPECT_FALSE(coins->IsPlaying());
    EXPECT_TRUE(coins->IsAlive());
    // The first burst is about 0.6 old and the second at most 0.35, so this also shows that the
    // oldest stands in front.
    EXPECT_GT(coins->All().front().Age(), 0.4f);
    runtime.RunFor(1);
    EXPECT_FALSE(coins->IsAlive());

    coins->Play();    // once more, from the beginning
    EXPECT_EQ(coins->Count(), 8);
}

TEST(Particles, ReachTheirGoal) {
    Runtime runtime;
    const auto counter = SceneObject::Create("counter");
    counter->SetPosition({3, 4, 0});
    const auto coins = SceneObject::Create("coins")->Add<Particles>([&](Particles& made) {
        made.Bursts = {{0, 1}};
        made.RateOverTime = 0;
        made.Lifetime = 1;
        made.FliesTo = counter;
    });
    Vector3 last;
    runtime.RunUntil(
        [&] {
            // The place is noted while there is a particle, because none is left to ask once the
            // condition holds. It may therefore lie a little before the goal.
            if (coins->Count()) last = coins->All().front().Position;
            return coins->Count() == 0;
        },
        1.5f);
    EXPECT_LT((last - Vector3{3, 4, 0}).Length(), 0.3f);
}

TEST(Trail, FollowsItsObjectAndFades) {
    Runtime runtime;
    const auto ball = SceneObject::Create("ball");
    const auto trail = ball->Add<Trail>([](Trail& made) { made.Seconds = 0.5f; });
    for (int frame = 0; frame < 60; ++frame) {
        ball->SetPosition({0, 0, frame * 0.1f});
        runtime.RunFrame();
    }
    ASSERT_GT(trail->Points().size(), 2u);
    EXPECT_NEAR(trail->Points().back().Z, 5.9f, 0.001f);
    // Half a second is 30 frames at 60 a second. At 0.1 each, the oldest point lies 3 behind 5.9.
    EXPECT_NEAR(trail->Points().front().Z, 2.9f, 0.3f);

    // Without new points the old ones run out after their 0.5 seconds, and no mesh is left to
    // draw.
    trail->IsEmitting = false;
    runtime.RunFor(0.6f);
    EXPECT_TRUE(trail->Points().empty());
    EXPECT_EQ(trail->MeshFor({}), nullptr);
}

}    // namespace
