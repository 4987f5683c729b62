// The rack of balls: what the player picks, and how the same choice is shown to somebody else.

#include "gameplay/ball/ball_select_menu.h"

#include <gtest/gtest.h>

#include "engine/render/screen.h"
#include "foundation/resources/resource_system.h"
#include "gameplay/ball/ball_select_content.h"
#include "gameplay/lane_rig.h"
#include "gameplay/slingshot/slingshot_content.h"
#include "gameplay/stored_configs.h"
#include "model/configs/template_configs.h"
#include "network/data/entity_templates_holder.h"
#include "support/temporary_folder.h"

namespace {

using namespace Game;

struct Rack : testing::Test {
    TemporaryFolder Folder;
    LaneRig Rig;
    Ref<Client::EntityTemplatesHolder> Templates = Make<Client::EntityTemplatesHolder>();
    Ref<BallSelectMenu> Menu;
    std::vector<std::string> Told;
    std::vector<Ref<Replayer::ReplayCommand>> Sent;

    Rack() {
        Engine::SetContentFolder(CONTENT_FOLDER);
        Client::ResourceSystem::Initialize();
        StoreConfig<Shared::Messages::Configs::BallTemplateConfig>();
        Client::ConfigLocator::ProvideConfig(Make<Client::ConfigSystem>());
        Templates->Setup();
        Screen::SetSize(540, 960);
        const Ref<SceneObject> screen = SceneObject::Create("Screen");
        screen->Add<Canvas>();
        screen->Add<CanvasScaler>();
        const Ref<SlingshotModule> slingshot = SlingshotContent::BuildOnScreen(*screen);
        Menu = BuildBallSelectMenu(*screen);
        Menu->Init(Rig.Ball, Templates, slingshot);
        Menu->BallChanged.Attach(Bind([this](int index) { Told.push_back("ball " + std::to_string(index)); }));
        Menu->OnBallSelectChanged.Attach(Bind([this](bool opens) { Told.push_back(opens ? "opens" : "closes"); }));
        Menu->OnBallSelectMenuSwitched.Attach(Bind([this](bool open) { Told.push_back(open ? "open" : "closed"); }));
        Menu->OnCommandSended.Attach(
            Bind([this](const Ref<Replayer::ReplayCommand>& command) { Sent.push_back(command); }));
    }
    void Offer(bool isPlayerTurn) {
        std::vector<Ref<BallSelectMenu::MatchBallState>> balls;
        for (const char* id : {"power_1", "spin_1", "newbie_1"}) {
            balls.push_back(Make<BallSelectMenu::MatchBallState>());
            balls.back()->BallTemplateId = id;
            balls.back()->Level = 1;
        }
        Menu->Setup(balls, isPlayerTurn);
    }
    void Tap(const BallButton& ball) { Pointers::Current().Tap(Rectangle::On(ball.Host())->WorldCenter().XY()); }
    bool HandIsShown() const { return Menu->OjbHelpHand->IsActive(); }
    std::vector<std::string> TakeTold() { return std::exchange(Told, {}); }
};

using Lines = std::vector<std::string>;

TEST_F(Rack, AChoiceIsMadeAndShownAgain) {
    Offer(true);
    Menu->SwitchBallSelect(true);
    Rig.Game.RunFor(2.9f);
    EXPECT_FALSE(HandIsShown());
    Rig.Game.RunFor(0.2f);
    EXPECT_TRUE(HandIsShown());
    Tap(*Menu->BallButtons[1]);
    EXPECT_FALSE(HandIsShown());
    Rig.Game.RunFor(1);
    EXPECT_EQ(TakeTold(), (Lines{"opens", "open", "ball 1", "closes", "closed"}));
    EXPECT_TRUE(Menu->BtnBallSelect->Enable());
    EXPECT_TRUE(Menu->PlayerDescriptionPanel->Host().IsActive());

    Offer(false);
    for (const auto& command : std::exchange(Sent, {})) {
        Menu->ApplyCommand(command);
        Rig.Game.RunFor(4);
        EXPECT_FALSE(HandIsShown());
    }
    EXPECT_EQ(TakeTold(), (Lines{"opens", "open", "ball 1", "closes", "closed"}));
    EXPECT_FALSE(Menu->BtnBallSelect->Enable());
    EXPECT_TRUE(Menu->OpponentDescriptionPanel->Host().IsActive());
    EXPECT_FALSE(Menu->PlayerDescriptionPanel->Host().IsActive());
}

TEST_F(Rack, OddRequestsDoNoHarm) {
    Offer(true);
    Menu->SelectBall(-1);
    Menu->SelectBall(3);
    Menu->ShowCriticalEffect(3);
    Menu->SwitchBallSelect(false);
    Menu->SwitchState(false);
    Menu->SwitchBallSelect(true);
    EXPECT_EQ(TakeTold(), Lines{});

    Menu->SwitchState(true);
    Menu->SwitchBallSelect(true);
    Menu->SwitchBallSelect(true);
    const auto pick = Make<Replayer::ReplayCommand>(Shared::Messages::ReplayCommandSource::PresetMonitor);
    pick->Type = Shared::Messages::ReplayCommandType::ChangePreset;
    pick->State = Shared::Messages::ReplayCommandState::Execute;
    Menu->ApplyCommand(pick);    // names no ball
    Rig.Game.RunFor(1);
    EXPECT_EQ(TakeTold(), (Lines{"opens", "ball 0", "closes", "closed"}));
}

}    // namespace
