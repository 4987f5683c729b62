#include "engine/scene/content.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <set>
#include <sstream>
#include <vector>

#include "engine/core/log.h"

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

struct Added {
    std::mutex Lock;
    std::vector<const ContentSource*> Sources;
};
Added& Additions() {
    static Added additions;
    return additions;
}

}    // namespace

FileData ContentFile::Read() const {
    if (_openFile.empty()) return _data;
    std::ostringstream text;
    if (std::ifstream file{_openFile, std::ios::binary}) text << file.rdbuf();
    const auto whole = std::make_shared<const std::string>(std::move(text).str());
    return {whole, *whole};
}

std::optional<ContentFile> FindContent(std::string_view path) {
    {
        Added& additions = Additions();
        const std::scoped_lock lock(additions.Lock);
        for (auto source = additions.Sources.rbegin(); source != additions.Sources.rend(); ++source)
            if (auto data = (*source)->Find(path)) return ContentFile(std::string(path), std::move(*data));
    }
    std::string file = ContentPath(path);
    if (!std::filesystem::is_regular_file(file)) return std::nullopt;
    return ContentFile(std::string(path), std::move(file));
}

std::optional<ContentFile> NeedContent(std::string_view path) {
    auto file = FindContent(path);
    if (file) return file;
    static std::mutex lock;
    static std::set<std::string, std::less<>> told;
    const std::scoped_lock hold(lock);
    if (told.emplace(path).second) LogError("content", path, " is missing");
    return std::nullopt;
}

void AddContent(const ContentSource& source) {
    const std::scoped_lock lock(Additions().Lock);
    Additions().Sources.push_back(&source);
}
void RemoveContent(const ContentSource& source) {
    const std::scoped_lock lock(Additions().Lock);
    std::erase(Additions().Sources, &source);
}

const std::string& ContentFolder() { return Folder(); }
void SetContentFolder(std::string folder) { Folder() = std::move(folder); }
std::string ContentPath(std::string_view path) {
    constexpr std::string_view Root = "Assets/";
    std::filesystem::path file(path.starts_with(Root) ? path.substr(Root.size()) : path);
    if (file.extension() == ".asset") file.replace_extension(".json");
    return (Folder() / file).string();
}
std::string AssetPathOf(const std::string& file) {
    std::filesystem::path path = std::filesystem::path("Assets") / file;
    if (path.extension() == ".json") path.replace_extension(".asset");
    return path.generic_string();
}

const std::string& PackageFolder() { return Package(); }
void SetPackageFolder(std::string folder) { Package() = std::move(folder); }

}    // namespace Engine
