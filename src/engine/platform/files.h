#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// Where the game keeps its data between runs. Tests and second clients set their own.
const std::string& PersistentFolder();
void SetPersistentFolder(std::string folder);

namespace Files {

enum class Access { Anybody, OwnerOnly };

/// The whole content, or none when there is no such file. Throws Error when it cannot be read.
std::optional<std::string> Read(const std::string& path);

/// Replaces the file at once and whole, and makes missing folders. Throws Error when that fails; the
/// old file is then as it was.
void Write(const std::string& path, std::string_view data, Access access = Access::Anybody);

}    // namespace Files
}    // namespace Engine

namespace Files = Engine::Files;
