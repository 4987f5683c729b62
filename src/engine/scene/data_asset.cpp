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
std::string& Package() {
    std::error_code failed;
    static std::string folder = std::filesystem::read_symlink("/proc/self/exe", failed).parent_path().string();
    return folder;
}
std::vector<std::string>& Additions() {
    static std::vector<std::string> folders;
    return folders;
}

}    // namespace

const std::string& ContentFolder() { return Folder(); }
void SetContentFolder(std::string folder) {
    Folder() = std::move(folder);
    Additions().clear();
}
void AddContentFolder(std::string folder) { Additions().push_back(std::move(folder)); }

const std::string& PackageFolder() { return Package(); }
void SetPackageFolder(std::string folder) { Package() = std::move(folder); }

std::string ContentPath(const std::string& path) {
    constexpr std::string_view Root = "Assets/";
    const std::string name = path.starts_with(Root) ? path.substr(Root.size()) : path;
    for (auto folder = Additions().rbegin(); folder != Additions().rend(); ++folder)
        if (const auto file = std::filesystem::path(*folder) / name; std::filesystem::exists(file))
            return file.string();
    return (std::filesystem::path(Folder()) / name).string();
}

std::optional<std::string> ReadDataAsset(const std::string& path) {
    std::ifstream file(ContentPath(std::filesystem::path(path).replace_extension(".json").string()));
    if (!file) return std::nullopt;
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

}    // namespace Engine
