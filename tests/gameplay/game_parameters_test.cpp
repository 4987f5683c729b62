#include "common/game_parameters.h"

#include <gtest/gtest.h>

#include "model/configs/match/throw_tuning.h"

namespace {

using Game::GameParameters;
using Shared::Messages::Configs::GameParametersConfig;

TEST(GameParameters, TheServerReplacesAllThatItKnows) {
    const auto config = Make<GameParametersConfig>();
    const auto& known = Engine::TableOf<GameParametersConfig>().Fields();
    float next = 1;
    for (const auto& field : known) {
        if (field.Type->Kind == Engine::ValueKind::Float) *static_cast<float*>(field.In(config.Raw())) = next++;
    }
    config->SkipOpponentReplay = true;
    GameParameters tuning;
    tuning.ApplyConfig(config);

    EXPECT_TRUE(tuning.SkipOpponentReplay);
    int replaced = 0;
    for (const auto& field : known) {
        const auto* ours = Engine::TableOf<GameParameters>().FindField(field.Key);
        if (!ours || field.Type->Kind != Engine::ValueKind::Float) continue;
        EXPECT_EQ(*static_cast<const float*>(ours->In(&tuning)), *static_cast<float*>(field.In(config.Raw())))
            << field.Key;
        ++replaced;
    }
    EXPECT_EQ(replaced, next - 1);
    EXPECT_EQ(tuning.BallMass, 0);
}

}    // namespace
