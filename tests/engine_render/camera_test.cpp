/*
 * Turns world points into screen pixels and back, once for a camera on a screen of 540 by 960 and
 * once for one that fills half a texture.
 */
#include "engine/render/camera.h"

#include <gtest/gtest.h>

#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

namespace {

TEST(Camera, FindsPointsOnTheScreenAndBack) {
    Runtime runtime;
    Screen::SetSize(540, 960);
    const auto camera = SceneObject::Create("eye")->Add<Camera>();
    camera->Host().SetPosition({1, 2, -3});
    camera->Host().SetAngles({20, 0, 0});

    // A point 5 units straight ahead has to land in the middle of the picture, at 270 and 480,
    // with its depth of 5 in Z.
    const Vector3 middle = camera->Host().Position() + camera->Host().Forward() * 5;
    const Vector3 seen = camera->WorldToScreenPoint(middle);
    EXPECT_NEAR(seen.X, 270, 0.01);
    EXPECT_NEAR(seen.Y, 480, 0.01);
    EXPECT_NEAR(seen.Z, 5, 0.001);

    // What lies to the bowler's right and higher is further right and higher in the picture.
    const Vector3 aside = camera->WorldToScreenPoint(middle + Vector3{0.5f, 0.5f, 0});
    EXPECT_GT(aside.X, 270);
    EXPECT_GT(aside.Y, 480);

    // The Z of aside still holds the depth, so the way back leads to one point. The ray gets only
    // X and Y, so just its direction is compared.
    const Vector3 back = camera->ScreenToWorldPoint(aside);
    EXPECT_LT((back - (middle + Vector3{0.5f, 0.5f, 0})).Length(), 0.001f);
    const Ray ray = camera->ScreenPointToRay({aside.X, aside.Y});
    const Vector3 way = (back - ray.Origin).Normalized();
    EXPECT_GT(Dot(way, ray.Direction), 0.99999f);
}

TEST(Camera, LooksIntoItsPartOfItsTarget) {
    Runtime runtime;
    const auto camera = SceneObject::Create("eye")->Add<Camera>();
    camera->Target = Make<RenderTexture>("mirror", 400, 200);
    // The right half of 400 by 200 is a square of 200, hence the aspect of 1. Its middle lies at
    // 200 + 100 = 300.
    camera->Area = {{0.5f, 0}, {1, 1}};
    EXPECT_FLOAT_EQ(camera->Aspect(), 1);
    EXPECT_NEAR(camera->WorldToScreenPoint({0, 0, 7}).X, 300, 0.01);
    EXPECT_EQ(Camera::Main(), nullptr);    // it does not draw on the screen
}

}    // namespace
