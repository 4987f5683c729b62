#include "gameplay/physics/pin_toss_helper.h"

#include "engine/math/random.h"
#include "foundation/util/math_extensions.h"

namespace Game {

std::pair<bool, bool> PinTossHelper::IsPinsCanBeTossed(float power) {
    const auto draw = [power](float from, float most) {
        return Engine::Random::Share() < MathExtensions::MathExtensionMethods::MapValue(power, from, 1, 0.001f, most);
    };
    const bool isFirstTossed = draw(0.3f, 0.7f);
    return {isFirstTossed, draw(0.85f, 0.25f)};
}

std::array<int, 2> PinTossHelper::GetTossedIndices() {
    return Engine::Random::Share() > 0.5f ? std::array{6, 9} : std::array{9, 6};
}

}    // namespace Game
