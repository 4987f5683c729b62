#include <benchmark/benchmark.h>

#include <vector>

#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"

/// What a frame costs before the game does anything in it. The yardstick is the least that a thousand
/// updates could cost: a virtual call each, from a plain vector.
namespace {

struct Spinning : Component {
    void Update() override { Angle += 0.01f; }
    float Angle = 0;
};

void YardstickThousandCalls(benchmark::State& state) {
    std::vector<Ref<Spinning>> all;
    for (int i = 0; i < 1000; ++i) all.push_back(Make<Spinning>());
    for (auto _ : state) {
        for (const auto& one : all) static_cast<Component&>(*one).Update();
        benchmark::ClobberMemory();
    }
}
BENCHMARK(YardstickThousandCalls);

/// Components that only listen cost nothing in a frame.
void Frame(benchmark::State& state) {
    Runtime game;
    for (int i = 0; i < state.range(0); ++i) SceneObject::Create("Spinning")->Add<Spinning>();
    for (int i = 0; i < state.range(1); ++i) SceneObject::Create("Silent")->Add<Component>();
    game.RunFrame();
    for (auto _ : state) game.RunFrame(0);
}
BENCHMARK(Frame)->ArgNames({"updating", "silent"})->Args({0, 0})->Args({0, 1000})->Args({1000, 0});

}    // namespace

BENCHMARK_MAIN();
