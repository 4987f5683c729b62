/*
 * Finds the folders that can hold data on this device, and looks up and saves files by their
 * relative path below them. The folders are kept in a static list, best first, which is built when
 * first needed and again when the engine's folder changes. A lookup takes the first hit from the
 * front of that list, so saving has to see to it that no older copy hides the new one. Failed
 * writes are logged and become a false or empty result, which lets the next folder have its turn.
 */
#include "foundation/files/persistent_data_path.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/device_facts.h"
#include "engine/core/guid.h"
#include "engine/platform/files.h"
#include "foundation/logging/logger.h"

namespace fs = std::filesystem;

namespace {

// "a.txt" and "/a.txt" name the same file: both give folder + "/a.txt".
std::string Joined(const std::string& folder, std::string_view relativePath) {
    const bool hasSlash = relativePath.starts_with('/');
    return folder + (hasSlash ? "" : "/") + std::string(relativePath);
}

// Stops at the first usable folder, so the later ones are neither probed nor created.
Text FirstUsable(const std::vector<std::vector<std::string>>& candidates) {
    for (const auto& components : candidates)
        if (Text path = PersistentDataPath::GetPersistentDataPath(components); path.Has()) return path;
    return nullptr;
}

std::vector<std::string> FindPaths() {
    const std::string& id = Device().ApplicationIdentifier;
    // Each group gives one folder at most. A group without a usable one gives a blank entry, which
    // the loop below drops together with duplicates.
    const Text candidates[] = {
        FirstUsable({{"storage", "emulated", "0", "Android", "data", id, "files"}, {"data", "data", id, "files"}}),
        FirstUsable({{"storage", "sdcard0", "Android", "data", id, "files"},
                     {"storage", "sdcard1", "Android", "data", id, "files"},
                     {"mnt", "sdcard", "Android", "data", id, "files"}}),
        Engine::PersistentFolder()};

    std::vector<std::string> paths;
    for (const Text& candidate : candidates)
        if (!candidate.IsBlank() && std::find(paths.begin(), paths.end(), *candidate) == paths.end())
            paths.push_back(*candidate);
    return paths;
}

bool Write(const std::string& path, std::string_view data) {
    try {
        Files::Write(path, data);
        return true;
    } catch (const std::exception& error) {
        Logger::Global().LogWarning("couldn't save data to: " + path);
        Logger::Global().LogException(error);
        return false;
    }
}

/// Gives the path that took the data, or none.
Text WriteToFirst(std::string_view relativePath, std::string_view data, std::size_t pathIndex) {
    const std::vector<std::string>& paths = PersistentDataPath::persistentDataPaths();
    // An index at or past the end tries no folder and ends in the warning and an empty result.
    for (std::size_t i = pathIndex; i < paths.size(); ++i)
        if (const std::string path = Joined(paths[i], relativePath); Write(path, data)) return path;
    Logger::Global().LogWarning("couldn't save data to any persistent data path");
    return nullptr;
}

}    // namespace

namespace PersistentDataPath {

const std::vector<std::string>& persistentDataPaths() {
    static std::string foundFor;
    static std::vector<std::string> paths;
    // An empty list is not kept as an answer: the next call searches again. Callers hold a
    // reference to the static list, whose contents such a search replaces.
    if (paths.empty() || foundFor != Engine::PersistentFolder()) {
        foundFor = Engine::PersistentFolder();
        paths = FindPaths();
    }
    return paths;
}
Text persistentDataPath() {
    const std::vector<std::string>& paths = persistentDataPaths();
    return paths.empty() ? Text() : Text(paths.front());
}

Text GetPersistentDataPath(const std::vector<std::string>& components) {
    std::string path;
    for (const std::string& component : components) path += "/" + component;

    std::error_code ignored;    // what cannot be looked at is not usable
    if (!fs::exists(fs::path(path).parent_path(), ignored)) return nullptr;
    if (!fs::exists(path, ignored)) {
        Logger::Global().LogInfo("creating directory: " + path);
        // A failure needs no check here: the folder is then still missing, and IsDirectoryWritable
        // turns it down.
        fs::create_directory(path, ignored);
    }
    if (IsDirectoryWritable(path)) return path;
    Logger::Global().LogWarning("persistent data path not writable: " + path);
    return nullptr;
}

bool IsDirectoryWritable(const std::string& path) {
    std::error_code failure;
    if (!fs::is_directory(path, failure)) return false;
    // Only a real write shows that the folder takes files. The fresh name keeps the probe from
    // overwriting one that is there.
    const std::string probe = path + "/" + Guid::New().ToText();
    try {
        Files::Write(probe, "");
    } catch (const std::exception&) {
        return false;
    }
    // True only when the probe was there and could be deleted, so a folder that takes files but
    // won't give them up counts as unusable.
    return fs::remove(probe, failure);
}

bool FileExists(const std::string& path, std::string_view relativePath) {
    std::error_code ignored;
    return fs::is_regular_file(Joined(path, relativePath), ignored);
}

Text GetPersistentFile(std::string_view relativePath) {
    if (relativePath.empty()) return nullptr;
    for (const std::string& path : persistentDataPaths())
        if (FileExists(path, relativePath)) return Joined(path, relativePath);
    return nullptr;
}

bool SaveData(std::string_view relativePath, std::string_view data) {
    const Text old = GetPersistentFile(relativePath);
    if (old.Has() && Write(*old, data)) return true;
    const Text written = WriteToFirst(relativePath, data, 0);
    if (!written.Has()) return false;

    std::error_code ignored;    // an old one in a better folder would be found first
    // With the old file in folder 1 and the new one in folder 2, the lookup still gives folder 1,
    // so the old file must go. With the new one in folder 0 the lookup already finds it, and the
    // old file stays.
    if (old.Has() && written != old && GetPersistentFile(relativePath) == old) fs::remove(*old, ignored);
    return true;
}

bool SaveData(std::string_view relativePath, std::string_view data, std::size_t pathIndex) {
    // Looks for no existing copy: one in a folder before pathIndex remains the one that
    // GetPersistentFile finds.
    return WriteToFirst(relativePath, data, pathIndex).Has();
}

}    // namespace PersistentDataPath
