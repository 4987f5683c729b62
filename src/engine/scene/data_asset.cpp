#include "engine/scene/data_asset.h"

#include <filesystem>
#include <fstream>
#include <sstream>

namespace Engine {

namespace {

std::string& Folder() {
    static std::string folder = "content";
    return folder;
}

}    // namespace

const std::string& ContentFolder() { return Folder(); }
void SetContentFolder(std::string folder) { Folder() = std::move(folder); }

std::optional<std::string> ReadDataAsset(const std::string& path) {
    constexpr std::string_view Root = "Assets/";
    const std::filesystem::path below = path.starts_with(Root) ? path.substr(Root.size()) : path;
    std::ifstream file(std::filesystem::path(Folder()) / std::filesystem::path(below).replace_extension(".json"));
    if (!file) return std::nullopt;
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

}    // namespace Engine
