#include "match_flow/presentation/object_holder.h"

namespace Game {

/// Asks the handle's mark, so that whoever only wants the ball's place needs nothing of its physics.
SceneObject* ObjectHolder::BallObject() const {
    const Engine::WeakMark* mark = Ball.Identity();
    const auto* ball = mark ? dynamic_cast<Component*>(mark->Target) : nullptr;
    return ball && ball->HasHost() ? &ball->Host() : nullptr;
}

}    // namespace Game
