#include "engine/core/content.h"

#include <filesystem>

namespace Engine {

namespace {
std::filesystem::path FindFolder() {
    std::error_code failed;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", failed);
    for (const auto& start : {std::filesystem::current_path(failed), program.parent_path()})
        for (auto folder = start; !folder.empty(); folder = folder.parent_path()) {
            if (std::filesystem::is_directory(folder / "content", failed)) return folder / "content";
            if (folder == folder.root_path()) break;
        }
    return "content";
}
}    // namespace

std::string ContentPath(std::string_view file) {
    static const std::filesystem::path folder = FindFolder();
    return (folder / file).string();
}

}    // namespace Engine
