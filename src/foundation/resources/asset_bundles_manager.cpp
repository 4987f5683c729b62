/*
 * Brings bundles and archives into memory or into place through a queue of operations, and finds
 * the bundle that holds an asset. Initialize loads the manifest; SetManifest then schedules the
 * files that describe the balls, and only when these are there does IsReady let balls be
 * requested. A ball becomes one operation for each file plus one for the whole. Finished files are
 * reported back through ItemLoadFinished and SetBundle, while cancelled ones go through
 * GoOnWithout, which finds a substitute so that the game can go on. Update drives the queue and is
 * scheduled only while there is work.
 */
#include "foundation/resources/asset_bundles_manager.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/platform/system.h"
#include "engine/platform/url.h"
#include "foundation/logging/logger.h"
#include "foundation/resources/file_loading.h"
#include "foundation/scheduling/director.h"

using namespace AssetBundles::Operations;

void AssetBundlesRuntime::LoadedBundleBall::SetLoaded(const std::string& fileName,
                                                      AssetBundles::ResourceFileType type) {
    // The entries form a set, so a file reported twice counts once. A ball of two bundles and one
    // archive becomes ready with the third distinct entry.
    _loadedResources.insert({fileName, type});
    Settle();
}

namespace AssetBundles {

// Gives two lines: a general reason, chosen by whether there is a network at all, and below it the
// error as it was received.
std::string AssetBundlesManager::DownloadErrorDescription(const std::string& wwwError) {
    return Format("{0}\n{1}", Engine::HasNetwork() ? UnknownBundlesError : "No internet", wwwError);
}

AssetBundlesManager::AssetBundlesManager() { SetURL(""); }

void AssetBundlesManager::SetURL(std::string_view URL) {
    // Trailing slashes go because the address getters add their own: "content//" becomes
    // "content". For a blank text or one of slashes only, find_last_not_of gives npos, and adding
    // 1 wraps it to 0; the address is then empty and IsLocal holds.
    _baseRemoteURL = URL.substr(0, URL.find_last_not_of("/\\") + 1);
    _baseLocalPath = Paths::RootStreamingPath();
    _baseLocalURL = Engine::FileUrl(_baseLocalPath);
}

void AssetBundlesManager::Initialize() {
    // Set on each start, since LetGo puts a new queue in place of the old one.
    _operationQueue.MaxConcurrentOperations = 10;
    ScheduleOperation(Make<AssetBundleManifestLoadOperation>(*this));
}

void AssetBundlesManager::Destroy() {
    Director::Instance().GlobalScheduler().Unschedule(Bind<&AssetBundlesManager::Update>(this));
    LetGo();
}

void AssetBundlesManager::LetGo() {
    // The map is emptied before anything is cancelled. An operation that reports its cancellation
    // then no longer finds its name there, so GoOnWithout starts no substitute work, and erasing
    // from the member cannot disturb this loop.
    for (const auto& [name, operation] : std::exchange(_inProgressOperations, {})) operation->Cancel();
    _operationQueue = Client::OperationQueue("AssetBundlesManager", true);
    for (const auto& [name, bundle] : std::exchange(_assetBundles, {})) bundle->Unload();
    SetManifestBundle(nullptr);
}

// ---------------------------------------------------------------- what there is

bool AssetBundlesManager::IsReady() const {
    // With a server the list of startup files is needed as well; without one SetManifest never
    // schedules it.
    return _assetBundleManifest && _assetBundlesInfo && (IsLocal() || _startupResourceFilesInfo);
}

// The former manifest goes first in any case. Given none, or a bundle without a manifest inside,
// the manager is left without one and IsReady is false.
void AssetBundlesManager::SetManifestBundle(const Ref<AssetBundle>& bundle) {
    if (_manifestBundle) _manifestBundle->Unload();
    _manifestBundle = nullptr;
    _assetBundleManifest = nullptr;
    if (!bundle) return;
    const auto manifest = bundle->LoadAsset<AssetBundleManifest>(AssetBundleManifest::ASSET_NAME);
    if (!manifest) return bundle->Unload();
    _manifestBundle = bundle;
    SetManifest(manifest);
}

// Second stage of starting up, reached with a loaded manifest or with the empty one from
// GoOnWithout. Descriptions whose load is still running are not scheduled a second time.
void AssetBundlesManager::SetManifest(Ref<AssetBundleManifest> manifest) {
    _assetBundleManifest = std::move(manifest);
    if (!_inProgressOperations.contains(RuntimeAssetBundlesInfo::FILE_NAME))
        ScheduleOperation(Make<AssetBundlesRuntimeInfoLoadOperation>(*this));
    if (!IsLocal() && !_inProgressOperations.contains(StartupResourceFilesInfo::FILE_NAME))
        ScheduleOperation(Make<StartupResourceFilesInfoLoadOperation>(*this));
}

// ---------------------------------------------------------------- balls of files

Ref<AssetBundlesManagerOperation> AssetBundlesManager::LoadBundleBall(const std::string& bundleBallName) {
    if (IsReady()) return LoadBundleBallInternal(bundleBallName);
    Logger::Global().LogError("AssetBundleManager is not ready yet");
    return nullptr;
}

Ref<AssetBundlesManagerOperation> AssetBundlesManager::LoadBundleBallInternal(const std::string& name) {
    const auto running = _inProgressOperations.find(name);
    // Whoever asks again while the ball is loading shares the running operation.
    if (running != _inProgressOperations.end()) return running->second.As<BundleBallLoadOperation>();
    if (_bundleBalls.contains(name)) return nullptr;    // also one that an earlier ball in this call depends on

    const BundleBall ball = _assetBundlesInfo->BallsIndex.BallByName(name);
    // An empty name is how the index says that it knows no such ball.
    if (ball.Name.empty()) {
        Logger::Global().LogError("There is no ball named {0} Critical error", name);
        return nullptr;
    }
    // Entered before its dependencies are followed, which ends circles: if A needs B and B needs
    // A, the inner call for A finds this entry and returns. The reference stays valid while the
    // recursion adds more balls, because inserting into a std::map moves no elements.
    AssetBundlesRuntime::LoadedBundleBall& loaded = _bundleBalls.emplace(name, ball).first->second;
    // The operations of the dependencies are not tied to this ball's own; IsBundleBallAvailable is
    // what looks at all of them together.
    for (const std::string& dependency : ball.Dependencies) LoadBundleBallInternal(dependency);

    const auto whole = Make<BundleBallLoadOperation>(*this, name);
    const auto plan = [&](const std::string& file, ResourceFileType type) {
        if (Paths::IsPlainName(file)) {
            const auto operation = ResourceFileLoadOperation::Create(*this, file, name, type);
            whole->AddDependency(operation);
            ScheduleOperation(operation);
        } else {
            LogError("resources", "'", file, "' is no name of a bundle or an archive; it is left out");
            // Counted as loaded although it is not, since otherwise the ball could never become
            // ready.
            loaded.SetLoaded(file, type);
        }
    };
    for (const std::string& bundle : ball.AssetBundles) plan(bundle, ResourceFileType::AssetBundle);
    for (const std::string& archive : ball.Archives) plan(archive, ResourceFileType::Archive);
    // Scheduled after its files, once all of them have been added as dependencies.
    ScheduleOperation(whole);
    return whole;
}

// Walks the ball and everything it depends on, directly or not, and stops at the first that was
// never requested or is not ready. If A needs B and C, and B needs A, the list grows to A, B, C
// and each is checked once.
bool AssetBundlesManager::IsBundleBallAvailable(const std::string& bundleBallName) const {
    if (!IsReady()) return false;
    std::vector<std::string> needed{bundleBallName};    // balls may depend on each other
    // Goes by index because the list grows inside the loop, which would invalidate iterators.
    for (std::size_t i = 0; i < needed.size(); ++i) {
        const auto ball = _bundleBalls.find(needed[i]);
        if (ball == _bundleBalls.end() || !ball->second.Ready()) return false;
        for (const std::string& dependency : _assetBundlesInfo->BallsIndex.BallByName(needed[i]).Dependencies)
            if (std::ranges::find(needed, dependency) == needed.end()) needed.push_back(dependency);
    }
    return true;
}

void AssetBundlesManager::SetBundle(const Ref<AssetBundle>& bundle) {
    if (!bundle) return;
    Ref<AssetBundle>& known = _assetBundles[bundle->Name()];
    // A different bundle of the same name replaces the former, which is unloaded; setting the same
    // one again changes nothing.
    if (known && known != bundle) known->Unload();
    known = bundle;
    AssetsIndex& index = _assetBundlesInfo->Index;
    // Without an index file, the assets of each arriving bundle are entered here, so an asset can
    // be found only once its bundle has been loaded.
    if (_hasNoIndex)
        for (const std::string& asset : bundle->GetAllAssetNames())
            index.assetToAssetBundleIndex->Add({asset, bundle->Name()});
}

// ---------------------------------------------------------------- assets

bool AssetBundlesManager::AssetExists(const std::string& assetName) const {
    // Needs the bundle information, so it may be called only after that has been set; IsReady
    // includes this.
    return !_assetBundlesInfo->Index.AssetBundleContainingAsset(assetName).empty();
}

// Goes from asset to bundle name by the index, then from name to the bundle in memory. The two
// errors tell an asset that the index doesn't know from one whose bundle has not been loaded.
Ref<AssetBundle> AssetBundlesManager::BundleOf(const std::string& assetName) const {
    const std::string name = _assetBundlesInfo->Index.AssetBundleContainingAsset(assetName);
    if (const auto bundle = _assetBundles.find(name); bundle != _assetBundles.end()) return bundle->second;
    if (name.empty())
        Logger::Global().LogError("ResourceManager.LoadAsset: asset at {0} is not in any bundle", assetName);
    else
        Logger::Global().LogError("Can't load asset {0} because asset bundle {1} is not in memory ", assetName, name);
    return nullptr;
}

// ---------------------------------------------------------------- operations

/// The queue runs only while it holds work.
void AssetBundlesManager::ScheduleOperation(const Ref<ManagerOperation>& op) {
    op->OnComplete.Attach(Bind<&AssetBundlesManager::OnOperationComplete>(this));
    // Registered before it enters the queue, because OnOperationComplete and GoOnWithout look the
    // operation up by name.
    _inProgressOperations[op->Name()] = op;
    // Has to be read before the operation is added; afterwards the count is no longer 0 and Update
    // would not be scheduled.
    const bool wasIdle = _operationQueue.Count() == 0;
    _operationQueue.AddOperation(op);
    if (wasIdle) Director::Instance().GlobalScheduler().ScheduleUpdate(Bind<&AssetBundlesManager::Update>(this), 0);
}

void AssetBundlesManager::OnOperationComplete(Client::Operation& operation) {
    // Comes before the entry is erased, since GoOnWithout takes a missing entry as the sign that
    // everything is being stopped.
    if (operation.IsCancelled()) GoOnWithout(static_cast<ManagerOperation&>(operation));
    const auto known = _inProgressOperations.find(operation.Name());
    // Compares the operation itself, not just its name, so that a newer one registered under the
    // same name keeps its entry.
    if (known != _inProgressOperations.end() && known->second.Get() == &operation) _inProgressOperations.erase(known);
}

/// What is damaged in the package costs what it would have held.
void AssetBundlesManager::GoOnWithout(ManagerOperation& operation) {
    if (!_inProgressOperations.contains(operation.Name())) return;    // all work stops
    if (const auto* file = dynamic_cast<ResourceFileLoadOperation*>(&operation)) {
        _missingFiles.push_back(file->Name());
        // The file is noted as missing yet counts as loaded, so its ball still becomes ready. The
        // ball is known here, as LoadBundleBallInternal enters it before it creates operations for
        // its files.
        _bundleBalls.at(file->BundleBallName()).SetLoaded(file->Name(), file->Type());
    } else if (dynamic_cast<AssetBundleManifestLoadOperation*>(&operation)) {
        // An empty manifest keeps the start going: SetManifest still schedules the files that come
        // next.
        SetManifest(Make<AssetBundleManifest>());
    } else if (dynamic_cast<AssetBundlesRuntimeInfoLoadOperation*>(&operation)) {
        LogError("resources", "without their index all bundles are loaded");
        const auto info = Make<RuntimeAssetBundlesInfo>();
        BundleBall all{BundleBallIndex::FULL_GAME_BALL_NAME};
        // One ball takes in every bundle of the manifest: with "ui" and "maps" listed, it holds
        // both. Its archives stay empty, as only bundles are taken from there.
        for (const auto& bundle : *_assetBundleManifest->Bundles) all.AssetBundles.push_back(bundle.Name);
        if (all.AssetBundles.empty()) _missingFiles.push_back(operation.Name());
        info->BallsIndex.Balls = {all};
        info->Index.Fill({});
        // Tells SetBundle to fill the index that starts out empty here.
        _hasNoIndex = true;
        SetAssetBundlesInfo(info);
    }
}

/// What fails is tried again in the next frame.
void AssetBundlesManager::Update() try {
    _operationQueue.Update();
    if (_operationQueue.Count() > 0) return;
    // ScheduleOperation schedules Update again when the next work arrives. An exception skips this
    // line, so the updates continue.
    Director::Instance().GlobalScheduler().Unschedule(Bind<&AssetBundlesManager::Update>(this));
    SetProgressDone();
} catch (const std::exception& error) {
    LogError("resources", "AssetBundlesManager.Update Exception ", error.what());
}

// ---------------------------------------------------------------- how far the work has come

std::uint64_t AssetBundlesManager::SizeOf(const std::string& itemName, ResourceFileType type) const {
    // Until the bundle information is there each size is 0; an item added before that raises the
    // count but not the bytes.
    return _assetBundlesInfo ? _assetBundlesInfo->FilesInfo.GetFileSize(itemName, type) : 0;
}
void AssetBundlesManager::AddItemSizeToLoad(const std::string& itemName, ResourceFileType type) {
    ++_loadingProgress.TotalBundlesCount;
    _loadingProgress.TotalLoadedBytes += SizeOf(itemName, type);
}
void AssetBundlesManager::AddItemSizeToDownload(const std::string& itemName, ResourceFileType type) {
    _loadingProgress.TotalDownloadedBytes += SizeOf(itemName, type);
}
void AssetBundlesManager::ItemLoadFinished(const std::string& bundleBall, const std::string& itemName,
                                           ResourceFileType type, bool isDownload, std::uint64_t) {
    const auto ball = _bundleBalls.find(bundleBall);
    // Items that belong to no known ball are only counted in the progress.
    if (ball != _bundleBalls.end()) ball->second.SetLoaded(itemName, type);
    ++_loadingProgress.LoadedBundlesCount;
    // Uses the size from the index, as the totals do, and not the number of bytes reported by the
    // caller.
    _loadedItemsSize += SizeOf(itemName, type);
    if (isDownload) _downloadedItemsSize += SizeOf(itemName, type);
    PublishProgress();
}

// Describes a single item, so when several load at once the latest call replaces what the others
// reported.
void AssetBundlesManager::SetProgress(const std::string& bundleName, SourceType source, float progress,
                                      std::uint64_t loadedBytes, const std::string& status) {
    _loadingProgress.CurrentBundleName = bundleName;
    _loadingProgress.CurrentBundleSource = source;
    _loadingProgress.CurrentBundleProgress = progress;
    _loadingProgress.Status = status;
    _currentProgressLoadedBytes = loadedBytes;
    // Only bytes from the server count as downloaded; cached, startup and local sources give 0.
    _currentProgressDownloadedBytes = source == SourceType::Remote ? loadedBytes : 0;
    PublishProgress();
}

void AssetBundlesManager::PublishProgress() {
    // Finished files plus the part of the current one: after files of 100 and 50 bytes, 20 bytes
    // of a third give 170.
    _loadingProgress.LoadedBytes = _loadedItemsSize + _currentProgressLoadedBytes;
    _loadingProgress.DownloadedBytes = _downloadedItemsSize + _currentProgressDownloadedBytes;
}

/// What was counted begins anew with the next work; the latest item stays.
void AssetBundlesManager::SetProgressDone() {
    ClearProgressStats();
    _loadingProgress.Status = "Done";
    PublishProgress();
}

// Leaves LoadedBytes and DownloadedBytes alone, because PublishProgress derives them anew from the
// sums cleared here.
void AssetBundlesManager::ClearProgressStats() {
    _loadedItemsSize = _downloadedItemsSize = 0;
    _loadingProgress.LoadedBundlesCount = _loadingProgress.TotalBundlesCount = 0;
    _loadingProgress.TotalLoadedBytes = _loadingProgress.TotalDownloadedBytes = 0;
}

}    // namespace AssetBundles
