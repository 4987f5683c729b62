#pragma once

#include "engine/core/object.h"
#include "engine/core/text.h"

namespace Client {
class EntityTemplatesHolder;
}
namespace Kit {
class BallOnStage;
}

namespace UISystem {

/// Paints a ball as it looks on the lane. False when the id is none of a ball: then it is hidden.
bool ShowBall(const Ref<Client::EntityTemplatesHolder>& templates, const Text& ballId, Kit::BallOnStage& ball);

}    // namespace UISystem
