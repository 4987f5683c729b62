// The experiments for developers, thrown by a scripted finger.

#include <gtest/gtest.h>

#include "common/constants.h"
#include "devtools/commands/test_replay_window.h"
#include "devtools/experiment/experiment_ingame_step_controller.h"
#include "engine/math/random.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "foundation/console/console.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scheduling/director.h"
#include "gameplay/physics/experiment_scene_holder.h"
#include "gameplay/pins/pin_holder.h"
#include "match_flow/scripted_players/scripted_bowler.h"
#include "match_flow/windows/ingame_window.h"
#include "model/configs/config_set.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "support/temporary_folder.h"
#include "support/whole_game.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

using namespace Experiment;

TEST(ExperimentTest, ConditionsFollowTheirSeries) {
    using Control = Conditions::ControlType;
    EXPECT_EQ(ConditionsOf(ExperimentStage::TestBounciness, 1).Message, "Test Bounciness\nThrow: 2, bounce: 1");
    EXPECT_FLOAT_EQ(*ConditionsOf(ExperimentStage::TestBackWall, 3).BackWallZ, 0.4f);
    EXPECT_FLOAT_EQ(*ConditionsOf(ExperimentStage::TestBackWall, 4).BackWallZ, 0.57f);
    EXPECT_EQ(ConditionsOf(ExperimentStage::TestBackWall, 4).PinTopBounciness, 1);
    EXPECT_EQ(ConditionsOf(ExperimentStage::TestWallBounciness, 14).WallBounciness, 1);
    EXPECT_EQ(ConditionsOf(ExperimentStage::TestExtraPower, 8).ExtraPower, 0);
    EXPECT_FLOAT_EQ(ConditionsOf(ExperimentStage::TestExtraPower, 9).ExtraPower, 1);
    EXPECT_EQ(ConditionsOf(ExperimentStage::TextSlingshot, 12).Control, Control::Slingshot);
}

