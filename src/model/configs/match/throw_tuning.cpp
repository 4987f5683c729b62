#include "model/configs/match/throw_tuning.h"

#include <algorithm>
#include <cmath>

#include "engine/math/whole.h"

namespace Shared::Messages::Configs {

int32_t FamePointsConfig::GetThrowBudget(int32_t audience, float charisma) const {
    constexpr float ThrowShare = 0.25f;    // of the followers in the room
    const float followers = charisma * audience / 100 + audience;
    return ToWhole<int32_t>(followers / StrikeModifier * ThrowShare);
}

int32_t FamePointsConfig::GetShare(float percent, int32_t budget) {
    return ToWhole<int32_t>(std::ceil(percent / 100 * budget));
}

int32_t FamePointsConfig::GetMostFamePoints(int32_t audience, float charisma) const {
    const int32_t budget = GetThrowBudget(audience, charisma);
    const auto share = [&](int32_t percent) { return GetShare(static_cast<float>(percent), budget); };
    const float factor =
        std::max({1.0f, MissModifier, NiceModifier, OpenModifier, SpareModifier, SplitSpareModifier, StrikeModifier});
    return ToWhole<int32_t>(factor * (share(TossFamePoints) + share(SpinFamePoints) + share(AccuracyFamePoints)));
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((GameParametersConfig, BaseConfig), (FloatPair), (StatConversionConfig, BaseConfig),
        (FamePointsConfig, BaseConfig))
