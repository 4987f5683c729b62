#pragma once

#include <string>
#include <string_view>

#include "engine/animation/animator.h"

/// The figures of the bowlers that players can own. Their templates carry a Game::CharacterRoot.
namespace BowlerFigures {

/// Where the catalogue keeps the template of a character item.
std::string PathOf(std::string_view character);

const Ref<Engine::AnimatorTable>& MatchTable();    // triggers "Aim", "Happy", "Sad"
const Ref<Engine::AnimatorTable>& MenuTable();     // "Call", "Idle 2"

}    // namespace BowlerFigures
