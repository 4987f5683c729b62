/*
 * Moves a Runtime on frame by frame and reads from logs in which order stages, component methods,
 * routines and scene changes came. Routines belong to a component and end with it, while scene
 * loads are only noted when asked for and take effect in a later frame. The scene tests write into
 * one global log, which their fixture empties first.
 */
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/scene/catalogue.h"
#include "engine/scene/delay.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "engine/scene/time.h"

namespace {

using Heard = std::vector<std::string>;

// Writes down when its frame methods are called, and offers routines that the tests start on it.
struct Player : Component {
    void FixedUpdate() override { Log.push_back("step"); }
    void Update() override { Log.push_back("update"); }
    void AfterUpdate() override { Log.push_back("after"); }

    Routine Count(std::string name, int times) {
        for (int i = 1; i <= times; ++i) {
            Log.push_back(name + std::to_string(i));
            co_await NextFrame();
        }
        Log.push_back(name + " over");
    }
    Routine StopItself() {
        // Gives the test time to store the handle in Own, which does not exist before StartRoutine
        // has returned.
        co_await NextFrame();
        // Stopping does not break off the code that is running. It goes on to the next co_await
        // and does not come back from there.
        Own.Stop();
        Log.push_back("went on");
        co_await NextFrame();
        Log.push_back("never");
    }
    Routine Nested() {
        Log.push_back("outer");
        // Runs Count to its end, over as many frames as it takes, before going on.
        co_await Count("inner", 1);
        Log.push_back("outer again");
    }

    Heard Log;
    RoutineHandle Own;
};

class FrameTest : public testing::Test {
protected:
    Ref<Player> AddPlayer() { return SceneObject::Create("Player")->Add<Player>(); }

