/*
 * Drives the object pool and the asynchronous loader through a Runtime that the tests step by
 * hand, so a pending request finishes when RunFor lets time pass. The registered Crate template is
 * what gets spawned, and its reset counter shows whether a copy was reused. Both fixtures build on
 * Game, which has the runtime ready before the resource system starts. The pool tests call the
 * pool directly; the loader tests mostly go through Ask, which gathers the results in Came, and
 * they check whose requests and objects a call touches.
 */
#include "foundation/scheduling/async_loader.h"

#include <gtest/gtest.h>

#include "engine/scene/runtime.h"
#include "foundation/resources/game_objects_pool.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scheduling/director.h"
#include "support/log_watch.h"

namespace {

using Client::GameObjectsPool;

// Counting the pool's Reset calls tells a preloaded copy, which is reset once when handed out in
// the first test, from one made on demand, which stays at 0.
struct Cleaned : Component, Client::IGameObjectPoolResetable {
    int Resets = 0;
    void Reset() override { ++Resets; }
};

constexpr const char* Crate = "Assets/Tests/Crate";
// Registered at namespace scope, so the template and the scene are known before a test body asks
// for them. Yard stays empty because its one use is to be a second scene.
const RegisterTemplate CrateTemplate{Crate, [](SceneObject& root) { root.Add<Cleaned>(); }};
const RegisterScene Yard{"Yard", [] {}};

struct Game : testing::Test {
    Runtime Run;
    LogWatch Log;
    // Members are constructed before this body runs, so the runtime and the log watch are in place
    // when the resource system starts.
    Game() { Client::ResourceSystem::Initialize(); }
};
struct ObjectsPool : Game {
    GameObjectsPool& Pool = GameObjectsPool::InstanceForCurrentScene();
};

TEST_F(ObjectsPool, HandsOutWhatWasGivenBackLast) {
    Pool.Preload(Crate, 2);
    // The two preloaded copies serve first and second, so third has to be made anew; hence one
    // reset for first and none for third. The false asks for a copy that stays inactive.
    const Ref<SceneObject> first = Pool.Spawn(Crate), second = Pool.Spawn(Crate, false), third = Pool.Spawn(Crate);
    EXPECT_EQ(first->Find<Cleaned>()->Resets, 1);
    EXPECT_EQ(third->Find<Cleaned>()->Resets, 0);
    EXPECT_TRUE(first->IsActive());
    EXPECT_FALSE(second->IsActive());

    Pool.Despawn(first);
    Pool.Despawn(third);
    EXPECT_FALSE(third->IsActive());
    EXPECT_EQ(Log.Count(Engine::LogKind::Error), 0);
    // A second return of the same object has to be refused with a log line; listed twice, one copy
    // could go to two owners.
    Pool.Despawn(third);
    EXPECT_EQ(Log.Count("already despawned"), 1);
    // third came back after first, so it leaves before it.
    EXPECT_EQ(Pool.Spawn(Crate), third);
    // first is destroyed while it lies in the pool. The next Spawn must report the dead entry and
    // still deliver a living object.
    first->DestroyNow();
    EXPECT_TRUE(Pool.Spawn(Crate));
    EXPECT_EQ(Log.Count("Object can't be null here"), 1);
    EXPECT_FALSE(Pool.Spawn("Assets/Tests/Missing"));
}

TEST_F(ObjectsPool, TakesBackOnlyItsOwn) {
    const Ref<SceneObject> stranger = SceneObject::Create("Stranger"), own = Pool.Spawn(Crate);
    Pool.Despawn(stranger);
    EXPECT_EQ(Log.Count("It looks like it wasn't created by pool"), 1);
    GameObjectsPool::SafeDespawn(nullptr);
    EXPECT_EQ(Log.Count("Can't despawn null object"), 1);

    // SafeDespawn returns a pooled object to its pool and destroys a foreign one. The frame in
    // between gives a deferred destruction time to happen.
    GameObjectsPool::SafeDespawn(own);
    GameObjectsPool::SafeDespawn(stranger);
    Run.RunFrame();
    EXPECT_FALSE(own->IsDestroyed());
    EXPECT_TRUE(stranger->IsDestroyed());
}

TEST_F(ObjectsPool, MakesNothingOnceItIsCancelled) {
    const auto wanted = Pool.SpawnAsync(Crate), unwanted = Pool.SpawnAsync(Crate);
    const auto spare = Pool.PreloadAsync(Crate, 2), tooMany = Pool.PreloadAsync(Crate, 3);
    // Both cancellations come before time has passed, so nothing may have been made for them yet.
    unwanted->Cancel();
    tooMany->Cancel();
    Run.RunFor(0.1f);
    ASSERT_TRUE(wanted->Object());
    EXPECT_TRUE(unwanted->isCancelled());
    EXPECT_FALSE(unwanted->Object());
    EXPECT_TRUE(spare->isDone());

    const auto atOnce = Pool.SpawnAsync(Crate, false);    // one is free
    ASSERT_TRUE(atOnce->isDone());
    EXPECT_FALSE(atOnce->Object()->IsActive());
    // atOnce took one spare copy and this call takes the other, so the next request has to wait. A
    // copy left over from the cancelled spawn or the cancelled preload of three would complete it
    // at once.
    Pool.Spawn(Crate);
    EXPECT_FALSE(Pool.SpawnAsync(Crate)->isDone()) << "no more than two were to be spare";
}

struct AsyncLoading : Game {
    AsyncLoader& Loader = Director::Instance().AsyncLoader();
    Ref<Object> Anna = Make<Object>(), Ben = Make<Object>();
    std::vector<Ref<SceneObject>> Came;

