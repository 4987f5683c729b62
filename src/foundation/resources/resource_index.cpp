#include "foundation/resources/resource_index.h"

#include "engine/core/device_facts.h"

namespace AssetBundles {

const BundleBall* BundleBallIndex::BallByName(const std::string& name) const {
    for (auto ball = Balls.rbegin(); ball != Balls.rend(); ++ball)
        if (ball->Name == name) return &*ball;
    return nullptr;
}

std::uint64_t RuntimeAssetBundlesInfo::SizeOf(const std::string& name, ResourceFileType type) const {
    if (type == ResourceFileType::AssetBundle) return Bundles ? (*Bundles)[name].Size : 0;
    return Archives && Archives->ArchivesIndex ? (*Archives->ArchivesIndex)[name].Size : 0;
}

Text Paths::GetPlatformName() {
    switch (Engine::Device().Platform) {
        case DevicePlatform::Android:
            return "Android";
        case DevicePlatform::Ios:
            return "iOS";
        case DevicePlatform::Desktop:
            break;
    }
    return nullptr;
}
std::string Paths::InBundles(const std::string& file) {
    return "AssetBundles/" + GetPlatformName().OrEmpty() + "/" + file;
}
std::string Paths::InArchives(const std::string& file) { return "Archives/" + file; }
std::string Paths::Of(const std::string& name, ResourceFileType type) {
    return type == ResourceFileType::AssetBundle ? InBundles(name) : InArchives(name + ".zip");
}

bool Paths::IsPlainName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of("/\\") == std::string::npos;
}

}    // namespace AssetBundles

using namespace AssetBundles;
RECORDS((ResourceFileInfo), (ResourceFileInfoIndex), (AssetBundleManifest), (BundleInfo), (BundleInfoIndex),
        (ArchivesInfo), (StartupResourceFilesInfo), (BundleBall), (BundleBallIndex), (AssetBundleMapping),
        (AssetBundleIndex), (AssetsIndex), (RuntimeAssetBundlesInfo))
