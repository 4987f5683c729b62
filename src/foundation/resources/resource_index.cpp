/*
 * Answers lookups in the content documents: the sizes and hashes of files, the balls that group
 * them, the bundle that holds an asset, and what is shipped with the game. Lookups of unknown
 * names give empty values instead of failing, so callers have to tell a blank hash or a size of
 * zero from a real answer. Two of the documents are parsed here from JSON, and the startup one can
 * also be written back.
 */
#include "foundation/resources/resource_index.h"

#include <algorithm>

#include "engine/core/json.h"
#include "engine/platform/files.h"
#include "engine/scene/data_asset.h"
#include "foundation/util/format.h"

namespace AssetBundles {
namespace {

const RegisterDataAsset<AssetBundleManifest> manifest{Engine::AssetOrigin::Server};

}    // namespace

std::string SoundsInfoIndices::ToString() const {
    // An index that was never set counts as 0, so three banks and no streamed index print as
    // SoundBanksIndex=3, StreamedSoundsIndex=0.
    const auto count = [](const Ref<ResourceFileInfoIndex>& index) { return index ? index->Count() : 0; };
    return Format("SoundsInfoIndices(SoundBanksIndex={0}, StreamedSoundsIndex={1})", count(SoundBanksIndex),
                  count(StreamedSoundsIndex));
}

// ---------------------------------------------------------------- ResourceFilesInfo

void ResourceFilesInfo::SetResourceFileInfoIndex(Ref<ResourceFileInfoIndex> index, ResourceFileType type) {
    _resourceIndices[type] = std::move(index);
}
BundleInfo ResourceFilesInfo::GetBundleInfo(const std::string& bundleName) const {
    return _bundles ? (*_bundles)[bundleName] : BundleInfo{};
}
ResourceFileInfo ResourceFilesInfo::GetResourceFileInfo(const std::string& key, ResourceFileType type) const {
    const auto index = _resourceIndices.find(type);
    // Both tests are needed: a type may have no entry, or an entry that was set to a null index.
    return index != _resourceIndices.end() && index->second ? (*index->second)[key] : ResourceFileInfo{};
}
std::string ResourceFilesInfo::GetFileHash(const std::string& key, ResourceFileType type) const {
    // BundleInfo carries no hash, so this looks only in the indices set by type, even for
    // AssetBundle.
    return GetResourceFileInfo(key, type).Hash;
}
std::uint64_t ResourceFilesInfo::GetFileSize(const std::string& key, ResourceFileType type) const {
    // Bundle sizes have an index of their own, apart from the indices by type. An unknown file
    // gives 0.
    return type == ResourceFileType::AssetBundle ? GetBundleInfo(key).Size : GetResourceFileInfo(key, type).Size;
}

// ---------------------------------------------------------------- balls and assets

BundleBall BundleBallIndex::BallByName(const std::string& name) const {
    // Searched from the back, so a later ball overrides an earlier one: among A, B, A the name A
    // gives the third. The caller gets a copy.
    const auto ball = std::find_if(Balls.rbegin(), Balls.rend(), [&](const BundleBall& b) { return b.Name == name; });
    return ball == Balls.rend() ? BundleBall{} : *ball;
}

std::string AssetsIndex::AssetBundleContainingAsset(const std::string& asset) const {
    return assetToAssetBundleIndex ? (*assetToAssetBundleIndex)[asset].BundleName : "";
}
List<AssetBundleMapping> AssetsIndex::AllAssets() const {
    return assetToAssetBundleIndex ? assetToAssetBundleIndex->values : List<AssetBundleMapping>();
}
void AssetsIndex::Fill(const List<AssetBundleMapping>& mapping) {
    // Replaces the whole index; earlier mappings are not merged in.
    assetToAssetBundleIndex = Make<AssetBundleIndex>(mapping);
}

Ref<RuntimeAssetBundlesInfo> RuntimeAssetBundlesInfo::Parse(const std::string& json) {
    // Skipping unknown keys lets a document with additional fields still load. AllResourceFiles
    // and FilesInfo are not among the FIELDS and have to be filled separately.
    return FromJson<RuntimeAssetBundlesInfo>(json, Engine::UnknownKeys::Skip);
}

// ---------------------------------------------------------------- StartupResourceFilesInfo

StartupResourceFilesInfo::StartupResourceFilesInfo() {
    // Both indices are made up front because GetCollectionByType dereferences them without a
    // check.
    bundles = Make<ResourceFileIndex>();
    archives = Make<ResourceFileIndex>();
}
Ref<StartupResourceFilesInfo> StartupResourceFilesInfo::Parse(const std::string& content) {
    return FromJson<StartupResourceFilesInfo>(content, Engine::UnknownKeys::Skip);
}
void StartupResourceFilesInfo::Save(const std::string& path) const { Files::Write(path, ToJson(*this)); }

StartupResourceFilesInfo::ResourceFileIndex& StartupResourceFilesInfo::GetCollectionByType(
    ResourceFileType type) const {
    switch (type) {
        case ResourceFileType::AssetBundle:
            return *bundles;
        case ResourceFileType::Archive:
            return *archives;
    }
    throw Error(Format("{0} is not supported", EnumName(type)));
}
bool StartupResourceFilesInfo::IsResourceFileAvailable(const std::string& name, ResourceFileType type,
                                                       const std::string& hash) const {
    // The blank test matters: an unknown name yields an entry with an empty hash, so a blank hash
    // would match it and a file that was not shipped would count as available.
    return !hash.empty() && GetCollectionByType(type)[name].Hash == hash;
}

}    // namespace AssetBundles

using namespace AssetBundles;
using Startup = StartupResourceFilesInfo;
RECORDS((AssetBundleManifest::Bundle), (AssetBundleManifest::BundleIndex), (AssetBundleManifest), (BundleInfo),
        (BundleInfoIndex), (ResourceFileInfo), (ResourceFileInfoIndex), (ArchivesInfo), (SoundsInfoIndices),
        (BundleBall), (BundleBallIndex), (AssetBundleMapping), (AssetBundleIndex), (AssetsIndex),
        (RuntimeAssetBundlesInfo), (Startup::ResourceFile), (Startup::ResourceFileIndex), (Startup))
