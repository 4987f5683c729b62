#pragma once

#include "engine/ui/image.h"

namespace Kit {

/// White shapes that take a tint. The panel, the pill, the shadow and the ring stretch without distorting their
/// corners.
enum class Shape {
    Panel,
    Pill,    // round at both ends
    Shadow,
    Ring,
    Glow,    // brightest in its middle
    Cross,
    Check,
    Arrow,
    Hand
};
const Ref<Engine::Sprite>& ShapeOf(Shape shape);

/// On the object itself.
Ref<Engine::Image> AddShape(Engine::SceneObject& object, Shape shape, Engine::Color tint);

}    // namespace Kit
