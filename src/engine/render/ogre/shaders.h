#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// How one named shader is drawn. Names of values in the sources are those that materials set.
struct ShaderSource {
    enum class Blend { None, ByOpacity, Additive };

    std::string Name;
    std::string Fragment;                 // below the common head
    std::vector<std::string> Textures;    // in the order of the texture units
    Blend Blends = Blend::None;
    bool HasTwoSides = false;
};

const ShaderSource& FindShaderSource(std::string_view name);    // the plain one for a name without a source

extern const std::string_view VertexSource;    // of all shaders
extern const std::string_view FragmentHead;

}    // namespace Engine
