/*
 * Serves scenes, assets and loose resource files from one of two sources. The bundle-backed source
 * passes most questions to the manager it owns, which its constructor points at a URL and starts,
 * and reads the lists of names out of that manager's info and manifest. The open folder source
 * works straight on files below the content path. Scenes take neither way: they go to the engine's
 * Scenes in both cases.
 */
#include "foundation/resources/bundles_provider.h"

#include <filesystem>

#include "foundation/files/file_utilities.h"
#include "foundation/resources/resource_files_cache.h"

namespace Client {

void IBundlesProvider::LoadLevel(std::string_view levelName, bool additive) { LoadLevelAsync(levelName, additive); }
// Additive keeps the loaded scenes and adds this one; otherwise it goes through Scenes::Load.
// LoadLevel ends up here too and drops the returned operation, so override this one to change
// both.
Ref<SceneLoad> IBundlesProvider::LoadLevelAsync(std::string_view levelName, bool additive) {
    return additive ? Scenes::LoadAdditive(levelName) : Scenes::Load(levelName);
}
void IBundlesProvider::UnloadLevel(std::string_view name) { Scenes::Unload(name); }

// ---------------------------------------------------------------- bundles

AssetBundlesResourceProvider::AssetBundlesResourceProvider(std::string_view URL) {
    _assetBundlesManager->SetURL(URL);
    _assetBundlesManager->Initialize();
}

// Reads the manifest without asking whether it has arrived, so call it only once the manager has
// one.
std::vector<std::string> AssetBundlesResourceProvider::AllBundleNames() const {
    std::vector<std::string> names;
    for (const auto& bundle : *_assetBundlesManager->Manifest()->Bundles) names.push_back(bundle.Name);
    return names;
}

// Null until the manager has its bundle info, so callers must be ready for a missing version.
Text AssetBundlesResourceProvider::Version() const {
    const Ref<AssetBundles::RuntimeAssetBundlesInfo>& info = _assetBundlesManager->AssetBundlesInfo();
    return info ? Text(info->Version) : nullptr;
}

Ref<Operation> AssetBundlesResourceProvider::LoadBundleBall(const std::string& bundleBallName) {
    return _assetBundlesManager->LoadBundleBall(bundleBallName);
}
bool AssetBundlesResourceProvider::IsBundleBallAvailable(const std::string& bundleBallName) const {
    return _assetBundlesManager->IsBundleBallAvailable(bundleBallName);
}

bool AssetBundlesResourceProvider::AssetExists(const std::string& assetName) const {
    return _assetBundlesManager->AssetExists(assetName);
}
Ref<AssetBundle> AssetBundlesResourceProvider::BundleOf(const std::string& assetName) const {
    return _assetBundlesManager->BundleOf(assetName);
}
// The path is compared as a plain prefix, not folder by folder: "ui/icon" also finds
// "ui/icons/a.png". End it with a slash to stay within one folder.
std::vector<std::string> AssetBundlesResourceProvider::AssetsBelow(const std::string& dirPath) const {
    std::vector<std::string> names;
    for (const auto& mapping : _assetBundlesManager->AssetBundlesInfo()->Index.AllAssets().OrEmpty())
        if (mapping.AssetPath.starts_with(dirPath)) names.push_back(mapping.AssetPath);
    return names;
}

/// A downloaded one counts before the package's.
Ref<IResourceFile> AssetBundlesResourceProvider::LoadResourceFile(const std::string& filename) const {
    // The name is joined to folder paths below, so one that leads out of them is refused before
    // any path is built.
    if (!FileUtilities::StaysInside(filename)) return nullptr;
    const std::string packaged = std::string(AssetBundles::Paths::ARCHIVES_FOLDER_NAME) + "/" + filename;
    // The order of the two paths decides which copy wins: for "a/b.txt" the archives cache is
    // asked first, then the package's archives folder.
    for (const std::string& path :
         {ArchivesCache::ROOT_PATH() + "/" + filename, _assetBundlesManager->LocalPath(packaged)})
        if (std::filesystem::is_regular_file(path)) return Make<ResourceFile>(path);
    // Neither path is a plain file on disk, so the packaged name is asked for by URL. Whether it
    // exists shows only when the request runs.
    return Make<ResourceWebRequest>(_assetBundlesManager->LocalURL(packaged));
}
std::vector<Ref<IResourceFile>> AssetBundlesResourceProvider::LoadAllResourceFiles(
    const std::string& folderPath) const {
    std::vector<Ref<IResourceFile>> files;
    // The names come from the info, not from a walk over the disk, so each file still gets the
    // choice between downloaded and packaged copy.
    for (const std::string& name : _assetBundlesManager->AssetBundlesInfo()->AllResourceFiles)
        if (name.starts_with(folderPath)) files.push_back(LoadResourceFile(name));
    return files;
}

// Must be the last call: the other methods of this class use the manager without checking it for
// null.
void AssetBundlesResourceProvider::Destroy() {
    _assetBundlesManager->Destroy();
    _assetBundlesManager = nullptr;
}

// ---------------------------------------------------------------- the open folder

std::vector<std::string> OpenContentProvider::AssetsBelow(const std::string& dirPath) const {
    std::vector<std::string> names;
    // The files found are cut down to their path inside the content folder and then turned into
    // asset paths, so callers see names and not places on the disk.
    for (const std::string& file : FileUtilities::GetAllFilesBelow(ContentPath(dirPath)))
        names.push_back(Engine::AssetPathOf(FileUtilities::GetInnerPath(file, Engine::ContentFolder())));
    return names;
}
Ref<IResourceFile> OpenContentProvider::LoadResourceFile(const std::string& filename) const {
    return Make<ResourceFile>(ContentPath(filename));
}

}    // namespace Client