    Runtime _runtime;
};

TEST_F(FrameTest, RunsItsStagesInOrder) {
    const auto player = AddPlayer();
    std::vector<Callback<>> handlers;
    const char* const names[] = {"input", "world", "animation", "layout", "drawing", "end"};
    for (int stage = 0; stage < 6; ++stage) {
        handlers.push_back(Bind([&, stage] { player->Log.push_back(names[stage]); }));
        // The stage's number is cast to FrameStage, so the names above must stand in the order of
        // that enum.
        _runtime.At(static_cast<FrameStage>(stage)).Attach(handlers.back());
    }
    MainThread::Post([&] { player->Log.push_back("posted"); });

    // As long as one physics step, so "step" comes exactly once. Posted work runs before the first
    // stage.
    _runtime.RunFrame(0.02f);
    EXPECT_EQ(player->Log,
              (Heard{"posted", "input", "step", "world", "update", "animation", "after", "layout", "drawing", "end"}));
}

TEST_F(FrameTest, GameTimeStandsStillAtScaleZeroAndPhysicsKeepsItsStep) {
    const auto player = AddPlayer();
    const auto steps = [&] { return std::count(player->Log.begin(), player->Log.end(), "step"); };
    _runtime.RunFor(1);
    // One second in steps of 0.02.
    EXPECT_EQ(steps(), 50);
    EXPECT_NEAR(Time::Now(), 1, 1e-4);

    Time::SetScale(0);
    _runtime.RunFor(1);
    EXPECT_EQ(steps(), 50);
    EXPECT_NEAR(Time::Now(), 1, 1e-4);
    // Real time goes on at scale 0 and has now counted both seconds.
    EXPECT_NEAR(Time::RealNow(), 2, 1e-4);
    EXPECT_EQ(Time::FrameSeconds(), 0);
}

TEST_F(FrameTest, RoutinesGoOnFrameByFrame) {
    const auto player = AddPlayer();
    player->SetEnabled(false);
    // A component that is switched off starts no routine and returns an empty handle.
    EXPECT_FALSE(player->StartRoutine(player->Count("a", 1)));
    player->SetEnabled(true);

    const auto counting = player->StartRoutine(player->Count("a", 2));
    // StartRoutine runs the routine up to its first co_await at once, without a frame.
    EXPECT_EQ(player->Log, Heard{"a1"});
    player->StartRoutine(player->Nested());
    player->Own = player->StartRoutine(player->StopItself());
    // The first frame brings everything from "a2" to "went on", in the order in which the routines
    // were started; the second brings "a over".
    _runtime.RunFrame(0.001f);
    _runtime.RunFrame(0.001f);
    _runtime.RunFrame(0.001f);
    std::erase_if(player->Log,
                  [](const std::string& line) { return line == "step" || line == "update" || line == "after"; });
    EXPECT_EQ(player->Log, (Heard{"a1", "outer", "inner1", "a2", "inner over", "outer again", "went on", "a over"}));
    EXPECT_FALSE(counting.IsRunning());
}

TEST_F(FrameTest, RoutinesEndWithTheirComponent) {
    const auto player = AddPlayer();
    // Each copy in a routine raises the count, so a count of 1 shows that the routine and what it
    // held are gone.
    const auto witness = std::make_shared<int>(0);
    // The lambda captures nothing. Parameters are copied into the routine and live as long as it
    // does, whereas captures would stay in the lambda.
    const auto wait = [](std::shared_ptr<int> kept, Heard& log) -> Routine {
        co_await Seconds(0.5f);
        log.push_back("half a second");
        co_await EndOfFrame();
        log.push_back("end of frame");
        co_await Until([&kept] { return *kept == 1; });
        log.push_back("never");
    };
    Heard log;
    player->StartRoutine(wait(witness, log));
    // Stops just short of the half second; the next 0.02 go past it.
    _runtime.RunFor(0.49f, 0.01f);
    EXPECT_EQ(log, Heard{});
    _runtime.RunFor(0.02f, 0.01f);
    EXPECT_EQ(log, (Heard{"half a second", "end of frame"}));

    player->Host().SetActive(false);
    // Deactivating destroys the waiting routine at once. Making its condition true and activating
    // the object again must not bring it back.
    EXPECT_EQ(witness.use_count(), 1);
    *witness = 1;
    player->Host().SetActive(true);
    _runtime.RunFrame();
    EXPECT_EQ(log.size(), 2u);
}

TEST_F(FrameTest, AConditionMayEndTheRoutineThatWaitsForIt) {
    const auto player = AddPlayer();
    const auto wait = [](Ref<Player> player, Heard& log) -> Routine {
        // The condition stops the very routine that is asking it and then returns true. That must
        // not resume the routine, so the log stays empty.
        const auto switchesOff = [player] {
            player->SetEnabled(false);
            return true;
        };
        co_await Until(switchesOff);
        log.push_back("never");
    };
    Heard log;
    player->StartRoutine(wait(player, log));
    _runtime.RunFor(0.1f);
    EXPECT_FALSE(player->IsEnabled());
    EXPECT_EQ(log, Heard{});
}

TEST_F(FrameTest, WhatALambdaCapturedLivesAsLongAsItsRoutine) {
    const auto player = AddPlayer();
    const auto kept = std::make_shared<int>(0);
    // Of keeps the lambda together with its routine. Otherwise the temporary lambda would be gone
    // after this statement, and kept with it.
    player->StartRoutine(Routine::Of([kept]() -> Routine {
        for (;;) {
            co_await NextFrame();
            ++*kept;
        }
    }));
    const auto task = Task<int>::Of([kept]() -> Task<int> {
        auto delay = Delay(0.1f);
        co_await delay;
        co_return *kept;
    });
    // One for the test itself and one for each of the two lambdas.
    EXPECT_EQ(kept.use_count(), 3);
    _runtime.RunFor(0.2f, 0.05f);
    EXPECT_GE(task.Value(), 1);
    player->StopAllRoutines();
    // The task is still in scope but finished, so it too must have let go of its lambda.
    EXPECT_EQ(kept.use_count(), 1);
}

TEST_F(FrameTest, DelaysCountRealTimeAndEndWithTheGame) {
    // With game time standing still, only real time can bring the delay to its end.
    Time::SetScale(0);
    const auto delay = Delay(0.5f);
    _runtime.RunFor(0.4f);
    EXPECT_FALSE(delay.IsDone());
    _runtime.RunFor(0.2f);
    EXPECT_TRUE(delay.IsDone());
}

// ---- Scenes

Heard g_scenes;

// Reports the scene it is in, so one builder can serve all three registered scenes.
struct SceneMark : Component {
    void OnActivated() override { g_scenes.push_back("in " + Host().InScene()->Name()); }
    void OnDestroy() override { g_scenes.push_back("out of " + Host().InScene()->Name()); }
};

void BuildMarked() { SceneObject::Create("Mark")->Add<SceneMark>(); }
const RegisterScene MenuScene{"Menu", BuildMarked};
const RegisterScene MenuLookScene{"MenuLook", BuildMarked};
const RegisterScene LaneScene{"Lane", BuildMarked};

class SceneTest : public FrameTest {
protected:
    // The Runtime of the base class exists by now. The log is global and may still hold lines from
    // an earlier test.
    SceneTest() {
        g_scenes.clear();
        Scenes::OnLoaded().Attach(_loaded);
        Scenes::OnUnloaded().Attach(_unloaded);
    }

