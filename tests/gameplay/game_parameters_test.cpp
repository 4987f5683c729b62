#include "common/game_parameters.h"

#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "engine/platform/files.h"
#include "model/configs/match/throw_tuning.h"

namespace {

using Game::GameParameters;
using Shared::Messages::Configs::GameParametersConfig;

/// Checks all numbers that both know, and gives their count.
int ExpectSame(const GameParameters& tuning, const GameParametersConfig& config) {
    int count = 0;
    for (const auto& field : Engine::TableOf<GameParametersConfig>().Fields()) {
        const auto* ours = Engine::TableOf<GameParameters>().FindField(field.Key);
        if (!ours || field.Type->Kind != Engine::ValueKind::Float) continue;
        EXPECT_EQ(*static_cast<const float*>(ours->In(&tuning)), *static_cast<const float*>(field.In(&config)))
            << field.Key;
        ++count;
    }
    return count;
}

TEST(GameParameters, TheServerReplacesAllThatItKnows) {
    const auto config = Make<GameParametersConfig>();
    float next = 1;
    for (const auto& field : Engine::TableOf<GameParametersConfig>().Fields()) {
        if (field.Type->Kind == Engine::ValueKind::Float) *static_cast<float*>(field.In(config.Raw())) = next++;
    }
    config->SkipOpponentReplay = true;
    GameParameters tuning;
    tuning.ApplyConfig(config);

    EXPECT_TRUE(tuning.SkipOpponentReplay);
    EXPECT_EQ(ExpectSame(tuning, *config), next - 1);
    EXPECT_EQ(tuning.BallMass, 0);
}

// Opponents are recorded, and the lane is tried, with the numbers that come with the game; players throw with the
// server's.
TEST(GameParameters, ComeWithTheGameAsTheServerDeliversThem) {
    const auto config = FromJson<GameParametersConfig>(
        Engine::Files::Read(CONTENT_FOLDER "/configs/GameParametersConfig.json").value());
    ExpectSame(*GameParameters::Default(), *config);
}

}    // namespace
