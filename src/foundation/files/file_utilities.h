#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/text.h"

/// Paths and folders, for the tools that prepare the game's content.
namespace FileUtilities {

// Paths.
std::string CombinePathes(std::string path1, std::string_view path2);    // with exactly one '/' between them
std::string GetFullPathToPersistentStorage(std::string_view fileName);
std::string RemoveExtension(std::string_view fileName);    // and the folders
/// What follows the folder and its separator; throws Error for a path outside it.
std::string GetInnerPath(std::string_view path, std::string_view targetFolder);
/// Whether a name from outside leads to something within the folder that it is looked up in.
bool StaysInside(std::string_view name);

// Folders.
bool IsDirectoryExist(const std::string& path);
void CreateDirectory(const std::string& path);    // with those above it
/// The names of its files, sorted, that match a pattern such as "ball_*.png". None when it is not there.
std::vector<std::string> GetAllFileNamesFromDirectory(const std::string& path, const std::string& pattern = "*");
/// The paths of its files and of those in all folders below, sorted.
std::vector<std::string> GetAllFilesBelow(const std::string& path);
/// Not those in folders below. Files of the same name are replaced.
void CopyAllFilesFromDirectories(const std::string& sourcePath, const std::string& targetPath);

// Files.
bool IsFileExist(const std::string& fullPath);
std::int64_t GetFileSize(const std::string& path);    // bytes; -1 when it is not there
std::string ComputeHash(const std::string& path);     // MD5; throws Error when it cannot be read
Text GetFileSha256(const std::string& path);          // none when it is not there

}    // namespace FileUtilities

namespace Utilities::DataWriter {

/// Replaces the file and makes its folder.
void WriteTextInFile(std::string_view data, const std::string& path);
std::string ReadTextFromFile(const std::string& path);    // throws Error when there is none

}    // namespace Utilities::DataWriter
