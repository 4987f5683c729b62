#pragma once

#include <string>

namespace Shared::Messages::Models {
struct MatchData;
}

namespace Game {

/// The score sheet for a terminal.
std::string WriteScoreSheet(const Shared::Messages::Models::MatchData& match);

}    // namespace Game
