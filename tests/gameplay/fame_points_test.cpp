#include <gtest/gtest.h>

#include <cmath>

#include "gameplay/turn/famepoints_module.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/match/throw_tuning.h"

namespace {

using Core::SlingshotThrowStatus;
using Game::FamepointsModule;
using Shared::Messages::ThrowResult;
using Kind = FamepointsModule::Kind;

/// 1200 followers, so a throw earns 150 at most before its result counts.
struct FamePoints : testing::Test {
    FamePoints() {
        auto config = Make<Shared::Messages::Configs::FamePointsConfig>();
        config->TossFamePoints = 50;
        config->SpinFamePoints = 30;
        config->AccuracyFamePoints = 20;
        config->StrikeModifier = 2;
        config->NiceModifier = 1.5f;
        config->MissModifier = 0.5f;
        auto room = Make<Shared::Messages::Configs::RoomGame>();
        room->Audience = 1000;
        room->MaxSpinFP = 80;
        Module->Init(config, room, 20, Turn);
    }

    Ref<Game::TurnContext> Turn = Make<Game::TurnContext>();
    Ref<FamepointsModule> Module = Make<FamepointsModule>();
};

TEST_F(FamePoints, QualitiesEarnTheirShare) {
    const struct {
        Kind Quality;
        float Value;
        int Points;
    } cases[] = {{Kind::Toss, 100, 75}, {Kind::Toss, 120, 75},     {Kind::Spin, 40, 23},
                 {Kind::Spin, 0, 0},    {Kind::Accuracy, 100, 30}, {Kind::Speed, 100, 0}};
    for (const auto& c : cases)
        EXPECT_EQ(Module->CalculateFPValue(c.Quality, c.Value), c.Points) << c.Quality << c.Value;
    EXPECT_EQ(Make<FamepointsModule>()->CalculateFPValue(Kind::Toss, 100), 0);
}

TEST_F(FamePoints, TheResultMultipliesTheThrow) {
    const struct {
        ThrowResult Result;
        int Total;
        Kind Entry;
        FamepointsModule::ThrowFPDescription Shown;
    } cases[] = {
        {ThrowResult::Strike, 80, Kind::ThrowResultSuccess, {"x2 STRIKE!", 40}},
        {ThrowResult::AnyPin, 60, Kind::ThrowResultSuccess, {"x1.5 NICE!", 20}},
        {ThrowResult::Miss, 20, Kind::ThrowResultFail, {"MISS!", 0}},
        {ThrowResult::None, 40, Kind::ThrowResultSuccess, {"", 0}},
    };
    for (const auto& c : cases) {
        Turn->FamePoints = 40;
        Module->FinalizeFamePoints(c.Result);
        EXPECT_EQ(Turn->FamePoints, c.Total) << c.Result;
        EXPECT_EQ(*Module->TakeThrowFP().Find(c.Entry), c.Shown) << c.Result;
    }
}

TEST_F(FamePoints, AimingShowsWhatTheThrowWouldEarn) {
    std::string shown;
    Module->OnPredictionChanged.Attach(Bind([&](Kind kind, float share) {
        shown += EnumName(kind) + " " + std::to_string(std::lround(share * 100)) + "; ";
    }));
    Module->OnThrowStart();
    Module->OnTossProgressChanged(0.5f, 0);
    Module->OnTossProgressChanged(0.7f, 0.5f);
    Module->OnSpinChanged(-40, 0);
    Module->OnAccuracyProgressChanged(SlingshotThrowStatus::Perfect);
    Module->OnAccuracyProgressChanged(SlingshotThrowStatus::Nice);
    EXPECT_EQ(shown, "Toss 50; Toss 70; Spin 50; Accuracy 100; Accuracy 150; ");

    shown.clear();
    Module->OnThrowStart();    // the next one begins with nothing
    Module->OnTossProgressChanged(0.1f, 0);
    EXPECT_EQ(shown, "Toss 10; ");
}

}    // namespace
