#include "engine/scene/data_asset.h"

namespace Engine {

std::optional<std::string> ReadDataAsset(const std::string& path) {
    auto file = FindContent(path);
    if (!file) file = FindContent(path + ".asset");    // built-in ones are asked for without an ending
    return file ? std::optional(std::string(file->Read().Bytes)) : std::nullopt;
}

}    // namespace Engine
