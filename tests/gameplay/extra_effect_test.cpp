#include <gtest/gtest.h>

#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "foundation/console/console.h"
#include "foundation/scheduling/director.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "model/configs/match/throw_tuning.h"
#include "support/temporary_folder.h"

namespace {

using Game::ExtraEffectHelper;
using Effect = ExtraEffectHelper::ExtraEffectType;

/// Nothing comes up by itself: all stats are 0.
struct ExtraEffects : testing::Test {
    ExtraEffects() {
        Engine::SetContentFolder(CONTENT_FOLDER);
        for (auto* curve : {&Config->Speed, &Config->Critical, &Config->Focus, &Config->Luck})
            *curve = {{0, 0}, {100, 1}};
        Config->Speed = {{0, 7}, {100, 9}};
    }

    Ref<ExtraEffectHelper> NewHelper() {
        const auto none = [] { return 0; };
        return Make<ExtraEffectHelper>(ExtraEffectHelper::PlayerStats{[](auto&) { return 0; }, none, none}, Config);
    }
    static std::vector<Ref<ExtraEffectHelper::MatchBallState>> Balls() {
        std::vector<Ref<ExtraEffectHelper::MatchBallState>> balls;
        for (const char* id : {"a", "b", "c"}) {
            balls.push_back(Make<ExtraEffectHelper::MatchBallState>());
            balls.back()->BallTemplateId = id;
        }
        return balls;
    }
    static Effect Now(const ExtraEffectHelper& helper) { return helper.EffectType().Get(); }

    TemporaryFolder Folder;
    Engine::Runtime Game;
    Ref<Shared::Messages::Configs::StatConversionConfig> Config =
        Make<Shared::Messages::Configs::StatConversionConfig>();
};

TEST_F(ExtraEffects, TheFirstThatComesUpCounts) {
    const auto helper = NewHelper();
    const struct {
        float Critical, Focus, Luck;
        Effect Result;
        const char* Ball;
    } cases[] = {
        {-1, -1, -1, Effect::None, ""},    // the stats say never
        {2, 1, 1, Effect::Critical, "a"},
        {0, 1, 1, Effect::Focus, ""},
        {-5, 0, 1, Effect::Luck, ""},
    };
    for (const auto& c : cases) {
        helper->OverrideCriticalChance(c.Critical);
        helper->OverrideFocusChance(c.Focus);
        helper->OverrideLuckChance(c.Luck);
        helper->Prepare(Balls());
        const int before = c.Result == Effect::None ? 0 : ExtraEffectHelper::TotalCount(c.Result);
        helper->CalculateChances();
        EXPECT_EQ(Now(*helper), c.Result);
        EXPECT_EQ(helper->BallTemplateId, c.Ball);
        if (c.Result != Effect::None) {
            EXPECT_EQ(ExtraEffectHelper::TotalCount(c.Result), before + 1);
        }
        helper->Clear();
        EXPECT_EQ(Now(*helper), Effect::None);
    }
}

TEST_F(ExtraEffects, DevelopersRuleTheChances) {
    const auto helper = NewHelper();
    helper->Prepare(Balls());
    Director::Instance().Console().HandleCommandExecution("FocusChance 1");
    helper->CalculateChances();
    EXPECT_EQ(Now(*helper), Effect::Focus);

    ExtraEffectHelper::IsExtraEffectsDisabled.Set(true);
    helper->CalculateChances();
    EXPECT_EQ(Now(*helper), Effect::None);
    ExtraEffectHelper::IsExtraEffectsDisabled.Set(false);

    helper->Clear();
    const auto& commands = Director::Instance().Console().Commands();
    EXPECT_TRUE(std::none_of(commands.begin(), commands.end(), [](auto& c) { return c->Id == "FocusChance"; }));
}

TEST_F(ExtraEffects, ARecordedThrowHasTheSameEffect) {
    const auto live = NewHelper();
    const auto replayed = NewHelper();
    const auto bus = Make<Replayer::ReplayCommandProvider>();
    bus->AddSender(live);
    bus->AddReceiver(replayed);
    live->Prepare(Balls());
    replayed->Prepare(Balls());
    live->OverrideCriticalChance(1);
    live->CalculateChances();
    EXPECT_EQ(Now(*replayed), Effect::Critical);
    EXPECT_EQ(replayed->BallTemplateId, "a");

    const auto damaged = Make<Replayer::ReplayCommand>(Shared::Messages::ReplayCommandSource::ExtraEffectHelper);
    damaged->Type = Shared::Messages::ReplayCommandType::ExtraEffect;
    replayed->ApplyCommand(damaged);
    EXPECT_EQ(Now(*replayed), Effect::Critical);

    // 15 % faster, but never beyond the best stat with the most power.
    EXPECT_FLOAT_EQ(replayed->TryModifyPlayerThrowSpeed(8, "a"), 9.2f);
    EXPECT_FLOAT_EQ(replayed->TryModifyPlayerThrowSpeed(11, "a"), 11.25f);
    EXPECT_FLOAT_EQ(replayed->TryModifyPlayerThrowSpeed(8, "b"), 8);
}

}    // namespace
