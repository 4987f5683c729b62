/*
 * Lists the throw qualities that fame points are given for and turns a quality into its display
 * word.
 */
#pragma once

#include <string_view>

#include "engine/core/describe.h"

namespace Game::Constants {

/// What a throw earns fame points for.
ENUM(FamePointsValuesTypes, int32_t, Speed, Toss, Spin, Accuracy, ThrowResultSuccess, ThrowResultFail, None)

}    // namespace Game::Constants

namespace Game::Vocabulary {

constexpr std::string_view GetFPConditionNameByType(Constants::FamePointsValuesTypes type) {
    using enum Constants::FamePointsValuesTypes;
    switch (type) {
        case Speed:
            return "speed";
        case Toss:
            return "loft";
        case Spin:
            return "spin";
        case Accuracy:
            return "accuracy";
        // ThrowResultSuccess and ThrowResultFail share "none" with None, so the type cannot be
        // told back from the word.
        default:
            return "none";
    }
}

}    // namespace Game::Vocabulary
