#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "common/vocabulary.h"
#include "engine/ui/label.h"
#include "foundation/scheduling/game_timer.h"
#include "foundation/util/format.h"

namespace UISystem {

/// "1h : 5m", in the last hour "59m : 3s".
inline std::string CountdownText(std::int64_t seconds) {
    if (seconds >= 3600) return Format(Game::Vocabulary::TIMER_HOURS_MINUTES_FORMAT, seconds / 3600, seconds / 60 % 60);
    return Format(Game::Vocabulary::TIMER_MINUTES_SECONDS_FORMAT, seconds / 60, seconds % 60);
}

/// The same without whole days.
inline std::string ClockText(std::int64_t seconds) { return CountdownText(seconds % (24 * 3600)); }

/// Days, hours and minutes, each in a label of its own.
inline void ShowDaysLeft(const GameTimerExtention& time, const std::vector<Handle<Engine::Label>>& labels) {
    const int parts[] = {time.DaysLeft, time.HoursLeft, time.MinutesLeft};
    for (std::size_t i = 0; i < labels.size(); ++i) labels[i]->SetText(Format("{0:00}", parts[i]));
}

/// "24h", "1.5h", "30s"; nothing for no time.
inline std::string DurationText(std::int64_t seconds) {
    if (seconds <= 0) return "";
    if (seconds >= 3600) return Format("{0}h", double(seconds) / 3600);
    return seconds >= 60 ? Format("{0}m", double(seconds) / 60) : Format("{0}s", seconds);
}

}    // namespace UISystem
