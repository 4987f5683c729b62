#include "foundation/resources/package_installer.h"

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/platform/hash.h"
#include "engine/scene/data_asset.h"
#include "foundation/files/persistent_data_path.h"
#include "foundation/resources/resource_index.h"

namespace AssetBundles {
namespace {

std::string ReadWhole(const std::string& path) {
    std::optional<std::string> text = Files::Read(path);
    if (!text) throw Error("it is missing");
    return std::move(*text);
}

void Install(const std::string& packaged, const std::string& copy) {
    const std::string text = ReadWhole(packaged), hash = ReadWhole(packaged + ".hash");
    if (Engine::Md5(text) != hash) throw Error("it is damaged");
    if (Files::Read(copy) == text && Files::Read(copy + ".hash") == hash) return;
    Files::Write(copy, text);
    Files::Write(copy + ".hash", hash);
}

}    // namespace

void InstallDocuments() {
    const std::string package = Engine::PackageFolder() + "/" + Paths::RESOURCES_BUILD_PATH + "/";
    const std::string data = PersistentDataPath::persistentDataPath().OrEmpty() + "/";
    const std::pair<std::string, const char*> documents[] = {
        {Paths::InBundles(Paths::RUNTIME_INFO_FILE_NAME), Paths::RUNTIME_INFO_FILE_NAME},
        {Paths::InBundles(Paths::BUNDLES_FILE_NAME), Paths::BUNDLES_FILE_NAME},
        {Paths::InArchives(Paths::ARCHIVES_FILE_NAME), Paths::ARCHIVES_FILE_NAME}};
    for (const auto& [path, name] : documents) {
        try {
            Install(package + path, data + name);
        } catch (const std::exception& error) {
            LogError("resources", name, " of the package is not installed: ", error.what());
        }
    }
}

}    // namespace AssetBundles