    Callback<const Ref<Scene>&, LoadMode> _loaded =
        Bind([](const Ref<Scene>& scene, LoadMode) { g_scenes.push_back("loaded " + scene->Name()); });
    Callback<const Ref<Scene>&> _unloaded =
        Bind([](const Ref<Scene>& scene) { g_scenes.push_back("unloaded " + scene->Name()); });
};

TEST_F(SceneTest, LoadsTakeEffectInTheOrderAsked) {
    // Outlives the replacing loads below, as the last check shows.
    SceneObject::Create("Lasting")->Persist();
    // The scene is found by the file's name, without folder and ending.
    Scenes::Load("Assets/Scenes/Menu.scene");
    Scenes::LoadAdditive("MenuLook");
    EXPECT_TRUE(Scenes::IsLoading("Menu"));
    EXPECT_EQ(g_scenes, Heard{});

    _runtime.RunFrame();
    _runtime.RunFrame();
    // The scene that was there from the start has no name, hence "unloaded " with nothing after
    // it. The exchange empties the log for the second half.
    EXPECT_EQ(std::exchange(g_scenes, {}),
              (Heard{"unloaded ", "in Menu", "loaded Menu", "in MenuLook", "loaded MenuLook"}));
    EXPECT_EQ(Scenes::Active()->Name(), "Menu");

    Scenes::Unload("Menu");
    // Unloading a scene that is not there changes nothing.
    Scenes::Unload("Nowhere");
    // Active moves on at once, though the log shows Menu leaving before Lane arrives.
    EXPECT_EQ(Scenes::Active()->Name(), "MenuLook");
    Scenes::Load("Lane");
    _runtime.RunFrame();
    EXPECT_EQ(g_scenes, (Heard{"out of Menu", "unloaded Menu", "out of MenuLook", "unloaded MenuLook", "in Lane",
                               "loaded Lane"}));
    EXPECT_TRUE(Scenes::FindRoot("Lasting"));
}

TEST_F(SceneTest, AnAdditiveLoadWaitsUntilItMayBeActivated) {
    const auto lane = Scenes::LoadAdditive("Lane"), look = Scenes::LoadAdditive("MenuLook");
    lane->AllowActivation(false);
    look->AllowActivation(false);
    _runtime.RunFor(0.1f);
    // A load that may not be activated yet waits at 0.9, however many frames pass.
    EXPECT_FLOAT_EQ(lane->Progress(), 0.9f);
    EXPECT_FALSE(lane->IsDone());

    lane->AllowActivation();
    _runtime.RunFrame();
    EXPECT_TRUE(lane->IsDone());
    EXPECT_EQ(lane->Loaded(), Scenes::Find("Lane"));

    Scenes::Load("Menu");    // the other one was asked for before, so it does not outlive this
    _runtime.RunFrame();
    look->AllowActivation();
    _runtime.RunFor(0.1f);
    EXPECT_FALSE(Scenes::Find("MenuLook"));
    // The overtaken load counts as done although its scene never came, so whoever waits for it is
    // not left waiting.
    EXPECT_TRUE(look->IsDone());
}

}    // namespace
