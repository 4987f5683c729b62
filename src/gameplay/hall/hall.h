#pragma once

#include "engine/render/drawn.h"
#include "engine/scene/scene_object.h"

/// What there is to see around a throw: the hall, pins and balls. Everything here is looks; bodies and
/// behaviour are added by the scene that uses it.
namespace Gameplay::Hall {

struct Style;

/// The whole hall with the neighbours' pins, below the parent. From then on things that move are lit by it.
Ref<SceneObject> Build(const Style& style, SceneObject* parent = nullptr);

/// Gives them their shape, their paint and their soft shadow on the floor.
void DressPin(Engine::Model& pin);
void DressBall(Engine::Model& ball);
// Objects that go where the ball goes.
void AddBallShadow(SceneObject& shadow);
void AddCriticalGlow(SceneObject& glow);    // of a ball that will hit harder; seen while the object is active
/// A rail along either edge of the lane, for beginners. The object is switched on and off with what it bounces off.
void DressBorders(SceneObject& borders);
/// What flares up around the player's pins when the ball comes down; its materials take "_BallImpact".
Ref<Engine::Model> AddDeckGlow(SceneObject& parent);

const Ref<Mesh>& PinMesh();     // stands on its origin, 0.381 m high
const Ref<Mesh>& BallMesh();    // about its origin, 0.1085 m in radius

}    // namespace Gameplay::Hall
