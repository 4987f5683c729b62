#include "foundation/files/file_utilities.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/error.h"
#include "engine/platform/files.h"
#include "engine/platform/hash.h"
#include "foundation/logging/logger.h"

namespace fs = std::filesystem;
using ToolLog = void (*)(std::string_view sender, std::string_view message);
static constexpr ToolLog Say = Toolbox::Debugging::Logger::Log;

std::string FileUtilities::CombinePathes(std::string path1, std::string_view path2) {
    if (path1.ends_with('\\')) path1.back() = '/';
    if (!path1.ends_with('/')) path1 += '/';
    return path1.append(path2);
}
std::string FileUtilities::GetFullPathToPersistentStorage(std::string_view fileName) {
    return CombinePathes(Engine::PersistentFolder(), fileName);
}
std::string FileUtilities::RemoveExtension(std::string_view fileName) { return fs::path(fileName).stem().string(); }

std::string FileUtilities::GetInnerPath(std::string_view path, std::string_view targetFolder) {
    std::string_view inner = path;
    if (path.starts_with(targetFolder)) inner.remove_prefix(targetFolder.size());
    const bool isBelow = targetFolder.ends_with('/') || inner.empty() || inner[0] == '/' || inner[0] == '\\';
    if (!path.starts_with(targetFolder) || !isBelow)
        throw Error(Format("Path {0} doesn't belong to folder {1}", path, targetFolder));
    if (inner.starts_with('/') || inner.starts_with('\\')) inner.remove_prefix(1);
    return std::string(inner);
}

bool FileUtilities::StaysInside(std::string_view name) {
    const fs::path path(name);
    return !path.empty() && path.is_relative() && std::ranges::find(path, "..") == path.end();
}

bool FileUtilities::IsDirectoryExist(const std::string& path) { return fs::is_directory(path); }

void FileUtilities::CreateDirectory(const std::string& path) {
    if (path.empty() || fs::is_directory(path)) return;
    CreateDirectory(fs::path(path).parent_path().string());
    Say("", "Creating directory " + path);
    fs::create_directory(path);
}

std::vector<std::string> FileUtilities::GetAllFileNamesFromDirectory(const std::string& path,
                                                                     const std::string& pattern) {
    std::vector<std::string> names;
    if (!fs::is_directory(path)) return names;
    for (const auto& entry : fs::directory_iterator(path)) {
        const std::string name = entry.path().filename().string();
        if (entry.is_regular_file() && fnmatch(pattern.c_str(), name.c_str(), 0) == 0) names.push_back(name);
    }
    std::ranges::sort(names);
    return names;
}

std::vector<std::string> FileUtilities::GetAllFilesBelow(const std::string& path) {
    std::vector<std::string> files;
    if (!fs::is_directory(path)) return files;
    for (const auto& entry : fs::recursive_directory_iterator(path))
        if (entry.is_regular_file()) files.push_back(entry.path().string());
    std::ranges::sort(files);
    return files;
}

void FileUtilities::CopyAllFilesFromDirectories(const std::string& sourcePath, const std::string& targetPath) {
    CreateDirectory(targetPath);
    Say("", sourcePath + " " + targetPath);
    if (!fs::is_directory(sourcePath)) return Say("", "Source path does not exist!");
    for (const std::string& name : GetAllFileNamesFromDirectory(sourcePath))
        fs::copy_file(CombinePathes(sourcePath, name), CombinePathes(targetPath, name),
                      fs::copy_options::overwrite_existing);
}

bool FileUtilities::IsFileExist(const std::string& fullPath) { return fs::is_regular_file(fullPath); }
std::int64_t FileUtilities::GetFileSize(const std::string& path) {
    return IsFileExist(path) ? static_cast<std::int64_t>(fs::file_size(path)) : -1;
}
std::string FileUtilities::ComputeHash(const std::string& path) {
    return Engine::Md5(Utilities::DataWriter::ReadTextFromFile(path));
}
Text FileUtilities::GetFileSha256(const std::string& path) {
    const std::optional<std::string> data = path.empty() ? std::nullopt : Files::Read(path);
    return data ? Text(Engine::Sha256(*data)) : Text();
}

void Utilities::DataWriter::WriteTextInFile(std::string_view data, const std::string& path) {
    Files::Write(path, data);
    Say("", "data has been written to " + path);
}
std::string Utilities::DataWriter::ReadTextFromFile(const std::string& path) {
    std::optional<std::string> text = Files::Read(path);
    if (!text) throw Error("there is no file " + path);
    return std::move(*text);
}
