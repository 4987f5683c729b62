#pragma once

#include <cstdint>
#include <map>
#include <string_view>

#include "engine/core/list.h"

/// Numbers and tables that the rules, the recorded turns and the pins agree on. Pins have the indices
/// 0 to 9: the head pin is 0, the back row 6 to 9.
namespace Shared::Messages::Constants {

inline constexpr std::int32_t PIN_COUNT = 10;
inline constexpr std::int32_t FRAME_COUNT = 3;
inline constexpr float PIN_UP_MAX_ANGLE = 5;       // degrees; a pin that leans as far has fallen
inline constexpr float BALL_TOSS_MAX_ANGLE = 9;    // degrees, at a stat of 100
inline constexpr float TURN_DURATION = 25;         // seconds

inline const List<std::int32_t> AllPinsUpIndices{0, 1, 2, 3, 4, 5, 6, 7, 8, 9};

/// Racks of a match: one for each of the frames 1 and 2, and up to three in frame 3.
inline constexpr std::int32_t PIN_LAYOUT_MAX_COUNT = 5;
/// Where each pin stands: tens are the row (4 in front), units the column (4 in the middle).
inline constexpr std::string_view PIN_LAYOUT_DEFAULT_PATTERN = "44,33,35,22,24,26,11,13,15,17";

/// Names of splits by their standing pins, bit i for pin i. Some splits have an empty name.
extern const std::map<std::int32_t, std::string_view> SplitMap;

/// How well a player throws, by the average seconds before a throw. The grade of the last entry that
/// the average does not exceed counts; entries are tried from the top.
struct ReplayQuality {
    float MostSeconds;
    std::int32_t Grade;
};
inline constexpr ReplayQuality ReplayQualityMap[] = {{25, 1}, {20, 2}, {15, 4}, {10, 5}, {5, 3}};

}    // namespace Shared::Messages::Constants
