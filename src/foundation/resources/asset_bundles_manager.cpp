#include "foundation/resources/asset_bundles_manager.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/platform/url.h"
#include "engine/scene/data_asset.h"
#include "foundation/resources/resource_files_cache.h"
#include "foundation/scheduling/director.h"

using namespace AssetBundles::Operations;
using Client::Operation;

namespace AssetBundles {
namespace {

constexpr std::size_t MaxConcurrentOperations = 10;

std::string WithoutLastSlashes(std::string_view url) {
    return std::string(url.substr(0, url.find_last_not_of("/\\") + 1));
}

}    // namespace

AssetBundlesManager::AssetBundlesManager(std::string_view URL)
    : _localPath(Engine::PackageFolder() + "/" + Paths::RESOURCES_BUILD_PATH),
      _remoteUrl(WithoutLastSlashes(URL)),
      _queue("AssetBundlesManager", MaxConcurrentOperations),
      _hasStartupList(_remoteUrl.empty()) {}

AssetBundlesManager::~AssetBundlesManager() { _queue.CancelAll(); }

// ---------------------------------------------------------------- the documents

template <class T>
Ref<AssetFromJSONLoadOperation<T>> AssetBundlesManager::Load(const std::string& path, const std::string& copyName) {
    const bool isLocal = _remoteUrl.empty();
    return Make<AssetFromJSONLoadOperation<T>>((isLocal ? Engine::FileUrl(_localPath) : _remoteUrl) + "/" + path,
                                               isLocal ? Origin::Package : Origin::Server, copyName);
}

void AssetBundlesManager::Initialize() {
    _manifest = Load<AssetBundleManifest>(Paths::InBundles(Paths::GetPlatformName().OrEmpty()));
    _manifest->OnComplete.Attach(Bind<&AssetBundlesManager::OnManifestLoaded>(this));
    Schedule(_manifest);
}

void AssetBundlesManager::OnManifestLoaded(Operation&) {
    _bundleSizes = Load<BundleInfoIndex>(Paths::InBundles(Paths::BUNDLES_FILE_NAME), Paths::BUNDLES_FILE_NAME);
    _archives = Load<ArchivesInfo>(Paths::InArchives(Paths::ARCHIVES_FILE_NAME), Paths::ARCHIVES_FILE_NAME);
    _runtimeInfo =
        Load<RuntimeAssetBundlesInfo>(Paths::InBundles(Paths::RUNTIME_INFO_FILE_NAME), Paths::RUNTIME_INFO_FILE_NAME);
    _runtimeInfo->AddDependency(_bundleSizes);
    _runtimeInfo->AddDependency(_archives);
    _runtimeInfo->OnComplete.Attach(Bind<&AssetBundlesManager::OnIndexesLoaded>(this));
    Schedule(_bundleSizes);
    Schedule(_archives);
    Schedule(_runtimeInfo);
    if (_hasStartupList) return;
    _startupList = Make<AssetFromJSONLoadOperation<StartupResourceFilesInfo>>(
        Engine::FileUrl(_localPath) + "/" + Paths::STARTUP_FILE_NAME, Origin::Package, "");
    _startupList->OnComplete.Attach(Bind<&AssetBundlesManager::OnStartupListLoaded>(this));
    Schedule(_startupList);
}

/// A document that was damaged costs what it would have told; the game goes on without.
void AssetBundlesManager::OnIndexesLoaded(Operation&) {
    _info = _runtimeInfo->Result;
    if (!_info) {
        LogError("resources", "without its index all content counts as loaded");
        _info = Make<RuntimeAssetBundlesInfo>();
        _info->BallsIndex.Balls.push_back({BundleBallIndex::FULL_GAME_BALL_NAME});
    }
    _info->Bundles = _bundleSizes->Result;
    _info->Archives = _archives->Result;
}
void AssetBundlesManager::OnStartupListLoaded(Operation&) { _hasStartupList = true; }

// ---------------------------------------------------------------- balls of files

void AssetBundlesManager::LoadBundleBall(const std::string& name) {
    if (!IsReady()) return LogError("resources", "AssetBundleManager is not ready yet");
    if (_balls.contains(name)) return;
    const BundleBall* ball = _info->BallsIndex.BallByName(name);
    if (!ball) return LogError("resources", "There is no ball named ", name, " Critical error");

    std::vector<Ref<FileLoad>>& files = _balls[name];    // known from here on: balls may depend on each other
    for (const std::string& dependency : ball->Dependencies) {
        LoadBundleBall(dependency);
        const std::vector<Ref<FileLoad>> theirs = _balls[dependency];
        files.insert(files.end(), theirs.begin(), theirs.end());
    }
    const std::size_t first = files.size();
    for (const std::string& bundle : ball->AssetBundles)
        files.push_back(MakeFileLoad(bundle, ResourceFileType::AssetBundle));
    for (const std::string& archive : ball->Archives) files.push_back(MakeFileLoad(archive, ResourceFileType::Archive));
    std::erase(files, nullptr);
    for (std::size_t i = first; i < files.size(); ++i) {
        files[i]->OnComplete.Attach(Bind<&AssetBundlesManager::OnFileLoaded>(this));
        Schedule(files[i]);
    }
}

Ref<AssetBundlesManager::FileLoad> AssetBundlesManager::MakeFileLoad(const std::string& name,
                                                                     ResourceFileType type) const {
    if (!Paths::IsPlainName(name)) {
        LogError("resources", "'", name, "' is no name of a bundle or an archive; it is left out");
        return nullptr;
    }
    using Source = FileLoad::SourceType;
    const std::string path = Paths::Of(name, type), hash = HashOf(name, type);
    Source source = _remoteUrl.empty() ? Source::Local : Source::Cached;
    if (_startupList && _startupList->Result) {
        const auto& shipped =
            type == ResourceFileType::AssetBundle ? _startupList->Result->bundles : _startupList->Result->archives;
        if (shipped && !hash.empty() && (*shipped)[name].Hash == hash) source = Source::Startup;
    }
    return Make<FileLoad>(FileLoad::File{name, type, hash, _localPath + "/" + path, _remoteUrl + "/" + path}, source);
}

std::string AssetBundlesManager::HashOf(const std::string& name, ResourceFileType type) const {
    const auto index = type == ResourceFileType::AssetBundle
                           ? (_manifest->Result ? _manifest->Result->Bundles : nullptr)
                           : (_info->Archives ? _info->Archives->ArchivesIndex : nullptr);
    return index ? (*index)[name].Hash : "";
}

void AssetBundlesManager::OnFileLoaded(Operation& operation) {
    const auto& file = static_cast<FileLoad&>(operation).Item();
    if (file.Type == ResourceFileType::AssetBundle && operation.State() == Client::OperationState::Finished)
        _bundlesInMemory.insert(file.Name);
}

bool AssetBundlesManager::IsBundleBallAvailable(const std::string& name) const {
    const auto ball = _balls.find(name);
    return ball != _balls.end() && std::ranges::all_of(ball->second, &Operation::IsComplete);
}

Client::BundlesLoadingProgress AssetBundlesManager::LoadingProgress() const {
    Client::BundlesLoadingProgress progress;
    std::set<const FileLoad*> counted;
    for (const auto& [name, files] : _balls)
        for (const Ref<FileLoad>& file : files) {
            if (!counted.insert(&*file).second) continue;
            const std::uint64_t size = _info->SizeOf(file->Item().Name, file->Item().Type);
            ++progress.TotalBundlesCount;
            progress.TotalLoadedBytes += size;
            if (!file->IsComplete()) continue;
            ++progress.LoadedBundlesCount;
            progress.LoadedBytes += size;
        }
    return progress;
}

// ---------------------------------------------------------------- what is in them

std::string AssetBundlesManager::BundleOf(std::string_view assetName) const {
    const auto& index = _info->Index.assetToAssetBundleIndex;
    return index ? (*index)[std::string(assetName)].BundleName : "";
}

bool AssetBundlesManager::IsInMemory(std::string_view assetName) const {
    // What the program itself brings, such as windows, and what was loaded before is in no bundle's hands.
    if (Catalogue::Load<Object>(assetName) || !_info->Index.assetToAssetBundleIndex) return true;
    const std::string bundle = BundleOf(assetName);
    if (_bundlesInMemory.contains(bundle)) return true;
    if (bundle.empty())
        LogError("resources", "ResourceManager.LoadAsset: asset at ", assetName, " is not in any bundle");
    else
        LogError("resources", "Can't load asset ", assetName, " because asset bundle ", bundle, " is not in memory");
    return false;
}

std::optional<std::string> AssetBundlesManager::LoadResourceFile(const std::string& name) const {
    const std::filesystem::path path(name);
    if (name.empty() || path.is_absolute() || std::ranges::find(path, "..") != path.end()) return std::nullopt;
    for (const std::string& folder :
         {ResourceFilesCache::FolderOf(ResourceFileType::Archive), _localPath + "/" + Paths::InArchives("")})
        if (const std::string file = folder + "/" + name; std::filesystem::is_regular_file(file))
            return Files::Read(file);
    return std::nullopt;
}

// ---------------------------------------------------------------- frames

/// The queue runs only while it holds work.
void AssetBundlesManager::Schedule(const Ref<Operation>& operation) {
    const bool wasIdle = _queue.IsEmpty();
    _queue.AddOperation(operation);
    if (wasIdle) Director::Instance().GlobalScheduler().ScheduleUpdate(Bind<&AssetBundlesManager::Update>(this), 0);
}

void AssetBundlesManager::Update() {
    _queue.Update();
    if (_queue.IsEmpty()) Director::Instance().GlobalScheduler().Unschedule(Bind<&AssetBundlesManager::Update>(this));
}

}    // namespace AssetBundles
