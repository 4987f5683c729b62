#include <gtest/gtest.h>

#include "engine/render/screen.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "foundation/scene/mono_singleton.h"
#include "foundation/scene/multi_scene_object_holder.h"
#include "foundation/scene/object_helpers.h"
#include "foundation/scene/transfer_ui.h"

namespace Bowling {

struct Jukebox : MonoSingleton<Jukebox> {
    int Inits = 0;
    void Init() override {
        ++Inits;
        EXPECT_EQ(&Instance(), this);    // asked for while it is being set up
    }
};

struct Pool : MultiSceneObjectHolder<Pool> {
    Ref<Engine::Scene> MadeFor;
    void InitByScene(const Ref<Engine::Scene>& scene) override {
        EXPECT_FALSE(Scene());
        MadeFor = scene;
    }
};

const RegisterScene LaneScene{"Lane", [] {}};
const RegisterScene MenuScene{"Menu", [] {}};

void Load(Runtime& game, const char* name) {
    const auto load = Scenes::LoadAdditive(name);
    ASSERT_TRUE(game.RunUntil([&] { return load->IsDone(); }, 5));
}

TEST(MonoSingleton, IsFoundOrMadeOnce) {
    for (const bool isInScene : {true, false}) {
        Runtime game;
        if (isInScene) SceneObject::Create("Mine")->Add<Jukebox>();
        EXPECT_FALSE(Jukebox::Exists());
        Jukebox& jukebox = Jukebox::Instance();
        EXPECT_EQ(jukebox.Host().Name(), isInScene ? "Mine" : "Bowling.Jukebox");
        EXPECT_EQ(&Jukebox::Instance(), &jukebox);
        EXPECT_EQ(jukebox.Inits, 1);
        EXPECT_TRUE(Jukebox::Exists());

        jukebox.Host().DestroyNow();
        EXPECT_FALSE(Jukebox::Exists());
        EXPECT_EQ(Jukebox::Instance().Inits, 1);
    }
}

TEST(MultiSceneObjectHolder, OneForEachScene) {
    Runtime game;
    Load(game, "Lane");
    Load(game, "Menu");
    const Ref<Engine::Scene> lane = Scenes::Find("Lane"), menu = Scenes::Find("Menu");
    Handle<Pool> lanePool = &Pool::InstanceForScene(lane);
    Pool& menuPool = Pool::InstanceForScene(menu);
    EXPECT_NE(lanePool, &menuPool);
    EXPECT_EQ(lanePool->MadeFor, lane);
    EXPECT_EQ(&Pool::InstanceForScene(lane), lanePool.Get());

    Scenes::Unload("Lane");
    EXPECT_TRUE(lanePool.IsLost());
    EXPECT_EQ(&Pool::InstanceForScene(menu), &menuPool);
}

TEST(TransferUi, CoversTheScreenWhileScenesChange) {
    Runtime game;
    const Ref<TransferUi> cover = SceneObject::Create("Cover")->Add<TransferUi>();
    int first = 0, latest = 0;
    cover->Show(Bind([&] { ++first; }));
    cover->Show(Bind([&] {
        ++latest;
        EXPECT_TRUE(cover->IsShown());
    }));
    EXPECT_TRUE(cover->IsShown());    // what closes in this frame is not seen going
    cover->Hide();                    // of who came before
    EXPECT_FALSE(cover->IsShown());
    game.RunFrame();
    EXPECT_TRUE(cover->IsShown());
    EXPECT_EQ(cover->TransferImg->Source()->Source->Width, Screen::Width());
    EXPECT_EQ(cover->TransferImg->Area().WorldArea().Size(), Screen::Size());
    game.RunFrame();
    EXPECT_EQ(first, 0);
    EXPECT_EQ(latest, 1);

    Scenes::Load("Menu");
    game.RunFor(0.2f);
    EXPECT_TRUE(cover->IsShown());
    cover->Hide();
    EXPECT_FALSE(cover->IsShown());
}

TEST(Utilities, RollsLikeABall) {
    Runtime game;
    const Ref<SceneObject> ball = SceneObject::Create("Ball");
    const float quarter = 0.25f * 6.2831855f * 0.1f;
    Utilities::RotateBy(*ball, 0, quarter, 0.1f);    // a quarter turn forwards: its top now points ahead
    EXPECT_NEAR(ball->Up().Z, 1, 1e-5);
    Utilities::RotateBy(*ball, quarter, 0, 0.1f);    // and one to the right leaves that as it is
    EXPECT_NEAR(ball->Up().Z, 1, 1e-5);
}

}    // namespace Bowling
