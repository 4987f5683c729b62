#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/text.h"

/// Downloaded data lies in the first folder that is usable on this device. Saving never throws, and a
/// failure leaves what was there.
namespace PersistentDataPath {

const std::vector<std::string>& persistentDataPaths();    // the usable ones, best first
Text persistentDataPath();                                // the best one, or none

/// "/" and the components, when that is a folder one can write to. It is made when only itself is missing.
Text GetPersistentDataPath(const std::vector<std::string>& components);
bool IsDirectoryWritable(const std::string& path);

bool FileExists(const std::string& path, std::string_view relativePath);
Text GetPersistentFile(std::string_view relativePath);    // where it lies, or none

/// Writes where the file already is, else into the first folder that takes it.
bool SaveData(std::string_view relativePath, std::string_view data);
bool SaveData(std::string_view relativePath, std::string_view data, std::size_t pathIndex);    // from this folder on

}    // namespace PersistentDataPath
