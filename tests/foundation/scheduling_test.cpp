#include <gtest/gtest.h>

#include <thread>

#include "engine/platform/key_value_store.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"
#include "foundation/scheduling/game_timer.h"
#include "foundation/scheduling/mirren_schedule.h"
#include "support/log_watch.h"
#include "support/temporary_folder.h"

namespace {

using Misc::Synchronization::MirrenSchedule;

struct Player : Object {
    int Calls = 0;
    std::function<void()> Then;
    void Act() {
        ++Calls;
        if (Then) Then();
    }
};
Callback<> Act(const Ref<Player>& player) { return Bind<&Player::Act>(player); }

class SchedulerTest : public testing::Test {
protected:
    Runtime Game;
    Scheduler& Global = Director::Instance().GlobalScheduler();
    Ref<Player> A = Make<Player>(), B = Make<Player>(), C = Make<Player>();

    std::string Calls() const { return Engine::Join(A->Calls, " ", B->Calls, " ", C->Calls); }
};

TEST_F(SchedulerTest, RunsOnceOrRepeatedOnTheGameClock) {
    Global.Schedule(Act(A), 0.25f);
    Global.ScheduleUpdate(Act(B), 0.25f);
    Global.Schedule(Act(C), 0);    // at once
    EXPECT_EQ(Calls(), "0 0 1");
    EXPECT_EQ(Global.Count(), 2u);

    Time::SetScale(0);
    Game.RunFrame(0.5f);
    EXPECT_EQ(Calls(), "0 0 1");
    Time::SetScale(1);
    Game.RunFrame(0.125f);
    EXPECT_EQ(Calls(), "0 0 1");
    Game.RunFrame(0.125f);
    EXPECT_EQ(Calls(), "1 1 1");
    EXPECT_EQ(Global.Count(), 1u);
}

TEST_F(SchedulerTest, CatchesUpOneRunAFrame) {
    Global.ScheduleUpdate(Act(A), 0.125f);
    Time::SetNow(Time::Now() + 0.25);
    for (const int calls : {1, 2, 2}) {
        Game.RunFrame(0);
        EXPECT_EQ(A->Calls, calls);
    }
}

TEST_F(SchedulerTest, AnActionIsRegisteredOnce) {
    Global.ScheduleUpdate(Act(A), 0.1f);
    Global.ScheduleFixedUpdate(Act(A), 0.1f);
    Global.ScheduleUpdate(Act(B), 0.1f);
    EXPECT_EQ(Global.Count(), 2u);
    Global.UnscheduleAllByTarget(A.Get());
    Global.Unschedule(Act(C));
    EXPECT_EQ(Global.Count(), 1u);
}

TEST_F(SchedulerTest, GoesOnAfterErrorsAndChanges) {
    const LogWatch log;
    A->Then = [] { throw Error("a slip"); };
    B->Then = [this] { Global.Unschedule(Act(B)); };
    for (const auto& player : {A, B, C}) Global.ScheduleUpdate(Act(player), 0.01f);

    Game.RunFrame();
    EXPECT_EQ(Calls(), "1 1 0");    // C has moved into the place of B and waits for the next frame
    Game.RunFrame();
    EXPECT_EQ(Calls(), "2 1 1");
    EXPECT_EQ(log.Count("Exception during scheduled action"), 2);
}

TEST_F(SchedulerTest, ActionsEndWithTheirTargets) {
    const LogWatch log;
    const Handle<Player> watched = A;
    A->Then = [this] { A = nullptr; };    // it lets go of itself
    Global.ScheduleUpdate(Act(A), 0.01f);
    Global.ScheduleUpdate(Act(B), 0.01f);
    B = nullptr;
    for (int frame = 0; frame < 3; ++frame) Game.RunFrame();
    EXPECT_TRUE(watched.IsLost());
    EXPECT_EQ(Global.Count(), 0u);
    EXPECT_EQ(log.Count("lost its target"), 2);

    Ref<Player> helper = Make<Player>();
    int calls = 0;
    helper->Then = [&] { ++calls; };
    Global.Schedule(Act(helper).KeepingTarget(), 0.01f);
    helper = nullptr;
    Game.RunFrame();
    EXPECT_EQ(calls, 1);
}

TEST_F(SchedulerTest, WhatGoesWithAnActionMayUnscheduleToo) {
    struct Helper : Player {
        ~Helper() override { Director::Instance().GlobalScheduler().UnscheduleAllByTarget(this); }
    };
    Ref<Player> helper = Make<Helper>();
    const Callback<> action = Act(helper);
    Global.ScheduleUpdate(action.KeepingTarget(), 1);
    Global.ScheduleUpdate(Act(A), 1);
    helper = nullptr;
    Global.Unschedule(action);
    EXPECT_EQ(Global.Count(), 1u);
}

TEST_F(SchedulerTest, TheDirectorEndsWithItsObject) {
    Global.ScheduleUpdate(Act(A), 0.01f);
    int steps = 0;
    const auto routine = [&steps]() -> Routine {
        for (;;) {
            ++steps;
            co_await NextFrame();
        }
    };
    Director::Instance().StartRoutine(routine());
    EXPECT_EQ(steps, 1);
    Game.RunFrame();
    EXPECT_EQ(steps, 2);

    Scenes::FindRoot("Director")->DestroyNow();
    Game.RunFrame();
    EXPECT_EQ(steps, 2);
    EXPECT_EQ(Global.Count(), 0u);
    EXPECT_FALSE(Director::Instance().StartRoutine(routine()));
}

TEST_F(SchedulerTest, WhatThePlayerHasSetIsKeptWhenTheGameLeavesTheScreen) {
    const TemporaryFolder folder;
    const auto stored = [&] { return Engine::KeyValueStore(folder.Path + "/preferences.json").GetInt("choice"); };
    Engine::Preferences().SetInt("choice", 1);
    Game.SetPaused(true);
    EXPECT_EQ(stored(), 1);
    Engine::Preferences().SetInt("choice", 2);
    Game.RequestQuit();
    EXPECT_EQ(stored(), 2);
}

/// Physics steps come first, then the Director, the dispatcher and all other components.
TEST_F(SchedulerTest, OrderOfAFrame) {
    std::string order;
    struct Other : Component {
        std::string* Order = nullptr;
        void Update() override { *Order += "component "; }
    };
    const Ref<SceneObject> object = SceneObject::Create("Others");
    object->Add<Other>([&](Other& other) { other.Order = &order; });
    const auto dispatcher = object->Add<MirrenSchedule>();
    Game.RunFrame(0);
    order.clear();

    dispatcher->OnUpdate.Attach(Bind([&] { order += "dispatcher "; }));
    A->Then = [&] { order += "director "; };
    B->Then = [&] { order += "step "; };
    Global.ScheduleFixedUpdate(Act(B), 0.001f);
    Global.Schedule(Act(A), 0.001f);
    Game.RunFrame(0.02f);
    EXPECT_EQ(order, "step director dispatcher component ");
}

TEST_F(SchedulerTest, GameTimerCountsDown) {
    const Ref<GameTimer> timer = Make<GameTimer>(Director::Instance().StateScheduler());
    GameTimerExtention& left = timer->Extention;
    const auto shown = [&] {
        return Engine::Join(left.DaysLeft, ":", left.HoursLeft, ":", left.MinutesLeft, ":", left.SecondsLeft);
    };
    int ends = 0, ticks = 0;
    timer->OnTimerEnded.Attach(Bind([&] { ++ends; }));
    left.OnTick.Attach(Bind([&] { ++ticks; }));

    timer->Start(90061);
    EXPECT_EQ(shown(), "1:1:1:1");
    timer->AddTime(3662);    // a long frame: one second at a time
    EXPECT_EQ(shown(), "1:1:1:0");
    timer->AddTime(0);
    EXPECT_EQ(shown(), "1:1:0:59");
    EXPECT_EQ(ticks, 2);

    Director::Instance().StateScheduler().UnscheduleAll(false);    // as at a state switch
    timer->Start(1);
    EXPECT_EQ(timer->TargetTime(), 90061);    // it still counts as running
    timer->Reset();
    timer->Start(1);
    Game.RunFor(0.9f);
    EXPECT_EQ(ends, 0);
    Game.RunFor(0.2f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(timer->IsRunning());
}

TEST_F(SchedulerTest, GameTimerPassesOneMarkAFrame) {
    const Ref<GameTimer> timer = Make<GameTimer>(Global);
    std::vector<float> marks;
    timer->TimerPercentageReached.Attach(Bind([&](float mark) { marks.push_back(mark); }));
    timer->TrackTimerPercentage(0.5f);
    timer->TrackTimerPercentage(0.25f);
    timer->Start(10);
    timer->AddTime(6);
    EXPECT_EQ(marks, std::vector{0.25f});
    Game.RunFrame();
    EXPECT_EQ(marks, (std::vector{0.25f, 0.5f}));

    timer->Pause();
    const float time = timer->Time();
    Game.RunFrame();
    EXPECT_EQ(timer->Time(), time);
    timer->Resume();
    Game.RunFrame();
    EXPECT_GT(timer->Time(), time);

    timer->Pause();
    timer->Stop();
    timer->Start(10);    // stopped while it paused, it starts anew
    EXPECT_TRUE(timer->IsRunning());
}

TEST_F(SchedulerTest, AGameTimerMayGoAtItsEnd) {
    Game.RunFrame(0.1f);
    Ref<GameTimer> timer = Make<GameTimer>(Global);
    timer->OnTimerEnded.Attach(Bind([&] { timer = nullptr; }));
    timer->Start(0.05f);    // it ends inside this call
    EXPECT_FALSE(timer);
    Game.RunFrame();
    EXPECT_EQ(Global.Count(), 0u);
}

/// A clock on the wall that a test moves by hand.
class WallClock {
public:
    WallClock() {
        Engine::SetWallClock([this] { return Now; });
    }
    ~WallClock() { Engine::SetWallClock({}); }
    void Pass(int milliseconds) { Now = Now + TimeSpan{milliseconds * TimeSpan::TicksPerMillisecond}; }
    DateTime Now = DateTime::At(2024, 1, 1);
};

TEST(TickTimer, GivesEachResultOnce) {
    using Type = TickTimer::TimerType;
    WallClock clock;
    TickTimer timers;
    timers.StartTimer(Type::MMLoading, true);
    clock.Pass(1000);
    timers.StartTimer("MMLoading", false);    // the same one, and it runs on
    EXPECT_EQ(timers.GetTimeMs(Type::MMLoading), -1);
    timers.PauseTimer(Type::MMLoading);
    clock.Pass(2000);
    timers.ResumeTimer(Type::MMLoading);
    clock.Pass(500);
    timers.StopTimer(Type::MMLoading);
    EXPECT_EQ(timers.GetTimeMs(Type::MMLoading), 1500);
    EXPECT_EQ(timers.GetTimeSec(Type::MMLoading), -0.001f);
    timers.ResumeTimer(Type::MMLoading);
    timers.StopTimer(Type::MMLoading);
    EXPECT_EQ(timers.GetTimeMs(Type::MMLoading), -1);
}

class DispatcherTest : public SchedulerTest {
protected:
    MirrenSchedule& Dispatcher = *SceneObject::Create("Dispatcher")->Add<MirrenSchedule>();
};

TEST_F(DispatcherTest, RunsWhatIsDue) {
    std::string order;
    const auto say = [&](const char* text) { return Bind([&order, text] { order += text; }); };
    Game.RunFrame(0);
    Dispatcher.RealTimeSchedule.Schedule(say("late "), Time::Now() + 0.5);
    Dispatcher.RealTimeSchedule.Schedule(say("first "), Time::Now() + 0.25);
    Dispatcher.RealTimeSchedule.Schedule(say("second "), Time::Now() + 0.25);
    Game.RunFrame(0.25f);
    EXPECT_EQ(order, "");    // due is what lies behind the clock
    Game.RunFrame(0.125f);
    EXPECT_EQ(order, "second first ");

    Dispatcher.ScheduleNextFrame(Act(A));
    Dispatcher.ScheduleNextFrame(Act(A));
    Dispatcher.ScheduleNextFrameUnique(Act(A));
    Dispatcher.UnscheduleNextFrame(Act(A));
    A->Then = [&] {
        Dispatcher.ScheduleNextFrame(Act(A));
        throw Error("a slip");
    };
    Dispatcher.ScheduleNextFrame(Act(B));
    Game.RunFrame();
    EXPECT_EQ(Calls(), "1 1 0");
    Game.RunFrame();
    EXPECT_EQ(Calls(), "2 1 0");
}

TEST_F(DispatcherTest, BringsWorkOfOtherThreadsInEachOnesOrder) {
    constexpr int Threads = 8, Works = 500;
    std::vector<int> next(Threads);
    {
        std::vector<std::jthread> threads;
        for (int thread = 0; thread < Threads; ++thread)
            threads.emplace_back([&next, thread] {
                for (int work = 0; work < Works; ++work)
                    MirrenSchedule::ExecuteInMainThread([&next, thread, work] {
                        if (MirrenSchedule::IsMainClientThread() && next[thread] == work) ++next[thread];
                    });
            });
    }
    EXPECT_EQ(next, std::vector<int>(Threads));
    Game.RunFrame();
    EXPECT_EQ(next, std::vector<int>(Threads, Works));

    Dispatcher.Host().DestroyNow();
    MirrenSchedule::ExecuteInMainThread([&] { next.clear(); });
    Game.RunFrame();
    EXPECT_FALSE(next.empty());    // nobody is there to take it
}

TEST_F(DispatcherTest, TimerRepeatsByTheWallClock) {
    WallClock clock;
    const auto timer = Misc::Synchronization::Timer::SetTimeout(Act(A), 5);
    timer->SetInterval(5, 2);
    for (int second = 0; second < 30; ++second) {
        clock.Pass(1000);
        Game.RunFrame();
    }
    EXPECT_EQ(A->Calls, 2);
    EXPECT_TRUE(timer->IsCompleted());
}

}    // namespace
