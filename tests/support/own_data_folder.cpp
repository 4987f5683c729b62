// Tests start as on a new device: what somebody has played here before changes nothing for them.

#include <cstdlib>
#include <filesystem>
#include <string>

namespace {

const class OwnDataFolder {
public:
    OwnDataFolder() {
        if (mkdtemp(_path.data())) setenv("XDG_DATA_HOME", _path.c_str(), 1);
    }
    ~OwnDataFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(_path, ignored);
    }

private:
    std::string _path = (std::filesystem::temp_directory_path() / "bowling-tests-XXXXXX").string();
} ownDataFolder;

}    // namespace
