#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animator.h"

namespace Engine {
class Picture;
}

/// The figures of the bowlers that players can own. Their templates carry a Game::CharacterRoot.
namespace BowlerFigures {

/// Where the catalogue keeps the template of a character item.
std::string PathOf(std::string_view character);
/// What is painted on the character's head and shirt at first; the same for all his figures.
std::vector<Ref<Engine::Picture>> PicturesOf(std::string_view character);

const Ref<Engine::AnimatorTable>& MatchTable();    // triggers "Aim", "Happy", "Sad"
const Ref<Engine::AnimatorTable>& MenuTable();     // "Call", "Idle 2"

}    // namespace BowlerFigures
