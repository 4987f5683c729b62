#pragma once

#include "common/services.h"
#include "engine/core/text.h"

namespace Kit {
class BallOnStage;
}

namespace UISystem {

/// Paints a ball as it looks on the lane. False when the id is none of a ball: then it is hidden.
bool ShowBall(const Client::Services& services, const Text& ballId, Kit::BallOnStage& ball);

}    // namespace UISystem
