/*
 * Fetches the lists that tell which content exists and hands them to the owner: the bundle
 * manifest, documents that are kept as copies on disk, and the list of files the package brings.
 * Nothing here waits: a Step polls its request, returns when there is no answer, and looks again
 * in the next Step. A document first fetches its published hash, which decides between the kept
 * copy and a new download. The runtime index is such a document too, but joins in the results of
 * two others before the owner gets it. A failed server request is repeated, while the package is
 * given up or replaced by the copy.
 */
#include "foundation/resources/index_loading.h"

#include "engine/core/log.h"
#include "engine/platform/files.h"
#include "engine/platform/hash.h"
#include "engine/platform/web_request.h"
#include "engine/scene/time.h"
#include "foundation/files/persistent_data_path.h"
#include "foundation/resources/asset_bundles_manager.h"

namespace AssetBundles::Operations {

// The caller decides whether a request is repeated: taking the answer empties _call, so another
// Poll with any url begins a new attempt. The url counts only when a request is sent; while one is
// on its way a different url is ignored.
std::shared_ptr<WebCall> PatientDownload::Poll(const std::string& url, double now) {
    if (!_call) {
        // Without an earlier attempt the first request goes out at once. The delay itself still
        // counts as too early, since the comparison is <=.
        if (_lastTryTime && now - *_lastTryTime <= AssetBundlesManagerOperation::DOWNLOAD_TRY_DELAY) return nullptr;
        _lastTryTime = now;
        _call = Engine::Send(WebRequest::Get(url));
    }
    return _call->IsDone() ? std::exchange(_call, nullptr) : nullptr;
}
float PatientDownload::Progress() const { return _call ? _call->Progress() : 0; }

// ---------------------------------------------------------------- the manifest

void AssetBundleManifestLoadOperation::Step() {
    const std::string url = Owner.RelativeItemURL(Name(), ResourceFileType::AssetBundle);
    const auto call = _remoteDownload.Poll(url, Time::Now());
    if (!call) return Owner.SetProgress(Name(), SourceType::Remote, _remoteDownload.Progress(), 0, "");

    // One string carries the outcome. A failed request, a bundle that throws and a bundle without
    // a manifest all put their reason here, and only an empty string leads to Finish.
    std::string error = call->Error();
    if (call->IsSuccess()) {
        try {
            // The owner must have the bundle before the check, because Manifest() is asked of the
            // owner and not of the bundle.
            Owner.SetManifestBundle(Make<AssetBundle>(Name(), call->Body(), ""));
            if (!Owner.Manifest()) error = "it holds no manifest";
        } catch (const std::exception& failure) {
            error = failure.what();
        }
    }
    if (error.empty()) {
        Finish();
    } else {
        LogError("resources", "Download of manifest failed ", error, " from url ", url);
        // For a server nothing changes state here, so the next Step polls again and the delay in
        // Poll spaces the attempts.
        if (Owner.IsLocal()) Cancel();
    }
    Owner.SetProgress(Name(), SourceType::Remote, 1, 0,
                      error.empty() ? "" : AssetBundlesManager::DownloadErrorDescription(error));
}

// ---------------------------------------------------------------- documents

DocumentLoadOperation::DocumentLoadOperation(IAssetBundlesOwner& owner, std::string url, std::string name)
    : AssetBundlesManagerOperation(owner, std::move(name)), _url(std::move(url)), _hashUrl(_url + ".hash") {}

// The copy is named after the operation, so two documents of the same name would overwrite each
// other's copy and hash.
std::string DocumentLoadOperation::LocalPath() const {
    return PersistentDataPath::persistentDataPath().OrEmpty() + "/" + Name();
}

void DocumentLoadOperation::Step() {
    // This stage needs no request. ReadCopy reports its own progress, so the line at the end of
    // Step is passed over.
    if (_stage == StageT::DownloadDisk) return ReadCopy();
    // Hash and document share one PatientDownload and thus one delay. With a delay of 3 s, a hash
    // asked for at 10 s holds back the request for the document until after 13 s, even if the hash
    // came at once.
    const auto call = _remoteDownload.Poll(_stage == StageT::DownloadHash ? _hashUrl : _url, Time::Now());
    std::string status;
    if (call && !call->IsSuccess()) {
        status = HandleFailure(call->Error());
    } else if (call && _stage == StageT::DownloadHash) {
        // Kept beyond this stage: it is what the document is checked against and what is saved
        // beside it.
        _remoteHash = call->Body();
        _stage = ReadLocalHash() == _remoteHash ? StageT::DownloadDisk : StageT::DownloadRemote;
    } else if (call) {
        try {
            // In the package a hash is the MD5 of its document; a server may publish what it likes.
            if (Owner.IsLocal() && !_remoteHash.empty() && Engine::Md5(call->Body()) != _remoteHash)
                throw Error("it is damaged");
            // Parsing comes before saving, so a document that makes Parse throw does not replace
            // the copy on disk.
            Parse(call->Body());
            SaveToLocal(_remoteHash, call->Body());
            OnResultLoaded();
        } catch (const std::exception& error) {
            // The stage is DownloadRemote here, so a bad document from the package cancels the
            // load and one from a server is fetched again.
            status = HandleFailure(error.what());
        }
    }
    Owner.SetProgress(Name(), SourceType::Remote, call ? 1 : _remoteDownload.Progress(), 0, status);
}

/// A server is asked again. The package stays as it is: an older copy may help.
std::string DocumentLoadOperation::HandleFailure(const std::string& error) {
    // Logged before the stage changes, because the stage tells which of the two urls failed.
    LogError("resources", ToString(), ": ", error, " from url ", _stage == StageT::DownloadHash ? _hashUrl : _url);
    if (Owner.IsLocal()) _stage == StageT::DownloadHash ? void(_stage = StageT::DownloadDisk) : Cancel();
    return AssetBundlesManager::DownloadErrorDescription(error);
}

// Falls back to DownloadRemote when the copy is missing, cannot be parsed or fails in
// OnResultLoaded. No way leads back from there to the disk stage, so a bad copy is tried once and
// cannot cause a loop.
void DocumentLoadOperation::ReadCopy() {
    try {
        const std::optional<std::string> copy = Files::Read(LocalPath());
        if (!copy) throw Error("it is missing");
        Parse(*copy);
        OnResultLoaded();
        Owner.SetProgress(Name(), SourceType::Cached, 1, 0, "");
    } catch (const std::exception& error) {
        LogError("resources", ToString(), ": ", error.what(), " from path ", LocalPath());
        _stage = StageT::DownloadRemote;
    }
}

// A missing hash and an unreadable one both give null, which matches no published hash that has
// any text, so the document is fetched.
Text DocumentLoadOperation::ReadLocalHash() const {
    try {
        const std::optional<std::string> hash = Files::Read(LocalPath() + ".hash");
        return hash ? Text(*hash) : nullptr;
    } catch (const std::exception& error) {
        LogError("resources", "getLocalHash ", error.what());
        return nullptr;
    }
}

// The hash is written last. Were it first and the second write failed, the new hash would stand
// beside the old document and make it pass for current. A failure is only logged, since the
// content is parsed already and only the copy is lost.
void DocumentLoadOperation::SaveToLocal(const std::string& hash, const std::string& content) const {
    try {
        Files::Write(LocalPath(), content);
        Files::Write(LocalPath() + ".hash", hash);
    } catch (const std::exception& error) {
        LogError("resources", "SaveToLocal ", error.what());
    }
}

// ---------------------------------------------------------------- the runtime index

AssetBundlesRuntimeInfoLoadOperation::AssetBundlesRuntimeInfoLoadOperation(IAssetBundlesOwner& owner)
    : AssetFromJSONLoadOperation(
          owner, owner.RelativeItemURL(RuntimeAssetBundlesInfo::FILE_NAME, ResourceFileType::AssetBundle),
          RuntimeAssetBundlesInfo::FILE_NAME),
      _bundleInfoIndexLoadOperation(Make<AssetFromJSONLoadOperation<BundleInfoIndex>>(
          owner, owner.RelativeItemURL(BundleInfo::FILE_NAME, ResourceFileType::AssetBundle), BundleInfo::FILE_NAME)),
      _archivesInfoIndexLoadOperation(Make<AssetFromJSONLoadOperation<ArchivesInfo>>(
          owner, owner.RelativeURL(std::string(Paths::ARCHIVES_FOLDER_NAME) + "/" + ArchivesInfo::ARCHIVES_FILE_NAME),
          ArchivesInfo::ARCHIVES_FILE_NAME)) {
    // OnResultLoaded reads the Result of both loads, so this one must not run before they are
    // complete.
    AddDependency(_bundleInfoIndexLoadOperation);
    AddDependency(_archivesInfoIndexLoadOperation);
    owner.ScheduleOperation(_bundleInfoIndexLoadOperation);
    owner.ScheduleOperation(_archivesInfoIndexLoadOperation);
}

// Replaces the base version, which only finishes, so it has to call Finish itself.
void AssetBundlesRuntimeInfoLoadOperation::OnResultLoaded() {
    Result->FilesInfo.SetBundles(_bundleInfoIndexLoadOperation->Result);
    // There is no Result when the archives' document could not be loaded. The index is then handed
    // over without archives.
    if (const Ref<ArchivesInfo>& archives = _archivesInfoIndexLoadOperation->Result) {
        Result->FilesInfo.SetResourceFileInfoIndex(archives->ArchivesIndex, ResourceFileType::Archive);
        Result->AllResourceFiles = archives->AllFiles;
    }
    // Set before Finish, so that whoever hears of the completion finds the index at the owner.
    Owner.SetAssetBundlesInfo(Result);
    Finish();
}

// ---------------------------------------------------------------- the startup list

StartupResourceFilesInfoLoadOperation::StartupResourceFilesInfoLoadOperation(IAssetBundlesOwner& owner)
    : AssetBundlesManagerOperation(owner, StartupResourceFilesInfo::FILE_NAME),
      _www(Engine::Send(WebRequest::Get(owner.LocalURL(StartupResourceFilesInfo::FILE_NAME)))) {}

/// Without the list nothing counts as shipped.
void StartupResourceFilesInfoLoadOperation::Step() {
    // The constructor sent the request, so there is only the answer to wait for. It is asked for
    // once, without a retry.
    if (!_www->IsDone()) return;
    Ref<StartupResourceFilesInfo> info;
    try {
        if (_www->IsSuccess())
            info = StartupResourceFilesInfo::Parse(_www->Body());
        else
            LogInfo("resources", "No startup bundles in build");
    } catch (const std::exception& error) {
        LogError("resources", "StartupBundlesInfoLoadOperation: ", error.what());
    }
    // Whether the request failed or the list could not be parsed, the owner gets an empty list and
    // not null, and the operation finishes rather than being cancelled.
    Owner.SetStartupResourceFilesInfo(info ? info : Make<StartupResourceFilesInfo>());
    Finish();
}

}    // namespace AssetBundles::Operations
