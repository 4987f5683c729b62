#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/date_time.h"

// Configs keep some lists, numbers and dates as text.
namespace Shared::Messages::Configs {

/// The parts between the separators, without the empty ones.
std::vector<std::string> FilledParts(std::string_view text, char separator);

/// Throws unless the whole text, blanks at its ends aside, is a 32-bit number.
int32_t ParseInt(std::string_view text);

/// "2026-05-31 18:00:00", "5/31/2026 6:00 PM", "31 May 2026" or "2026-05-31T20:00:00+02:00"; UTC unless it names an
/// offset.
DateTime ParseDateTime(std::string_view text);

}    // namespace Shared::Messages::Configs
