/*
 * Changes one thing at a time in a small scene and asks the watch whether the picture of the still
 * layers has changed. Each case looks once to settle, acts and looks again. The changes stay in
 * place from case to case, so the order of the table matters.
 */
#include "engine/render/still_watch.h"

#include <gtest/gtest.h>

#include <functional>

#include "engine/render/bloom.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

namespace {

TEST(StillWatch, SeesWhatShows) {
    constexpr int MovingLayer = 6;
    Runtime game;
    Screen::SetSize(540, 960);
    // All layers but the sixth bit's are still; what lies in that one may move without being
    // noticed.
    const auto camera =
        SceneObject::Create("Eye")->Add<Camera>([](Camera& made) { made.StillLayers = ~(1u << MovingLayer); });
    const auto shape = Make<Mesh>("box", [](Mesh& mesh) { AddBox(mesh, {}, {1, 1, 1}); });
    // All models share one shape but each has its own materials. The plain pointer returned does
    // not keep the model alive, so far must not be used after the last case, which destroys its
    // object.
    const auto add = [&](Vector3 place) {
        const auto model = SceneObject::Create("Thing")->Add<Model>([&](Model& made) {
            made.Shape = shape;
            made.Materials = {Make<Material>("Unlit"), Make<Material>("Unlit")};
        });
        model->Host().SetPosition(place);
        return model.Get();
    };
    Model *far = add({0, 0, 20}), *near = add({0, 0, 2}), *moving = add({1, 0, 2}), *unseen = add({0, 1, 2});
    moving->Host().SetLayer(MovingLayer);
    unseen->Shape = nullptr;
    // Declared outside the table because one case adds the effect and the next one switches it
    // off.
    Ref<Engine::Bloom> bloom;

    const struct {
        const char* Name;
        std::function<void()> Act;
        bool IsSeen;
    } cases[] = {
        {"nothing", [] {}, false},
        {"a breath far away",
         [&] {
             // The same step of 0.005 is taken at distance 20 here and at distance 2 in the next
             // case, where it looks about ten times as large.
             far->Host().SetPosition({0, 0.005f, 20});
         },
         false},
        {"a breath nearby",
         [&] {
             near->Host().SetPosition({0, 0.005f, 2});
         },
         true},
        {"a turn",
         [&] {
             // A turn counts even at the distance where the small step did not.
             far->Host().SetAngles({0, 0, 20});
         },
         true},
        {"in another layer",
         [&] {
             moving->Host().SetPosition({0, 0, 1});
         },
         false},
        {"without a shape",
         [&] {
             // Its Shape was set to null above, so there is nothing to see wherever it goes.
             unseen->Host().SetPosition({0, 0, 1});
         },
         false},
        {"another shape", [&] { ++shape->Version; }, true},
        {"its second colour", [&] { near->Materials[1]->SetColor(Color::Black()); }, true},
        {"another material", [&] { far->Materials[0] = Make<Material>("Baked"); }, true},
        {"a step of the camera",
         [&] {
             camera->Host().SetPosition({0, 0.1f, 0});
         },
         true},
        {"a hair's breadth of it", [&] { camera->FieldOfView += 0.05f; }, false},
        {"an effect", [&] { bloom = camera->Host().Add<Engine::Bloom>(); }, true},
        {"its end", [&] { bloom->SetEnabled(false); }, true},
        {"a larger window", [] { Screen::SetSize(1080, 1920); }, true},
        {"gone", [&] { far->Host().DestroyNow(); }, true},
    };
    Engine::StillWatch watch;
    const auto look = [&] { watch.Look(*camera, camera->StillLayers); };
    // The first look has no earlier one to compare with, so it happens before any case is checked.
    look();
    for (const auto& c : cases) {
        // Takes in what the case before has changed. With nothing new since then the count must
        // fall back to 0, or the result below would say nothing about this case.
        look();
        EXPECT_EQ(watch.MovingFrames(), 0) << "before " << c.Name;
        c.Act();
        look();
        EXPECT_EQ(watch.MovingFrames() > 0, c.IsSeen) << c.Name;
    }
}

}    // namespace
