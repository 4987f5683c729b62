#include "engine/render/still_watch.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/render/camera.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

namespace {

TEST(StillWatch, HasThePictureDrawnAnewForWhatShows) {
    constexpr int MovingLayer = 6;
    Runtime game;
    const auto camera =
        SceneObject::Create("Eye")->Add<Camera>([](Camera& made) { made.StillLayers = ~(1u << MovingLayer); });
    camera->Host().Add<Engine::StillWatch>();
    const auto shape = Make<Mesh>("box", [](Mesh& mesh) { AddBox(mesh, {}, {1, 1, 1}); });
    const auto add = [&](Vector3 place) {
        const auto model = SceneObject::Create("Thing")->Add<Model>([&](Model& made) { made.Shape = shape; });
        model->Host().SetPosition(place);
        return &model->Host();
    };
    SceneObject *far = add({0, 0, 20}), *near = add({0, 0, 2}), *moving = add({1, 0, 2});
    moving->SetLayer(MovingLayer);

    const struct {
        const char* Name;
        std::function<void()> Act;
        bool IsSeen;
    } cases[] = {
        {"nothing", [] {}, false},
        {"a breath far away",
         [&] {
             far->SetPosition({0, 0.005f, 20});
         },
         false},
        {"a breath nearby",
         [&] {
             near->SetPosition({0, 0.005f, 2});
         },
         true},
        {"a turn",
         [&] {
             far->SetAngles({0, 0, 20});
         },
         true},
        {"in another layer",
         [&] {
             moving->SetPosition({0, 0, 1});
         },
         false},
        {"another shape", [&] { ++shape->Version; }, true},
        {"a step of the camera",
         [&] {
             camera->Host().SetPosition({0, 0.1f, 0});
         },
         true},
        {"gone", [&] { far->DestroyNow(); }, true},
    };
    const auto isDrawnAnew = [&] {
        camera->Still.Frames = 2;    // as after a drawn frame
        game.RunFrame(0);
        return camera->Still.Frames == 0;
    };
    isDrawnAnew();
    for (const auto& c : cases) {
        c.Act();
        EXPECT_EQ(isDrawnAnew(), c.IsSeen) << c.Name;
        isDrawnAnew();
    }
}

}    // namespace
