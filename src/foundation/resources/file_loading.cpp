/*
 * Brings archives and bundles into use, each by an operation that Step drives a little further at
 * a time until it finishes or is cancelled. Create picks the kind of operation and its first
 * source: local, shipped with the game, cached or remote. The source then decides whether a step
 * takes the local or the remote way, and a failure in the package moves the operation on to the
 * cache or the server. The owner supplies hashes, sizes and URLs, and is told of progress, success
 * and failure along the way.
 */
#include "foundation/resources/file_loading.h"

#include <filesystem>

#include "engine/bundles/asset_bundle_request.h"
#include "engine/bundles/bundle_cache.h"
#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/platform/web_request.h"
#include "engine/scene/time.h"
#include "foundation/resources/asset_bundles_manager.h"
#include "foundation/resources/resource_files_cache.h"

using Client::ResourceFilesCache;

namespace AssetBundles::Operations {

// ---------------------------------------------------------------- archives, and what both kinds share

Ref<ResourceFileLoadOperation> ResourceFileLoadOperation::Create(IAssetBundlesOwner& owner,
                                                                 const std::string& resourceName,
                                                                 const std::string& bundleBallName,
                                                                 ResourceFileType type) {
    // Stays null for a type that is neither bundle nor archive, and the caller gets that null.
    Ref<ResourceFileLoadOperation> made;
    if (type == ResourceFileType::AssetBundle)
        made = Make<BundleLoadOperation>(owner, resourceName, bundleBallName, type);
    else if (type == ResourceFileType::Archive)
        made = Make<ResourceFileLoadOperation>(owner, resourceName, bundleBallName, type);
    // The source is set here and not in the constructor, because a virtual call made there would
    // reach the base version of CalculateSource even for a bundle.
    if (made) made->SetSource(made->CalculateSource(false));
    return made;
}

ResourceFileLoadOperation::ResourceFileLoadOperation(IAssetBundlesOwner& owner, std::string resourceName,
                                                     std::string bundleBallName, ResourceFileType type)
    : AssetBundlesManagerOperation(owner, std::move(resourceName)),
      _type(type),
      _bundleBallName(std::move(bundleBallName)) {
    // Counts the item into the total to load as soon as it is created. Name() is used because the
    // parameter has been moved from by now.
    Owner.AddItemSizeToLoad(Name(), _type);
}
ResourceFileLoadOperation::~ResourceFileLoadOperation() = default;

std::string ResourceFileLoadOperation::ToString() const {
    return Join(ShortTypeName(typeid(*this)), "(", Name(), " - ", _source, ")");
}

// Returning early on an unchanged source keeps the download total right: setting Remote twice in a
// row adds the size once.
void ResourceFileLoadOperation::SetSource(SourceType source) {
    if (_source == source) return;
    _source = source;
    if (source == SourceType::Remote) Owner.AddItemSizeToDownload(Name(), _type);
}

// Without startup info nothing counts as shipped. The wanted hash goes into the question, so the
// name alone is not enough.
bool ResourceFileLoadOperation::IsShipped(const std::string& hash) const {
    const Ref<StartupResourceFilesInfo>& shipped = Owner.StartupResourceFilesInfo();
    return shipped && shipped->IsResourceFileAvailable(Name(), _type, hash);
}

// The first match wins: a local owner, then the shipped copy, then the cache, then the server.
// With an archive both shipped and cached the result is Startup; when forced it is Cached.
ResourceFileLoadOperation::SourceType ResourceFileLoadOperation::CalculateSource(bool forceRemote) const {
    if (Owner.IsLocal()) return SourceType::Local;
    const std::string hash = Owner.AssetBundlesInfo()->FilesInfo.GetFileHash(Name(), _type);
    if (!forceRemote && IsShipped(hash)) return SourceType::Startup;
    return ResourceFilesCache::Instance().IsResourceItemCached(Name(), _type, hash) ? SourceType::Cached
                                                                                    : SourceType::Remote;
}

// Turns a fraction into bytes, rounded down: 0.5 of 1001 bytes gives 500. It is 0 while there is
// no info. The sum is done in double because a float cannot hold every whole number above
// 16777216.
std::uint64_t ResourceFileLoadOperation::SizeOf(float progress) const {
    const Ref<RuntimeAssetBundlesInfo>& info = Owner.AssetBundlesInfo();
    return info ? std::uint64_t(double(progress) * double(info->FilesInfo.GetFileSize(Name(), _type))) : 0;
}
// Finish comes last, after the owner has the final progress and knows which ball the item belongs
// to.
void ResourceFileLoadOperation::ReportFinished(float progress) {
    Owner.SetProgress(Name(), _source, progress, SizeOf(progress), "");
    Owner.ItemLoadFinished(_bundleBallName, Name(), _type, _source == SourceType::Remote, SizeOf(progress));
    Finish();
}
// Does not finish or cancel. The caller decides what follows: another source, a cancel, or one
// more try in a later step.
void ResourceFileLoadOperation::ReportFailed(float progress, const std::string& status) {
    Owner.SetProgress(Name(), _source, progress, SizeOf(progress), status);
    Owner.ItemLoadFailed(Name(), _type, _source == SourceType::Remote, progress, SizeOf(progress));
}

/// The package's copy replaces one that was downloaded before.
void ResourceFileLoadOperation::UpdateLocal() {
    // A cached archive already lies in place, so it skips the check of the package and is only
    // reported as loaded.
    if (_source != SourceType::Cached) {
        const std::string folder = Owner.LocalPath(std::string(Paths::ARCHIVES_FOLDER_NAME) + "/" + Name());
        if (!std::filesystem::is_directory(folder)) {
            LogError("resources", "the archive ", Name(), " is missing in the game's package");
            ReportFailed(1, AssetBundlesManager::UnknownBundlesError);
            // A local owner has no other source, so the operation ends. Otherwise the source is
            // chosen anew by force; without that a shipped archive would come out as Startup again
            // and fail in each step.
            return Owner.IsLocal() ? Cancel() : SetSource(CalculateSource(true));
        }
        // Resource files are looked for among the downloaded ones first, so an older download left
        // here would hide the package's copy.
        ResourceFilesCache::Instance().DeleteItem(Name(), _type);
    }
    // There is nothing to wait for, so start and finish are reported in the same step.
    Owner.ItemLoadStarted(Name(), _type, false);
    ReportFinished(1);
}

// Poll yields a call only when an attempt has ended; until then the step just reports progress.
// After a failure the source stays Remote and the operation is not finished, so the next step
// polls again.
void ResourceFileLoadOperation::UpdateRemote() {
    const std::string url = Owner.RemoteItemURL(Name(), _type);
    const auto call = _remoteDownload.Poll(url, Time::RealNow());
    const float progress = call ? call->Progress() : _remoteDownload.Progress();
    if (!call) return Owner.SetProgress(Name(), Source(), progress, SizeOf(progress), "");
    if (!call->IsSuccess()) {
        LogError("resources", ToString(), ": download of ", Name(), " failed from url ", url,
                 ". Error: ", call->Error());
        return ReportFailed(progress, AssetBundlesManager::DownloadErrorDescription(call->Error()));
    }
    const std::string hash = Owner.AssetBundlesInfo()->FilesInfo.GetFileHash(Name(), _type);
    // Stored under the same hash that CalculateSource asks the cache for, so a later operation
    // finds the archive as Cached. If storing fails, the download counts as failed too.
    if (ResourceFilesCache::Instance().AddItem(Name(), _type, hash, call->Body()))
        ReportFinished(1);
    else
        ReportFailed(progress, AssetBundlesManager::UnknownBundlesError);
}

// ---------------------------------------------------------------- bundles

BundleLoadOperation::~BundleLoadOperation() = default;

// Bundles take their hash from the manifest, while archives take it from the files info.
std::string BundleLoadOperation::Hash() const { return Owner.Manifest()->GetAssetBundleHash(Name()); }

// Unlike archives, a cached bundle takes the remote way: there the request is made with the cache
// on, and so serves both sources.
void BundleLoadOperation::Step() {
    Source() == SourceType::Remote || Source() == SourceType::Cached ? UpdateRemote() : UpdateLocal();
}

// Keeps the order of the base version but asks the engine's bundle cache, with the manifest's
// hash.
BundleLoadOperation::SourceType BundleLoadOperation::CalculateSource(bool forceRemote) const {
    if (Owner.IsLocal()) return SourceType::Local;
    if (!forceRemote && IsShipped(Hash())) return SourceType::Startup;
    return Engine::BundleCache::IsVersionCached(Name(), Hash()) ? SourceType::Cached : SourceType::Remote;
}

/// What is damaged in the package stays so: a game that has no server goes on with what is left.
void BundleLoadOperation::UpdateLocal() {
    // Only the first step gets in here; later ones find the request and just watch it. The
    // engine's cached copy is dropped first, and the package's is read past the cache.
    if (!_request) {
        Engine::BundleCache::Drop(Name());
        _request = std::make_unique<Engine::AssetBundleRequest>(Owner.LocalItemURL(Name(), Type()), Hash(),
                                                                Engine::AssetBundleRequest::Cache::No);
        Owner.ItemLoadStarted(Name(), Type(), false);
    }
    const float progress = _request->Progress();
    if (!_request->IsDone()) return Owner.SetProgress(Name(), Source(), progress, SizeOf(progress), "");

    // Emptying the member lets a later step start afresh, while the local keeps the request alive
    // for reading its bundle and error below.
    const auto request = std::exchange(_request, nullptr);
    // A bundle that is not whole is accepted only from a local owner. Others treat it as failed
    // and turn to the cache or the server.
    if (request->Bundle() && (request->Bundle()->IsWhole() || Owner.IsLocal())) {
        Owner.SetBundle(request->Bundle());
        return ReportFinished(1);
    }
    LogError("resources", "Load of ", Name(), " failed: ", request->Error());
    ReportFailed(progress, "");
    Owner.IsLocal() ? Cancel() : SetSource(CalculateSource(true));
}

void BundleLoadOperation::UpdateRemote() {
    // Without a hash there is no version to ask for, so trying again would not help and the
    // operation is cancelled.
    if (Hash().empty()) {
        LogError("resources", "nobody has published the bundle ", Name(), "; the game goes on without");
        return Cancel();
    }
    if (!_request) {
        // The field starts at minus the delay, so at time 0 the difference equals the delay, which
        // is not below it, and the first try goes out at once. The time is taken when a try
        // starts: one that ran longer than the delay before failing is repeated in the next step.
        if (Time::RealNow() - _lastDownloadTryTime < DOWNLOAD_TRY_DELAY) return;
        _lastDownloadTryTime = Time::RealNow();
        const std::string url = Owner.RemoteItemURL(Name(), Type());
        LogWarning("resources", "Try load REMOTE asset bundle: ", url, ", is exist: ", std::filesystem::exists(url));
        _request = std::make_unique<Engine::AssetBundleRequest>(url, Hash(), Engine::AssetBundleRequest::Cache::Yes);
        // Cached bundles pass here as well, so the flag tells the owner whether this is really a
        // download.
        Owner.ItemLoadStarted(Name(), Type(), Source() == SourceType::Remote);
    }
    const float progress = _request->Progress();
    if (!_request->IsDone()) return Owner.SetProgress(Name(), Source(), progress, SizeOf(progress), "");

    const auto request = std::exchange(_request, nullptr);
    if (request->Bundle()) {
        Owner.SetBundle(request->Bundle());
        return ReportFinished(1);
    }
    LogError("resources", Source() == SourceType::Remote ? "Download of " : "Load of ", Name(),
             " failed: ", request->Error());
    // The source is left as it is and the request is gone, so later steps try again once the delay
    // has passed.
    ReportFailed(progress, AssetBundlesManager::DownloadErrorDescription(request->Error()));
}

}    // namespace AssetBundles::Operations
