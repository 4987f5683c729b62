#include <gtest/gtest.h>

#include "engine/render/bloom.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "foundation/quality/quality_manager.h"
#include "gameplay/hall/hall_view.h"
#include "gameplay/hall/simplified_planar_reflection.h"
#include "gameplay/looks/custom_image_effects.h"

namespace {

using Client::Quality::LevelOfQuality;

TEST(PlanarReflection, LooksFromBelowTheFloor) {
    Runtime runtime;
    const auto camera = SceneObject::Create("eye")->Add<Camera>([](Camera& made) { made.FieldOfView = 40; });
    camera->Host().SetPosition({1, 3, -2});
    camera->Host().SetAngles({20, 10, 0});
    const auto mirror =
        SceneObject::Create("mirror")->Add<SimplifiedPlanarReflection>([&](auto& made) { made.cam = camera; });

    mirror->RenderObjectCamera(*camera);
    const SceneObject& below = mirror->reflectionCamera->Host();
    EXPECT_LT((below.Position() - Vector3{1, -3, -2}).Length(), 1e-4f);
    EXPECT_NEAR(below.Angles().X, 340, 1e-3);
    EXPECT_NEAR(below.Angles().Y, 10, 1e-3);

    // What lies on the floor is found at the same place across, and upside down.
    const Vector3 onFloor{1.3f, 0, 4};
    const Vector3 seen = camera->WorldToScreenPoint(onFloor),
                  mirrored = mirror->reflectionCamera->WorldToScreenPoint(onFloor);
    const Rect whole = camera->PixelArea(), other = mirror->reflectionCamera->PixelArea();
    EXPECT_NEAR(seen.X / whole.Width(), mirrored.X / other.Width(), 1e-3);
    EXPECT_NEAR(seen.Y / whole.Height(), 1 - mirrored.Y / other.Height(), 1e-3);

    const Handle<SceneObject> eye = &mirror->reflectionCamera->Host();
    mirror->SetEnabled(false);
    EXPECT_FALSE(eye);
}

TEST(HallEffects, GoAndComeWithTheQualityLevel) {
    Runtime runtime;
    auto& quality = Client::Quality::QualityManagerSource::Instance();
    const auto camera = SceneObject::Create("eye")->Add<Camera>();
    AddHallEffects(*camera, 0.5f);
    const auto mirror = camera->Host().FindBelow<SimplifiedPlanarReflection>();
    for (const LevelOfQuality level : {LevelOfQuality::High, LevelOfQuality::Low, LevelOfQuality::Medium}) {
        SCOPED_TRACE(EnumName(level));
        quality.SetQuality(level);
        runtime.RunFor(0.1f);
        const bool isFine = level > LevelOfQuality::Low;
        EXPECT_EQ(bool(mirror->reflectionCamera), isFine);
        EXPECT_EQ(camera->Host().Find<Engine::Bloom>()->IsEnabled(), isFine);
    }
}

TEST(MotionBlur, FollowsTheThrowWhereTheDeviceAllowsIt) {
    const struct {
        LevelOfQuality Level;
        float Throw;
        bool IsPlayerTurn;
        float Power;
    } cases[] = {
        {LevelOfQuality::Low, 1, true, 0},         {LevelOfQuality::Medium, 1, true, 3},
        {LevelOfQuality::High, 1, false, 1},       {LevelOfQuality::Medium, 2, true, 3},
        {LevelOfQuality::Ultra, 0.5f, true, 1.5f},
    };
    for (const auto& c : cases) {
        Runtime runtime;
        Client::Quality::QualityManagerSource::Instance().SetQuality(c.Level);
        const auto camera = SceneObject::Create("eye")->Add<Camera>();
        const auto blur = camera->Host().Add<CustomImageEffects>();
        blur->ApplyCurrentQualitySettings();
        EXPECT_FALSE(blur->IsEnabled());
        blur->ChangeBlurPower(c.Throw, c.IsPlayerTurn);
        runtime.RunFor(0.4f);
        EXPECT_FLOAT_EQ(blur->motionBlurPower, c.Power) << c.Throw;
        EXPECT_EQ(blur->IsEnabled(), c.Power > 0);
        blur->ChangeBlurPower(0, c.IsPlayerTurn);
        runtime.RunFor(0.4f);
        EXPECT_FALSE(blur->IsEnabled());

        blur->ChangeBlurPower(c.Throw, c.IsPlayerTurn);
        blur->ChangeBlurPower(0, c.IsPlayerTurn);    // before it has begun to show
        runtime.RunFor(0.4f);
        EXPECT_EQ(blur->motionBlurPower, 0);
        EXPECT_FALSE(blur->IsEnabled());
    }
}

}    // namespace
