// A whole turn of the local player, from the set-up to the pins that count.

#include <gtest/gtest.h>

#include "engine/math/random.h"
#include "engine/render/screen.h"
#include "foundation/resources/resource_system.h"
#include "gameplay/ball/ball_select_content.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/lane_rig.h"
#include "gameplay/slingshot/slingshot_content.h"
#include "gameplay/stored_configs.h"
#include "gameplay/turn/turn_state_machine.h"
#include "match_rules/records/match_data.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/template_configs.h"
#include "network/data/entity_templates_holder.h"
#include "support/temporary_folder.h"

namespace {

using namespace Game;
using namespace Shared::Messages::Configs;
using Core::TurnState;

struct LocalTurn : testing::Test {
    TemporaryFolder Folder;
    LaneRig Rig;
    Ref<Client::PlayerData> Player = Make<Client::PlayerData>();
    Ref<Client::EntityTemplatesHolder> Templates = Make<Client::EntityTemplatesHolder>();
    Ref<Game::BallSelectModule> Rack = Make<Game::BallSelectModule>();
    Ref<Game::ExtraEffectHelper> Effects;
    Ref<SlingshotModule> Slingshot;
    Ref<TurnStateMachine> Turn;
    std::vector<Gameplay::PhysicEvent::Type> Told;
    int Tossed = -1;
    bool HasEnded = false;
    float FrameSeconds = 1 / 60.0f;

    LocalTurn() {
        Engine::SetContentFolder(CONTENT_FOLDER);
        Random::Seed(1);    // the pin deck is a little different for each throw
        Client::ResourceSystem::Initialize();
        StoreConfig<StatConversionConfig>();
        StoreConfig<BallTemplateConfig>();
        Client::ConfigLocator::ProvideConfig(Make<Client::ConfigSystem>());
        Templates->Setup();
        const auto stats = Client::ConfigLocator::GetTypedConfig<StatConversionConfig>();
        const auto none = [] { return 0; };
        Effects = Make<Game::ExtraEffectHelper>(
            Game::ExtraEffectHelper::PlayerStats{[](auto&) { return 0; }, none, none}, stats);
        Player->PlayerIngameModel.Speed.Set(8);

        Screen::SetSize(1080, 1920);
        const Ref<SceneObject> screen = SceneObject::Create("Screen");
        screen->Add<Canvas>();
        screen->Add<CanvasScaler>();
        Slingshot = SlingshotContent::BuildOnScreen(*screen);
        const Ref<BallSelectMenu> menu = BuildBallSelectMenu(*screen);

        Rack->Init(Player, Rig.Ball);
        const auto masses = Make<CurveData>();
        masses->Keys = {0, 100};
        masses->Values = {6.4f, 8.2f};
        Rack->Setup(menu, Templates, Slingshot, Effects, masses);
        Slingshot->SwitchControl(SlingshotModule::ControlType::SlingshotWithoutAim);

        TurnParts parts;
        parts.ObjectHolder = Rig.Scene;
        parts.PlayerData = Player;
        parts.Slingshot = Slingshot;
        parts.BallSelectMenu = menu;
        parts.MatchData = Shared::Messages::Models::MatchData::Create();
        parts.PhysicSubject = Make<Gameplay::PhysicSubject>();
        parts.StateContext = Make<TurnContext>();
        parts.BallSelectModule = Rack;
        parts.EffectHelper = Effects;
        ConnectSlingshot(parts);
        parts.PhysicSubject->OnNotify.Attach(Bind([this](const Ref<Gameplay::GameplayEvent>& event) {
            const auto physic = event.As<Gameplay::PhysicEvent>();
            Told.push_back(physic->EventType);
            if (physic->EventType == Gameplay::PhysicEvent::Type::OnLuckyPinTossed) Tossed = physic->TossedPinIndex;
        }));
        Turn = Make<TurnStateMachine>(std::move(parts));
        Turn->OnTurnEnded.Attach(Bind([this] { HasEnded = true; }));
    }