TEST(ExperimentTest, EachRunsToItsEndAndLeavesTheLaneAsItWas) {
    const TemporaryFolder folder;
    Engine::SetContentFolder(CONTENT_FOLDER);
    Runtime game;
    Client::ResourceSystem::Initialize();
    Screen::SetSize(540, 960);
    Random::Seed(5);
    const Shared::Messages::Configs::ConfigSet configs(CONTENT_FOLDER "/configs");
    const auto system = Make<Client::ConfigSystem>();
    system->Spare = [&](const std::string& name) -> Ref<Shared::Messages::Configs::BaseConfig> {
        for (const auto& config : configs.All())
            if (ShortTypeName(typeid(*config)) == name) return config;
        return nullptr;
    };
    Client::ConfigLocator::ProvideConfig(system);
    Scenes::LoadAdditive(Game::Constants::GAME_VISUAL_SCENE_NAME);
    Scenes::LoadAdditive(Game::Constants::GAME_SCENE_NAME);
    ASSERT_TRUE(game.RunUntil([] { return Scenes::FindFirst<Game::ObjectHolder>() != nullptr; }, 10));

    const auto templates = Make<Client::EntityTemplatesHolder>();
    templates->Setup();
    const auto player = Make<Client::PlayerData>(templates);
    for (auto* stat : {&player->PlayerItemStats.SpeedStat, &player->PlayerItemStats.LoftStat,
                       &player->PlayerItemStats.AccuracyStat, &player->PlayerItemStats.ConcentrationStat})
        stat->Set(40);
    const auto services = Make<Client::Services>();
    services->Player = player;
    const auto panel = UISystem::CreateRootPanel();
    const auto screen = Make<UISystem::InGameController>(services);
    WindowsPool::Instance().ShowWindow(screen, WindowLayer::Default);
    screen->Shown().ShowLaneOnly();
    const auto pins = Scenes::FindFirst<Game::ObjectHolder>()->PinTopMaterial;
    const auto box = Scenes::FindFirst<Game::ExperimentSceneHolder>();
    const auto lane = [&] {
        return std::tuple(pins->Bounciness, box->PMATPinBox->Bounciness, box->PMATPinBoxBack->Bounciness,
                          box->GOPinBoxBackWall->LocalPosition().Z);
    };
    const auto before = lane();
    auto& messages = Director::Instance().Console().Messages;

    for (const ExperimentStage stage : EnumValues<ExperimentStage>()) {
        SCOPED_TRACE(EnumName(stage));
        const auto object = SceneObject::Create("Experiment");
        const auto experiment = object->Add<ExperimentIngameStepController>([&](auto& controller) {
            controller.Player = player;
            controller.Templates = templates;
            controller.Screen = &screen->Shown();
            controller.Stage = stage;
        });
        const auto bowler = object->Add<Game::ScriptedBowler>();
        bool hasEnded = false;
        int throws = 0, hits = 0;
        experiment->OnThrowBegan.Attach(Bind([&] {
            const Conditions expected = ConditionsOf(stage, throws++);
            EXPECT_EQ(lane(), std::tuple(expected.PinTopBounciness, expected.WallBounciness, expected.BackBounciness,
                                         expected.BackWallZ.value_or(std::get<3>(before))));
            EXPECT_EQ(messages.empty() ? "" : messages.back(), expected.Message);
            messages.clear();
            bowler->Throw(experiment->Turn());
            experiment->Turn()->OnTurnEnded.Attach(
                Bind([&] { hits += experiment->Turn()->Parts.ObjectHolder->PinHolder->PinsUpCount() < 10; }));
        }));
        experiment->OnExperimentEnded.Attach(Bind([&] { hasEnded = true; }));
        ASSERT_TRUE(game.RunUntil([&] { return hasEnded; }, 900)) << experiment->FinishedThrows() << " throws";

        EXPECT_EQ(throws, ThrowCount(stage));
        EXPECT_GE(hits, ThrowCount(stage) / 2);
        EXPECT_EQ(lane(), before);
        object->Destroy();
        game.RunFrame();
    }
}

TEST_F(WholeGame, DevelopersOpenWindowsAndExperimentsFromTheMenu) {
    ProjectConfiguration::Instance().StaticData->IsTutorialOn = false;
    Start();
    ASSERT_TRUE(WaitForState(State::MainMenu));
    Console::Console& console = Director::Instance().Console();
    for (const char* window : {"TestNewLeaguePopup", "TestStoreRef", "TestNewRoomPopup", "ShowSponsorFX 2"}) {
        const auto before = WindowsPool::Instance().ActiveWindows().size();
        console.HandleCommandExecution(window);
        EXPECT_EQ(WindowsPool::Instance().ActiveWindows().size(), before + 1) << window;
    }
    SkipGreetings();
    console.HandleCommandExecution("ShowTestReplayWindow");
    const auto tests = WaitForWindow<UISystem::TestReplayController>()->View().As<UISystem::TestReplayView>();
    Running.RunFor(1);
    UISystem::TapElement(*tests->Experiments, "BtnNext");
    EXPECT_EQ(tests->Experiments->Name(), "TestBounciness");
    UISystem::TapElement(*tests, "BtnPlayExperiment");
    ASSERT_TRUE(WaitForState(State::ExperimentGame));
    Running.RunFrame();
    const auto experiment = Scenes::FindFirst<ExperimentIngameStepController>();
    ASSERT_TRUE(experiment);
    const auto bowler = experiment->Host().Add<Game::ScriptedBowler>();
    experiment->OnThrowBegan.Attach(Bind([&] { bowler->Throw(experiment->Turn()); }));
    EXPECT_TRUE(Running.RunUntil([&] { return experiment->FinishedThrows() == 10; }, 300));
    EXPECT_TRUE(WaitForState(State::MainMenu));
}
