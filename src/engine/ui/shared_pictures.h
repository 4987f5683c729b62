#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/rect.h"
#include "engine/render/picture.h"

namespace Engine {

/// Letters and small pictures share a few big pictures, so that a whole window is drawn in few steps.
class SharedPictures {
public:
    struct Place {
        Ref<Picture> Source;
        Rect Area;    // pixels, y downwards
    };
    static Place Add(int width, int height, const std::vector<std::uint32_t>& pixels);
    /// One white spot for plain areas.
    static const Place& White();
};

}    // namespace Engine
