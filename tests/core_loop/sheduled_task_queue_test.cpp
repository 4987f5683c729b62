/*
 * Checks that queued tasks run strictly one after another, and that a task which ends lets the
 * next begin within the same call.
 */
#include "core_loop/states/sheduled_task_queue.h"

#include <gtest/gtest.h>

#include "core_loop/states/core_loop_state_machine.h"

namespace {

using namespace Client::CoreLoop;

/// Done after so many updates.
struct Countdown : SheduledTask {
    int Left;
    explicit Countdown(int left) : Left(left) {}
    void Update() override { IsDone = --Left == 0; }
};

TEST(SheduledTaskQueue, BeginsEachTaskWhenTheOneBeforeItIsDone) {
    const auto long_ = Make<Countdown>(2), short_ = Make<Countdown>(1), last = Make<Countdown>(2);
    SheduledTaskQueue queue;
    for (const auto& task : {long_, short_, last}) queue.AddTask(task);
    queue.Process({}, {});
    EXPECT_TRUE(long_->IsStarted && !short_->IsStarted);
    queue.Process({}, {});
    // In this call long_ counts from 1 to 0, short_ from 1 to 0 and last from 2 to 1, so last
    // needs one more.
    EXPECT_TRUE(long_->IsDone && short_->IsDone && last->IsStarted && !last->IsDone);
    queue.Process({}, {});
    EXPECT_TRUE(last->IsDone);
    queue.Process({}, {});    // nothing is left
}

}    // namespace
