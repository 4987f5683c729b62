#include <benchmark/benchmark.h>

#include <functional>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/runtime.h"
#include "foundation/scheduling/scheduler.h"

/// Events and schedulers reach everything in the game. The yardstick is a plain loop over functions,
/// which neither notices that a target has gone nor survives a change on the way; at most three times
/// as much is fine.
namespace {

constexpr int Targets = 32;

struct Counter : Object {
    int Calls = 0;
    void Count() { ++Calls; }
};

std::vector<Ref<Counter>> MakeCounters() {
    std::vector<Ref<Counter>> counters;
    for (int i = 0; i < Targets; ++i) counters.push_back(Make<Counter>());
    return counters;
}

void YardstickFunctions(benchmark::State& state) {
    const auto counters = MakeCounters();
    std::vector<std::function<void()>> functions;
    for (const auto& counter : counters) functions.push_back([target = counter.Get()] { target->Count(); });
    for (auto _ : state) {
        for (const auto& function : functions) function();
        benchmark::ClobberMemory();
    }
}
BENCHMARK(YardstickFunctions);

void RaiseEvent(benchmark::State& state) {
    const auto counters = MakeCounters();
    Event<> event;
    for (const auto& counter : counters) event.Attach(Bind<&Counter::Count>(counter));
    for (auto _ : state) {
        event.Raise();
        benchmark::ClobberMemory();
    }
}
BENCHMARK(RaiseEvent);

void SchedulerPass(benchmark::State& state) {
    const Runtime game;
    const auto counters = MakeCounters();
    const Ref<Scheduler> scheduler = Make<Scheduler>();
    for (const auto& counter : counters) scheduler->ScheduleUpdate(Bind<&Counter::Count>(counter), 0);
    for (auto _ : state) {
        scheduler->Update();
        benchmark::ClobberMemory();
    }
}
BENCHMARK(SchedulerPass);

}    // namespace

BENCHMARK_MAIN();
