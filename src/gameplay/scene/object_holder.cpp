/*
 * Gives callers the ball's scene object, or null without a ball.
 */
#include "gameplay/scene/object_holder.h"

#include "gameplay/ball/ball.h"

namespace Game {

SceneObject* ObjectHolder::BallObject() const { return Ball ? &Ball->Host() : nullptr; }

}    // namespace Game
