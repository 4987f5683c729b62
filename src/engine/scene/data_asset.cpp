#include "engine/scene/data_asset.h"

#include <filesystem>

#include "engine/scene/runtime.h"

namespace Engine {

std::optional<std::string> ReadDataAsset(const std::string& path) {
    auto file = FindContent(path);
    if (!file) file = FindContent(path + ".asset");    // built-in ones are asked for without an ending
    return file ? std::optional(std::string(file->Read().Bytes)) : std::nullopt;
}

void RefuseDataAsset(const std::string& path, AssetOrigin origin, const std::exception& error) {
    // By its place in the project: what the game reads is a copy, or packed.
    const auto file = std::filesystem::path(ContentPath(path)).lexically_relative(ContentFolder());
    const std::string reason =
        "content/" + std::filesystem::path(file).replace_extension(".json").string() + ": " + error.what();
    if (origin == AssetOrigin::Content && Runtime::IsRunning()) Runtime::Current().GiveUp(reason);
    throw Error(reason);
}

}    // namespace Engine