    // Equal requests return the same object, yet every call appends its own handler. Two equal
    // asks therefore put one spawned object into Came twice.
    Ref<AsyncLoader::SpawnRequest> Ask(const Ref<Object>& holder, bool active = true) {
        const auto request = Loader.SpawnObjectAsync(Crate, *holder, active);
        request->CompleteHandler.Append(
            Bind([this](const std::string&, const Ref<SceneObject>& object) { Came.push_back(object); }));
        return request;
    }
};

TEST_F(AsyncLoading, EqualWishesShareOneRequest) {
    const auto first = Ask(Anna);
    EXPECT_EQ(Ask(Anna), first);
    // The wish for an inactive copy is part of what makes requests equal, so this one stands
    // apart.
    EXPECT_NE(Ask(Anna, false), first);
    EXPECT_TRUE(Loader.HasSpawnOperationsForHolder(*Anna));
    EXPECT_FALSE(Loader.HasLoadOperationsForHolder(*Anna));
    EXPECT_FALSE(Loader.HasAnyOperationsForHolder(*Ben));
    EXPECT_TRUE(Came.empty());

    Run.RunFor(0.1f);
    // Three asks made two requests, and the shared one has two handlers: 2 + 1 = 3 entries.
    ASSERT_EQ(Came.size(), 3u);
    EXPECT_EQ(Came[0], Came[1]);    // told to both handlers
    EXPECT_TRUE(Came[0]->IsActive());
    EXPECT_FALSE(Came[2]->IsActive());
    EXPECT_FALSE(Loader.HasAnyOperationsForHolder(*Anna));
    // A finished request is not shared again; the same wish now starts a new one.
    EXPECT_NE(Ask(Anna), first);
}

TEST_F(AsyncLoading, StopsAndGivesBackForOneHolderOnly) {
    GameObjectsPool& pool = GameObjectsPool::InstanceForCurrentScene();
    pool.Preload(Crate, 1);    // a free copy must not slip out to a request that was stopped
    Ask(Anna);
    Loader.StopLoadForHolder(*Anna);
    EXPECT_FALSE(Loader.HasAnyOperationsForHolder(*Anna));
    Ask(Ben);
    // Cancelling a single request must clear it from the holder's operations just as
    // StopLoadForHolder does, while Ben's request carries on.
    Ask(Anna)->Cancel();
    Run.RunFor(0.1f);
    ASSERT_EQ(Came.size(), 1u);
    EXPECT_FALSE(Loader.HasAnyOperationsForHolder(*Anna));

    // Ben's object must survive an unload for Anna, who received nothing.
    Loader.UnloadForHolder(*Anna);
    EXPECT_TRUE(Came[0]->IsActive());
    Loader.UnloadForHolder(*Ben);
    EXPECT_FALSE(Came[0]->IsActive());
    // Getting the same object back proves that the unload returned it to the pool instead of
    // destroying it.
    EXPECT_EQ(pool.Spawn(Crate), Came[0]);
}

TEST_F(AsyncLoading, ResetChoosesThePoolAnew) {
    Ask(Anna);
    Run.RunFor(0.1f);
    const auto yard = Scenes::LoadAdditive("Yard");
    Run.RunUntil([&] { return yard->IsDone(); }, 5);
    Scenes::SetActive(*yard->Loaded());
    // Yard is active by now, but the loader keeps the pool it chose for Anna's request, so Ben's
    // first copy lands in the old scene. After Reset the next one lands in Yard.
    Ask(Ben);
    Run.RunFor(0.1f);
    Loader.Reset();
    Ask(Ben);
    Run.RunFor(0.1f);
    ASSERT_EQ(Came.size(), 3u);
    EXPECT_EQ(Came[0]->InScene(), Came[1]->InScene());
    EXPECT_EQ(Came[2]->InScene(), yard->Loaded());
}

TEST_F(AsyncLoading, BringsSprites) {
    const Ref<Sprite> sprite = Make<Sprite>(Make<Picture>("dot", 1, 1), Rect{{0, 0}, {1, 1}});
    Catalogue::Add("Assets/Tests/Dot", sprite);
    int missing = 0;
    Ref<Sprite> came;
    Loader.LoadSpriteAsync("Assets/Tests/Dot", *Anna)
        ->CompleteHandler.Append(Bind([&](const std::string&, const Ref<Sprite>& loaded) { came = loaded; }));
    // The handler is called for an absent asset as well, with a null sprite, so missing rises by
    // one.
    Loader.LoadSpriteAsync("Assets/Tests/Missing", *Anna)
        ->CompleteHandler.Append(Bind([&](const std::string&, const Ref<Sprite>& loaded) { missing += !loaded; }));
    EXPECT_TRUE(Loader.HasLoadOperationsForHolder(*Anna));
    EXPECT_FALSE(Loader.HasSpawnOperationsForHolder(*Anna));
    Run.RunFor(0.1f);
    EXPECT_EQ(came, sprite);
    EXPECT_EQ(missing, 1);
}

}    // namespace
