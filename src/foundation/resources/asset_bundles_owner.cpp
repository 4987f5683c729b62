/*
 * Lays down where bundles and archives lie and turns their names into paths and addresses.
 * Paths::Of gives the place below the content root, and the owner's item methods put the package
 * folder, its address or the server's address before it, so package and server must share one
 * layout. Bundles are kept in a folder for each platform, archives in one common folder.
 */
#include "foundation/resources/asset_bundles_owner.h"

#include "engine/core/type_name.h"
#include "engine/scene/content.h"

namespace AssetBundles {
namespace {

std::string Joined(const char* folder, const std::string& name) { return std::string(folder) + "/" + name; }

}    // namespace

std::string Paths::RootStreamingPath() { return Engine::PackageFolder() + "/" + RESOURCES_BUILD_PATH; }
std::string Paths::AssetBundlesStreamingPath() {
    return RootStreamingPath() + "/" + Joined(ASSET_BUNDLES_FOLDER_NAME, GetPlatformName().OrEmpty());
}
std::string Paths::ArchivesStreamingPath() { return RootStreamingPath() + "/" + ARCHIVES_FOLDER_NAME; }

std::string Paths::AssetBundlesOutputPath() {
    return Joined(RESOURCES_BUILD_PATH, Joined(ASSET_BUNDLES_FOLDER_NAME, GetPlatformName().OrEmpty()));
}
std::string Paths::StartupBundlesOutputPath() {
    return Joined(STARTUP_ASSET_BUNDLES_FOLDER_NAME, GetPlatformName().OrEmpty());
}
std::string Paths::ArchivesOutputPath() { return Joined(RESOURCES_BUILD_PATH, ARCHIVES_FOLDER_NAME); }

Text Paths::GetPlatformName() { return GetPlatformForAssetBundles(Engine::Device().Platform); }
Text Paths::GetPlatformForAssetBundles(DevicePlatform platform) {
    switch (platform) {
        case DevicePlatform::Android:
            return "Android";
        case DevicePlatform::Ios:
            return "iOS";
        case DevicePlatform::Desktop:
            // Has no bundles of its own, so the result is none; callers that build a path turn
            // this into an empty folder name.
            break;
    }
    return nullptr;
}

// The archive "maps" gives "Archives/maps.zip"; the bundle "ui" gives "AssetBundles/Android/ui" on
// Android.
std::string Paths::Of(const std::string& name, ResourceFileType type) {
    if (type == ResourceFileType::Archive) return Joined(ARCHIVES_FOLDER_NAME, name + ".zip");
    return Joined(ASSET_BUNDLES_FOLDER_NAME, Joined(GetPlatformName().OrEmpty().c_str(), name));
}

// Refuses both kinds of slash on each platform, so a name can't lead into or out of a folder.
// "a..b" passes, while "..", "../a" and an empty name do not.
bool Paths::IsPlainName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of("/\\") == std::string::npos;
}

std::string IAssetBundlesOwner::LocalItemURL(const std::string& name, ResourceFileType type) const {
    return LocalURL(Paths::Of(name, type));
}
std::string IAssetBundlesOwner::LocalItemPath(const std::string& name, ResourceFileType type) const {
    return LocalPath(Paths::Of(name, type));
}
std::string IAssetBundlesOwner::RemoteItemURL(const std::string& name, ResourceFileType type) const {
    return RemoteURL(Paths::Of(name, type));
}
std::string IAssetBundlesOwner::RelativeItemURL(const std::string& name, ResourceFileType type) const {
    return RelativeURL(Paths::Of(name, type));
}

Operations::AssetBundlesManagerOperation::AssetBundlesManagerOperation(IAssetBundlesOwner& owner, std::string name)
    : Owner(owner) {
    // The manager registers running operations under this name, so it has to tell them apart.
    SetName(std::move(name));
}
std::string Operations::AssetBundlesManagerOperation::ToString() const {
    // typeid sees the actual derived class. Template arguments are cut off at '<', and without one
    // find gives npos and the whole name stays, as in "BundleBallLoadOperation(maps)".
    const std::string& type = ShortTypeName(typeid(*this));
    return type.substr(0, type.find('<')) + "(" + Name() + ")";
}

}    // namespace AssetBundles
