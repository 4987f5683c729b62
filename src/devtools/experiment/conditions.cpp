/*
 * Works out what each throw of an experiment finds on the lane. ThrowCount gives the length of a
 * stage, and ConditionsOf turns the number of finished throws, counted from 0, into the settings
 * of the next one; messages show that number plus 1. Both are pure functions of their arguments,
 * so the same throw of a stage gets the same settings in each run. The two have to agree: a longer
 * stage needs settings for its added throws.
 */
#include "devtools/experiment/conditions.h"

#include <array>

#include "foundation/util/format.h"

namespace Experiment {
namespace {

using ControlType = Conditions::ControlType;

constexpr float BouncyPins = 1, UsualPins = 0.7f;
constexpr float BouncyWalls = 1;

constexpr auto Usual = ControlType::Slingshot, Reversed = ControlType::SlingshotReverseVisual,
               Blind = ControlType::SlingshotReverseVisualWithoutAim;
// One entry for each throw: Reversed and Blind in pairs for the first 12, then Usual, Reversed and
// Blind in turn for the last 9. The size of this list is also the stage's throw count, so at()
// stays in range while callers keep to ThrowCount.
constexpr std::array Controls{Reversed, Reversed, Blind,    Blind, Reversed, Reversed, Blind,
                              Blind,    Reversed, Reversed, Blind, Blind,    Usual,    Reversed,
                              Blind,    Usual,    Reversed, Blind, Usual,    Reversed, Blind};

// Runs through 0, 1/3, 2/3 and 1 every four throws, which BackWallAt maps from 0.57 down to 0.40.
float BackWallProgress(int finished) { return static_cast<float>(finished % 4) / 3; }
float BackWallAt(float progress) { return 0.57f - 0.17f * progress; }

/// In turns, four throws each.
float PinsOfGroup(int finished) { return finished / 4 % 2 == 1 ? BouncyPins : UsualPins; }

void MakeWallsBouncy(Conditions& conditions, float back) {
    conditions.WallBounciness = BouncyWalls;
    conditions.BackBounciness = back;
}

Conditions ExtraPowerOf(int finished) {
    Conditions conditions{.IsFromTheSide = true};
    // Every second throw gets extra power, and the ones between have none to compare with.
    // Finished counts of 1, 3, 5, 7 and 9 give 0.2, 0.4, 0.6, 0.8 and 1.0.
    if (finished % 2 == 1) conditions.ExtraPower = (static_cast<float>(finished - 1) * 0.5f + 1) * 0.2f;
    conditions.Message =
        Format("Test Extra Power\nThrow: {0}, extra power multiplier: {1}", finished + 1, conditions.ExtraPower);
    return conditions;
}

}    // namespace

int ThrowCount(ExperimentStage stage) {
    switch (stage) {
        case ExperimentStage::Empty:
            return 0;
        case ExperimentStage::TestBounciness:
        case ExperimentStage::TestExtraPower:
            return 10;
        case ExperimentStage::TextSlingshot:
            return static_cast<int>(Controls.size());
        default:
            return 16;
    }
}

Conditions ConditionsOf(ExperimentStage stage, int finished) {
    const int number = finished + 1;
    // The starting point for the stages that change pins by groups of four; stages that need
    // something else overwrite it or return conditions of their own.
    Conditions conditions{.PinTopBounciness = PinsOfGroup(finished), .IsEndless = true};
    switch (stage) {
        case ExperimentStage::Empty:
            return {};
        case ExperimentStage::TestBounciness:
            conditions.PinTopBounciness = finished % 2 == 1 ? BouncyPins : UsualPins;
            conditions.IsFromTheSide = true;
            conditions.IsEndless = false;
            conditions.Message =
                Format("Test Bounciness\nThrow: {0}, bounce: {1}", number, conditions.PinTopBounciness);
            return conditions;
        case ExperimentStage::TestExtraPower:
            return ExtraPowerOf(finished);
        case ExperimentStage::TextSlingshot:
            return {.Control = Controls.at(finished), .IsEndless = true};
        case ExperimentStage::TestBackWall:
            conditions.BackWallZ = BackWallAt(BackWallProgress(finished));
            conditions.Message =
                Format("Test Bounciness and moved back wall\nThrow: {0}, bounce: {1}, back wall progress: {2}", number,
                       conditions.PinTopBounciness, BackWallProgress(finished));
            return conditions;
        case ExperimentStage::TestWallBounciness: {
            // The last two throws of each four get bouncy walls, so both kinds of wall meet both
            // kinds of pins.
            const bool isBouncy = finished % 4 > 1;
            if (isBouncy) MakeWallsBouncy(conditions, 0.3001f);
            conditions.Message = Format("Test Bounciness pin and walls\nThrow: {0}, bounce: {1}, walls: {2}", number,
                                        conditions.PinTopBounciness, isBouncy ? "increased" : "default");
            return conditions;
        }
        case ExperimentStage::TestBackWallAndWallBounciness: {
            // The second eight throws repeat the pins and wall positions of the first eight with
            // bouncy walls, so the 16 throws cover each combination once.
            const bool isBouncy = finished > 7;
            if (isBouncy) MakeWallsBouncy(conditions, 0.2001f);
            conditions.BackWallZ = BackWallAt(BackWallProgress(finished));
            conditions.Message = Format(
                "Test Bounciness pin and walls and moved back wall\nThrow: {0}, bounce: {1}, back wall progress: {2}, "
                "wall bounciness: {3}",
                number, conditions.PinTopBounciness, BackWallProgress(finished), isBouncy ? "increased" : "default");
            return conditions;
        }
    }
    return {};
}

}    // namespace Experiment
