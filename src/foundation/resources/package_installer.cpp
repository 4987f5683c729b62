/*
 * Copies three documents of the package, each with its hash, into the data folder, where the
 * document loads keep their copies. A document is read whole, checked against its MD5 and written
 * only if the copy differs.
 */
#include "foundation/resources/package_installer.h"

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/platform/hash.h"
#include "engine/scene/data_asset.h"
#include "foundation/files/persistent_data_path.h"
#include "foundation/resources/asset_bundles_owner.h"

namespace AssetBundles {
namespace {

std::string ReadWhole(const std::string& path) {
    std::optional<std::string> text = Files::Read(path);
    if (!text) throw Error("it is missing");
    // The move is needed to avoid a copy, since a value inside an optional is not moved out by
    // itself.
    return std::move(*text);
}

void Install(const std::string& packaged, const std::string& copy) {
    const std::string text = ReadWhole(packaged), hash = ReadWhole(packaged + ".hash");
    // Checked before anything is written, so a damaged document leaves the existing copy alone.
    if (Engine::Md5(text) != hash) throw Error("it is damaged");
    // A missing file equals no text, so a copy that lacks its hash is written again.
    if (Files::Read(copy) == text && Files::Read(copy + ".hash") == hash) return;
    Files::Write(copy, text);
    Files::Write(copy + ".hash", hash);
}

}    // namespace

void InstallDocuments() {
    const std::string data = PersistentDataPath::persistentDataPath().OrEmpty() + "/";
    const std::string bundles = Paths::AssetBundlesStreamingPath(), archives = Paths::ArchivesStreamingPath();
    const std::pair<std::string, std::string> documents[] = {{bundles, RuntimeAssetBundlesInfo::FILE_NAME},
                                                             {bundles, BundleInfo::FILE_NAME},
                                                             {archives, ArchivesInfo::ARCHIVES_FILE_NAME}};
    for (const auto& [folder, name] : documents) {
        // Caught inside the loop, so one bad document does not keep the others from being
        // installed.
        try {
            Install(folder + "/" + name, data + name);
        } catch (const std::exception& error) {
            LogError("resources", name, " of the package is not installed: ", error.what());
        }
    }
}

}    // namespace AssetBundles
