#pragma once

#include <optional>
#include <string>

#include "devtools/experiment/experiment_module.h"
#include "match_rules/records/match_meta_data.h"

namespace Experiment {

/// What one throw of an experiment finds on the lane. The starting values are those of every match.
struct Conditions {
    using ControlType = Shared::Messages::Models::ControlType;

    float PinTopBounciness = 0.7f;
    float WallBounciness = 0.9f;
    float BackBounciness = 0.0001f;
    std::optional<float> BackWallZ;    // from the end of the deck
    float ExtraPower = 0;              // pushes each pin that the ball hits by this share of the ball's speed
    std::optional<ControlType> Control;
    bool IsFromTheSide = false;    // the ball lies on the left and curves in
    bool IsEndless = false;        // the turn has no limit
    std::string Message;
};

int ThrowCount(ExperimentStage stage);
Conditions ConditionsOf(ExperimentStage stage, int finishedThrows);

}    // namespace Experiment
