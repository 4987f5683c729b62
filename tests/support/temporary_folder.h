#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/platform/files.h"

/// The game's persistent folder for one test: empty at the start, gone at the end.
class TemporaryFolder {
public:
    TemporaryFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "bowling-XXXXXX").string();
        Path = mkdtemp(name.data());
        Engine::SetPersistentFolder(Path);
    }
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(Path, ignored);
        Engine::SetPersistentFolder(_before);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;

    std::string Path;

private:
    std::string _before = Engine::PersistentFolder();
};
