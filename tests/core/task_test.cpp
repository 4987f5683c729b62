/*
 * Checks coroutine tasks that wait for answers: results given from another thread, errors that are
 * passed on, and cancellation. The coroutines of one small object wait on a Completion that the
 * test answers, fails or drops. A waiting coroutine moves on only when the main thread's posted
 * work is run, so the tests first answer, then drain that work, then look at the outcome.
 */
#include "engine/core/task.h"

#include <gtest/gtest.h>

#include <string>
#include <thread>

#include "engine/core/log.h"

namespace {

// Goes on for as long as RunPosted returns true, so a continuation that is posted by another one
// has also run before the test looks.
void RunAllPosted() {
    while (MainThread::RunPosted()) {
    }
}

struct Caller : Object {
    Task<std::string> Ask(Completion<int> answer) {
        auto result = answer.Result();
        const int value = co_await result;
        co_return Name + std::to_string(value);
    }
    Task<std::string> AskTwice(Completion<int> first, Completion<int> second) {
        // Both questions are asked before either is awaited, so the second may be answered first.
        // The text still comes in the order of the awaits.
        auto a = Ask(first), b = Ask(second);
        std::string both = co_await a;
        both += co_await b;
        co_return both;
    }
    Task<> NoteCancelling(Task<int> answer, bool& wasCancelled) {
        try {
            co_await answer;
        } catch (const CancelledError&) {
            wasCancelled = true;
            // Thrown on so that the task itself ends as failed, which the test reads through
            // HasFailed and Value.
            throw;
        }
    }
    using Object::RetireHandles;

    std::string Name = "answer ";
};

TEST(Task, GoesOnLaterOnTheMainThread) {
    MainThread::Adopt();
    const auto caller = Make<Caller>();
    Completion<int> first, second;
    const auto both = caller->AskTwice(first, second);

    second.Give(2);
    // The join puts this answer before the Give(9) below; without it either number could come
    // first.
    std::thread([first] { first.Give(1); }).join();
    first.Give(9);    // only the first result counts
    EXPECT_FALSE(both.IsDone());
    RunAllPosted();
    EXPECT_EQ(both.Value(), "answer 1answer 2");
}

TEST(Task, PassesErrorsOnAndLogsThoseThatNobodyAwaits) {
    std::string logged;
    const int listener = Engine::AddLogListener([&](const Engine::LogEntry& entry) { logged += entry.Message; });

    Completion<int> answer;
    auto asked = Make<Caller>()->Ask(answer);    // the task keeps its caller
    answer.Fail(Error("no connection"));
    RunAllPosted();
    EXPECT_THROW(asked.Value(), Error);
    asked = {};
    EXPECT_EQ(logged, "");

    Completion<int> other;
    // The returned task is dropped at once, so nobody can take the error and its message has to
    // turn up in the log. Above, Value() had taken the error before the task was let go.
    Make<Caller>()->Ask(other);
    other.Fail(Error("lost"));
    RunAllPosted();
    EXPECT_NE(logged.find("lost"), std::string::npos);

    Engine::RemoveLogListener(listener);
}

TEST(Task, CanBeCancelledAtItsWait) {
    const auto caller = Make<Caller>();
    bool wasCancelled = false, wasStopped = false;
    {
        Completion<int> answer;
        answer.OnCancel([&] { wasStopped = true; });
        const auto task = caller->NoteCancelling(answer.Result(), wasCancelled);
        task.Cancel();
        EXPECT_FALSE(wasCancelled);    // never inside the call
        RunAllPosted();
        EXPECT_TRUE(wasStopped && wasCancelled && task.HasFailed());
        EXPECT_THROW(task.Value(), CancelledError);
    }
    wasCancelled = false;
    // The temporary Completion dies at the end of this statement without an answer, which ends the
    // wait as cancelled.
    caller->NoteCancelling(Completion<int>().Result(), wasCancelled);    // whoever had to answer is gone
    RunAllPosted();
    EXPECT_TRUE(wasCancelled);

    wasCancelled = false;
    Completion<int> answer;
    caller->NoteCancelling(answer.Result(), wasCancelled);
    // The handles are retired before the answer comes, so the late Give(1) must not let the
    // coroutine go on as if nothing had happened.
    caller->RetireHandles();    // as a scene object does at its end
    answer.Give(1);
    RunAllPosted();
    EXPECT_TRUE(wasCancelled);
}

}    // namespace
