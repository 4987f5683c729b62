#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Where a file of the game's own content lies: pictures, sounds, tables. The folder `content` stands in
/// the working folder, beside the program or above it.
std::string ContentPath(std::string_view file);

}    // namespace Engine

using Engine::ContentPath;