    void Run(float seconds) {
        Rig.Game.RunUntil(
            [this] {
                Turn->Execute(FrameSeconds);
                return HasEnded;
            },
            seconds, FrameSeconds);
    }
    /// Set up, with the first ball of the rack picked and the view arrived.
    void Begin(std::int32_t level = 1) {
        std::vector<Ref<BallSelectMenu::MatchBallState>> balls;
        for (const char* id : {"newbie_1", "newbie_2", "newbie_3"}) {
            balls.push_back(Make<BallSelectMenu::MatchBallState>());
            balls.back()->BallTemplateId = id;
            balls.back()->Level = level;
        }
        Effects->Prepare(balls);
        Rack->SetupBallForThrow(balls, true);
        Rig.Scene->GameAnimationController->OnStartTurn(true);
        Turn->SwitchState(TurnState::Init, true);
        Turn->SwitchState(TurnState::Throw);
        Run(0.5f);
        Rack->SelectBall(0);
        Run(1.5f);
    }
    Vector2 OnScreen(Vector3 point) const { return Rig.Scene->InGameCamera->WorldToScreenPoint(point).XY(); }
    void Pull(std::initializer_list<Vector3> points) {
        Pointers::Current().Down(1, OnScreen(*points.begin()));
        for (const Vector3& point : points) {
            Pointers::Current().Move(1, OnScreen(point));
            Run(0.05f);
        }
    }
    void Drag(std::initializer_list<Vector3> points) {
        Pull(points);
        Pointers::Current().Up(1, OnScreen(*(points.end() - 1)));
    }
    /// Rolls the ball aside, and then pulls it straight back. A tenth of the first step only tells what it is to be.
    void ThrowFrom(float x, float pull = 0.78f) {
        if (x != 0) Drag({{0, 0.1f, 0}, {x, 0.1f, 0}, {x / 10 + x / 0.65f, 0.1f, 0}});
        Run(0.1f);
        Drag({{x, 0.1f, 0}, {x, 0.1f, -0.4f}, {x, 0.1f, -pull}});
    }
    bool WasTold(Gameplay::PhysicEvent::Type type) const {
        return std::find(Told.begin(), Told.end(), type) != Told.end();
    }
    std::vector<int> Standing() const { return Rig.Pins->GetPinsUpIndices(); }
};

using Happened = Gameplay::PhysicEvent::Type;

TEST_F(LocalTurn, AStrikeLeavesNothing) {
    for (const char* turn : {"the first", "the next"}) {
        double start = 0;
        int tries = 10;    // more than half of the perfect throws strike
        do {
            HasEnded = false;
            Told.clear();
            Begin();
            ThrowFrom(0);
            start = Time::Now();
            Run(12);
        } while (!Standing().empty() && --tries > 0);
        EXPECT_TRUE(HasEnded) << turn;
        EXPECT_LT(Time::Now() - start, 7) << turn;    // the pins are still by then
        EXPECT_EQ(Standing(), std::vector<int>{}) << turn;
        ASSERT_GE(Told.size(), 5u) << turn;
        EXPECT_EQ(Told[0], Happened::OnThrow) << turn;
        EXPECT_EQ(Told[1], Happened::OnBallHitLane) << turn;
        EXPECT_EQ(Told[2], Happened::OnBallPassSpinPoint) << turn;
        EXPECT_EQ(Told[3], Happened::OnBallHitFirstPin) << turn;
        EXPECT_EQ(Told[4], Happened::OnBallHitPin) << turn;
        EXPECT_GT(Turn->Parts.StateContext->ThrowPower, 0.9f) << turn;
    }
}

TEST_F(LocalTurn, APerfectThrowStrikesMoreOftenTheFurtherItWasPulled) {
    constexpr int Throws = 100;    // about 27 strikes and 53
    const auto strikesWith = [this](float pull) {
        int strikes = 0;
        for (int i = 0; i < Throws; ++i) {
            HasEnded = false;
            Begin();
            ThrowFrom(0, pull);
            Run(15);
            strikes += Standing().empty();
            EXPECT_LE(Standing().size(), 4u);
            Turn->SwitchState(TurnState::Exit);
        }
        return strikes;
    };
    const int few = strikesWith(0.5f), many = strikesWith(0.78f);
    EXPECT_GT(few, 0);
    EXPECT_GT(many, few + 5);
    EXPECT_LT(many, Throws);
}

TEST_F(LocalTurn, ABallThatHasRisenIsHeavierAndSpinsMore) {
    float mass = 0;
    std::int32_t spin = 0;
    for (const int level : {1, 2, 3}) {
        Begin(level);
        EXPECT_GT(Rig.Ball->Body->Mass(), mass) << level;
        EXPECT_GE(Player->BallModel.MaxSpin.Get(), spin) << level;
        mass = Rig.Ball->Body->Mass();
        spin = Player->BallModel.MaxSpin.Get();
    }
}

TEST_F(LocalTurn, NothingIsMissedWithFewFramesASecond) {
    FrameSeconds = 0.15f;
    Begin();
    ThrowFrom(0.07f);
    Run(12);
    for (const auto type : {Happened::OnThrow, Happened::OnBallHitLane, Happened::OnBallHitFirstPin})
        EXPECT_TRUE(WasTold(type)) << static_cast<int>(type);
}

TEST_F(LocalTurn, AGutterBallLeavesAll) {
    Begin();
    Slingshot->SetDirectionProgress(-1);
    ThrowFrom(0.4f);
    Run(12);
    EXPECT_TRUE(HasEnded);
    EXPECT_EQ(Standing().size(), 10u);
    EXPECT_EQ(std::count(Told.begin(), Told.end(), Happened::OnBallHitGutter), 1);
    EXPECT_FALSE(WasTold(Happened::OnBallHitFirstPin));
}

TEST_F(LocalTurn, TheTimeForAThrowRunsOut) {
    BallSelectMenu& menu = *Turn->Parts.BallSelectMenu;
    bool isRackOpen = false;
    menu.OnBallSelectChanged.Attach(Bind([&](bool isOpen) { isRackOpen = isOpen; }));
    for (const bool isBallHeld : {false, true}) {
        HasEnded = false;
        Begin();
        if (isBallHeld)
            Pull({{0, 0.1f, 0}, {0, 0.1f, -0.4f}, {0, 0.1f, -0.78f}});
        else
            menu.SwitchBallSelect(true);
        Run(22);
        EXPECT_EQ(Turn->CurrentStateType(), TurnState::Throw);
        Rig.Game.RunUntil([&] { return (Turn->Execute(0.1f), Turn->CurrentStateType() != TurnState::Throw); }, 4);
        EXPECT_EQ(Slingshot->Mode().Get(), Core::SlingshotMode::None);    // nobody holds the ball any more
        EXPECT_FALSE(isRackOpen);
        Run(4);
        EXPECT_TRUE(HasEnded);
        EXPECT_EQ(Standing().size(), 10u);
        Turn->SwitchState(TurnState::Exit);
        EXPECT_TRUE(Told.empty());
    }
}

TEST_F(LocalTurn, AThrowInTheLastMomentCounts) {
    Begin();
    ThrowFrom(0.07f);
    Turn->TurnDuration = 0;    // while the ball is on its way out of the slingshot
    Run(12);
    EXPECT_TRUE(HasEnded);
    EXPECT_TRUE(WasTold(Happened::OnThrow));
    EXPECT_LT(Standing().size(), 10u);
}

TEST_F(LocalTurn, LuckTossesOneOfThePinsThatStayed) {
    FrameSeconds = 1 / 120.0f;    // most frames have no physics step
    std::vector<int> counted{6, 9};
    Turn->OnPinsCount.Attach(Bind([&] { counted = Standing(); }));
    Effects->OverrideLuckChance(1);
    Begin();
    Rig.Pins->ResetPins({6, 9});    // the ball goes between the corners
    ThrowFrom(0);
    Run(15);
    EXPECT_TRUE(HasEnded);
    EXPECT_TRUE(Tossed == 6 || Tossed == 9) << Tossed;
    for (const int pin : counted) EXPECT_EQ(pin, Tossed == 6 ? 9 : 6);    // which it may hit as well
}

}    // namespace
