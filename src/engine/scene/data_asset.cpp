#include "engine/scene/data_asset.h"

#include <filesystem>
#include <fstream>
#include <sstream>

namespace Engine {

namespace {

/// In the working folder, beside the program, or above one of them.
std::string FindFolder() {
    std::error_code failed;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", failed);
    for (const auto& start : {std::filesystem::current_path(failed), program.parent_path()})
        for (auto folder = start; !folder.empty(); folder = folder.parent_path()) {
            if (std::filesystem::is_directory(folder / "content", failed)) return (folder / "content").string();
            if (folder == folder.root_path()) break;
        }
    return "content";
}

std::string& Folder() {
    static std::string folder = FindFolder();
    return folder;
}

}    // namespace

const std::string& ContentFolder() { return Folder(); }
void SetContentFolder(std::string folder) { Folder() = std::move(folder); }

std::string ContentPath(const std::string& path) {
    constexpr std::string_view Root = "Assets/";
    return (std::filesystem::path(Folder()) / (path.starts_with(Root) ? path.substr(Root.size()) : path)).string();
}

std::optional<std::string> ReadDataAsset(const std::string& path) {
    std::ifstream file(std::filesystem::path(ContentPath(path)).replace_extension(".json"));
    if (!file) return std::nullopt;
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

}    // namespace Engine
